using System.Numerics;

namespace Brightoak.Art;

/// <summary>Where a part of the body is in one frame: pixels from the foot point, x to the right and y up.</summary>
public readonly record struct ArtPoint(Vector2 Offset, bool IsBelow);
