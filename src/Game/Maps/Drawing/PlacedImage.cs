using Morrowen.Utils.Runtime.Extensions;

namespace LevelData.Tiled;

/// <summary>An image with its matrix from pixels to level units, and the point where it touches the ground.</summary>
internal readonly record struct PlacedImage(Proto.Tiled.Object Source, Tile Tile, Matrix4 ToLevel, Vec2 Foot)
{
    public bool FlipX => (Source.Gid & ParsedMap.MirroredHorizontally) != 0;
    public bool FlipY => (Source.Gid & ParsedMap.MirroredVertically) != 0;

    /// <summary>Objects whose foot point is higher up are drawn behind the others, as characters are.</summary>
    public float Depth => TransformExtensions.CalcGoZ(Foot.y) - 10;
}
