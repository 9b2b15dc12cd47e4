namespace Brightoak.Engine;

/// <summary>Chooses the canvas's scale by the size of what its camera fills.</summary>
public class UiScaler : Component
{
    public ScaleMode Mode
    {
        get;
        set => Change(ref field, value);
    } = ScaleMode.WithScreen;

    /// <summary>The size that the content is laid out for. With the default settings only its width counts.</summary>
    public Vec2 Reference
    {
        get;
        set => Change(ref field, value);
    } = new(768, 1366);
    public ScreenMatch Match
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>For <see cref="ScreenMatch.WidthOrHeight"/>: 0 follows the width, 1 the height, what lies between blends.</summary>
    public float WidthOrHeight
    {
        get;
        set => Change(ref field, value);
    }

    /// <summary>The scale in the mode <see cref="ScaleMode.Fixed"/>.</summary>
    public float FixedScale
    {
        get;
        set => Change(ref field, value);
    } = 1;

    protected UiCanvas? Canvas { get; private set; }

    internal void Scale()
    {
        Canvas ??= Get<UiCanvas>();
        if (Canvas is null)
            return;
        if (Mode == ScaleMode.Fixed)
            SetScale(FixedScale);
        else
            ScaleWithScreen();
    }

    /// <summary>Chooses the scale in the mode <see cref="ScaleMode.WithScreen"/>.</summary>
    protected virtual void ScaleWithScreen() => SetScale(ScaleFor(Canvas!.PixelRect.Size));

    protected float ScaleFor(Vec2 pixels)
    {
        var ratio = pixels / Reference;
        return Match switch
        {
            ScreenMatch.Expand => MathF.Min(ratio.x, ratio.y),
            ScreenMatch.Shrink => MathF.Max(ratio.x, ratio.y),
            _ when WidthOrHeight == 0 => ratio.x,
            _ => MathF.Pow(2, float.Lerp(MathF.Log2(ratio.x), MathF.Log2(ratio.y), WidthOrHeight)),
        };
    }

    protected void SetScale(float scale) => Canvas!.ScaleFactor = scale;

    protected internal override void OnEnabled() => Get<UiCanvas>()?.Fit();

    private void Change<T>(ref T field, T value)
    {
        field = value;
        Get<UiCanvas>()?.Fit();
    }
}
