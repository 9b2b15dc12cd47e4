/// <summary>A sound with the rules for playing it.</summary>
public sealed class AudioEvent
{
    public string Name = "";

    /// <summary>Seconds of game time, like the cooldown between two sounds of this name.</summary>
    public float Delay;

    public float Cooldown;

    /// <summary>In percent.</summary>
    public int Probability = 100;
}
