namespace Brightoak.Engine;

/// <summary>Lets each camera build its draw list and hands it to the device.</summary>
internal static class DrawSystem
{
    public static void Draw(IRenderDevice device)
    {
    }

    public static void Reset()
    {
    }
}
