/// <summary>What may be aimed at, and what an aimed position means.</summary>
public sealed class AimFilterDef
{
    public enum AimPathRestrictions
    {
        None = 0,
        NotOnCollision = 1,
        OnSamePathfinder = 2,
    }

    public enum AimTargetRestrictions
    {
        None = 0,
        MustHaveTarget = 1,
        MustHaveTargetInCatchArea = 2,
    }

    public enum AimUsageModifier
    {
        AsAimPosition = 0,
        AsAimDirection = 1,
        ScaleCatchArea = 2,
    }

    public enum LevelCollisionRestrictions
    {
        None = 0,
        All = 1,
        IgnoreStamped = 2,
    }

    public enum ManualAimSnapType
    {
        Off = 0,
        IfCustomProcessRule = 1,
        Always = 2,
    }

    /// <summary>For abilities without a filter of their own. Shared: do not modify it.</summary>
    public static readonly AimFilterDef Default = new();

    /// <summary>
    /// The initial values let a new filter accept each kind of target. TeamFilter has no
    /// initializer and so starts at its zero value, OpponentTeam.
    /// </summary>
    public bool CanAimAtSelf = true;
    public bool CanAimAtCharacters = true;
    public bool CanAimAtBuildings = true;
    public bool CanAimAtElevated = true;
    public CombatMaths.TargetTeam TeamFilter;
    public AimPathRestrictions PathRestrictions;
    public bool IgnoreStampedPath = true;
    public AimTargetRestrictions TargetRestrictions;
    public float BelowHealthFraction = 1;
    public LevelCollisionRestrictions LevelCollisionFilter;
    public float MinTargetRange;
    public bool AimInMinTargetRangeIsInvalid;
    public AimUsageModifier AimUsage;
    public float AutoAimRange;
    public float OffsetInAimDirection;
    public ManualAimSnapType ManualAimSnap;

    /// <summary>A negative range has no end.</summary>
    public float ManualAimRange = -1;

    /// <summary>
    /// Carries over only who may be hit: the team, the kinds of target and the health limit.
    /// Ranges, path and collision rules stay behind, so a caller that needs them must still ask
    /// this filter. Each call builds a new object.
    /// </summary>
    public TargetFilterDef ToTargetFilters() =>
        new()
        {
            TeamFilter = TeamFilter,
            AffectsSelf = CanAimAtSelf,
            AffectsCharacters = CanAimAtCharacters,
            AffectsBuildings = CanAimAtBuildings,
            AffectsElevated = CanAimAtElevated,
            BelowHealthFraction = BelowHealthFraction,
        };

    /// <summary>
    /// Only an aimed position has a range; for a direction or a scaled area the answer is 0
    /// whichever value is asked for. With AutoAimRange 300 and ManualAimRange -1, false gives 300
    /// and true gives float.MaxValue. A ManualAimRange of 0 is a real range of 0, not an endless
    /// one. Code that adds to the result must allow for float.MaxValue.
    /// </summary>
    public float GetAutoAimRange(bool useManualAimValue) =>
        AimUsage switch
        {
            AimUsageModifier.AsAimPosition when !useManualAimValue => AutoAimRange,
            AimUsageModifier.AsAimPosition => ManualAimRange >= 0 ? ManualAimRange : float.MaxValue,
            AimUsageModifier.AsAimDirection or AimUsageModifier.ScaleCatchArea => 0,
            _ => throw new ArgumentOutOfRangeException(nameof(AimUsage), AimUsage, "Unknown use of an aim"),
        };

    public void SetAutoAimRangeForAssetConverter(float range) => AutoAimRange = range;

    /// <summary>
    /// The fields are all plain values, so this shallow copy shares nothing with its source. It is
    /// the way to get a filter that may be changed from Default.
    /// </summary>
    public AimFilterDef Clone() => (AimFilterDef)MemberwiseClone();
}
