using System.Numerics;

namespace Brightoak.Art;

/// <summary>What a solid is painted with. Paint may override the colour by local position (w = share that ignores light).</summary>
internal sealed record Tint(Vector3 Color, Surface Surface = Surface.Cloth, Func<Vector3, Vector4>? Paint = null);
