/*
 * Derives a leaf's column, pace and phase from its number in Begin, which must run before the
 * first update because that divides by the fall time.
 */
namespace Brightoak.UI;

/// <summary>Lets a leaf sail down its parent, over and over.</summary>
internal sealed class Fall : Component
{
    private const float Swing = 70;

    private float _x;
    private float _secondsDown;
    private float _start;

    public void Begin(int number, float height)
    {
        _x = number * 211 % (int)Theme.ScreenWidth;
        // From 75 to 114 units a second: leaf 3 gets 75 + 51 % 40 = 86.
        _secondsDown = height / (75 + number * 17 % 40);
        _start = number * 0.381f;
    }

    protected override void OnUpdate()
    {
        var time = Clock.UnscaledTime;
        var way = _start + time / _secondsDown;
        var sway = MathF.Sin(time * 1.3f + _start * 20);
        var rect = Object.Rect;
        var reach = rect.Size.y;
        var height = ((UiRect)Transform.Parent!).Size.y;
        // Starts and ends one leaf height outside the parent, so the jump back isn't seen.
        rect.AnchoredPosition = new Vec2(_x + sway * Swing, -float.Lerp(-reach, height + reach, way - MathF.Floor(way)));
        Transform.LocalRotation = Rotation.FromEuler(0, 0, sway * 50 + _start * 360);
    }
}
