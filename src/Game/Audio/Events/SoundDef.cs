/// <summary>Names a sound: an event of the sound project or the path of an <see cref="AudioEvent"/>.</summary>
public struct SoundDef(string? path)
{
    public string? Path = path;

    /// <summary>Seconds on top of the event's own delay.</summary>
    public float Delay;

    public AudioEvent? audioEvent;

    public readonly bool IsSet => !string.IsNullOrEmpty(Path);
}
