using Network;

/// <summary>What an idle character faces. A zero vector means not given; a direction wins over a position.</summary>
public sealed class IdleActParameters(Vec2 pos, Vec2 dir) : ActParameters(Type.Idle)
{
    public static readonly IdleActParameters NoneParameters = new();

    public IdleActParameters()
        : this(Vec2.Zero, Vec2.Zero) { }

    public Vec2 Direction { get; private set; } = dir;
    public Vec2 Position { get; private set; } = pos;

    public override void Pack(TypedBinaryWriter w)
    {
        w.WriteVector2(Direction);
        w.WriteVector2(Position);
    }

    public override void Unpack(TypedBinaryReader r, NetworkBehaviour resolver)
    {
        Direction = r.ReadVector2RelPos();
        // Mirroring would turn "not given" into a corner of the map.
        var position = r.ReadVector2();
        Position = position == Vec2.Zero ? position : resolver.MirrorAbsPos(position);
    }
}
