/// <summary>One way of choosing a target without the player's help. Several are tried in their order.</summary>
public sealed class AimAssistDef
{
    /// <summary>
    /// The numbers are part of the contract with the message: ConvertTargetSelectionType casts from
    /// one enum to the other, so renumbering here alone would silently turn one choice into
    /// another.
    /// </summary>
    public enum TargetSelectionType
    {
        None = 0,
        CurrentTarget = 1,
        BestSingleTarget = 2,
        MaximizeTargetCount_Old = 3,
        MaximizeTargetCount = 4,
        Self = 5,
        InFrontOfMyself = 6,
        MiddleOfSquad = 7,
        FrontOfSquad = 8,
        BackOfSquad = 9,
        RandomInSquad = 10,
    }

    /// <summary>
    /// Bound by number to the message's enum as well, through ConvertSortingType.
    /// </summary>
    public enum SortingType
    {
        None = 0,
        Closest = 1,
        Furthest = 2,
        LeastHealthFraction = 3,
        MostHealthFraction = 4,
        LeastHealthAbs = 5,
        MostHealthAbs = 6,
        LowestMaxHealth = 7,
        HighestMaxHealth = 8,
        HighestDamageOutput = 9,
        LowestDamageOutput = 10,
        MostHealthLostFraction = 11,
        MostHealthLostAbs = 12,
    }

    public TargetSelectionType Selection;
    public SortingType Prioritize;
    public bool CanAimAtSelf = true;
    public bool CanAimAtCharacters = true;
    public bool CanAimAtBuildings = true;
    public bool CanAimAtElevated = true;
    public bool CanAimAtRemoteControlled = true;
    public float BelowHealthFraction = 1;
    public bool ApplyRangeCheckToCurrentTarget;

    /// <summary>
    /// Keeps the initial values above: each kind of target allowed and a health fraction of 1. The
    /// other constructor overwrites them all, so an empty message gives the opposite, a definition
    /// that allows no kind of target and has a fraction of 0.
    /// </summary>
    public AimAssistDef() { }

    /// <summary>Copies the message as it is: what it leaves out is false or 0.</summary>
    public AimAssistDef(Proto.AimAssistDef def)
    {
        // An enum cast does not check its range, so a number that has no name here is stored as it
        // is and raises no error.
        Selection = ConvertTargetSelectionType(def.Selection);
        Prioritize = ConvertSortingType(def.Prioritize);
        CanAimAtSelf = def.CanAimAtSelf;
        CanAimAtCharacters = def.CanAimAtCharacters;
        CanAimAtBuildings = def.CanAimAtBuildings;
        CanAimAtElevated = def.CanAimAtElevated;
        CanAimAtRemoteControlled = def.CanAimAtRemoteControlled;
        BelowHealthFraction = def.BelowHealthFraction;
        ApplyRangeCheckToCurrentTarget = def.ApplyRangeCheckToCurrentTarget;
    }

    // Both sides number their choices alike.
    public static TargetSelectionType ConvertTargetSelectionType(Proto.AimAssistDef.Types.TargetSelectionType type) =>
        (TargetSelectionType)type;

    public static SortingType ConvertSortingType(Proto.AimAssistDef.Types.SortingType type) => (SortingType)type;
}
