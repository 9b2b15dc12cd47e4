/*
 * Collects stat modifications as a mode adds them, then merges the bonuses that match an entity
 * into a new StatBonusDef on each CreateStats call. Nothing is removed or applied afterwards, so a
 * modification only affects stats created after it was added.
 */
using EnemyStatsModification = Proto.EnemyStatsModification;

/// <summary>Gives enemies stat bonuses: to all of them, by their name in the map, and by their tags.</summary>
public sealed class EnemyStatsModificationHandler(GameModeBase gameMode) : GameModeComponent(gameMode)
{
    private readonly List<EnemyStatsModification> _modifications = [];

    public void AddModification(EnemyStatsModification modification, string debugReason)
    {
        _modifications.Add(modification);
        Log.GameMode.Log($"Added enemy stats modification from '{debugReason}'");
    }

    public StatBonusDef CreateStats(LevelData.Entity entity)
    {
        var stats = new StatBonusDef();
        foreach (var modification in _modifications)
        {
            var byName = modification.TiledName.Where(entry => entry.TiledName == entity.name).Select(static entry => entry.Bonus);
            var byTag = modification
                .Tags.Where(entry => StringTools.ContainsTag(entry.TagName, entity.tags))
                .Select(static entry => entry.Bonus);
            // OfType drops null bonuses, so a modification may leave out FlatBonus. An entity that
            // matches one name entry and two tag entries gets all three, besides the flat bonus.
            foreach (var bonus in byName.Concat(byTag).Prepend(modification.FlatBonus).OfType<Proto.StatBonusDef>())
                stats.AddBonuses(bonus);
        }
        return stats;
    }
}
