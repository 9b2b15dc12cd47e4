/*
 * Draws a horizontal bar by scaling and shifting a front sprite, with up to three marks on it.
 * Until Setup supplies an enabled config the bar can't become visible; after that UpdateProgress
 * delivers values and PropagateVisibility decides what shows. Values that arrive while the bar is
 * hidden are kept and drawn once it is shown.
 */
using static CharacterDef;

/// <summary>A bar that empties towards its left end.</summary>
public class HealthProgressBar : Component
{
    /// <summary>The width of a full bar.</summary>
    private const float FrontRendererSize = 61;

    private const float MinVisibleFraction = 0,
        MaxVisibleFraction = 1;

    public SpriteRendererSelector _frontRenderer = null!;
    public SpriteRendererSelector _backRenderer = null!;

    /// <summary>Three, or null for a bar without marks.</summary>
    public List<SpriteDrawer> _dividerRenderers = [];

    protected HealthProgressBarConfig _progressBarConfig = new();
    /// <summary>
    /// _maxValue is 0 from a reset until the next update, which keeps an empty bar from being drawn
    /// as 0 / 0, and at least 1 afterwards.
    /// </summary>
    protected float _currentValue,
        _previousValue,
        _maxValue;
    private HealthBarConfig _config = new();
    private bool _visibleFlag;

    public bool IsVisible => _visibleFlag;

    /// <summary>
    /// Leaves visibility alone, so changed flags take effect at the next PropagateVisibility. The
    /// configs are stored first because PlaceDividers reads the size.
    /// </summary>
    public virtual void Setup(HealthProgressBarConfig progressBarConfig, HealthBarConfig config)
    {
        _progressBarConfig = progressBarConfig;
        _config = config;
        _frontRenderer.SetSpriteByIndex(progressBarConfig.spriteIdx);
        _backRenderer.SetSpriteByIndex(progressBarConfig.spriteIdx);
        PlaceDividers();
        ResetProgress();
    }

    public virtual void UpdateProgress(float currentValue, float maxValue)
    {
        _currentValue = currentValue;
        _maxValue = MathF.Max(1, maxValue);
        // After a reset the bar counts as having been full: a first update of 30 out of 100 leaves
        // 100 as the previous value.
        if (_previousValue <= 0)
            _previousValue = _maxValue;
        if (_visibleFlag)
            ShowFront();
    }

    public virtual void ResetProgress() => _currentValue = _previousValue = _maxValue = 0;

    public virtual void PropagateVisibility(bool visible)
    {
        _visibleFlag = visible && _progressBarConfig.enabled;
        _frontRenderer.Enabled = _backRenderer.Enabled = _visibleFlag;
        ShowDividers(_visibleFlag && _progressBarConfig.enableDividers);
        // What happened to a hidden bar has not been drawn.
        if (_visibleFlag && _maxValue > 0)
            ShowFront();
    }

    /// <summary>Draws a sprite as wide as a share of the bar, from its left end.</summary>
    protected static void Stretch(SpriteDrawer drawer, float part)
    {
        drawer.Transform.LocalScale = new Vec3(part, 1, 1);
        // Scaling works around the centre, so the sprite moves left by half of what it lost: for
        // 0.5 that is 0.5 * -61 / 2 = -15.25.
        drawer.Transform.LocalPosition = drawer.Transform.LocalPosition with { x = (1 - part) * -FrontRendererSize / 2 };
    }

    private void ShowFront() =>
        Stretch(_frontRenderer.SpriteRenderer, MathTools.Clamp(_currentValue / _maxValue, MinVisibleFraction, MaxVisibleFraction));

    private static ReadOnlySpan<float> DividerPlaces(HealthBarKind size) =>
        size switch
        {
            HealthBarKind.Short => [0],
            HealthBarKind.Normal or HealthBarKind.Large => [-10, 10],
            HealthBarKind.Long => [-15.5f, 0, 15.5f],
            _ => throw new ArgumentOutOfRangeException(nameof(size), size, "There is no health bar of this size"),
        };

    private void PlaceDividers()
    {
        var places = DividerPlaces(_config.size);
        for (var i = 0; i < places.Length && i < _dividerRenderers.Count; i++)
        {
            var place = _dividerRenderers[i].Transform;
            place.LocalPosition = place.LocalPosition with { x = places[i] };
        }
    }

    private void ShowDividers(bool shown)
    {
        // A Normal bar has two places, so a third mark stays off.
        var count = shown ? DividerPlaces(_config.size).Length : 0;
        for (var i = 0; i < _dividerRenderers.Count; i++)
            _dividerRenderers[i].Enabled = i < count;
    }
}
