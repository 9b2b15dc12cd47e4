using Effects;

namespace Brightoak.Content;

/// <summary>Plays a flipbook animation, each frame on its own pivot.</summary>
public sealed class FramesVfx : ScriptedVfx
{
    private readonly List<Sprite> _frames = [];
    private SpriteDrawer _drawer = null!;
    private Color _color;
    private float _time;
    private bool _isPlaying;

    /// <summary>The length of the sequence, also while its sprites are still being drawn.</summary>
    public int Count { get; set; }

    public float FramesPerSecond { get; set; } = 14;
    public bool Looping { get; set; }

    /// <summary>The width of the widest sprite in world units, for an effect of the authored size.</summary>
    public float Width { get; set; } = 100;

    public bool AllowSetDiameter { get; set; }

    /// <summary>Sprites come in any order as they are drawn.</summary>
    internal void Put(int index, Sprite frame)
    {
        while (_frames.Count <= index)
            _frames.Add(frame);
        _frames[index] = frame;
    }

    public override bool IsPlaying() => _isPlaying;

    public override void Play()
    {
        base.Play();
        _time = 0;
        _isPlaying = true;
        Show();
    }

    public override void Stop()
    {
        base.Stop();
        _isPlaying = false;
        // The rest of the effect may go on without it.
        _drawer.Color = _color.WithAlpha(0);
    }

    public override void SetDiameter(float diameter)
    {
        if (AllowSetDiameter)
            Scale = diameter < 0 ? 1 : diameter / (2 * FunctionalRadius);
    }

    public override void SetSize(Vec2 size) => SetDiameter(size.x);

    private float Scale { get; set; } = 1;

    protected override void OnWake()
    {
        _drawer = Get<SpriteDrawer>()!;
        _color = _drawer.Color;
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (!_isPlaying)
            return;
        _time += Clock.Delta;
        if (!Looping && _time * FramesPerSecond >= Count)
            Stop();
        else
            Show();
    }

    private void Show()
    {
        if (_frames.Count == 0)
            return;
        var frame = _frames[(int)(_time * FramesPerSecond) % _frames.Count];
        _drawer.Sprite = frame;
        _drawer.Color = _color.WithAlpha(IsRunningToEnd() ? _color.a * (1 - RunToEndProgress) : _color.a);

        var widest = 1f;
        foreach (var other in _frames)
            widest = MathF.Max(widest, other.Rect.width);
        var scale = Width * Scale * frame.Rect.width / widest;
        Transform.LocalScale = new Vec3(scale, scale, 1);
    }
}
