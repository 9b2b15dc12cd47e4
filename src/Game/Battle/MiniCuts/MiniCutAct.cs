using Network;

/// <summary>Parks a character while a mini-cut has taken it over.</summary>
public sealed class MiniCutAct(CharacterGo character) : ActBase("MiniCut", character)
{
    /// <summary>The character stands. Otherwise one that was running would go on running on the spot.</summary>
    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        _character.SelectPose(CharacterGo.LogicalPose.Idle);
    }

    public override bool CanBeInterrupted() => false;

    public override bool IsDone() => false;

    public override void PackUpdate(TypedBinaryWriter w) { }

    public override void UnpackUpdate(TypedBinaryReader r) { }
}
