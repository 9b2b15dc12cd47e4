/*
 * Player double that carries its Notes through spawn data, sends only Number on updates, and
 * records each command with its text and network delay so tests can see what arrived.
 */
using Network;

public sealed class TestPlayer : PlayerGo, IHasNotes
{
    public Notes Notes { get; } = new();
    public override SyncCircle SyncCircle => SyncCircle.Inf;

    public override void PackSpawn(TypedBinaryWriter w) => Notes.Write(w);

    public override void PackUpdate(TypedBinaryWriter w) => w.WriteInt(Notes.Number);

    public override void UnpackSpawn(TypedBinaryReader r) => Notes.Read(r);

    public override void UnpackUpdate(TypedBinaryReader r) => Notes.Number = r.ReadInt();

    public override void OnCommand(int cmd, TypedBinaryReader payload, float networkDelay) =>
        Notes.Heard.Add($"{cmd}:{payload.ReadString()}@{networkDelay}");
}
