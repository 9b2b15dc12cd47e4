namespace Proto;

public sealed partial class SaveGame
{
    /// <summary>Unix seconds of the last time this was written to its file; 0 before the first. Never saved, copied or compared.</summary>
    public long LastSaveLocalTime { get; internal set; }
}
