/*
 * Shows the title until login and game services are ready, then leads to a running match, a
 * playback, the story or the main menu. OnUpdate polls for this and starts AsyncInit, which runs
 * the privacy steps, the sunset check and the asset download before StartMainMenu queues what
 * comes next. RejoinRunningMatch can come first; it sets _mainMenuStarted too, which keeps
 * AsyncInit from starting afterwards. The static tutorial methods need no scene instance, as the
 * story's callback calls them after this scene has been replaced.
 */
using System.Collections;
using Brightoak;
using Brightoak.UI;
using Proto;
using Proto.Tutorial;

/// <summary>The title screen. It stays up during the login, and then decides where the player goes.</summary>
public sealed partial class StartScene : SceneRoot, ITemplate
{
    /// <summary>
    /// A frame counts for at most 0.05 seconds, so the title stays for about 20 frames even on a
    /// slow start. A single hitch of 0.8 seconds adds only 0.05.
    /// </summary>
    private const float MinShownSeconds = 1,
        MaxCountedFrameSeconds = 0.05f;

    /// <summary>From the end of the title's time until the menu is drawn, at first behind the loading screen.</summary>
    private const int FramesToMenu = 8;

    private Label _serverText = null!;
    private LocalizedRichText _statusText = null!;
    private UiCanvas _canvas = null!;
    private SecretKnockButton _secretKnockButton = null!;
    private UiBar _progressBar = null!;
    /// <summary>
    /// What the version text was last built from. It is null at first, so the first update sets the
    /// text.
    /// </summary>
    private (string? Name, bool LoggedIn, string Server)? _versionShownFor;
    /// <summary>
    /// Set by both ways out of the title, the start flow and the rejoined match. Nothing here sets
    /// it back.
    /// </summary>
    private bool _mainMenuStarted;
    /// <summary>
    /// The sum of the capped frame times so far, not a point in time.
    /// </summary>
    private float _mainMenuStartTime;
    /// <summary>
    /// Stays null when there was nothing to download, which AsyncInit takes as no failure.
    /// </summary>
    private DownloadHandle? _downloadOperation;

    private static Player Player => Init.Instance.Player;

    public static void StartTutorialLevel(TutorialId tutorialId, string tutorialLevelPath)
    {
        // The level needs the map pak. Without it the download modal opens first, and the level
        // starts from that modal's closed callback.
        if (Player.IsMapPakReady)
            StartTutorialLevelFlow(tutorialId, tutorialLevelPath);
        else
            DownloadingMapPakModal.Open().OnClosedCallback += () => StartTutorialLevelFlow(tutorialId, tutorialLevelPath);
    }

    /// <summary>
    /// Does not check for the map pak; callers do that first, as StartTutorialLevel does.
    /// </summary>
    public static void StartTutorialLevelFlow(TutorialId tutorialId, string tutorialLevelPath)
    {
        var modes = Init.Instance.GameModeList;
        var flow = modes.SchooLevel.CreateFlow(tutorialId, tutorialLevelPath);
        // Must come before the flow starts, so that the main menu already lies on the stack when
        // the battle ends.
        ReturnToMainMenuAfterBattle();
        modes.TriggerStartFlow(false, flow);
    }

    public void Build(UiRect root)
    {
        _canvas = root.MakeCanvas();
        root.Background(Init.SplashAddress).CoveringScreen();

        // The footer ends below the loading screen's spinner, which is drawn over a screenshot of this scene.
        var footer = root.Box("Footer").Sized(Theme.ScreenWidth, 140).At(Anchor.Bottom);
        footer.Wash(Theme.Ink.WithAlpha(0.7f));
        _statusText = footer.Text(TextRole.Heading, AppTexts.General("app:connecting")).Stretch(24, 10, 24, 84);
        // Hidden until the first UpdateProgressBar, so no empty bar shows during the login.
        _progressBar = root.Bar(Tone.Gold, 520).At(Anchor.Bottom, 0, 160).Hidden();
        _serverText = footer.PlayerText(TextRole.Caption).FontSize(20).Fitted().Stretch(16, 60, 16, 4);
        _secretKnockButton = footer.Blocker().Object.Add<SecretKnockButton>();
        _secretKnockButton.OnClick.Add(static () => QaInfoModal.Open());
    }

    public override void OnBackPressed() => ShowExitGameModal();

    protected override void OnStart()
    {
        _canvas.Camera = Init.Instance?.UICamera;
        // While the title is shown, so that the menu finds its code loaded. Without a display nobody waits for it.
        if (EngineHost.Device.IsVisible)
            Run(RehearseMenu(Task.Run(CodeWarmUp.Run)));
    }

    protected override void OnUpdate()
    {
        // The code below uses Init.Instance without a null check, so nothing may run before this
        // holds. The title's time does not count until then either.
        if (!Init.IsItSasfe)
            return;
        base.OnUpdate();
        UpdateVersionText();
        // Comes before the check of _mainMenuStarted, so that a match found in this frame keeps
        // the start flow from beginning.
        RejoinRunningMatch();
        _mainMenuStartTime += MathF.Min(Clock.UnscaledDelta, MaxCountedFrameSeconds);
        // The && binds tighter than the ||, so active samples waive only the minimum time. The
        // services and the login are needed in any case.
        if (
            _mainMenuStarted
            || !Init.Instance.IsGameServicesReady
            || !Player.IsLoggedIn
            || _mainMenuStartTime < MinShownSeconds && !AppSamples.IsActive
        )
            return;
        // Set before the coroutine runs, or the next frame would start a second one.
        _mainMenuStarted = true;
        App.Hurry(FramesToMenu);
        Init.Instance.Onboarding?.OnStartGame();
        Run(AsyncInit());
    }

    protected override void OnDestroyed() => _downloadOperation?.Release();

    private static void ReturnToMainMenuAfterBattle()
    {
        // Popping first makes the menu replace the current entry, so a battle does not lead back
        // to the title.
        Init.Instance.PopSceneStack();
        Init.Instance.PushSceneStack(Globals.MAINMENU_SCENE_PATH);
    }

    private IEnumerator RehearseMenu(Task codeWarmUp)
    {
        // A task that failed also counts as completed, so trouble in the warm-up does not hold
        // back the rehearsal.
        yield return Wait.Until(() => codeWarmUp.IsCompleted && Init.IsItSasfe && Player.IsLoggedIn);
        // New players go to the story instead. After an update with new art, all cores draw it first, behind the loading screen.
        if (Player.Inventory.HasSeenTutorial(TutorialId.IntroLevel) && InitScene.HasMenuArt())
            yield return MenuPanels.Rehearse(Transform);
    }

    private void UpdateVersionText()
    {
        // Called every frame, but tuples compare by value, so the text is rebuilt only when the
        // name, the login or the server changes.
        var state = (Player.DisplayName, Player.IsLoggedIn, Player.EffectiveServerUrl);
        if (_versionShownFor == state)
            return;
        _versionShownFor = state;
        // Before the login the full line would be mostly question marks and empty brackets.
        _serverText.Text = Player.IsLoggedIn
            ? Init.Instance.GetPrintableVersionString(true)
            : AppTexts.General("app:version").CopyWithArguments(Init.GetLongVersion()).GetLocalizedString();
    }

    private void RejoinRunningMatch()
    {
        // The pattern also fails on a null request, response or assignment, so the usual login
        // without a running match leaves here.
        if (!Player.IsLoggedIn || Player.LastLoginRequest?.Req?.Response is not { Assignment: { } assignment } response)
            return;
        EngineLog.Write(LogLevel.Log, "Connecting player to already running server match");
        // Makes this run once per assignment: in the next frame the pattern above no longer
        // matches. The local variable still holds the assignment for the code below.
        response.Assignment = null;
        // Otherwise the start flow would load the menu over the match.
        _mainMenuStarted = true;
        ReturnToMainMenuAfterBattle();
        var config = assignment.Assignment.Extensions.MatchConfig;
        // The mode of the match must be known to GameModeList, as the descriptor is used without a
        // check.
        ClientLevelScene.LoadScene(assignment, Init.Instance.GameModeList.GetDescriptor(config.Mode)!.CreateFlow(config), null);
    }

    /// <summary>
    /// Each step waits for the one before. A blocking sunset or a failed download ends the routine
    /// early and leaves the title on screen.
    /// </summary>
    private IEnumerator AsyncInit()
    {
        yield return CheckGDPR();
        var sunset = Dizodo.Sunset.Get()!;
        yield return sunset.OnStartGame();
        if (sunset.ShouldBlockAtStartScreen())
        {
            Log.Init.Warning("Blocking progress to the main menu.");
            yield break;
        }
        yield return DownloadAssetBundles();
        // The yield break in DownloadAssetBundles ends only that routine, so its failure must be
        // checked again here.
        if (_downloadOperation is { Status: Status.Failed })
            yield break;
        Init.Instance.TryTriggerDownloadAssetsInBackground();
        StartMainMenu();
    }

    private IEnumerator DownloadAssetBundles()
    {
        var init = Init.Instance;
        _statusText.Show(LocalizationEntries.UI_UPDATING);
        UpdateProgressBar(0);
        // The size is asked for first: at 0 the modal and the download are skipped, and the bar
        // goes straight to full.
        var labels = init.GetAssetsLabelsToDownload();
        var size = Assets.DownloadSize(labels);
        yield return size;
        Log.Init.Log($"AssetBundle size to Download = {size.Result}");
        if (size.Result > 0)
        {
            init.ShowDownloadModal(size.Result, true, false);
            // Nothing is fetched until Init gives its go-ahead, so the modal above can come first.
            yield return Wait.Until(() => init.CanContinueDownload);
            init.SendAssetDownloadAnalytics("download_start");
            _downloadOperation = Assets.Download(labels);
            while (!_downloadOperation.Done)
            {
                // The size is above 0 in this branch, so the division is defined. With 30 of 120
                // MB received it gives 0.25, shown as 25%.
                UpdateProgressBar((float)_downloadOperation.ReceivedBytes / size.Result);
                yield return null;
            }
            Log.Init.Log($"AssetBundle status : {_downloadOperation.Status}");
            _downloadOperation.Release();
            if (_downloadOperation.Status == Status.Failed)
            {
                init.ShowNetworkErrorModal(false);
                yield break;
            }
        }
        UpdateProgressBar(1);
        init.SendAssetDownloadAnalytics("download_finished");
        _progressBar.Object.SetActive(false);
        _statusText.Show(LocalizationEntries.UI_LOADING);
    }

    /// <summary>
    /// Also makes the bar visible. The percentage is cut off, not rounded: 0.999 shows 99%, so 100%
    /// appears only when the bar is full.
    /// </summary>
    private void UpdateProgressBar(float value)
    {
        _progressBar.Value = value;
        _progressBar.Label.Text = $"{(int)(_progressBar.Value * 100)}%";
        _progressBar.Object.SetActive(true);
    }

    private void StartMainMenu()
    {
        // A playback takes precedence over everything else: pending results, the story and the
        // menu are not queued.
        if (Init.PlaybackUri() is { } playback)
        {
            Init.ClientInterface.ShowPlayback(playback);
            return;
        }
        // The loading screen freezes this scene as its background and draws its own bar here.
        _statusText.Enabled = false;
        var actions = Init.Instance.GameActions;
        // Queued first, so that the result comes before the story or the menu.
        QueuePendingGameResult(actions);
        // The story needs all three: an unseen intro, a school level path and enabled tutorials.
        // Without a tutorial setup the length is null, the comparison is false, and the player
        // gets the menu.
        if (
            !Player.Inventory.HasSeenTutorial(TutorialId.IntroLevel)
            && Player.MetaGameSetup.Tutorial?.SchoolLevelPath.Length > 0
            && DebugGlobals.EnableTutorials
        )
        {
            // The scene reads these arguments in its OnStart, so they must be set before it loads.
            StorySequencePlayerScene.SetSceneArgs(StoryId.BackStory, OnBackStoryFinished);
            actions.Queue(new GameActionLoadScene(Globals.STORY_SEQUENCE_PLAYER_SCENE_PATH));
        }
        else
        {
            actions.Queue(new GameActionMainMenu());
            AppSamples.QueueOpen(actions);
        }
        actions.Start(false);
    }

    private static void QueuePendingGameResult(GameActionSequencer actions)
    {
        // No result at all compares as unequal to Campaign too, so both that and other modes queue
        // nothing.
        if (Player.Pending.GameResults.Consume()?.GameMode != GameplayConfig.Types.GameModeType.Campaign)
            return;
        actions.Queue(new GameActionLoadScene(Globals.LEVEL_COMPLETED_SCENE_PATH));
        // The menu is queued next, and must not replace the result before the player has seen it.
        actions.Queue(
            new GameActionCreateModal(
                static () =>
                    MessageBoxSmallModal
                        .Open()
                        .SetLocalizedTitle(LocalizationEntries.MSG_GAME_RESULT_TITLE)
                        .SetLocalizedMessage(LocalizationEntries.MSG_GAME_RESULT),
                true
            )
        );
    }

    private static void OnBackStoryFinished()
    {
        // The story also ends when a restart or the closing window destroys its scene.
        if (Init.IsItSasfe)
            StartTutorialLevel(TutorialId.IntroLevel, Player.MetaGameSetup.Tutorial.SchoolLevelPath);
    }
}
