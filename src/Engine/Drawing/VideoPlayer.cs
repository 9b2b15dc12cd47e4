namespace Brightoak.Engine;

/// <summary>Would play videos, but no decoder comes with the game: each one is reported as impossible to prepare and is never shown.</summary>
public sealed class VideoPlayer : Component
{
    private bool _isPreparing;

    public string Url { get; set; } = "";
    public bool Looping { get; set; }
    public bool IsPrepared => false;
    public bool IsPlaying => false;

    /// <summary>The current frame; null, since nothing is ever prepared.</summary>
    public Texture? Texture => null;

    /// <summary>Raised with a message when a video cannot be shown.</summary>
    public event Action<string>? Failed;

    /// <summary>Begins to prepare the video; the answer comes in the next frame.</summary>
    public void Prepare() => _isPreparing = true;

    public void Stop() => _isPreparing = false;

    protected internal override void OnUpdate()
    {
        if (!_isPreparing)
            return;
        _isPreparing = false;
        Safe.Run(Failed, $"failed to prepare \"{Url}\"");
    }
}
