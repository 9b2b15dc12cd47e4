/// <summary>
/// Represents the effects of a cast without playing any: it reports itself done from the start, so
/// code that waits on IsDone goes on at once.
/// </summary>
public enum SpellVfxHandlerInstanceId : byte
{
    NONE = 0,
}

// TODO: replaced by the effects of a cast.
public partial class SpellVfxHandler
{
    public SpellVfxHandlerInstanceId InstanceId { get; init; }
    public MagicInstanceGo? MagicInstance { get; set; }
    public Effects.RootVfx? RunningVfx => null;
    public float TimeSinceStarted => 0;
    public bool IsDone => true;

    public void ShowRunningVfx() { }

    public void ShowStopVfx() { }

    public void Cleanup() { }
}
