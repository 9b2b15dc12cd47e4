public partial class Formations
{
    /// <summary>The ranks of a squad.</summary>
    public enum SlotType
    {
        Front = 0,
        Middle = 1,
        Back = 2,
    }
}
