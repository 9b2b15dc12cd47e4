namespace Brightoak.Content;

/// <summary>Pixels are large and usually needed only once, for their upload.</summary>
internal static class PreparedPixels
{
    /// <summary>
    /// Returns a source that hands out the pixels from the loading thread once and then releases them. Later calls regenerate them.
    /// </summary>
    public static Func<byte[]> From(byte[]? prepared, Func<byte[]> remake) => () => Interlocked.Exchange(ref prepared, null) ?? remake();
}
