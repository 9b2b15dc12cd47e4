namespace Brightoak.Art;

/// <summary>The frames of one direction. A mirrored direction shares the images of its counterpart and must be shown flipped.</summary>
public sealed record ArtDirection(bool Mirrored, IReadOnlyList<ArtFrame> Frames);
