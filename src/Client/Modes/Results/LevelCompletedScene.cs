/*
 * Runs the screen after a victory. Open keeps the flow and match id in static fields and loads the
 * scene; Build then lays it out, and OnStart looks at the player's pending rewards. With a chest
 * it prepares the next level and waits for OnContinue, with only a prize it hands that out and
 * leaves by itself. Both ways queue their steps on the shared action sequencer and end in
 * QueueDownloadCheckAndStart, which sets the queue going.
 */
using Brightoak.UI;
using Proto;
using static Proto.Campaign.Types;

/// <summary>Follows a won battle: hands out the level's chest or prize, and lets the chest offer the next level.</summary>
public sealed class LevelCompletedScene : ResultScene, ITemplate
{
    private const float PrizeDelaySeconds = 0.5f;

    /// <summary>Null for a result that was still pending at login.</summary>
    private static GameModeClientFlow? _flow;
    private static string? _matchId;

    public ScalingButton ContinueButton = null!;
    public LocalizedRichText ContinueButtonText = null!;

    private UiRect _topCanvas = null!;
    private UiImage _emblem = null!;
    /// <summary>
    /// Where the chest leads: to this battle, or back out of the scene if null.
    /// </summary>
    private GameplayConfig? _nextLevelConfig;
    /// <summary>
    /// Set once the closing steps are queued, whether by the player or by ShowPrizeAndLeave, so
    /// that they can't be queued twice.
    /// </summary>
    private bool _continuePressed;

    /// <summary>
    /// The static fields outlive the scene, so they are cleared when the session ends; otherwise
    /// the next one could start with the last player's battle.
    /// </summary>
    static LevelCompletedScene() =>
        Init.OnSessionEnd(static () =>
        {
            _flow = null;
            _matchId = null;
        });

    private static GameActionSequencer Actions => Init.Instance.GameActions;

    public static void Open(GameModeClientFlow? flow, string? matchId)
    {
        // Stored before loading, because the new scene object can only get them from the static
        // fields.
        _flow = flow;
        _matchId = matchId;
        Init.Instance.LoadScene(Globals.LEVEL_COMPLETED_SCENE_PATH, false);
    }

    public void Build(UiRect root)
    {
        ContinueButton = BuildFrame(root, true, "app:rewards", AppTexts.General("app:victory_body"), out _topCanvas, out var emblem)
            .Button(ButtonRole.Primary, LocalizationEntries.UI_CONTINUE, OnContinue, ButtonSize.Large);
        ContinueButtonText = ContinueButton.CaptionLabel();
        _emblem = emblem.Image("large_icon_trophy").Stretch();
    }

    public override void OnBackPressed() => OnContinue();

    /// <summary>
    /// Reached from the button, from the back key and from the end of the closing story, whichever
    /// comes first.
    /// </summary>
    public void OnContinue()
    {
        if (_continuePressed)
            return;
        _continuePressed = true;
        var pending = Player.Pending;
        // Asked once and kept, so that giving up the next level and queueing the rating request
        // below rest on the same answer.
        var asksForRating = RateTheGameModal.ShouldOpen();
        // Only the chest offers the next level, so without a chest the player goes back in any case.
        if (asksForRating || pending.NeedDownloadExtraBundle.Peek() || !pending.Chests.Has())
            _nextLevelConfig = null;

        if (pending.Chests.Has())
        {
            ContinueButton.Object.SetActive(false);
            // Consume takes the chest out of the pending rewards, so OnStart may only peek at it.
            Actions.Queue(new GameActionOpenChest(pending.Chests.Consume()!, _nextLevelConfig));
            Init.Instance.Onboarding?.OnGetCompleteLevelRewardButton(_flow?.GameplayConfig?.LevelRef ?? "");
        }
        // With a next level, its config went along with the chest action above, and no way back is
        // queued.
        if (_nextLevelConfig is null)
            Actions.Queue(new GameActionPopSceneStackAndLoadAndWait());
        if (asksForRating || GameActionShowInterstitialAd.CanShow(VantorBase.AdEndOfLevelSurvey))
        {
            // The rating request takes precedence, so the player gets it or the ad but not both.
            Actions.Queue(
                asksForRating
                    ? new GameActionShowRateTheGame(_flow, _matchId)
                    : new GameActionShowInterstitialAd(VantorBase.AdEndOfLevelSurvey)
            );
            pending.PlacementsToShow.Clear();
        }
        QueueDownloadCheckAndStart();
    }

    protected override void OnStart()
    {
        base.OnStart();
        // Empty for a result pending since login or a battle without a campaign cookie; level is
        // then null too, and no next level is offered.
        var cookie = _flow?.Campaign?.LastCampaignCookie?.SignedData;
        var level = cookie is null ? null : Player.MetaGame.GetLevelByFullLevelRef(cookie.LevelRef);
        // True only if there is a level, and a level only comes from a cookie. The null-forgiving
        // uses of both further down rely on this.
        var offersNextLevel = level is { DontShowNextLevelButton: false } && !Init.ClientInterface.TutorialInProgress();
        if (offersNextLevel && Player.MetaGame.IsIntroPoiLevel(level!.FullLevelRef))
            _nextLevelConfig = LevelAfterIntroLevel(level);

        // A chest goes before a prize. With neither, the button keeps its plain caption and
        // OnContinue just leads back.
        if (Player.Pending.Chests.Has())
        {
            ContinueButtonText.Show(LocalizationEntries.UI_GET_REWARD);
            _emblem
                .Object.Add<AsyncImageLoader>()
                .LoadSpriteByAddress(Globals.GetChestSpriteAddressById(Player.Pending.Chests.Peek()!.ChestId));
            // A level that was won together has no cookie.
            if (Player.MetaGame.GetLevelByFullLevelRef(cookie?.LevelRef ?? _flow?.GameplayConfig?.LevelRef) is { } wonLevel)
                ShowClosingStory(wonLevel);
            // Applies to ordinary levels, and to an intro level for which LevelAfterIntroLevel
            // found nothing. The next level keeps the difficulty of the one just won.
            if (
                offersNextLevel
                && _nextLevelConfig is null
                && Player.MetaGame.GetNextCampaignLevel(level!.FullLevelRef) is ({ } next, { } area)
            )
                _nextLevelConfig = CampaignBattle(area, next, cookie!.Difficulty);
            // Without a next level the player is sure to go back, so the menu can load while the
            // chest is on screen.
            if (_nextLevelConfig is null)
                Init.Instance.PreloadMainMenuScene();
        }
        else if (Player.Pending.Prizes.Has())
        {
            ShowPrizeAndLeave();
        }
    }

    /// <summary>
    /// Prefers the next intro level. After the last one it takes the first uncompleted level of the
    /// main thread with that level's own difficulty, or null if there is none.
    /// </summary>
    private static GameplayConfig? LevelAfterIntroLevel(Level introLevel)
    {
        if (Player.MetaGame.GetNextIntroPoiLevel(introLevel.FullLevelRef) is { } next)
            return GameplayConfig.CreateIntroPoi(next.FullLevelRef, next.LevelPath);
        Player.MetaGame.GetFirstUncompletedMainThreadLevel(null, out var area, out var level, out var difficulty);
        return area is null || level is null ? null : CampaignBattle(area, level, difficulty);
    }

    private static GameplayConfig CampaignBattle(Area area, Level level, int difficulty)
    {
        // The level's loadout filter overrides the area's; an empty one counts as not set, so ""
        // on the level and "x" on the area gives "x".
        var battle = GameplayConfig.CreateFromMapPanel(
            GameplayConfig.Types.GameModeType.Campaign,
            Rng.Range(0, int.MaxValue),
            difficulty,
            level.FullLevelRef,
            level.LevelPath,
            area.ElementalEnhancement,
            level.LoadoutFilterId.Length > 0 ? level.LoadoutFilterId : area.LoadoutFilterId,
            "",
            new GameModeContext { ContextType = GameModeContextType.NormalContext }
        );
        // Music and ambience are not among the arguments above and have to be added afterwards.
        battle.SetSound(area, level);
        return battle;
    }

    /// <summary>
    /// Plays the area's closing story if this level completes it. OnContinue is given to the story,
    /// so the chest can follow without another press of the button.
    /// </summary>
    private void ShowClosingStory(Level level)
    {
        if (World.GetLevelArea(level) is not { } area || !Player.MetaGame.ShowStoryOnCompletion(area, level.FullLevelRef))
            return;
        _topCanvas.Object.SetActive(false);
        StorySequencePlayerModal.Open()?.Setup(area.ClosingStoryId, OnContinue);
    }

    private void ShowPrizeAndLeave()
    {
        // Blocks the back key, which would otherwise queue a second way out while the prize is
        // shown.
        _continuePressed = true;
        Init.Instance.PreloadMainMenuScene();
        ContinueButton.Object.SetActive(false);
        Actions.Queue(new GameActionTimeout(PrizeDelaySeconds));
        Actions.Queue(new GameActionDisplayPrize(Player.Pending.Prizes.Consume()!));
        Actions.Queue(new GameActionPopSceneStackAndLoadAndWait());
        if (RateTheGameModal.ShouldOpen())
            Actions.Queue(new GameActionShowRateTheGame(_flow, _matchId));
        QueueDownloadCheckAndStart();
    }

    private static void QueueDownloadCheckAndStart()
    {
        // OnContinue only peeks at this flag, so it is still set here; consuming it keeps the
        // download from being queued again.
        if (Player.Pending.NeedDownloadExtraBundle.Consume())
            Actions.Queue(new GameActionDownloadAssetBundle(GameActionDownloadAssetBundle.EReason.CompletedArea));
        Actions.Start(false);
    }
}
