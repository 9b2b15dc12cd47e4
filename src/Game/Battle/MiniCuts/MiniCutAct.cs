using Network;

/// <summary>Parks a character while a mini-cut has taken it over.</summary>
public sealed class MiniCutAct(CharacterGo character) : ActBase("MiniCut", character)
{
    public override bool CanBeInterrupted() => false;

    public override bool IsDone() => false;

    public override void PackUpdate(TypedBinaryWriter w) { }

    public override void UnpackUpdate(TypedBinaryReader r) { }
}
