namespace Brightoak.Art;

/// <summary>All images of one character, its poses sorted ordinally by id. A unit is the height of a hero.</summary>
public sealed record ArtSet(string Name, Quality Quality, float PixelsPerUnit, IReadOnlyList<ArtPose> Poses)
{
    /// <summary>Names of the attachment points, sorted ordinally.</summary>
    public static IReadOnlyList<string> PointNames { get; } = ["chest", "feet", "hand", "head", "weapon_tip"];

    public ArtPose this[string id] => Poses.First(p => p.Id == id);
}
