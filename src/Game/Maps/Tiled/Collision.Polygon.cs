namespace LevelData.Tiled;

public static partial class Collision
{
    /// <summary>A corner and, per axis, the reciprocal of the distance to the next one; NaN where that is 0.</summary>
    public readonly struct Vertex(Vec2 pos, Vec2 delta)
    {
        public readonly Vec2 Pos = pos;
        public readonly Vec2 InvDelta = new(delta.x == 0 ? float.NaN : 1 / delta.x, delta.y == 0 ? float.NaN : 1 / delta.y);
    }

    /// <summary>A closed outline.</summary>
    public sealed class Polygon
    {
        public readonly Vertex[] Vertices;
        public readonly Vec2 AabbMin;
        public readonly Vec2 AabbMax;

        public Polygon(ReadOnlySpan<Vec2> vertices)
        {
            Vertices = new Vertex[vertices.Length];
            AabbMin = vertices[0];
            AabbMax = vertices[0];
            for (var i = 0; i < vertices.Length; i++)
            {
                Vertices[i] = new Vertex(vertices[i], vertices[i + 1 < vertices.Length ? i + 1 : 0] - vertices[i]);
                AabbMin = Vec2.Min(AabbMin, vertices[i]);
                AabbMax = Vec2.Max(AabbMax, vertices[i]);
            }
        }
    }
}
