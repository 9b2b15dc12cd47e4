/*
 * A character for the tests that replicates its Notes in full, counts the spawns and updates it
 * unpacks, and records each command as number and text. Its type and sync circle can be changed.
 */
using Network;

public sealed class TestCharacter : NetworkBehaviour, IHasNotes
{
    public Notes Notes { get; } = new();
    public SyncedObjectTypes.Type Kind { get; set; } = SyncedObjectTypes.Type.Character;
    public override SyncedObjectTypes.Type SyncedType => Kind;
    public SyncCircle Circle { get; set; } = SyncCircle.Inf;
    public override SyncCircle SyncCircle => Circle;

    public override void PackSpawn(TypedBinaryWriter w) => Notes.Write(w);

    public override void PackUpdate(TypedBinaryWriter w) => Notes.Write(w);

    public override void UnpackSpawn(TypedBinaryReader r)
    {
        Notes.Spawns++;
        Notes.Read(r);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        Notes.Updates++;
        Notes.Read(r);
    }

    /// <summary>
    /// Sends the flag along so that the other side, and Drain, can tell a destroyed object from a
    /// hidden one.
    /// </summary>
    public override void PackDespawn(TypedBinaryWriter w, bool destroyed) => w.WriteBool(destroyed);

    public override bool UnpackDespawn(TypedBinaryReader r) => r.ReadBool();

    public override void OnCommand(int cmd, TypedBinaryReader payload) => Notes.Heard.Add($"{cmd}:{payload.ReadString()}");
}
