/// <summary>How the effects on the targets of a beam turn.</summary>
public enum TargetedBeamCharacterVfxBehavior
{
    Invalid = 0,
    NoRotation = 1,
    TowardsSource = 2,
}
