using Network;

/// <summary>What a test object replicates, and what its owner heard.</summary>
public sealed class Notes
{
    public int Number;
    public string Text = "";
    public int Spawns,
        Updates;
    public readonly List<string> Heard = [];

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
