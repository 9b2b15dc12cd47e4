namespace Brightoak.Art;

/// <summary>One frame of one direction. Its image's pivot is the foot point; the points follow the order of <see cref="ArtSet.PointNames"/>.</summary>
public sealed record ArtFrame(Bitmap Bitmap, IReadOnlyList<ArtPoint> Points);
