using Brightoak.Platform;
using Proto.Analytics;

/// <summary>Checks a game event's name, adds the common fields and logs it through the publisher SDK.</summary>
public sealed class GameAnalytics
{
    private static readonly HashSet<string> s_eventNames =
    [
        "battle_end",
        "performance",
        "onboarding_step",
        "pool_exception",
        "castleconquest_end",
        "race_end",
        "elemental_dungeon",
        "rate_game",
        "placement_shown",
        "mega_boss",
        "wave_mode",
        "asset_download",
        "gameserver_connect",
        "almanac_article",
        "audio_session",
    ];

    private readonly string _clientVersion = Init.GetLongVersion();
    private AnalyticsS2C? _valuesFromServer;

    public string? NotificationId { get; set; }

    public void SetValues(AnalyticsS2C values) => _valuesFromServer = values;

    public void SetSessionId(string newSessionId) => _valuesFromServer?.SessionId = newSessionId;

    /// <summary>Completes the event in place and logs it. Events before the first login are dropped.</summary>
    public void SendEvent(string name, Dictionary<string, object?> evnt)
    {
        if (!s_eventNames.Contains(name))
            throw new ArgumentException($"unknown game analytics event {name}");
        var service = Init.Vantor.Analytics ?? throw new InvalidOperationException("Vantor has not yet been initialized!");
        if (name is "performance" or "pool_exception")
        {
            evnt["cpu"] = DeviceInfo.Processor;
            evnt["gpu"] = DeviceInfo.Graphics;
            evnt["ram"] = DeviceInfo.SystemMemoryMb;
        }
        evnt["event_name"] = name;
        if (FillGlobals(evnt) && FillGame(evnt))
            service.Log(name, evnt);
    }

    public bool FillGlobals(Dictionary<string, object?> evnt)
    {
        if (_valuesFromServer is not null)
            evnt["session_id"] = _valuesFromServer.SessionId;
        evnt["client_version"] = _clientVersion;
        evnt["notification_id"] = NotificationId;
        evnt["user_language"] = "en";
        return true;
    }

    public bool FillGame(Dictionary<string, object?> evnt)
    {
        if (_valuesFromServer is not { } values)
            return false;
        var player = Init.Instance.Player;
        if (player.Inventory is { } inventory)
        {
            evnt["user_level"] = inventory.Player.Level;
            evnt["user_xp"] = inventory.Wallet.Xp;
            evnt["gems_balance"] = inventory.Wallet.Gems;
            evnt["gold_balance"] = inventory.Wallet.Gold;
            evnt["energy_balance"] = player.Energy();
            evnt["energy_max"] = player.MaxEnergy();
            evnt["trophies_balance"] = inventory.Player.Trophies;
        }
        if (player.GameProgress?.Campaign is { } campaign)
        {
            evnt["max_easy_campaign_level"] = campaign.FurthestEasyLevelAnalyticsId;
            evnt["max_medium_campaign_level"] = campaign.FurthestMediumLevelAnalyticsId;
            evnt["max_hard_campaign_level"] = campaign.FurthestHardLevelAnalyticsId;
        }
        evnt["user_is_spender"] = values.UserIsSpender;
        if (values.ClanId.Length > 0)
            evnt["clan_id"] = values.ClanId;
        evnt["user_name"] = values.DisplayName;
        evnt["ab_test_id"] = values.AbTestId;
        evnt["server_version"] = values.ServerVersion;
        return true;
    }
}
