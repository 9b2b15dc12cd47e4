public static partial class SortingTools
{
    public enum SortHeroes
    {
        Unlock = 0,
        Name = 1,
        Level = 2,
        Element = 3,
        Rarity = 4,
        Role = 5,
        New = 6,
    }

    public enum SortSpells
    {
        Unlock = 0,
        Name = 1,
        Level = 2,
        Rarity = 3,
        Cost = 4,
        New = 5,
    }

    public enum SortGears
    {
        Type = 0,
        Name = 1,
        Level = 2,
        Rarity = 3,
        New = 4,
        Equipped = 5,
    }
}
