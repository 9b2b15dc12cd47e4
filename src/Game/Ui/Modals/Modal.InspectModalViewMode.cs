public partial class Modal
{
    public enum InspectModalViewMode
    {
        /// <summary>The player's own item, which can be upgraded.</summary>
        Owned = 0,
        NotOwned = 1,

        /// <summary>An item in a shop, a reward or another player's loadout.</summary>
        Examine = 2,
    }
}
