using Brightoak.UI;
using Proto;
using Area = Proto.Campaign.Types.Area;

/// <summary>The world map, on which the player picks an area and the difficulty.</summary>
public partial class CampaignPanel : MainMenuPanelBase
{
    public enum Difficulty
    {
        /// <summary>Not chosen yet.</summary>
        Unlocked = 0,
        Normal = 1,
        Hard = 2,
        Expert = 3,
        Nightmare = 4,
    }

    public sealed class CampaignPanelBookmark : MainMenuScene.MainMenuSubPanelBookmark
    {
        public Vec2 CenterPos { get; init; }
        public Difficulty Difficulty { get; init; }
    }

    private const float PanToAreaDuration = 0.5f;
    private const float LandFadeSeconds = 0.15f;
    private const float LongestWaitForLand = 3;

    private static readonly Vec2 s_defaultCenter = new(1566, 364);
    private static readonly Dictionary<Difficulty, FeatureId> s_features = new()
    {
        [Difficulty.Hard] = FeatureId.LevelDifficulty,
        [Difficulty.Expert] = FeatureId.LevelDifficultyExpert,
        [Difficulty.Nightmare] = FeatureId.LevelDifficultyNightmare,
    };

    private readonly List<PoiButton> _areaButtons = [];
    private UiRect _mapContentRoot = null!;
    private ScrollView _mapScrollRect = null!;
    private AsyncImageLoader _worldMapImage = null!;
    private PoiButton _poiButtonTemplate = null!;
    private UiRect _progressionDotsRoot = null!;
    private ZQBadge _difficultyButtonBadge = null!;
    private PoiButton? _currentUnlockedButton;
    private Difficulty _difficultyToggle;

    public ScalingButton DifficultyButton { get; private set; } = null!;
    public IReadOnlyList<PoiButton> AreaButtons => _areaButtons;
    public MapPanel MapAnimRoot => Sibling<MapPanel>();
    public override Proto.MainMenuScene.Types.Panel TutorialPanelId => Proto.MainMenuScene.Types.Panel.Campaign;

    private static Player Player => Init.Instance.Player;
    private static MetaGameTools Rules => Player.MetaGame;
    private static bool InTutorial => Init.ClientInterface.TutorialInProgress();

    public void RefreshVisual() => PopulateMap(true);

    public void PopulateMap(bool centerToBestArea)
    {
        if (_difficultyToggle == Difficulty.Unlocked)
            _difficultyToggle = (Difficulty)Rules.GetFurthestUnlockedDifficulty();
        foreach (var button in _areaButtons)
        {
            button.Reset();
            Destroy(button.Object);
        }
        _areaButtons.Clear();
        _currentUnlockedButton = null;

        var sideQuests = Rules.GetAllSideQuestAreaIds().ToHashSet();
        foreach (var id in Rules.GetMainCampaign().Threads.SelectMany(static thread => thread.Pois))
        {
            if (Rules.GetAreaById(id) is not { } area || ButtonOf(id) is not null)
                Log.MainMenu.Error($"The campaign's area '{id}' is unknown or listed twice");
            else if (!area.Hidden)
                AddArea(area, sideQuests.Contains(id));
        }
        foreach (var button in _areaButtons)
            button.SetPreviousButton(ButtonOf(Rules.GetPreviousAreaId(button.Poi!.Id)));
        OnDifficultyChanged(_difficultyToggle, centerToBestArea, false);
    }

    public void SetDifficulty(Difficulty difficulty) => OnDifficultyChanged(difficulty, true, false);

    public void OnDifficultyChanged(Difficulty difficulty, bool centerToBestArea, bool animated)
    {
        _difficultyToggle = difficulty;
        DifficultyButton.CaptionLabel().Show(LocalizationGlobals.GetDifficultyLocalizedKey((int)difficulty));
        DifficultyButton.SetRole(
            difficulty switch
            {
                Difficulty.Hard => ButtonRole.Primary,
                Difficulty.Expert => ButtonRole.Danger,
                Difficulty.Nightmare => ButtonRole.Special,
                _ => ButtonRole.Confirm,
            }
        );
        foreach (var button in _areaButtons)
        {
            button.OnDifficultyChange((int)difficulty);
            button.SetGlowing(false, false);
        }

        _currentUnlockedButton = ButtonOf(Rules.GetCurrentMainProgressionArea((int)difficulty)?.Id) ?? _currentUnlockedButton;
        if (centerToBestArea && !InTutorial)
            CenterViewToArea(
                ButtonOf(Rules.GetFirstUncompletedMainProgressionArea((int)difficulty)?.Id) ?? _currentUnlockedButton,
                animated ? PanToAreaDuration : 0,
                0
            );
        _currentUnlockedButton?.SetGlowing(true, false);
    }

    public void CenterViewToArea(PoiButton? button, float panDuration, float delay)
    {
        var target =
            button is null ? s_defaultCenter
            : button.Poi?.MapCenter is [var x, var y] ? new Vec2(x, y)
            : -button.PositionOnMap;
        _mapScrollRect.Stop();
        Tween.KillOf(_mapContentRoot);
        if (panDuration > 0)
            Tween.AnchoredPosition(_mapContentRoot, target, panDuration).Delayed(delay);
        else
            _mapContentRoot.AnchoredPosition = target;
    }

    public void PlayUnlockAnimationSequence()
    {
        if (_currentUnlockedButton is not { } current)
            return;
        if (current.PreviousButton is { } previous)
        {
            CenterViewToArea(previous, 0, 0);
            foreach (var sideQuest in _areaButtons.Where(button => button.IsSideQuest && button.PreviousButton == previous))
            {
                sideQuest.SetUnlocked(false);
                sideQuest.PlayUnlockAnimation(1);
            }
        }
        current.SetGlowing(false, false);
        current.SetUnlocked(false);
        current.PlayUnlockAnimation(1);
        CenterViewToArea(current, PanToAreaDuration, 1.5f);
    }

    /// <summary>Sets the area's map up at the chosen difficulty. The caller pushes it.</summary>
    public MapPanel PreparePoiPanel(Area area)
    {
        var map = MapAnimRoot;
        map.Setup(area, true, (int)_difficultyToggle);
        return map;
    }

    public override void OnInit(int animRootIndex, MainMenuScene menuScene, MainMenuScene.MainMenuSubPanelBookmark? bookmark)
    {
        base.OnInit(animRootIndex, menuScene, bookmark);
        if (bookmark is CampaignPanelBookmark stored)
        {
            _mapContentRoot.AnchoredPosition = stored.CenterPos;
            _difficultyToggle = stored.Difficulty;
        }
        PopulateMap(bookmark is null);
        _worldMapImage.LoadSpriteByAddress(WorldMapAddress);
        if (menuScene.GetCurrentPanel() == this)
            OnEnter();
    }

    public override void OnVisibilityChanged(bool visible)
    {
        if (_currentUnlockedButton is not null && !InTutorial)
            CenterViewToArea(_currentUnlockedButton, 0, 0);
    }

    public override void OnEnter()
    {
        ShowMapWithLand();
        DifficultyButton.SetShown(Player.Inventory.HasUnlockedFeature(FeatureId.LevelDifficulty));

        // A restored panel is entered once before it has its buttons; the flag waits for them.
        if (_areaButtons.Count > 0 && Player.Pending.UnlockedNewArea.Consume())
            PlayUnlockAnimationSequence();
    }

    public override MainMenuScene.MainMenuSubPanelBookmark StoreBookmark() =>
        new CampaignPanelBookmark { CenterPos = _mapContentRoot.AnchoredPosition, Difficulty = _difficultyToggle };

    protected override void OnWake()
    {
        base.OnWake();
        _visibleResourceBoxes = TopBar.Boxes.LevelXp | TopBar.Boxes.Currency | TopBar.Boxes.Gems | TopBar.Boxes.Energy;
    }

    protected override void OnStart() =>
        _difficultyButtonBadge.AddNewGetter(static () => s_features.Values.Any(Rules.IsFeatureNew) ? 1 : 0);

    /// <summary>Keeps the places transparent until the land under them has loaded.</summary>
    private void ShowMapWithLand()
    {
        var group = _mapContentRoot.Group();
        Tween.KillOf(group);
        group.Alpha = 0;
        Tween.Alpha(group, 1, LandFadeSeconds).Delayed(LongestWaitForLand);
        var atOnce = true;
        _worldMapImage.LoadSpriteByAddress(
            WorldMapAddress,
            useFadeIn: false,
            () =>
            {
                Tween.KillOf(group);
                if (atOnce)
                    group.Alpha = 1;
                else
                    Tween.Alpha(group, 1, LandFadeSeconds);
            }
        );
        atOnce = false;
    }

    private PoiButton? ButtonOf(string? areaId) => _areaButtons.Find(button => button.Poi!.Id == areaId);

    private void AddArea(Area area, bool isSideQuest)
    {
        var button = Instantiate(_poiButtonTemplate, _mapContentRoot);
        button.Setup(area, isSideQuest, (int)_difficultyToggle);
        button.Params!.DotsRoot = _progressionDotsRoot;
        button.SetButtonCallback(() => OnPoiClicked(button));
        _areaButtons.Add(button);
    }

    private void OnDifficultyToggle()
    {
        var highest = s_features.Keys.LastOrDefault(static difficulty => Rules.HasUnlockedDifficulty((int)difficulty), Difficulty.Normal);
        var next = _difficultyToggle < highest ? _difficultyToggle + 1 : Difficulty.Normal;
        OnDifficultyChanged(next, true, true);
        if (s_features.TryGetValue(next, out var feature) && Rules.IsFeatureNew(feature))
            Rules.ConsumeNewItems(new() { Features = Rules.GetFeatureBitMask(feature) });
    }

    private void OnPoiClicked(PoiButton button)
    {
        var area = button.Poi!;
        if (!button.IsUnlocked)
        {
            if (Rules.GetPreviousArea(area.Id) is { } previous)
                ZQFloatingTextManager.ShowToastText(
                    "area_locked",
                    LocalizationEntries.MSG_UNLOCK_AREA,
                    previous.LocalizedTitle.GetLocalizedString()
                );
            return;
        }

        // The view stays where it is when the player comes back.
        _currentUnlockedButton = null;
        if (Rules.ShowStoryOnEntry(area) && !InTutorial)
            StorySequencePlayerModal.Open().Setup(area.OpeningStoryId, OpenArea);
        else
            OpenArea();

        void OpenArea()
        {
            if (Exists(this))
                PushStack(PreparePoiPanel(area));
        }
    }
}
