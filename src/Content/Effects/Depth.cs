namespace Brightoak.Content;

/// <summary>Where a part of an effect lies, seen from the character that it belongs to.</summary>
internal enum Depth
{
    Front,
    Behind,

    /// <summary>On the ground, under all characters.</summary>
    Ground,

    /// <summary>Over everybody.</summary>
    Air,
}
