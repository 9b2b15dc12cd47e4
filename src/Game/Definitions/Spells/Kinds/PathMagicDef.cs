/// <summary>Blades, orbs and boomerangs that fly along paths. Only characters can cast it.</summary>
public sealed class PathMagicDef : ISpellDefSpecialisation
{
    public enum DamageCooldownType
    {
        SharedBetweenPaths = 0,
        SeparateForEachPath = 1,
    }

    /// <summary>For each character that a flight touches.</summary>
    public PowerDef? Power;

    /// <summary>One for each path: a spell that rides along, or 0.</summary>
    public Proto.SpellTypeId[]? AttachedMagicIds;

    public string[]? AttachedMagicModIds;

    /// <summary>At least one.</summary>
    public PathDef[]? Paths;

    /// <summary>The length to which the paths are drawn out.</summary>
    public float MaxDistance = 1000;

    public string StartAttachmentPoint = "";

    /// <summary>Seconds until the same character can be hit again.</summary>
    public float DamageCooldownTime = 1;

    public DamageCooldownType CooldownType;

    /// <summary>Around each flight; a small circle where nothing is said.</summary>
    public CatchAreaDef? MovingCatchArea;

    public PowerDef? GetPowerDef() => Power;

    public IEnumerable<PowerDef?> GetAllPowerDefs() => [Power, .. (Paths ?? []).Select(path => path.Power)];

    public CatchArea GetCatchArea() =>
        new()
        {
            AreaShape = CatchArea.Shape.MultiplePaths,
            SourcePathList = Paths,
            PathScale = MaxDistance,
        };
}
