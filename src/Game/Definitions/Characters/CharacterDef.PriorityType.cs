public partial class CharacterDef
{
    /// <summary>How gladly others choose a character as their target.</summary>
    public enum PriorityType
    {
        Normal = 0,
        Low = 1,
        OnTarget = 2,
        None = 3,
    }
}
