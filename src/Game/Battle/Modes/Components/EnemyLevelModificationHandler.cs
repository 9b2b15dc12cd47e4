using Proto;

/// <summary>
/// Scales enemy levels. The multiplier and the addition are chosen independently: by the enemy's tags, else its encounter, else the level,
/// else the default. A multiplier of 0 is unset.
/// </summary>
public sealed class EnemyLevelModificationHandler(
    GameModeBase gameMode,
    EnemyLevelModification defaultEnemyLevelModification,
    EnemyLevelModification? levelSpecificEnemyLevelModification
) : GameModeComponent(gameMode)
{
    private readonly EnemyLevelModification _defaultEnemyLevelModification = defaultEnemyLevelModification;
    private readonly EnemyLevelModification _levelSpecificEnemyLevelModification = levelSpecificEnemyLevelModification ?? new();

    /// <summary>Never below 1.</summary>
    public int ModifyEnemyLevel(int characterLevel, string? tags)
    {
        var (multiplier, add) = FindModification(tags);
        return (int)MathF.Max(1, multiplier * characterLevel + add);
    }

    private (float Multiplier, int Add) FindModification(string? tags)
    {
        var level = _levelSpecificEnemyLevelModification;
        var byTag = level.Tags.Where(entry => StringTools.ContainsTag(entry.TagName, tags)).ToList();
        if (byTag.Count > 0)
            return (byTag.Aggregate(1f, static (product, entry) => product * OrOne(entry.Multiply)), byTag.Sum(static entry => entry.Add));
        if (level.Encounters.FirstOrDefault(entry => StringTools.ContainsTag($"encounter_{entry.Encounter}", tags)) is { } encounter)
            return (OrOne(encounter.Multiply), encounter.Add);
        return (
            level.Multiply != 0 ? level.Multiply : OrOne(_defaultEnemyLevelModification.Multiply),
            level.Add != 0 ? level.Add : _defaultEnemyLevelModification.Add
        );
    }

    private static float OrOne(float multiplier) => multiplier == 0 ? 1 : multiplier;
}
