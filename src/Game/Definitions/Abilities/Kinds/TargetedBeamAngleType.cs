/// <summary>Where the user of a targeted beam looks.</summary>
public enum TargetedBeamAngleType
{
    Invalid = 0,
    TowardsAimDirection = 1,
    TowardsTargetsCentroid = 2,
}
