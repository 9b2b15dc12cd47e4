/*
 * Provides networked objects whose replicated content is a plain Notes record, so that tests can
 * set values on the server and compare them on a client. Each class packs its Notes on one side,
 * unpacks them on the other, and adds the commands it receives to Heard. The character and the
 * director repeat everything in an update; the player and the level send only the number.
 */
using Network;

/// <summary>What a test object replicates, and what its owner heard.</summary>
public sealed class Notes
{
    public int Number;
    public string Text = "";
    /// <summary>
    /// Counted by the character alone, when it unpacks; on the sending side they stay zero.
    /// </summary>
    public int Spawns, Updates;
    public readonly List<string> Heard = [];

    /// <summary>
    /// Read takes the fields in this same order, so both have to change together.
    /// </summary>
    public void Write(TypedBinaryWriter w)
    {
        w.WriteInt(Number);
        w.WriteString(Text);
    }

    public void Read(TypedBinaryReader r)
    {
        Number = r.ReadInt();
        Text = r.ReadString();
    }
}

public interface IHasNotes
{
    Notes Notes { get; }
}

public sealed class TestCharacter : CharacterServerGo, IHasNotes
{
    public Notes Notes { get; } = new();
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
    /// UnpackDespawn returns this flag on the other side, which tells destruction from mere hiding.
    /// </summary>
    public override void PackDespawn(TypedBinaryWriter w, bool destroyed) => w.WriteBool(destroyed);
    public override bool UnpackDespawn(TypedBinaryReader r) => r.ReadBool();
    public override void OnCommand(int cmd, TypedBinaryReader payload) => Notes.Heard.Add($"{cmd}:{payload.ReadString()}");
}

public sealed class TestPlayer : PlayerGo, IHasNotes
{
    public Notes Notes { get; } = new();
    public override SyncCircle SyncCircle => SyncCircle.Inf;
    public override void PackSpawn(TypedBinaryWriter w) => Notes.Write(w);
    /// <summary>
    /// Text is sent with the spawn only, so a later change to it does not reach clients that
    /// already have the player.
    /// </summary>
    public override void PackUpdate(TypedBinaryWriter w) => w.WriteInt(Notes.Number);
    public override void UnpackSpawn(TypedBinaryReader r) => Notes.Read(r);
    public override void UnpackUpdate(TypedBinaryReader r) => Notes.Number = r.ReadInt();

    public override void OnCommand(int cmd, TypedBinaryReader payload, float networkDelay) =>
        Notes.Heard.Add($"{cmd}:{payload.ReadString()}@{networkDelay}");
}

public sealed class TestLevel : LevelGo, IHasNotes
{
    public Notes Notes { get; } = new();
    public override SyncCircle SyncCircle => SyncCircle.Inf;
    public override void PackSpawn(TypedBinaryWriter w) => Notes.Write(w);
    /// <summary>
    /// The number travels as the x of a position and is cut to an int on arrival, which suits the
    /// small round numbers used here.
    /// </summary>
    public override void PackUpdate(TypedBinaryWriter w) => w.WriteVector2AbsPos(new Vec2(Notes.Number, 0));
    public override void UnpackSpawn(TypedBinaryReader r) => Notes.Read(r);
    public override void UnpackUpdate(TypedBinaryReader r) => Notes.Number = (int)r.ReadVector2AbsPos().x;
    public override void OnCommand(int cmd, TypedBinaryReader payload) => Notes.Heard.Add($"{cmd}:{payload.ReadBool()}");
}

public sealed class TestDirector : DirectorGo, IHasNotes
{
    public Notes Notes { get; } = new();
    public override SyncCircle SyncCircle => SyncCircle.Inf;
    public override void PackSpawn(TypedBinaryWriter w) => Notes.Write(w);
    public override void PackUpdate(TypedBinaryWriter w) => Notes.Write(w);
    public override void UnpackSpawn(TypedBinaryReader r) => Notes.Read(r);
    public override void UnpackUpdate(TypedBinaryReader r) => Notes.Read(r);
    public override void OnCommand(int cmd, TypedBinaryReader payload) => Notes.Heard.Add($"{cmd}:{payload.ReadInt()}");
}
