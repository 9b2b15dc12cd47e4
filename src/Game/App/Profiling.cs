/// <summary>Measures how long loading takes.</summary>
public abstract partial class Profiling
{
    /// <summary>None where nobody measures.</summary>
    public static Profiling? Instance { get; protected set; }

    /// <summary>Notes that something begins (">") or ends ("&lt;").</summary>
    public abstract void LoadingEvent(string name);
}
