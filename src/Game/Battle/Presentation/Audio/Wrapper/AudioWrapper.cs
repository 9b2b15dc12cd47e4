namespace AudioWrappers.Core;

/// <summary>Holds the one way to the game's sounds.</summary>
public static class AudioWrapper
{
    /// <summary>None until the start-up scene has made it, and where nobody listens.</summary>
    public static IAudioWrapper? Instance
    {
        get => Exists(field) ? field : null;
        set;
    }
}
