namespace Brightoak.UI;

/// <summary>A progress bar with a label on it.</summary>
public sealed class UiBar : Component
{
    /// <summary>The share of the width below which the rounded ends would overlap.</summary>
    private const float ThinnestFill = 0.06f;

    /// <summary>Full width until a value is set, with its pivot on the left, so it can also be given to a <see cref="ProgressBar"/>.</summary>
    public UiImage Front { get; internal set; } = null!;
    public Label Label { get; internal set; } = null!;

    /// <summary>From 0 to 1.</summary>
    public float Value
    {
        get;
        set
        {
            field = value > 0 ? MathF.Min(value, 1) : 0;
            Front.Enabled = field > 0;
            Front.Object.Rect.AnchorMax = new Vec2(MathF.Max(field, ThinnestFill), 1);
        }
    } = 1;

    /// <summary>Fills the bar and writes "current/total" on it.</summary>
    public UiBar Set(long current, long total)
    {
        Value = total > 0 ? (float)current / total : 1;
        Label.Text = $"{current}/{total}";
        return this;
    }

    public void SetTone(Tone tone) => Front.SetArt(tone.In("bar"));
}
