namespace Brightoak.UI;

/// <summary>Lets its object pop up once, after a delay. Later changes of scale are left alone.</summary>
internal sealed class Arrival : Component
{
    private const float Seconds = 0.45f;

    private UiGroup _group = null!;
    private float _time;

    public float Delay { get; set; }

    protected override void OnWake()
    {
        _group = Get<UiGroup>() ?? Object.Add<UiGroup>();
        Show(0);
    }

    protected override void OnUpdate()
    {
        _time += Clock.UnscaledDelta;
        var progress = Math.Clamp((_time - Delay) / Seconds, 0, 1);
        Show(progress);
        if (progress >= 1)
            Enabled = false;
    }

    private void Show(float progress)
    {
        _group.Alpha = MathF.Min(1, progress * 3);
        Transform.LocalScale = Vec3.One * float.Lerp(0.6f, 1, Ease.OutBack.At(progress, 1.7f));
    }
}
