using Brightoak.UI;
using CharacterAssets;

namespace LevelUi;

/// <summary>Fills the dark time between two floors of a tower: the heroes run up its stairs, under the number of the next floor.</summary>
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

    private static readonly Vec2 s_step = new(-78, 46);
    private static readonly Color s_top = Color.FromHex("8C86A8");
    private static readonly Color s_front = Color.FromHex("4A4466");

    private readonly List<CharacterSprites.Pose> _running = [];
    private UiGroup _group = null!;
    private Label _floor = null!;
    private UiRect[] _steps = [];
    private UiImage[] _heroes = [];
    private IEnumerable<CharacterGo> _heroesToLoad = [];
    private float _time;

    public void Build(UiRect root)
    {
        root.Stretch();
        _group = root.Group();
        _group.BlocksPointer = false;
        _steps = [.. Enumerable.Range(0, Steps).Select(_ => BuildStep(root))];
        _heroes = [.. Enumerable.Range(0, MostHeroes).Select(_ => root.Image(null, 1, 1).Tinted(Color.White).Hidden())];
        _floor = root.Number().FontSize(230).Outlined();
        _floor.Sized(500, 260).At(Anchor.Center, 0, 255);
    }

    /// <summary>Shows the stairs with the next fade.</summary>
    /// <param name="heroes">Asked again while it is empty, because a battle's first fade begins before its heroes are there.</param>
    public void Climb(int floor, IEnumerable<CharacterGo> heroes)
    {
        _floor.Text = $"{floor}";
        _heroesToLoad = heroes;
        _running.Clear();
        _time = 0;
        foreach (var image in _heroes)
            image.Object.SetActive(false);
    }

    /// <param name="darkness">How far the screen has faded, from 0 to 1.</param>
    public void Follow(float darkness) => _group.Alpha = Math.Clamp((darkness - FirstSeen) / (1 - FirstSeen), 0, 1);

    protected override void OnUpdate()
    {
        if (_heroesToLoad.Any())
            LoadHeroes();
        _time += Clock.UnscaledDelta;
        var climbed = _time * StepsPerSecond % 1;
        for (var i = 0; i < _steps.Length; i++)
            _steps[i].AnchoredPosition = s_step * (i - Steps / 2 - climbed) + new Vec2(0, Height - StepDepth / 2);
        for (var i = 0; i < Math.Min(_running.Count, MostHeroes); i++)
            ShowHero(_heroes[i], _running[i], i);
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

    /// <summary>A column, so that no step covers another while they fade.</summary>
    private static UiRect BuildStep(UiRect root)
    {
        var step = root.Box("Step").Sized(-s_step.x, StepDepth).At(Anchor.Center);
        step.Wash(s_front).Stretch(0, 18, 0, 0);
        step.Wash(s_top).Sized(-s_step.x, 18).At(Anchor.Top);
        return step;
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
