/*
 * A player for the tests that sends number and text at spawn, only the number afterwards, and
 * records commands with their delay.
 */
using Network;

public sealed class TestPlayer : NetworkBehaviour, IHasNotes
{
    public Notes Notes { get; } = new();
    public override SyncedObjectTypes.Type SyncedType => SyncedObjectTypes.Type.Player;
    public override SyncCircle SyncCircle => SyncCircle.Inf;

    public override void PackSpawn(TypedBinaryWriter w) => Notes.Write(w);

    public override void PackUpdate(TypedBinaryWriter w) => w.WriteInt(Notes.Number);

    public override void UnpackSpawn(TypedBinaryReader r) => Notes.Read(r);

    public override void UnpackUpdate(TypedBinaryReader r) => Notes.Number = r.ReadInt();

    /// <summary>
    /// Only the owner is heard, whatever the command; a player owned by client 2 ignores client 1.
    /// </summary>
    public override bool AcceptsCommandFrom(ClientId sender, int cmd, TypedBinaryReader payload) => sender == ClientId;

    public override void OnCommand(int cmd, TypedBinaryReader payload, float networkDelay) =>
        Notes.Heard.Add($"{cmd}:{payload.ReadString()}@{networkDelay}");
}
