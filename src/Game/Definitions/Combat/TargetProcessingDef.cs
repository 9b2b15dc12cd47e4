/// <summary>What becomes of an aim before the ability uses it.</summary>
public sealed class TargetProcessingDef
{
    public enum TargetUsage
    {
        /// <summary>
        /// Being zero, this is what a rule holds when nothing sets it, so an unset rule falls back
        /// to Default.
        /// </summary>
        UseDefault = 0,
        Unmodified = 1,
        InFrontOf = 2,
        PlaceMeInFrontOf = 3,
        AsPosition = 4,
        PlaceMeBehind = 5,
    }

    /// <summary>Leaves every aim as it is. Shared: do not modify it.</summary>
    public static readonly TargetProcessingDef DefaultValue = new();

    /// <summary>
    /// Returned as it stands: if this were UseDefault, the getters would hand UseDefault on to
    /// their caller for each unset rule.
    /// </summary>
    public TargetUsage Default = TargetUsage.Unmodified;
    public TargetUsage IfCharacter;
    public TargetUsage IfBuilding;
    public TargetUsage IfPosition;
    public TargetUsage IfSelf;
    public TargetUsage IfGiant;
    public float DistanceOffsetTowardsTarget;
    public float DistanceOffsetTowardsSelf;

    public TargetUsage GetPositionRule() => OrDefault(IfPosition);

    public TargetUsage GetCharacterRule() => OrDefault(IfCharacter);

    public TargetUsage GetBuildingRule() => OrDefault(IfBuilding);

    public TargetUsage GetSelfRule() => OrDefault(IfSelf);

    public TargetUsage GetGiantRule() => OrDefault(IfGiant);

    /// <summary>
    /// With Default at InFrontOf, an unset IfGiant gives InFrontOf, while an IfSelf of Unmodified
    /// stays Unmodified.
    /// </summary>
    private TargetUsage OrDefault(TargetUsage rule) => rule == TargetUsage.UseDefault ? Default : rule;
}
