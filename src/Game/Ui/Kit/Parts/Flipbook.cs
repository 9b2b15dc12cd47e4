namespace Brightoak.UI;

/// <summary>Shows the frames of a puppet one after another, over and over.</summary>
internal sealed class Flipbook : Component
{
    private const int FrameCount = 8;

    private readonly Sprite?[] _frames = new Sprite?[FrameCount];
    private UiImage _image = null!;
    private float _framesPerSecond;
    private float _start;

    /// <param name="returns">Whether the second half shows the first half's frames in reverse.</param>
    public void Play(string prefix, float framesPerSecond, bool returns)
    {
        for (var i = 0; i < FrameCount; i++)
            _frames[i] = UiArt.Get(prefix + (returns && i > FrameCount / 2 ? FrameCount - i : i));
        _image = Get<UiImage>()!;
        _framesPerSecond = framesPerSecond;

        // Neighbours don't move in step.
        _start = Transform.SiblingIndex * 2.6f;
    }

    protected override void OnUpdate() => _image.Sprite = _frames[(int)(Clock.UnscaledTime * _framesPerSecond + _start) % FrameCount];
}
