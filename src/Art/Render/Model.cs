using System.Numerics;

namespace Brightoak.Art;

/// <summary>A character or prop as a list of solids in its own space: Y up, Z forward, one unit = a hero's height.</summary>
internal sealed class Model
{
    public readonly List<Solid> Solids = [];
    private int _group;
    private float _blend;

    /// <summary>Starts a new blend group; a blend radius of zero keeps hard edges.</summary>
    public Model Group(float blend = 0)
    {
        _group++;
        _blend = blend;
        return this;
    }

    public void Ball(Vector3 center, float radius, Tint tint) => Ball(new Frame(center, Quaternion.Identity), radius, radius, radius, tint);

    public void Ball(Frame f, float rx, float ry, float rz, Tint tint) =>
        Add(Form.Ball, f, new(rx, ry, rz), tint, MathF.Max(rx, MathF.Max(ry, rz)));

    /// <summary>An ellipsoid with a round opening, for hoods, helmets and hair.</summary>
    public void Shell(Frame f, float rx, float ry, float rz, Vector3 opening, float openingRadius, Tint tint) =>
        Add(Form.Ball, f, new(rx, ry, rz), tint, MathF.Max(rx, MathF.Max(ry, rz)), carve: opening, carveRadius: openingRadius);

    /// <summary>A tapered rod with round ends.</summary>
    public void Limb(Vector3 a, Vector3 b, float ra, float rb, Tint tint)
    {
        var length = MathF.Max(Vector3.Distance(a, b), 0.002f);
        if (MathF.Abs(ra - rb) > length * 0.95f)
            rb = ra - MathF.Sign(ra - rb) * length * 0.95f;
        var f = Frame.Along(a, (b - a).LengthSquared() < 1e-6f ? Vector3.UnitY : b - a, Vector3.UnitZ);
        Add(Form.Limb, f, new(ra, length, rb), tint, length * 0.5f + MathF.Max(ra, rb));
    }

    /// <summary>The same rod on the right and on the left side of a frame.</summary>
    public void Pair(Frame f, Vector3 a, Vector3 b, float ra, float rb, Tint tint)
    {
        var mirror = new Vector3(-1, 1, 1);
        Limb(f.Point(a * mirror), f.Point(b * mirror), ra, rb, tint);
        Limb(f.Point(a), f.Point(b), ra, rb, tint);
    }

    /// <summary>Repeats a part around an axis; step and start are angles in radians.</summary>
    public void Around(int count, float step, float start, Action<float, float, int> place)
    {
        for (var i = 0; i < count; i++)
            place(MathF.Sin(i * step + start), MathF.Cos(i * step + start), i);
    }

    /// <summary>A rounded box; taper narrows the top (0..1), bend curves the sides backwards.</summary>
    public void Box(Frame f, float hx, float hy, float hz, float round, Tint tint, float taper = 0, float bend = 0) =>
        Add(Form.Box, f, new(hx, hy, hz), tint, new Vector3(hx, hy, hz).Length() + MathF.Abs(bend) * hx * hx, round, taper, bend);

    /// <summary>An upright cut cone (also a cylinder or a disc) with rounded edges.</summary>
    public void Cone(Frame f, float bottom, float top, float halfHeight, float round, Tint tint) =>
        Add(Form.Cone, f, new(bottom, halfHeight, top), tint, new Vector2(MathF.Max(bottom, top), halfHeight).Length() + round, round);

    public void Ring(Frame f, float radius, float thickness, Tint tint) =>
        Add(Form.Ring, f, new(radius, thickness, 0), tint, radius + thickness);

    /// <summary>A part of a ring, symmetric about +Y; half angle in degrees.</summary>
    public void Arc(Frame f, float radius, float thickness, float halfAngle, Tint tint) =>
        Add(Form.Arc, f, new(radius, thickness, float.DegreesToRadians(halfAngle)), tint, radius + thickness);

    /// <summary>A curved, pointed shield plate facing +Z.</summary>
    public void Shield(Frame f, float halfWidth, float halfHeight, float thickness, Tint tint) =>
        Add(Form.Shield, f, new(halfWidth, halfHeight, thickness), tint, halfHeight * 1.25f + thickness);

    private void Add(
        Form form,
        Frame f,
        Vector3 size,
        Tint tint,
        float reach,
        float round = 0,
        float taper = 0,
        float bend = 0,
        Vector3 carve = default,
        float carveRadius = 0
    ) =>
        Solids.Add(
            new Solid
            {
                Form = form,
                Group = _group,
                Blend = _blend,
                Center = f.Origin,
                Size = size,
                Tint = tint,
                Reach = reach,
                Round = round,
                Taper = taper,
                Bend = bend,
                AxisX = f.Direction(Vector3.UnitX),
                AxisY = f.Direction(Vector3.UnitY),
                AxisZ = f.Direction(Vector3.UnitZ),
                CarveCenter = carve,
                CarveRadius = carveRadius,
                Sin = form == Form.Arc ? MathF.Sin(size.Z) : 0,
                Cos = form == Form.Arc ? MathF.Cos(size.Z) : 0,
            }
        );
}
