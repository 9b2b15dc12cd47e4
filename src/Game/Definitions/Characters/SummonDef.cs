/// <summary>Whom a power calls into the battle.</summary>
public sealed partial class SummonDef : IModdableDef
{
    public enum PositionRestriction
    {
        Invalid = 0,
        None = 1,
        OnlyOnValidPathFinder = 2,
        OnSamePathFinderIsland = 3,
    }

    /// <summary>Where summons go if their position is not allowed.</summary>
    public enum PositionFallbackType
    {
        Invalid = 0,
        SummonOriginThenSummoner = 1,
        TraceCollisionToSummonOriginThenSummoner = 2,
    }

    public Proto.CharacterTypeId CharacterId;
    public int Count = 1;

    // Below 1 the summoner's level replaces the first value. Then it is multiplied, then added to.
    public int Level = -1;
    public int LevelMultiply = 1;
    public int LevelAdd;

    public SpawnFormationDef? Formation;
    public PositionRestriction PositionRestrictions = PositionRestriction.None;
    public PositionFallbackType PositionFallback = PositionFallbackType.SummonOriginThenSummoner;

    /// <summary>The damage that was more than the summoner's death needed.</summary>
    public bool TransferDamageToSpawnedCharacters;

    public bool MoveWhenSpawned;
    public Blackboard.ArrivalBehaviourType ArrivalBehavior = Blackboard.ArrivalBehaviourType.Spawning;

    /// <summary>They do not stray from where they came, further than the range below.</summary>
    public bool StayInRadius;

    public int CharacterTargetDetectionRange = 500;
    public PowerDef? ApplyPowerToSummons;

    /// <summary>One for each of them.</summary>
    public SummonOverridesDef[]? Overrides;

    public SummonDef Clone() => (SummonDef)MemberwiseClone();

    IModdableDef IModdableDef.Clone() => Clone();
}
