namespace Brightoak.Content;

/// <summary>Pixels are large and usually needed only once, for their upload.</summary>
internal static class PreparedPixels
{
    /// <summary>A source that hands out pixels from the loading thread and lets go of them. A later use makes them again.</summary>
    public static Func<byte[]> From(byte[]? prepared, Func<byte[]> remake) => () => Interlocked.Exchange(ref prepared, null) ?? remake();
}
