namespace Proto.Config;

public sealed partial class LoadoutInstance
{
    /// <summary>The squad by its ids alone, empty slots included; levels and equipment come from an inventory.</summary>
    public LevelLoadout ConvertToLevelLoadout()
    {
        var loadout = new LevelLoadout { HeroLeader = (int)HeroLeader };
        foreach (var hero in Heroes)
            loadout.Heroes.Add(hero.HeroId);
        foreach (var spell in Spells)
            loadout.SpellIds.Add(spell.SpellId);
        return loadout;
    }
}
