/*
 * A director for the tests that replicates its Notes in full and records the number in each
 * command.
 */
using Network;

public sealed class TestDirector : NetworkBehaviour, IHasNotes
{
    public Notes Notes { get; } = new();
    public override SyncedObjectTypes.Type SyncedType => SyncedObjectTypes.Type.Director;
    public override SyncCircle SyncCircle => SyncCircle.Inf;

    public override void PackSpawn(TypedBinaryWriter w) => Notes.Write(w);

    public override void PackUpdate(TypedBinaryWriter w) => Notes.Write(w);

    public override void UnpackSpawn(TypedBinaryReader r) => Notes.Read(r);

    public override void UnpackUpdate(TypedBinaryReader r) => Notes.Read(r);

    /// <summary>
    /// The payload is read only when the command number fits; the client number in it must then be
    /// the sender's own.
    /// </summary>
    public override bool AcceptsCommandFrom(ClientId sender, int cmd, TypedBinaryReader payload) =>
        cmd == DirectorGo.CmdReportClientState && payload.ReadInt() == (int)sender;

    public override void OnCommand(int cmd, TypedBinaryReader payload) => Notes.Heard.Add($"{cmd}:{payload.ReadInt()}");
}
