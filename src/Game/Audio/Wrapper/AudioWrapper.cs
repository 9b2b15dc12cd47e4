namespace AudioWrappers.Core;

/// <summary>Holds the single entry point to the game's audio.</summary>
public static class AudioWrapper
{
    /// <summary>Null until the start-up scene has created it, and in a run without audio.</summary>
    public static IAudioWrapper? Instance
    {
        get => Exists(field) ? field : null;
        set;
    }
}
