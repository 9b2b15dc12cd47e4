namespace Brightoak.Art;

/// <summary>A movement in eight directions: 0 looks up, the numbers run counter-clockwise, 5 to 7 are mirrored.</summary>
public sealed record ArtPose(string Id, IReadOnlyList<ArtDirection> Directions)
{
    public int FrameCount => Directions[0].Frames.Count;
}
