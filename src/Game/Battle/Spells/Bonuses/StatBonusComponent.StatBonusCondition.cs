public partial class StatBonusComponent
{
    /// <summary>The attacks for which a bonus counts.</summary>
    public enum StatBonusCondition
    {
        Always = 0,
        RegularAbility = 1,
        SpecialAbility = 2,
    }
}
