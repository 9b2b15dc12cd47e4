namespace Brightoak.Engine;

/// <summary>
/// Keeps the shared pages few: before another one is added, sprites that have not been drawn for a while give up their regions. They are
/// uploaded again when they are next drawn.
/// </summary>
internal static class PageTenants
{
    /// <summary>Tried in turn. With less than the last, the frames of a running animation would push each other out.</summary>
    private static ReadOnlySpan<int> IdleFrames => [3600, 900, 180];

    private static readonly HashSet<Texture> s_evictable = [];

    public static void Add(Texture texture) => s_evictable.Add(texture);

    public static void Remove(Texture texture) => s_evictable.Remove(texture);

    /// <inheritdoc cref="IRenderDevice.Upload"/>
    public static Region Upload(IRenderDevice device, ReadOnlySpan<byte> pixels, int width, int height)
    {
        foreach (var idleFrames in IdleFrames)
        {
            if (device.HasRoom(width, height))
                break;
            // An evicted texture removes itself, which a set allows during its enumeration.
            foreach (var texture in s_evictable)
            {
                if (DrawSystem.DrawnFrames - texture.LastDrawnFrame > idleFrames)
                    texture.Evict();
            }
        }
        return device.Upload(pixels, width, height);
    }

    public static void Reset() => s_evictable.Clear();
}
