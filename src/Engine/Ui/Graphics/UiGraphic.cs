namespace Brightoak.Engine;

/// <summary>Something visible on a canvas.</summary>
public abstract class UiGraphic : Component
{
    private float _renderAlpha = 1,
        _fadeTo,
        _fadeLeft;
    private bool _isFading,
        _fadesUnscaled;

    public Color Color { get; set; } = Color.White;

    /// <summary>A second alpha that effects use without touching the colour.</summary>
    public float RenderAlpha
    {
        get => _renderAlpha;
        set
        {
            _renderAlpha = value;
            _fadeLeft = 0;
        }
    }

    public Material? Material { get; set; }

    /// <summary>Whether the graphic can be hit, also while it is invisible.</summary>
    public bool CatchesPointer { get; set; } = true;

    /// <summary>A colour that a control lays over the graphic to show its state.</summary>
    internal Color StateColor { get; set; } = Color.White;

    internal Color Tint
    {
        get
        {
            var tint = Color * StateColor;
            tint.a *= _renderAlpha;
            return tint;
        }
    }

    protected UiRect Rect => Object.Rect;

    /// <summary>Moves <see cref="RenderAlpha"/> evenly to a value. Setting that value ends the fade.</summary>
    public void FadeRenderAlpha(float alpha, float seconds, bool unscaled = false)
    {
        if (seconds <= 0)
        {
            RenderAlpha = alpha;
            return;
        }
        if (!_isFading)
            UiSystem.Fading.Add(this);
        _isFading = true;
        _fadeTo = alpha;
        _fadeLeft = seconds;
        _fadesUnscaled = unscaled;
    }

    /// <summary>Writes the graphic's quads. <paramref name="tint"/> is its colour with all inherited alpha applied.</summary>
    protected internal abstract void Paint(Painter painter, Color tint);

    /// <summary>Call it when the graphic's preferred size may have changed.</summary>
    protected void PreferredSizeChanged()
    {
        if (Object is not null)
            UiSystem.NeedsLayout(Rect);
    }

    protected internal override void TakeStateFrom(Component source)
    {
        var other = (UiGraphic)source;
        Color = other.Color;
        RenderAlpha = other._renderAlpha;
        Material = other.Material;
        CatchesPointer = other.CatchesPointer;
    }

    /// <summary>Advances the fade by one frame; false when it is over.</summary>
    internal bool StepFade()
    {
        if (_fadeLeft > 0)
        {
            var delta = _fadesUnscaled ? Clock.UnscaledDelta : Clock.Delta;
            _renderAlpha = delta >= _fadeLeft ? _fadeTo : _renderAlpha + (_fadeTo - _renderAlpha) * delta / _fadeLeft;
            _fadeLeft -= delta;
        }
        return _isFading = _fadeLeft > 0 && !IsDestroyed;
    }
}
