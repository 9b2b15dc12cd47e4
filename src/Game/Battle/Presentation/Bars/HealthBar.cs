/*
 * Drives a character's bar from a config, a few visibility flags and an offset. OnWake records the
 * template's local position, from which Setup derives the base offset, so it has to run first.
 * Setup fills the parts from the config and sets _hasBeenSetup; until then progress updates are
 * ignored. Changes of visibility go through ApplyVisibility, and changes of offset or lift end in
 * PlaceBar. OnUpdate only animates the ready glow.
 */
using System.Globalization;
using static CharacterDef;

/// <summary>The bar above a character in battle: health, armour or charge, level, crown, side effects. Its owner sets the values.</summary>
public sealed partial class HealthBar : Component
{
    /// <summary>The address of the object to place under a character.</summary>
    public const string Template = "Battle/HealthBar.template";

    private static readonly Vec3 s_levelBoxPositionInCenter = new(1, 3, -1),
        s_sourceLevelBoxPositionWithHealthBar = new(-36, 3, -1);

    // Parts of the template.
    public HealthProgressFlashBar _healthProgress = null!;
    public HealthProgressBar _specialProgress = null!;
    public HealthProgressFlashBar _armorProgress = null!;
    public SpriteDrawer _specialReadyGlow = null!;
    public SpriteDrawer _teamFrame = null!;
    public SpriteRendererSelector _levelBoxRenderer = null!;
    public SpriteDrawer _bossCrownRenderer = null!;
    public Transform _scaledObjectsParent = null!;
    public WorldLabel _levelText = null!;
    public SceneObject _sideEffectsParent = null!;
    public List<SpriteDrawer> _sideEffectIcons = [];

    private HealthBarConfig _config = new();
    private bool _hasBeenSetup;
    private TimelineAnim? _specialReadyGlowAnim;

    /// <summary>
    /// The source position with its x scaled to the bar's width; Setup computes it.
    /// </summary>
    private Vec3 _levelBoxPositionWithHealthBar = s_sourceLevelBoxPositionWithHealthBar;
    /// <summary>
    /// The current offset is the base offset times the multiplier, plus the addition. Lift stays
    /// out of it and is added only in PlaceBar.
    /// </summary>
    private Vec3 _templateOffset,
        _baseOffset,
        _offsetAddition,
        _currentOffset;
    private float _offsetMultiplier = 1,
        _lift;

    private bool _globalVisibleFlag = true,
        _healthProgressVisibleFlag = true,
        _armorProgressVisibleFlag = true,
        _readyGlowVisibleFlag;

    /// <summary>How much higher than usual the bar hangs, so that it covers nobody's face.</summary>
    public float Lift
    {
        get => _lift;
        set
        {
            if (_lift == value)
                return;
            _lift = value;
            PlaceBar();
        }
    }

    /// <summary>The height above the feet without <see cref="Lift"/>.</summary>
    public float Height => _currentOffset.y;

    /// <summary>
    /// HealthBarPlaces skips bars for which this is false. A level box counts even while the health
    /// progress is hidden.
    /// </summary>
    public bool IsShown => _globalVisibleFlag && (_healthProgressVisibleFlag || _config.enableLevelBox);

    public Transform LevelBoxTransform => _levelBoxRenderer.Transform;

    /// <summary>
    /// Can run again on the same bar, as ResetRevive does. It resets the offset multiplier, the
    /// addition and the charge, but keeps the lift and the global flag.
    /// </summary>
    public void Setup(HealthBarConfig config)
    {
        _config = config;
        _healthProgressVisibleFlag = config.healthProgressStartsEnabled;
        _healthProgress.Setup(config.healthBar, config);
        _specialProgress.Setup(config.specialBar, config);
        _armorProgress.Setup(config.armorBar, config);
        if (config.enableReadyGlow)
            StartReadyGlow();

        var scale = ScaleOf(config.size);
        // White is only a filler: ApplyVisibility hides the frame when there is no team colour.
        _teamFrame.Color = config.teamColor ?? Color.White;
        _levelBoxRenderer.SetSpriteByIndex(config.levelBoxSpriteIdx);
        // Short and Long stretch only the width, which would distort the box, so it scales only
        // with Large.
        LevelBoxTransform.LocalScale = config.size == HealthBarKind.Large ? scale : Vec3.One;
        _scaledObjectsParent.LocalScale = scale;
        _levelBoxPositionWithHealthBar = s_sourceLevelBoxPositionWithHealthBar;
        // Keeps the box at the bar's end: -36 becomes -50.4 for Long (1.4) and -108 for Large (3).
        _levelBoxPositionWithHealthBar.x *= scale.x;

        // Starts from the template's offset, not the last base offset, so repeated setups do not
        // add up.
        _baseOffset = (_templateOffset + new Vec3(0, config.offsetY, 0)) * config.positionScale;
        SetOffsetMultiplierAndAddition(1, Vec3.Zero);
        _levelText.Text = config.level.ToString(CultureInfo.InvariantCulture);
        // Has to be set before SetAttackProgressBar below, which does nothing until then.
        _hasBeenSetup = true;
        ApplyVisibility();
        SetAttackProgressBar(0);
    }

    public void ResetRevive()
    {
        // UpdateProgress clears this flag at zero hitpoints and cannot set it again, so a revived
        // character needs it restored here.
        _globalVisibleFlag = true;
        Setup(_config);
    }

    public void UpdateProgress(float currentHitpoints, float maxHitpoints, float currentArmor, float maxArmor)
    {
        if (!_hasBeenSetup)
            return;
        var wasShown = (_globalVisibleFlag, _healthProgressVisibleFlag, _armorProgressVisibleFlag);
        // Only ever switches on: after a drop to 80 of 100, the bar stays visible even when healed
        // to 100.
        _healthProgressVisibleFlag |= currentHitpoints < maxHitpoints || maxArmor > 0;
        _armorProgressVisibleFlag = maxArmor > 0;
        // Only ever switches off: once hitpoints reach zero, later healing does not bring the bar
        // back.
        _globalVisibleFlag &= currentHitpoints > 0;
        // Called for every progress change, so the parts are switched only when a flag has
        // flipped.
        if (wasShown != (_globalVisibleFlag, _healthProgressVisibleFlag, _armorProgressVisibleFlag))
            ApplyVisibility();

        _healthProgress.UpdateProgress(currentHitpoints, maxHitpoints);
        if (maxArmor > 0)
            _armorProgress.UpdateProgress(currentArmor, maxArmor);
        else
            _armorProgress.ResetProgress();
    }

    /// <summary>From 0 to 1.</summary>
    public void SetAttackProgressBar(float progress)
    {
        if (_hasBeenSetup)
            _specialProgress.UpdateProgress(progress, 1);
    }

    public void SetOffsetMultiplier(float multiplier) => SetOffsetMultiplierAndAddition(multiplier, _offsetAddition);

    public void SetOffsetAddition(Vec3 addition) => SetOffsetMultiplierAndAddition(_offsetMultiplier, addition);

    public void SetOffsetMultiplierAndAddition(float multiplier, Vec3 addition)
    {
        _offsetMultiplier = multiplier;
        _offsetAddition = addition;
        // A base height of 100, a multiplier of 1.5 and an addition of 10 give 160. With a lift of
        // 20 the bar hangs at 180, while Height stays 160.
        _currentOffset = _baseOffset * multiplier + addition;
        PlaceBar();
    }

    protected override void OnWake() => _templateOffset = _baseOffset = _currentOffset = Transform.LocalPosition;

    protected override void OnUpdate()
    {
        // The animation stands still while the glow is hidden, and there is none unless the config
        // enabled it.
        if (!_specialReadyGlow.Enabled || _specialReadyGlowAnim is null)
            return;
        _specialReadyGlowAnim.Update();
        _specialReadyGlow.Transform.LocalScale = new Vec3(_specialReadyGlowAnim.GetValue(0), _specialReadyGlowAnim.GetValue(1), 1);
    }

    private void PlaceBar() => Transform.LocalPosition = _currentOffset + new Vec3(0, _lift, 0);

    private static Vec3 ScaleOf(HealthBarKind size) =>
        size switch
        {
            HealthBarKind.Short => new Vec3(0.7f, 1, 1),
            HealthBarKind.Normal => Vec3.One,
            HealthBarKind.Long => new Vec3(1.4f, 1, 1),
            HealthBarKind.Large => new Vec3(3, 3, 3),
            _ => throw new ArgumentOutOfRangeException(nameof(size), size, "There is no health bar of this size"),
        };

    /// <summary>One track for the width and one for the height.</summary>
    private void StartReadyGlow()
    {
        _specialReadyGlowAnim = new TimelineAnim(null, true);
        // Both tracks start and end at 1. The height grows to 1.4 at 0.8 and is back at 1.6, while
        // the width peaks at only 1.08.
        foreach (var (track, peak) in (ReadOnlySpan<(int, float)>)[(0, 1.08f), (1, 1.4f)])
        {
            _specialReadyGlowAnim.AddKey(track, 0, 1);
            _specialReadyGlowAnim.AddKey(track, 0.8f, peak, Easing.CubicEaseInOut);
            _specialReadyGlowAnim.AddKey(track, 1.6f, 1, Easing.CubicEaseInOut);
        }
        _specialReadyGlowAnim.Start();
    }
}
