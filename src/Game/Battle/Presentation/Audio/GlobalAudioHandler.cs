/// <summary>Chooses music and background sounds to fit what the player sees.</summary>
public abstract partial class GlobalAudioHandler : Component
{
    public enum Music
    {
        Undefined = 0,
    }

    private static GlobalAudioHandler? s_instance;

    /// <summary>None where nobody listens.</summary>
    public static GlobalAudioHandler? Instance => Exists(s_instance) ? s_instance : s_instance = FindFirst<GlobalAudioHandler>();

    public abstract void SetEnvironment(string env, Music musicState);
}
