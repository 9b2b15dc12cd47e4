namespace Brightoak.Engine;

/// <summary>Keeps the sound state going and tells the ends of events.</summary>
internal static class AudioSystem
{
    public static void Step(ISoundOutput output)
    {
    }

    public static void Reset()
    {
    }
}
