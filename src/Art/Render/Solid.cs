using System.Numerics;

namespace Brightoak.Art;

/// <summary>One rounded primitive. Solids of one group blend into each other by the group's blend radius.</summary>
internal struct Solid
{
    public Form Form;
    public int Group;
    public Tint Tint;
    public Vector3 Center;
    public Vector3 AxisX;
    public Vector3 AxisY;
    public Vector3 AxisZ;
    public Vector3 Size;
    public Vector3 CarveCenter;
    public float Blend;
    public float Round;
    public float Taper;
    public float Bend;
    public float CarveRadius;

    /// <summary>Of half the angle of an arc.</summary>
    public float Sin;
    public float Cos;

    /// <summary>The radius of the solid's bounding sphere.</summary>
    public float Reach;
    public Vector3 Middle;

    public readonly Vector3 ToLocal(Vector3 p)
    {
        var d = p - Center;
        return new Vector3(Vector3.Dot(d, AxisX), Vector3.Dot(d, AxisY), Vector3.Dot(d, AxisZ));
    }

    /// <summary>A lower bound on the distance between the solid and a ray along Z through the given point.</summary>
    public readonly float Aside(Vector2 ray)
    {
        if (Form != Form.Limb)
        {
            return Vector2.Distance(ray, new Vector2(Middle.X, Middle.Y)) - Reach;
        }

        var along = new Vector2(AxisY.X, AxisY.Y) * Size.Y;
        var from = ray - new Vector2(Center.X, Center.Y);
        var t = Math.Clamp(Vector2.Dot(from, along) / MathF.Max(along.LengthSquared(), 1e-9f), 0, 1);
        return Vector2.Distance(from, along * t) - MathF.Max(Size.X, Size.Z);
    }

    /// <summary>The solid after turning the whole model, and seen in a mirror if asked for.</summary>
    public readonly Solid Turned(Quaternion turn, bool mirror)
    {
        var side = new Vector3(mirror ? -1 : 1, 1, 1);
        var s = this;
        s.Center = Vector3.Transform(Center, turn) * side;
        s.AxisX = Vector3.Transform(AxisX, turn) * side;
        s.AxisY = Vector3.Transform(AxisY, turn) * side;
        s.AxisZ = Vector3.Transform(AxisZ, turn) * side;
        s.Middle = Form == Form.Limb ? s.Center + s.AxisY * (Size.Y * 0.5f) : s.Center;
        return s;
    }
}
