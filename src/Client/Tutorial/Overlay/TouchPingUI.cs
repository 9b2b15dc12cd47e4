using Brightoak.UI;

namespace TutorialUI;

/// <summary>A fading ring under each press, for recordings and demonstrations. It is off unless somebody switches it on.</summary>
public sealed class TouchPingUI : Component, ITemplate
{
    private const float Duration = 0.5f;

    /// <summary>A moving pointer ages the ping by this much for each canvas unit.</summary>
    private const float ProgressPerUnit = 0.01f;

    private UiImage _ping = null!;
    private float _progress;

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
            _progress = Pointer.Pressed ? 0 : _progress + (position - (Vec2)_ping.Transform.LocalPosition).Length * ProgressPerUnit;
            _ping.Transform.LocalPosition = position;
            _ping.Object.SetActive(true);
        }

        if (!_ping.Object.ActiveSelf)
            return;

        _progress = MathF.Min(_progress + Clock.UnscaledDelta / Duration, 1);
        _ping.Transform.LocalScale = Vec3.One * float.Lerp(0.5f, 1, _progress);
        _ping.Color = Color.White.WithAlpha(float.Lerp(0.8f, 0.2f, _progress));
        _ping.Object.SetActive(_progress < 1 || Pointer.Held);
    }
}
