using Network;

/// <summary>Holds a character that is stunned, frozen or being thrown about, until its brain starts another act.</summary>
public sealed class ImpactAct(CharacterGo character) : ActBase("Impact", character)
{
    public override bool IsDone() => false;

    public override bool CanBeInterrupted() => false;

    public override void Run(ActParameters actParams)
    {
        base.Run(actParams);
        _character.SelectPose(CharacterGo.LogicalPose.Idle);
    }

    public override void PackUpdate(TypedBinaryWriter w) { }

    public override void UnpackUpdate(TypedBinaryReader r) { }
}
