/*
 * Level double that carries its Notes through spawn data and, on updates, sends only Number, as
 * the x of an absolute position that is cut back to an int on reading.
 */
using Network;

public sealed class TestLevel : LevelGo, IHasNotes
{
    public Notes Notes { get; } = new();
    public override SyncCircle SyncCircle => SyncCircle.Inf;

    public override void PackSpawn(TypedBinaryWriter w) => Notes.Write(w);

    public override void PackUpdate(TypedBinaryWriter w) => w.WriteVector2AbsPos(new Vec2(Notes.Number, 0));

    public override void UnpackSpawn(TypedBinaryReader r) => Notes.Read(r);

    public override void UnpackUpdate(TypedBinaryReader r) => Notes.Number = (int)r.ReadVector2AbsPos().x;

    public override void OnCommand(int cmd, TypedBinaryReader payload) => Notes.Heard.Add($"{cmd}:{payload.ReadBool()}");
}
