/// <summary>The pages of a cheat menu.</summary>
public enum CheatPage
{
    Context,
    SubInventoryUnlocks,
    SubProgressUnlocks,
    SubChests,
    Main,
}
