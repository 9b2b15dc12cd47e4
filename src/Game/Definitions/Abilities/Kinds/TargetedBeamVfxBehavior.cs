/// <summary>Where the rays of a targeted beam point.</summary>
public enum TargetedBeamVfxBehavior
{
    Invalid = 0,
    TowardsAimDirection = 1,
    TowardsTargetsCentroid = 2,
    TowardsEachTarget = 3,
}
