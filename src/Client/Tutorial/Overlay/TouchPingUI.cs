/*
 * Shows a ring that grows and fades under the pointer. OnUpdate moves it while the pointer is held
 * and ShowTouchPings is on, and _touchPingProgress, from 0 to 1, sets both its size and its
 * opacity.
 */
using Brightoak.UI;

namespace TutorialUI;

/// <summary>A fading ring under each press, for recordings and demonstrations. It is off unless somebody switches it on.</summary>
public sealed class TouchPingUI : Component, ITemplate
{
    private const float TouchPingDuration = 0.5f;

    /// <summary>A moving pointer ages the ping by this much for each canvas unit.</summary>
    private const float TouchPingMoveScale = 0.01f;

    private UiImage _ping = null!;
    private float _touchPingProgress;

    /// <summary>
    /// Searches on each access and gives null if there is none, so keep the result when using it
    /// repeatedly.
    /// </summary>
    public static TouchPingUI? Instance => FindFirst<TouchPingUI>();

    public bool ShowTouchPings { get; set; }

    public void Build(UiRect root)
    {
        root.MakeCanvas().SortingOrder = 900;
        _ping = root.Image("circle", 90).Named("touch").Hidden();
    }

    protected override void OnStart() => Get<UiCanvas>()!.Camera = Init.Instance.UICamera;

    protected override void OnUpdate()
    {
        if (ShowTouchPings && Pointer.Held)
        {
            var position = Transform.PointFromScreen(Pointer.Position);
            // The ring still stands at its previous place here, so the distance has to be taken
            // before it is moved. A move of 50 units adds 0.5.
            _touchPingProgress = Pointer.Pressed
                ? 0
                : _touchPingProgress + (position - (Vec2)_ping.Transform.LocalPosition).Length * TouchPingMoveScale;
            _ping.Transform.LocalPosition = position;
            _ping.Object.SetActive(true);
        }

        // A visible ring goes on past this point after release, or after pings are switched off,
        // and finishes its fade.
        if (!_ping.Object.ActiveSelf)
            return;

        _touchPingProgress = MathF.Min(_touchPingProgress + Clock.UnscaledDelta / TouchPingDuration, 1);
        _ping.Transform.LocalScale = Vec3.One * float.Lerp(0.5f, 1, _touchPingProgress);
        _ping.Color = Color.White.WithAlpha(float.Lerp(0.8f, 0.2f, _touchPingProgress));
        // At full progress a held pointer keeps the ring at alpha 0.2; releasing it hides the
        // ring.
        _ping.Object.SetActive(_touchPingProgress < 1 || Pointer.Held);
    }
}
