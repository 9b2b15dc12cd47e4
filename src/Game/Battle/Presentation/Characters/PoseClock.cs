/// <summary>Tells which frame of a pose is due: by the time since it began, or by hand.</summary>
internal sealed class PoseClock
{
    private float _poseTimer;
    private int _drivenSequenceIndex = -1;

    public AnimationDef AnimDef { get; private set; } = AnimationDef.Empty;
    public float Timescale { get; set; } = 1;
    public bool AllowsLoop { get; private set; } = true;
    public int NumFrames { get; private set; }
    public int NumFramesInSequence { get; private set; }
    public int SequenceIndex { get; private set; }
    public int FrameIndex { get; private set; }

    /// <summary>Completed passes through the sequence.</summary>
    public int Loop { get; private set; }

    /// <summary>Passes through the sequence, with the fraction of the current one.</summary>
    public float Phase => _poseTimer / (NumFramesInSequence / AnimDef.Fps);

    /// <summary>Begins a pose. Its length follows when its sprites are found.</summary>
    public void Start(AnimationDef animDef, float timeScale, bool loop)
    {
        AnimDef = animDef;
        Timescale = timeScale;
        AllowsLoop = loop;
        _poseTimer = 0;
        _drivenSequenceIndex = -1;
        FrameIndex = 0;
        SequenceIndex = 0;
    }

    public void SetLength(int frames)
    {
        NumFrames = frames;
        NumFramesInSequence = AnimDef.Frames.Length > 0 ? AnimDef.Frames.Length : frames;
    }

    public void SkipTo(float sequenceIndex) => _poseTimer = sequenceIndex / AnimDef.Fps;

    /// <summary>Shows one step of the sequence until -1 resumes the animation.</summary>
    public void SetSequenceIndex(int seqIdx)
    {
        SkipTo(seqIdx == -1 ? _drivenSequenceIndex + 1 : seqIdx);
        _drivenSequenceIndex = seqIdx;
    }

    public void Advance(float seconds) => _poseTimer += seconds * Timescale;

    public void FindFrame()
    {
        var driven = _drivenSequenceIndex >= 0;
        var position = driven ? _drivenSequenceIndex : (int)(_poseTimer * AnimDef.Fps);
        Loop = position / NumFramesInSequence;
        if (!driven && !AllowsLoop)
            position = Math.Min(position, NumFramesInSequence - 1);
        SequenceIndex = position % NumFramesInSequence;
        FrameIndex = AnimDef.Frames.Length > 0 ? AnimDef.Frames[SequenceIndex] : SequenceIndex;
    }
}
