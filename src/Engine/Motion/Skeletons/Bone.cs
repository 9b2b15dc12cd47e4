/*
 * Computes where a bone lies from its own values and its parent's result. In a frame, Rest
 * restores the defined values, Follow lays tracks over them, and UpdateWorld turns the outcome
 * into a 2x2 matrix and a position. UpdateWorld reads the parent's matrix, so parents must be
 * updated before their children. Changes to X, Y, rotation or scale show in the world values only
 * after that call.
 */
namespace Brightoak.Engine;

/// <summary>
/// A bone of a shown skeleton. Its own values are in its parent's space and start from rest in every frame; "world"
/// means the space of the view that shows the skeleton.
/// </summary>
public sealed class Bone
{
    /// <summary>
    /// The bone's X axis lands on (_xx, _yx) and its Y axis on (_xy, _yy); the start is the
    /// identity.
    /// </summary>
    private float _xx = 1,
        _xy,
        _yx,
        _yy = 1;

    internal Bone(BoneDef def, Bone? parent)
    {
        Def = def;
        Parent = parent;
        Rest();
    }

    public BoneDef Def { get; }
    public string Name => Def.Name;
    public Bone? Parent { get; }

    public float X { get; set; }
    public float Y { get; set; }
    public float Rotation { get; set; }
    public float ScaleX { get; set; }
    public float ScaleY { get; set; }

    public Vec2 WorldPosition { get; private set; }
    public float WorldRotation => MathF.Atan2(_yx, _xx) * 57.29578f;
    public float WorldScaleX => MathF.Sqrt(_xx * _xx + _yx * _yx);
    /// <summary>
    /// A negative determinant means mirroring, which is reported on Y alone. A root with ScaleX -1
    /// and ScaleY 1 thus reads as scale 1 by -1, turned by half a circle.
    /// </summary>
    public float WorldScaleY => MathF.Sqrt(_xy * _xy + _yy * _yy) * (_xx * _yy < _xy * _yx ? -1 : 1);

    public Vec2 ToWorld(Vec2 local) =>
        new(_xx * local.x + _xy * local.y + WorldPosition.x, _yx * local.x + _yy * local.y + WorldPosition.y);

    public Vec2 ToLocal(Vec2 world)
    {
        // The determinant is 0 when a scale has flattened the bone; no inverse exists then.
        var size = _xx * _yy - _xy * _yx;
        if (size == 0)
            return Vec2.Zero;
        var offset = world - WorldPosition;
        return new Vec2((_yy * offset.x - _xy * offset.y) / size, (_xx * offset.y - _yx * offset.x) / size);
    }

    /// <summary>Moves the bone to a world position; it holds until the next frame.</summary>
    public void MoveTo(Vec2 world)
    {
        // X and Y are in the parent's space, so the result depends on the parent's latest
        // UpdateWorld.
        var place = Parent?.ToLocal(world) ?? world;
        X = place.x;
        Y = place.y;
    }

    internal void Rest()
    {
        X = Def.X;
        Y = Def.Y;
        Rotation = Def.Rotation;
        ScaleX = Def.ScaleX;
        ScaleY = Def.ScaleY;
    }

    /// <summary>
    /// Offsets and angles are added to the present values and scales are multiplied, so tracks
    /// build on each other: rotation 30 with a track at 15 gives 45, and scale 2 with 0.5 gives 1.
    /// A missing track leaves its value as it is.
    /// </summary>
    internal void Follow(BoneTrack track, float time)
    {
        if (track.X is { } x)
            X += x.At(time);
        if (track.Y is { } y)
            Y += y.At(time);
        if (track.Rotation is { } rotation)
            Rotation += rotation.At(time);
        if (track.ScaleX is { } scaleX)
            ScaleX *= scaleX.At(time);
        if (track.ScaleY is { } scaleY)
            ScaleY *= scaleY.At(time);
    }

    internal void UpdateWorld()
    {
        var (sin, cos) = MathF.SinCos(Rotation / 57.29578f);
        // Scales first, then rotates; the position is kept apart.
        float xx = cos * ScaleX,
            xy = -sin * ScaleY,
            yx = sin * ScaleX,
            yy = cos * ScaleY;
        if (Parent is null)
        {
            _xx = xx;
            _xy = xy;
            _yx = yx;
            _yy = yy;
            WorldPosition = new Vec2(X, Y);
            return;
        }
        // Parent matrix times own matrix, so the parent's rotation, scale and mirroring carry over
        // to the child.
        var p = Parent;
        (_xx, _xy) = (p._xx * xx + p._xy * yx, p._xx * xy + p._xy * yy);
        (_yx, _yy) = (p._yx * xx + p._yy * yx, p._yx * xy + p._yy * yy);
        WorldPosition = p.ToWorld(new Vec2(X, Y));
    }
}
