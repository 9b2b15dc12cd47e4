/// <summary>Moments in the life of a component at which it can make a sound.</summary>
[Flags]
public enum SoundTriggers
{
    None = 0,
    Awake = 1,
    Start = 2,
    Destroy = 4,
    Enable = 8,
}
