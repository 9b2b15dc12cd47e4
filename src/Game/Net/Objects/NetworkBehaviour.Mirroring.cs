/// <summary>Turns positions between the server's world and that of a client who sees it upside down.</summary>
public abstract partial class NetworkBehaviour
{
    public Vec2 MirrorAbsPos(Vec2 pos) => MirrorHeight == 0 ? pos : new Vec2(pos.x, MirrorHeight - pos.y);

    public Vec2 MirrorRelPos(Vec2 pos) => MirrorHeight == 0 ? pos : new Vec2(pos.x, -pos.y);

    /// <summary>A cell of the path finder's grid, three of which make 100 units.</summary>
    public Vec2i MirrorAbsPathTilePos(Vec2i pos)
    {
        if (MirrorHeight == 0)
            return pos;
        var rows = (int)(MirrorHeight * 3 / 100f + 0.5f);
        return new Vec2i(pos.x, rows - 1 - pos.y);
    }

    public bool MirrorFlipY(bool flipY) => flipY ^ MirrorHeight != 0;
}
