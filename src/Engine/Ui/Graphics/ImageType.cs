namespace Brightoak.Engine;

/// <summary>How an image fills its rectangle.</summary>
public enum ImageType
{
    /// <summary>Stretched as a whole.</summary>
    Simple,

    /// <summary>The sprite's border keeps its size, and only the middle is stretched.</summary>
    Sliced,

    /// <summary>Like sliced, but the middle is repeated.</summary>
    Tiled,

    /// <summary>Only the part that <see cref="UiImage.Fill"/> asks for is shown.</summary>
    Filled,
}
