/*
 * Picks co-op or ordinary hero and spell counts; the id "default" is case-sensitive.
 */
namespace Proto;

public sealed partial class LevelLoadoutFilter
{
    public int GetHeroesCount(bool isCoop) => isCoop ? CoopHeroesCount : HeroesCount;

    public int GetSpellsCount(bool isCoop) => isCoop ? CoopSpellCount : SpellsCount;

    public bool IsDefaultFilter() => Id == "default";
}
