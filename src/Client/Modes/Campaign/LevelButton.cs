using AudioWrappers.Core;
using Brightoak.UI;
using Proto;
using static Proto.Campaign.Types;

/// <summary>One level on an area's map.</summary>
public class LevelButton : MapButton, ITemplate
{
    private static readonly Color _lockedColorMask = Color.FromHex("9A94AE");

    private SceneObject _coopSign = null!;
    private UiImage _lockImage = null!;
    private ImageHost _levelMarkerImage = null!;
    private Label _levelMarkerText = null!;
    private ChestRewardButton _chestButton = null!;
    private UiAmount _scoreValueText = null!;
    private MapPanel? _mapPanel;
    private Area? _areaDef;
    private GameModeContext? _context;

    public Level LevelDef { get; private set; } = new();
    public LevelButton? PreviousLevelButton { get; private set; }
    public bool ShowsCoopSign => _coopSign.ActiveSelf;

    public void Build(UiRect root)
    {
        root.Sized(120, 120).At(Anchor.BottomLeft).Pivot = new Vec2(0.5f, 0.5f);
        BuildGlow(root, 300);
        Button = root.Tappable(name: "Marker").Sized(120, 120);
        var face = Button.Face();
        _levelMarkerImage = face.Images(140, 140, "WorldMap/marker_normal.png", "WorldMap/marker_hard.png", "WorldMap/marker_boss.png");
        _levelMarkerText = face.Number().FontSize(50).Stretch(22, 18, 22, 24);
        _lockImage = face.Image("icon_lock", 54).At(Anchor.BottomRight, 10, -10);
        _chestButton = root.Widget<ChestRewardButton>().At(Anchor.Top, 0, 74);
        _scoreValueText = root.Amount("icon_star", 44, true).At(Anchor.Bottom, 0, -42);
        _coopSign = root.Image("icon_people", 72).At(Anchor.Right, 66, 10).Pulsing().Object;
    }

    public LevelButton SetMapPanel(MapPanel panel)
    {
        _mapPanel = panel;
        return this;
    }

    public LevelButton Setup(
        Area area,
        Level level,
        GameModeContext? context,
        int bottomPadding,
        int difficulty,
        Action<LevelButton> onClick
    )
    {
        _areaDef = area;
        LevelDef = level;
        _context = context;
        _levelMarkerText.Text = level.Title == "" ? level.LevelPath : level.Title;
        Object.Rect.AnchoredPosition = level.Position is [var x, var y] ? new Vec2(x + 20, y + bottomPadding - 20) : Vec2.Zero;
        Button.OnClick.Add(() => onClick(this));
        _levelMarkerImage.SelectSpriteByIndex((int)level.LevelType);
        _coopSign.SetActive(false);
        _chestButton.Setup(new(context, level, false, LocalizationEntries.UI_PLAY, () => onClick(this)));
        SetupUnlockedByDifficulty(difficulty);
        _scoreValueText.SetShown(false);
        return this;
    }

    public LevelButton SetPreviousButton(LevelButton? previous)
    {
        PreviousLevelButton = previous;
        DrawTrail(
            _mapPanel!.ProgressionDotsRoot,
            previous?.PositionOnMap ?? new Vec2(PositionOnMap.x + 100, -15),
            LevelDef.CurveControlPoint
        );
        return this;
    }

    public void EnableCoopSign(bool enable) => _coopSign.SetActive(enable && IsUnlocked);

    public void SetupUnlockedByDifficulty(int difficulty)
    {
        SetUnlocked(Init.Instance.MetaGame.IsLevelDifficultyUnlocked(_areaDef, LevelDef, difficulty, _context));
        _chestButton.OnDifficultyChange(difficulty);
    }

    public void SetupLevelScore(int score)
    {
        if (score >= 1)
            _scoreValueText.Set(score).SetShown(true);
    }

    public override void SetUnlocked(bool unlocked)
    {
        base.SetUnlocked(unlocked);
        _chestButton.Unlocked = unlocked;
    }

    public override void UpdateUnlockVisual(bool unlocked)
    {
        _lockImage.Enabled = !unlocked;
        _levelMarkerImage.Color = unlocked ? Color.White : _lockedColorMask;
    }

    public void SetGlowing(bool enable)
    {
        ShowGlow(enable && IsUnlocked);
        _chestButton.SetGlowing(IsGlowing);
    }

    public void StartGlowing()
    {
        SetGlowing(true);
        UpdateUnlockVisual(true);
        AudioWrapper.Instance?.PostEvent("play_ui_progress_campaign_levelnode_pulse");
        Pulse();
    }

    public void StopGlowing() => ShrinkGlow();

    public void PlayUnlockAnimation(float delay)
    {
        IsUnlocked = true;
        _chestButton.Unlocked = true;
        if (PreviousLevelButton is { } previous)
        {
            previous.SetGlowing(true);
            previous._chestButton.SetShown(true);
            Tween.LocalScale(previous._chestButton.Transform, 0, 0.5f).Eased(Ease.InBack).Delayed(delay * 0.15f).Completed += () =>
                previous._chestButton.SetShown(false);
        }
        LightTrail(delay, () => PreviousLevelButton?.StopGlowing(), StartGlowing);
    }
}
