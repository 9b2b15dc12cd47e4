/*
 * A level for the tests that accepts one command from clients and records the bool in each command
 * it gets.
 */
using Network;

public sealed class TestLevel : NetworkBehaviour, IHasNotes
{
    public Notes Notes { get; } = new();
    public override SyncedObjectTypes.Type SyncedType => SyncedObjectTypes.Type.Level;
    public override SyncCircle SyncCircle => SyncCircle.Inf;

    public override void PackSpawn(TypedBinaryWriter w) => Notes.Write(w);

    /// <summary>
    /// Only the number goes into updates, as the x of a position; text travels with the spawn
    /// alone.
    /// </summary>
    public override void PackUpdate(TypedBinaryWriter w) => w.WriteVector2AbsPos(new Vec2(Notes.Number, 0));

    public override void UnpackSpawn(TypedBinaryReader r) => Notes.Read(r);

    public override void UnpackUpdate(TypedBinaryReader r) => Notes.Number = (int)r.ReadVector2AbsPos().x;

    public override bool AcceptsCommandFrom(ClientId sender, int cmd, TypedBinaryReader payload) => cmd == LevelGo.CmdContinue;

    public override void OnCommand(int cmd, TypedBinaryReader payload) => Notes.Heard.Add($"{cmd}:{payload.ReadBool()}");
}
