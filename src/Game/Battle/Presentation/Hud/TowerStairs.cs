using Brightoak.UI;
using CharacterAssets;

namespace LevelUi;

/// <summary>Fills the dark time between two floors of a tower: the heroes run up its stairs, past windows and the next floor's number.</summary>
public sealed class TowerStairs : Component, ITemplate
{
    private const int Steps = 13;
    private const int MostHeroes = 5;
    private const float StepsPerSecond = 3.2f;
    private const float FramesPerSecond = 14;
    private const float HeroScale = 1.5f;

    /// <summary>Of the middle step's top over the middle of the screen.</summary>
    private const float Height = -90;
    private const float StepDepth = 1100;

    /// <summary>Character art that looks up to the left.</summary>
    private const int UpLeft = 1;

    /// <summary>The share of the fade at which the stairs begin to show.</summary>
    private const float FirstSeen = 0.4f;

    /// <summary>How much slower than the stairs the wall behind them passes.</summary>
    private const float WallSpeed = 0.5f;

    /// <summary>The wall's pattern repeats after this way across and down.</summary>
    private const float WallRepeat = 192;

    private const int Windows = 3;

    /// <summary>The part of the way between two windows after which the floor's number, painted halfway, passes the middle.</summary>
    private const float NumberPassed = 0.4f;

    private const float NumberFadeSeconds = 0.3f;

    private static readonly Vec2 s_step = new(-78, 46);
    private static readonly Vec2 s_windowGap = s_step * 6.5f;

    private readonly List<CharacterSprites.Pose> _running = [];
    private UiGroup _group = null!;
    private UiImage _wall = null!;
    private UiImage[] _windows = [];
    private Label _floor = null!;
    private UiImage[] _steps = [];
    private UiImage[] _heroes = [];
    private IEnumerable<CharacterGo> _heroesToLoad = [];
    private float _time;

    public void Build(UiRect root)
    {
        root.Stretch();
        _group = root.Group();
        _group.BlocksPointer = false;
        _wall = root.Image("tower_wall", 960, 1920).At(Anchor.Center);
        _windows = [.. Enumerable.Range(0, Windows).Select(_ => root.Image("tower_window", 190, 300).At(Anchor.Center))];
        _floor = root.Number().FontSize(230).Outlined();
        _floor.Sized(500, 260).At(Anchor.Center);
        _steps = [.. Enumerable.Range(0, Steps).Select(_ => root.Image("tower_step", -s_step.x, StepDepth).At(Anchor.Center))];
        _heroes = [.. Enumerable.Range(0, MostHeroes).Select(_ => root.Image(null, 1, 1).Tinted(Color.White).Hidden())];
    }

    /// <summary>Shows the stairs with the next fade.</summary>
    /// <param name="heroes">Asked again while it is empty, because a battle's first fade begins before its heroes are there.</param>
    public void Climb(int floor, IEnumerable<CharacterGo> heroes)
    {
        Tween.KillOf(_floor);
        _floor.Color = _floor.Color.WithAlpha(1);
        _floor.Text = $"{floor}";
        _heroesToLoad = heroes;
        _running.Clear();
        _time = 0;
        foreach (var image in _heroes)
            image.Object.SetActive(false);
    }

    /// <summary>For when a title begins to say the same.</summary>
    public void FadeFloorNumber() => Tween.Alpha(_floor, 0, NumberFadeSeconds);

    /// <param name="darkness">How far the screen has faded, from 0 to 1.</param>
    /// <returns>How clearly the stairs are seen, from 0 to 1.</returns>
    public float Follow(float darkness) => _group.Alpha = Math.Clamp((darkness - FirstSeen) / (1 - FirstSeen), 0, 1);

    protected override void OnUpdate()
    {
        if (_heroesToLoad.Any())
            LoadHeroes();
        _time += Clock.UnscaledDelta;
        var climbed = _time * StepsPerSecond % 1;
        for (var i = 0; i < _steps.Length; i++)
            _steps[i].Object.Rect.AnchoredPosition = s_step * (i - Steps / 2 - climbed) + new Vec2(0, Height - StepDepth / 2);
        PassWall(_time * StepsPerSecond * WallSpeed);
        for (var i = 0; i < Math.Min(_running.Count, MostHeroes); i++)
            ShowHero(_heroes[i], _running[i], i);
    }

    private void PassWall(float steps)
    {
        var way = -s_step * steps;
        _wall.Object.Rect.AnchoredPosition = new Vec2(way.x % WallRepeat - WallRepeat / 2, way.y % WallRepeat + WallRepeat / 2);
        var passed = steps * s_step.Length / s_windowGap.Length - NumberPassed;
        _floor.Object.Rect.AnchoredPosition = s_windowGap * -passed + new Vec2(0, 290);
        for (var i = 0; i < _windows.Length; i++)
            _windows[i].Object.Rect.AnchoredPosition = s_windowGap * (i - Windows / 2 - (passed + 1) % 1 + 0.5f) + new Vec2(60, 290);
    }

    private void LoadHeroes()
    {
        var catalogue = NewCharacterAssets.Instance!;
        foreach (var type in _heroesToLoad.Select(static hero => hero.TypeId).Take(MostHeroes))
        {
            if (catalogue.GetCharacterAsset(type, false) is { } asset)
                catalogue.GetCharacterSpritesByAddress(type, asset.atlasName, sprites => _running.Add(sprites.GetPoseSprites("CombatRun")));
        }
        _heroesToLoad = [];
    }

    private void ShowHero(UiImage image, CharacterSprites.Pose pose, int place)
    {
        var frames = pose.Directions[UpLeft % pose.Directions.Length].Sprites;
        if (frames[(int)(_time * FramesPerSecond + place * 3) % frames.Length] is not { } sprite)
            return;
        image.Object.SetActive(true);
        image.Sprite = sprite;
        var rect = image.Object.Rect;
        rect.Pivot = sprite.Pivot;
        rect.SizeDelta = sprite.Rect.Size * HeroScale;
        var hop = MathF.Abs(MathF.Sin((_time * StepsPerSecond + place * 0.37f) * MathF.PI)) * 16;
        rect.AnchoredPosition = s_step * ((MostHeroes / 2 - place) * 1.35f) + new Vec2(0, Height + hop);
    }
}
