public sealed class GearSetBonus
{
    /// <summary>How many members of the set must be worn.</summary>
    public int UnlockRequirement;
    public StatBonusDef StatBonus = new();
}
