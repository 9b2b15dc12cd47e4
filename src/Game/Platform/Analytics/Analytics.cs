/*
 * Sends the player's actions out by two routes. Game events go straight to the shared
 * GameAnalytics sender, while log entries and crash-report user data wait as closures in a static
 * queue until Update finds the backend ready. A milestone takes a direct call to the publisher SDK
 * and a queued log entry. An instance must be constructed before the sender is used, and Update
 * must keep being called for the queue to drain.
 */
using Brightoak.Platform;
using Proto;
using Proto.Analytics;
using Proto.Tutorial;

/// <summary>Routes reports to the analytics service, the publisher SDK, the support desk and the social SDK. All instances share their state.</summary>
public sealed class Analytics : AnalyticsBase
{
    private const string Service = "analytics";

    /// <summary>The last levels of chapters 1 to 25.</summary>
    private static readonly string[] s_chapterEnds =
    [
        "c0010",
        "c0020",
        "c0030",
        "c0040",
        "c0057c",
        "c0050",
        "c0067",
        "c0078",
        "c0088",
        "c0098",
        "c0118",
        "c0128",
        "c0138",
        "c0148",
        "c0158",
        "c0168",
        "c0178",
        "c0188",
        "c0198",
        "c0208",
        "c0218",
        "c0228",
        "c0238",
        "c0248",
        "c0258",
    ];

    /// <summary>
    /// The position in s_chapterEnds sets the chapter number: c0010 at index 0 gives
    /// chapter_1_complete, c0057c at index 4 gives chapter_5_complete. That array must stay above
    /// this field, because static fields are initialized in text order. A duplicate level would
    /// make ToDictionary throw.
    /// </summary>
    private static readonly Dictionary<string, string> _levelRefToPostInstallEvent = s_chapterEnds
        .Select((levelRef, index) => (levelRef, $"chapter_{index + 1}_complete"))
        .Prepend(("c0005", "level_5_achieved"))
        .ToDictionary();

    private static readonly List<Action> _pendingBackendCalls = [];
    private static GameAnalytics? _gameAnalytics;

    static Analytics() =>
        EngineHost.OnReset(static () =>
        {
            // Calls still waiting are lost, and the sender stays null until the next instance is
            // constructed.
            _pendingBackendCalls.Clear();
            _gameAnalytics = null;
        });

    public Analytics()
    {
        // The global:: prefix is needed because the Init method hides the type of that name inside
        // this class.
        CrashReports.SetCustomKey("rev", global::Init.GetBuildRev());
        foreach (var key in (string[])["pod_id", "scenes", "last_focus_loss_duration", "last_game_mode", "last_level_path"])
            CrashReports.SetCustomKey(key, "");
        // A later instance keeps the existing sender and whatever was set on it.
        _gameAnalytics ??= new GameAnalytics();
    }

    public override string? NotificationId
    {
        get => Sender.NotificationId;
        set => Sender.NotificationId = value;
    }

    private static GameAnalytics Sender => _gameAnalytics!;

    public override void Init() => InitSocialSdk();

    public override void Update()
    {
        // The queue is kept while the backend is still starting.
        if (AnalyticsBackendInit.State == AnalyticsBackendInit.InitState.Initializing)
            return;
        if (AnalyticsBackendInit.State == AnalyticsBackendInit.InitState.Ready)
        {
            // Calls run in the order they were queued. None of them may queue another, as adding
            // to the list during this loop throws.
            foreach (var call in _pendingBackendCalls)
                call();
        }
        // Also reached after a failed start, so the waiting calls are then dropped and the list
        // does not keep growing.
        _pendingBackendCalls.Clear();
    }

    public override void SetValues(AnalyticsS2C values)
    {
        Sender.SetValues(values);
        // The sender has the values at once, but these calls wait for the backend. The closure
        // reads values when it runs, so the object should not be changed in between.
        _pendingBackendCalls.Add(() =>
        {
            LocalEventLog.Write(Service, "login", [new("user_id", values.UserId), new("displayname", values.DisplayName)]);
            CrashReports.SetUserId(values.UserId);
            CrashReports.SetCustomKey("displayname", values.DisplayName);
            CrashReports.SetCustomKey("server", Player.EffectiveServerUrl);
        });

        var save = SaveGame.Load();
        var version = global::Init.GetLongVersion();
        // The same version again means there is nothing to report or save.
        if (save.Analytics.LastGameVersion == version)
            return;
        // The first login only records the version.
        if (save.Analytics.LastGameVersion.Length > 0)
            SendMilestone("update");
        save.Analytics.LastGameVersion = version;
        save.Save();
    }

    public override void SetSessionId(string newSessionId) => Sender.SetSessionId(newSessionId);

    public override void SupportDeskSetupLoginCustomFields(
        string vantorPlayerId,
        string shortVersion,
        string buildRev,
        string vantorAccessToken,
        string vantorEncodedAppEnv
    ) =>
        SupportDeskWrapper.Instance?.SetupLoginCustomFields(vantorPlayerId, shortVersion, buildRev, vantorAccessToken, vantorEncodedAppEnv);

    public override void SetSocialLimitedDataUseMode(bool enable)
    {
        if (!SocialSdk.IsInitialized)
        {
            Log.Init.Log("The social SDK is not initialized");
            return;
        }
        Log.Init.Log($"Social SDK: limited data use is {(enable ? "on" : "off")}");
        SocialSdk.DataProcessingOptions = enable ? ["LDU"] : [];
    }

    public override void SendGameEvent(string type, Dictionary<string, object?> evnt) => Sender.SendEvent(type, evnt);

    public override void LogIAP(string productName, double priceInUSD) =>
        QueueEvent("purchase_completed", [new("product_id", productName), new("value", priceInUSD), new("currency", "USD")]);

    public override void TutorialCompleted(TutorialId tutorialId)
    {
        // The first hero level reports twice: tutorial_complete here and its own
        // tutorial_completion_ milestone below.
        if (tutorialId == TutorialId.LevelFirstHero)
            QueueEvent("tutorial_complete");
        SendMilestone($"tutorial_completion_{tutorialId}");
    }

    public override void PlayerLevelUp(int newLevel)
    {
        // The publisher gets the level in the name, such as level_up_7, while the log keeps one
        // name and carries the level as a parameter.
        Vantor.Analytics.LogPostInstallEventStatic($"level_up_{newLevel}");
        QueueEvent("level_up", [new("level", newLevel)]);
    }

    public override void StartedPlayingLevel(string levelRef, int difficulty) =>
        QueueEvent("level_start", [new("level_name", $"{levelRef}@{difficulty}")]);

    public override void FinishedPlayingLevel(string levelRef, int difficulty, bool success, bool first)
    {
        QueueEvent("level_end", [new("level_name", $"{levelRef}@{difficulty}"), new("success", success ? "true" : "false")]);
        // A milestone needs the first success at difficulty 1 on a listed level. Winning c0005
        // that way sends level_5_achieved; winning it again or at difficulty 2 only logs
        // level_end.
        if (difficulty == 1 && success && first && _levelRefToPostInstallEvent.TryGetValue(levelRef, out var milestone))
            SendMilestone(milestone);
    }

    public override void BoughtFreeChest()
    {
        var save = SaveGame.Load();
        // The flag is kept in the save game, so the milestone goes out once per save and not once
        // per session.
        if (save.Analytics.BoughtFreeChest)
            return;
        SendMilestone("open_free_storechest");
        save.Analytics.BoughtFreeChest = true;
        save.Save();
    }

    private void InitSocialSdk()
    {
        if (SocialSdk.IsInitialized)
            return;
        Log.Init.Log("Initializing the social SDK");
        // Must be set before the next call, which returns early while the SDK is not initialized.
        // Limited data use is therefore on from the start.
        SocialSdk.IsInitialized = true;
        SetSocialLimitedDataUseMode(true);
    }

    private static void SendMilestone(string name)
    {
        // Goes out at once, whatever the backend's state, whereas the queued entry is dropped if
        // the backend fails to start.
        Vantor.Analytics.LogPostInstallEventStatic(name);
        QueueEvent(name);
    }

    private static void QueueEvent(string name, KeyValuePair<string, object?>[]? parameters = null) =>
        _pendingBackendCalls.Add(() => LocalEventLog.Write(Service, name, parameters));
}
