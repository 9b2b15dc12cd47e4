/*
 * Shows one campaign area as a scrolling map of level buttons and starts a battle on the level the
 * player picks. The Setup that takes a PanelConfig must run first: it stores the config, area and
 * difficulty that the other methods read, and rebuilds the buttons. UpdateAllLevelButtons then
 * works out which are unlocked and which one is next. A click comes back through OnLevelClicked,
 * and an unlocked level goes on to StartLevel, which builds the gameplay config. StoreBookmark and
 * OnInit carry the scroll position, co-op toggle, difficulty and config across a rebuild of the
 * panel.
 */
using Brightoak.Rules;
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using static Proto.Campaign.Types;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>The map of one area, on which the player picks a level.</summary>
public partial class MapPanel : MainMenuPanelBase
{
    /// <summary>The view's centre line lies lower by half of this, which leaves room for the levels ahead.</summary>
    private const float ViewMargin = 265;

    /// <summary>
    /// Kept in the order of the area's levels, which the search for the first uncompleted level and
    /// the links to the previous button rely on.
    /// </summary>
    private readonly List<LevelButton> _levelButtons = [];
    private LevelButton _levelButtonTemplate = null!;
    private UiRect _mapContentRoot = null!;
    private AsyncImageLoader _areaMapImage = null!;
    private LocalizedRichText _title = null!;
    private LocalizedRichText _difficultyText = null!;
    private LeaderboardButton _leaderBoardButton = null!;
    private ScalingButton _storyButton = null!;
    private Area? _areaDef;
    private LevelButton? _firstNotCompletedButton;
    private int _currentDifficulty;
    private PanelConfig? _panelConfig;

    public UiRect ProgressionDotsRoot { get; private set; } = null!;
    public IReadOnlyList<LevelButton> LevelButtons => _levelButtons;
    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Map;

    private static Player Player => Init.Instance.Player;
    private static MetaGameTools Rules => Player.MetaGame;
    private bool HasLeaderBoard => _areaDef?.LeaderboardPayoutId.Length > 0;
    private float HeightView => Root.Size.y;
    /// <summary>
    /// With a view 1265 high this gives (1265 - 265) / 2 = 500.
    /// </summary>
    private float CenterOfView => (HeightView - ViewMargin) / 2;
    /// <summary>
    /// Zero when the map is shorter than the view, which keeps the clamp in CenterViewToLevel in a
    /// valid range.
    /// </summary>
    private float MaxForViewPosition => MathF.Max(0, HeightMap - HeightView);
    private GameModeContext? Context => _panelConfig?.Context;

    public void Setup(Area area, bool changeToBestDifficulty, int difficulty) =>
        Setup(
            new PanelConfig
            {
                Area = area,
                Difficulty = difficulty,
                ChangeToBestDifficulty = changeToBestDifficulty,
                GameModeType = GameModeType.Campaign,
                Context = new GameModeContext { ContextType = GameModeContextType.NormalContext },
            }
        );

    /// <summary>
    /// An unknown area is logged and leaves the panel as it was, because nothing is stored until
    /// the area is found. It can be called again: the old buttons are replaced.
    /// </summary>
    public void Setup(PanelConfig config)
    {
        if ((config.Area ?? Rules.GetAreaById(config.AreaId)) is not { } area)
        {
            Log.MainMenu.Error($"There is no area '{config.AreaId}'");
            return;
        }

        _panelConfig = config;
        _areaDef = area;
        _currentDifficulty = config.Difficulty;
        _title.Show(area.LocalizedTitle);
        _difficultyText
            .Show(LocalizationGlobals.GetDifficultyLocalizedKey(_currentDifficulty))
            .Transform.Parent!.SetShown(_currentDifficulty > MetaGameTools.DifficultyNormal);
        _storyButton.SetShown(area.OpeningStoryId != StoryId.Invalid);
        _areaMapImage.Image.Enabled = area.MapAssetPath != "";
        if (area.MapAssetPath != "")
            _areaMapImage.LoadSpriteByAddress(Globals.GetAreaMapImageAddress(area.MapAssetPath));
        // The padding counts only if it has exactly two values, top then bottom; otherwise both
        // are 0.
        var (top, bottom) = area.MapAssetPadding is [var first, var second] ? (first, second) : (0, 0);
        _mapContentRoot.Padding(0, top, 0, bottom);

        foreach (var button in _levelButtons)
        {
            button.Reset();
            Destroy(button.Object);
        }
        _levelButtons.Clear();
        // The last button is looked up before the new one is added, so each gets its predecessor
        // and the first gets null.
        foreach (var level in area.Levels)
            _levelButtons.Add(AddPoi(level, _levelButtons.LastOrDefault()));
        UpdateAllLevelButtons(config.ChangeToBestDifficulty);

        RefreshCoOpToggle();
        WatchForPartners();
        _leaderBoardButton.SetShown(HasLeaderBoard);
        // An event's leaderboard is chosen by its context, any other by the area itself.
        if (HasLeaderBoard && config.Context is { ContextType: GameModeContextType.SpecialEventContext } context)
            _leaderBoardButton.Setup(context);
        else if (HasLeaderBoard)
            _leaderBoardButton.Setup(_areaDef!);
    }

    /// <summary>A level with a configuration of its own is played as that says, whatever the difficulty and the co-op toggle.</summary>
    public void StartLevel(Level level, int usedDifficulty, bool coop)
    {
        // The bookmark is taken before the battle replaces the menu, while the scroll position and
        // toggle can still be read.
        _menuScene?.StoreBookmark();
        var area = _areaDef!;
        // The level's own config is cloned because SetSound is called on it below, and the level
        // definition is shared.
        var config =
            level.GameplayConfig?.Clone()
            ?? GameplayConfig.CreateFromMapPanel(
                coop ? GameModeType.CoopCampaign : _panelConfig!.GameModeType,
                Rng.Range(0, int.MaxValue),
                usedDifficulty,
                level.FullLevelRef,
                level.LevelPath,
                area.ElementalEnhancement,
                level.LoadoutFilterId.Length > 0 ? level.LoadoutFilterId : area.LoadoutFilterId,
                "",
                Context
            );
        if (!config.IsGameModeContextValid())
            return;

        config.SetSound(area, level);
        ModeScreens.StartBattle(config);
    }

    /// <summary>
    /// Runs in a fixed order: locks by difficulty, then locks for co-op, then the search for the
    /// first uncompleted level, which must see the final locks.
    /// </summary>
    public void UpdateAllLevelButtons(bool centerToBestLevel)
    {
        foreach (var button in _levelButtons)
        {
            button.SetupUnlockedByDifficulty(_currentDifficulty);
            if (PlaysCoop && button.LevelDef.DisableCoop)
                button.SetUnlocked(false);
            button.SetGlowing(false);
        }
        RefreshLevelButtonsForCoOp();

        _firstNotCompletedButton = _levelButtons.Find(button =>
            button.IsUnlocked && !Rules.IsLevelDifficultyCompleted(button.LevelDef.FullLevelRef, _currentDifficulty, Context)
        );
        // If every unlocked level is completed, the last button of the area is centred instead.
        if (centerToBestLevel && (_firstNotCompletedButton ?? _levelButtons.LastOrDefault()) is { } best)
            CenterViewToLevel(best);
        if (_firstNotCompletedButton is null)
            return;
        // The flag is consumed only when there is a level to reveal; the early return above leaves
        // it pending.
        if (Player.Pending.UnlockedNewLevel.Consume())
            PlayUnlockAnimationSequence();
        else
            _firstNotCompletedButton.SetGlowing(true);
    }

    /// <summary>
    /// Scrolls the content down by a negative offset, clamped to the map's ends. With a centre of
    /// 500 and a maximum of 1735, a button at 900 gives -400, while one at 300 gives -200 before
    /// the clamp and so stays at 0.
    /// </summary>
    public void CenterViewToLevel(LevelButton button)
    {
        var offset = button.PositionOnMap.y - CenterOfView;
        _mapContentRoot.AnchoredPosition = new Vec2(0, -Math.Clamp(offset, 0, MaxForViewPosition));
    }

    /// <summary>
    /// Centres on the previous level, overriding any earlier centring on the new one, so that the
    /// trail is seen from its start. The button is locked again first, so that the animation has
    /// something to unlock.
    /// </summary>
    public void PlayUnlockAnimationSequence()
    {
        if (_firstNotCompletedButton is not { } button)
            return;
        if (button.PreviousLevelButton is { } previous)
            CenterViewToLevel(previous);
        button.SetUnlocked(false);
        button.PlayUnlockAnimation(1);
    }

    /// <summary>
    /// Difficulties count from 1 and the table ids from 0, so difficulty 2 asks for index 1.
    /// Without an area the result is empty.
    /// </summary>
    public string GetCurrentDropTableId() => _areaDef?.DropTableIds.Clamped(_currentDifficulty - 1, "") ?? "";

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        if (bookmark is MapPanelBookmark stored)
        {
            // The position and toggle are restored before Setup, which refreshes the toggle and
            // the buttons. Clearing ChangeToBestDifficulty keeps Setup from centring on the best
            // level and losing the restored position.
            _mapContentRoot.AnchoredPosition = stored.CenterPos;
            _coopToggle = stored.CoopToggle;
            stored.Config.ChangeToBestDifficulty = false;
            stored.Config.Difficulty = stored.Difficulty;
            Setup(stored.Config);
        }
        // OnDestroyed removes this handler; without that the player object would keep a destroyed
        // panel alive and call it.
        Player.InventoryChangedEvent += RefreshCoOpToggle;

        // Nothing is left to do in a completed area, so the world map comes back. Both flags must be consumed.
        if (menuScene.GetCurrentPanel() == this && (Player.Pending.UnlockedNewArea.Consume() | Player.Pending.CompletedSideQuest.Consume()))
            PopStack();
    }

    public override void OnEnter()
    {
        RefreshCoOpToggle();
        // While a matchmaking socket is pending, the watch for partners is not started again.
        if (_pendingMatchMakingSocket is null)
            WatchForPartners();
    }

    public override void OnLeave() => StopWatching();

    /// <summary>
    /// Null until a Setup has succeeded, as there is nothing to return to. The config is passed by
    /// reference, so OnInit's changes to it reach the same object.
    /// </summary>
    public override MainMenuScene.MainMenuSubPanelBookmark? StoreBookmark() =>
        _panelConfig is null
            ? null
            : new MapPanelBookmark
            {
                Config = _panelConfig,
                CenterPos = _mapContentRoot.AnchoredPosition,
                CoopToggle = _coopToggle,
                Difficulty = _currentDifficulty,
            };

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.Energy;
        _topBarPosition = new Vec2(20, 35);
    }

    protected override void OnDestroyed()
    {
        StopWatching();
        // The null checks cover a shutdown in which the game instance or its player is already
        // gone.
        Init.Instance?.Player?.InventoryChangedEvent -= RefreshCoOpToggle;
        base.OnDestroyed();
    }

    private LevelButton AddPoi(Level level, LevelButton? previous)
    {
        var button = Instantiate(_levelButtonTemplate, _mapContentRoot).SetMapPanel(this);
        button.SetShown(true);
        button
            .Setup(_areaDef!, level, Context, _areaDef!.MapAssetPadding.ElementAtOrDefault(1), _currentDifficulty, OnLevelClicked)
            .SetPreviousButton(previous);
        // Scores are stored per difficulty from index 0, and a level with fewer scores yields the
        // default value.
        if (HasLeaderBoard && Rules.GetLevelProgress(level.FullLevelRef, Context) is { } progress)
            button.SetupLevelScore(progress.Scores.ElementAtOrDefault(_currentDifficulty - 1));
        return button;
    }

    private void OnLevelClicked(LevelButton button)
    {
        if (button.IsUnlocked)
            StartLevel(button.LevelDef, _currentDifficulty, PlaysCoop);
        else
            ZQFloatingTextManager.ShowToastText("level_locked", MSG_LEVEL_LOCKED);
    }

    private void OnClickReplayInfo()
    {
        if (_areaDef!.ReplayReward == "")
            ZQFloatingTextManager.ShowToastText("nil_replay", MSG_NO_REPLAY_REWARDS);
        else
            ReplayRewardInfoModal.Open(_areaDef.ReplayReward, GetCurrentDropTableId());
    }

    private void OnClickStoryButton()
    {
        var area = _areaDef!;
        // The area counts as finished once its last level is completed on normal difficulty,
        // whatever difficulty is selected. An area without levels never does, so its closing story
        // stays out of the list.
        var isCompleted =
            area.Levels is [.., var last] && Rules.IsLevelDifficultyCompleted(last.FullLevelRef, MetaGameTools.DifficultyNormal, Context);
        StoryId[] stories =
            isCompleted && area.ClosingStoryId != StoryId.Invalid ? [area.OpeningStoryId, area.ClosingStoryId] : [area.OpeningStoryId];
        StorySequencePlayerModal.Open().Setup(stories, static () => GlobalAudioHandler.Instance?.EnterMenu(false));
    }
}
