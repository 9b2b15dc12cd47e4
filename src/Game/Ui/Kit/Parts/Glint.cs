/*
 * Derives the sheen's place from the shared clock alone, so sheens cross in step.
 */
namespace Brightoak.UI;

/// <summary>A sheen that crosses its parent every few seconds.</summary>
internal sealed class Glint : Component
{
    private const float Period = 5;
    private const float Seconds = 0.8f;

    private UiImage _sheen = null!;

    protected override void OnWake() => _sheen = Get<UiImage>()!;

    protected override void OnUpdate()
    {
        // Runs from 0 to 6.25; the crossing is the part below 1, the first 0.8 of 5 seconds.
        var way = Clock.UnscaledTime % Period / Seconds;
        _sheen.Enabled = way < 1;
        if (way >= 1)
            return;
        var reach = ((UiRect)Transform.Parent!).Size.x / 2 + Object.Rect.Size.x;
        Object.Rect.AnchoredPosition = new Vec2(float.Lerp(-reach, reach, way), 0);
    }
}
