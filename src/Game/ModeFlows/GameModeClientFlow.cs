using Google.Protobuf;
using Proto.Api.Session;
using Record = System.Collections.Generic.Dictionary<string, object?>;

/// <summary>
/// The client's state of one attempt at a game mode, from its start in the menus until its result is handled. A mode's descriptor fills
/// the part that it needs.
/// </summary>
public sealed class GameModeClientFlow
{
    public sealed class CampaignFlow
    {
        public Proto.Api.Session.Campaign.V2.CampaignCookie? LastCampaignCookie;

        /// <summary>How many maps an endless run has seen; 0 in any other battle.</summary>
        public int MapsReached;

        /// <summary>One of the players has ended the battle.</summary>
        public bool WasGivenUp;
    }

    public sealed class SpecialEventsFlow
    {
        public EventsModeCookie? LastEventsModeCookie;
    }

    public sealed class ElementalFlow
    {
        public ElementalDungeonCookie? LastElementalDungeonCookie;
    }

    public sealed class SchoolLevelFlow
    {
        public Proto.Tutorial.TutorialId TutorialId;
    }

    public sealed class WaveChallengeFlow
    {
        public WaveChallengeModeCookie? LastWaveChallengeCookie;
    }

    public sealed class MegaBossFlow
    {
        public MegaBossModeCookie? LastMegaBossModeCookie;
    }

    public sealed class PvpFlow
    {
        public ByteString? PvpModeKey;
        public StartMatchmakingRequest.Types.MatchType MatchType;
        public StartMatchmakingRequest.Types.FriendlyMatchParams? FriendlyMatchParams;
    }

    public sealed class BotBattleFlow
    {
        public BotBattleModeCookie? LastBotBattleModeCookie;
    }

    public bool SkipStoreLoadout;

    /// <summary>The battle is watched, not played.</summary>
    public bool IsObserver;
    public Proto.GameplayConfig? GameplayConfig;
    public Proto.Ad.PlacementId FreePlayAdPlacementId;
    public Proto.Ad.AdRewardRequest? FreePlayAdRewardRequest;
    public CampaignFlow? Campaign;
    public SpecialEventsFlow? SpecialEvents;
    public ElementalFlow? Elemental;
    public SchoolLevelFlow? SchoolLevel;
    public WaveChallengeFlow? WaveChallenge;
    public MegaBossFlow? MegaBoss;
    public PvpFlow? Pvp;
    public BotBattleFlow? BotBattle;

    private Dictionary<string, Record?>? _stashedAnalyticsData;

    /// <summary>Keeps an event until <see cref="ReportAnalytics"/>. It replaces an earlier one of the same name.</summary>
    public void StashAnalyticsData(string eventName, Record? eventData) => (_stashedAnalyticsData ??= [])[eventName] = eventData;

    /// <summary>Null if no such event is stashed.</summary>
    public Record? RetrieveAnalyticsData(string eventName) => _stashedAnalyticsData?.GetValueOrDefault(eventName);

    public void ReportAnalytics()
    {
        foreach (var (name, data) in _stashedAnalyticsData ?? [])
        {
            if (data is not null)
                Init.Analytics.SendGameEvent(name, data);
        }
        _stashedAnalyticsData = null;
    }
}
