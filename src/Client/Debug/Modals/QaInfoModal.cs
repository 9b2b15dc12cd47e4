/*
 * Puts together a text report and shows it in a scrolling label. OnStart calls Describe once, so
 * the values are those of the moment of opening and don't follow later changes. SetMessage
 * replaces the whole text; as OnStart uses it for the report, a caller's own message has to come
 * after that.
 */
using System.Text;
using Brightoak.Platform;
using Brightoak.UI;

/// <summary>What a tester needs for a bug report: versions, servers, ids, the clock, the machine and the level.</summary>
public sealed class QaInfoModal : Modal, ITemplate
{
    private const int MegabytesPerGigabyte = 1024;

    public Label BodyText = null!;

    public static QaInfoModal Open() => OpenModal<QaInfoModal>();

    public void Build(UiRect root)
    {
        var body = Frame(DevText.Of("QA info"), height: 1000, tone: Tone.Blue);
        body.ScrollList(out var content, style: PanelStyle.Dark);
        BodyText = content.Literal(TextRole.Caption, "").Left();
        BodyText.Color = Color.White;
        body.Button(ButtonRole.Confirm, LocalizationEntries.UI_OK, Close);
    }

    public QaInfoModal SetMessage(string message)
    {
        BodyText.Text = message;
        return this;
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        SetMessage(Describe());
    }

    private static string Describe()
    {
        var text = new StringBuilder(MorrowenBuildInfo.GetFormattedBuildInfos());
        // Escapes the value, so that markup in a display name, say, shows up as text. Null leaves
        // the title with nothing behind it, which tells a tester that the value is missing.
        void Add(string title, string? value) => text.Append($"<color=#6fdf6f>{title}:</color> {(value ?? "").EscapeRichText()}\n");
        // For values that matter only when present: their line is left out altogether.
        void AddIfSet(string title, string? value)
        {
            if (!string.IsNullOrEmpty(value))
                Add(title, value);
        }

        var init = Init.Instance;
        var player = init.Player;
        Add("Client", Init.GetLongVersion());
        AddIfSet("Server", init.GetServerVersion());
        Add("Current Server", Init.GetCurrentServerName());
        Add("Current Vantor", Init.Vantor?.Parameters?.ClientId);
        AddIfSet("Temp Server", Player.TempRedirectServerUrl);
        // The ids are read from the game services, so they are left out until those are ready.
        if (init.IsGameServicesReady)
        {
            Add("Player ID", init.GameServices.PlayerId);
            Add("Display name", player.DisplayName);
            Add("Gameservice name", init.GameServices.DisplayName);
        }
        // Any missing link in the chain, from the platform to the player, ends in "unknown".
        Add("Vantor ID", Init.Vantor?.Session?.GetCurrentPlayer()?.GetPlayerId() ?? "unknown");
        Add("Current Server URL", Player.EffectiveServerUrl);
        Add("Default Server URL", Settings.DefaultServerUrl);
        Add("Default Vantor", Settings.GetVantorParameters(null).ClientId);
        AddIfSet("AB Test", player.LastLoginRequest?.Req?.Response?.AnalyticsValues?.AbTestId);
        Add("Player clock", player.IsLoggedIn ? player.GetPlayerLocalServerTime() : "");
        // Shows the sign for zero and above too: 2 gives "UTC +2h", 0 "UTC +0h" and -5 "UTC -5h".
        // Without a login the number is null and stays blank. The base offset leaves out daylight
        // saving time.
        Add("Player time zone", $"UTC {(player.IsLoggedIn ? player.PlayerTimeZone.BaseUtcOffset.TotalHours : null):+0;-#}h");
        var device = EngineHost.Device;
        Add("Gfx", $"{Gigabytes(device.VideoMemoryMb)}GB {device.Description}, {Gigabytes(DeviceInfo.SystemMemoryMb)}GB system RAM");
        // Present only while a level scene with a configuration is found.
        if (ClientLevelScene.FindCurrentClientScene()?.GameplayConfig is { } config)
            Add("Level", $"{config.LevelRef}, {config.LevelPath}");
        return text.ToString();
    }

    /// <summary>
    /// Rounds up to whole gigabytes: 7900 MB / 1024 = 7.7 reads as 8, and 8200 MB as 9.
    /// </summary>
    private static double Gigabytes(double megabytes) => Math.Ceiling(megabytes / MegabytesPerGigabyte);
}
