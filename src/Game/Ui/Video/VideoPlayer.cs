using System.Runtime.InteropServices;

/// <summary>Plays a <see cref="MotionJpeg"/> video from a web address into a texture, without sound.</summary>
public sealed class VideoPlayer : Component
{
    private static readonly TimeSpan s_patience = TimeSpan.FromSeconds(30);

    private WebGet? _download;
    private MotionJpeg? _video;
    private double _time;

    public string Url { get; set; } = "";
    public bool Looping { get; set; }
    public bool IsPrepared => _video is not null;
    public bool IsPlaying { get; private set; }

    /// <summary>The index of the frame that <see cref="Texture"/> holds.</summary>
    public int Frame { get; private set; }

    /// <summary>Exists while the video is prepared.</summary>
    public Texture? Texture { get; private set; }

    /// <summary>Raised with a message when a video cannot be prepared.</summary>
    public event Action<string>? Failed;

    /// <summary>Fetches the whole video in the background.</summary>
    public void Prepare()
    {
        Stop();
        _download = new WebGet(Url, s_patience);
    }

    public void Play() => IsPlaying = IsPrepared;

    /// <summary>Also drops the video and destroys its texture.</summary>
    public void Stop()
    {
        _download?.Dispose();
        _download = null;
        _video = null;
        _time = 0;
        IsPlaying = false;
        Destroy(Texture);
        Texture = null;
    }

    protected override void OnUpdate()
    {
        if (_download is { Done: true })
            TakeDownload(_download);
        else if (IsPlaying)
            Advance(_video!);
    }

    protected override void OnDestroyed() => Stop();

    private void TakeDownload(WebGet download)
    {
        Stop();
        _video = download.Error is null ? MotionJpeg.Read(download.Body) : null;
        if (_video is null)
        {
            Safe.Run(Failed, $"failed to prepare {Url}: {download.Error ?? "not a Motion JPEG video"}");
            return;
        }
        Texture = new Texture(_video.Width, _video.Height);
        Show(_video, 0);
    }

    private void Advance(MotionJpeg video)
    {
        _time += Clock.UnscaledDelta;
        if (_time >= video.Duration)
        {
            _time = Looping ? _time % video.Duration : 0;
            IsPlaying = Looping;
        }
        var frame = Math.Min((int)(_time / video.FrameSeconds), video.Frames.Count - 1);
        if (IsPlaying && frame != Frame)
            Show(video, frame);
    }

    // A damaged frame leaves the one before it on screen.
    private void Show(MotionJpeg video, int frame)
    {
        Frame = frame;
        if (EngineHost.Codec.Decode(video.Frames[frame].Span, out _, out _) is { } pixels)
            Texture!.SetPixels(MemoryMarshal.Cast<byte, Color32>(pixels));
    }
}
