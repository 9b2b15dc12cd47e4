namespace Brightoak.Engine;

/// <summary>
/// Keeps the shared pages few: before another one is added, sprites that are not on the screen give up their regions. They are
/// uploaded again when they are next drawn.
/// </summary>
internal static class PageEviction
{
    /// <summary>What hasn't been drawn for so many frames can go at any time.</summary>
    private const int IdleFrames = 60;

    private const int LongIdleFrames = 16 * IdleFrames;

    /// <summary>
    /// What was drawn later may belong to running animations, so it is evicted only now and then. If more room is needed before that, a page is
    /// added.
    /// </summary>
    private const int FramesBetweenSweeps = 120;

    private static readonly HashSet<Texture> s_evictable = [];
    private static int s_nextSweepFrame;

    public static void Add(Texture texture) => s_evictable.Add(texture);

    public static void Remove(Texture texture) => s_evictable.Remove(texture);

    /// <inheritdoc cref="IRenderDevice.Upload"/>
    public static Region Upload(IRenderDevice device, ReadOnlySpan<byte> pixels, int width, int height)
    {
        if (!device.HasRoom(width, height))
        {
            // The oldest first: what was shown lately may well be shown again.
            for (var frames = LongIdleFrames; frames >= IdleFrames && !device.HasRoom(width, height); frames /= 2)
                EvictIdle(frames);
            if (DrawSystem.DrawnFrames >= s_nextSweepFrame && !device.HasRoom(width, height))
            {
                s_nextSweepFrame = DrawSystem.DrawnFrames + FramesBetweenSweeps;
                for (var frames = IdleFrames / 3; frames > 0 && !device.HasRoom(width, height); frames /= 3)
                    EvictIdle(frames);
            }
        }
        return device.Upload(pixels, width, height);
    }

    public static void Reset()
    {
        s_evictable.Clear();
        s_nextSweepFrame = 0;
    }

    private static void EvictIdle(int frames)
    {
        // An evicted texture removes itself, which a set allows during its enumeration.
        foreach (var texture in s_evictable)
        {
            if (DrawSystem.DrawnFrames - texture.LastDrawnFrame > frames)
                texture.Evict();
        }
    }
}
