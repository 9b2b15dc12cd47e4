namespace Brightoak.UI;

/// <summary>Moves a cloud across its parent, and round to the other side.</summary>
internal sealed class Drift : Component
{
    private const float SecondsAcross = 110;

    /// <summary>Where it begins, as a share of the way.</summary>
    public float Start { get; set; }

    protected override void OnUpdate()
    {
        var way = Start + Clock.UnscaledTime / SecondsAcross;
        var rect = Object.Rect;
        var reach = rect.Size.x / 2;
        rect.AnchoredPosition = rect.AnchoredPosition with { x = float.Lerp(-reach, Theme.ScreenWidth + reach, way - MathF.Floor(way)) };
    }
}
