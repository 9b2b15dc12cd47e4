namespace LevelData;

/// <summary>One character to spawn.</summary>
public sealed class Entity
{
    public string name = "";

    /// <summary>The name of the character's type.</summary>
    public string type = "";
    public int level;
    public float x;
    public float y;

    /// <summary>Separated by commas.</summary>
    public string tags = "";
    public AiMode mode = AiMode.Sleep;
    public AiCrew crew = AiCrew.None;
    public float scaleMultiplier = 1;
    public bool overrideHealthBarOffset;
    public float healthBarOffsetOverrideY;
    public string skinName = "";

    /// <summary>The enemy path that it walks first.</summary>
    public string arrivalPath = "";
    public string? appearEffect;
    public bool isBoss;

    /// <summary>Stands on higher ground.</summary>
    public bool isElevated;
    public bool active = true;

    /// <summary>The damage that it has already taken when it spawns.</summary>
    public float damageSpawnedWith;
    public float healthDrainMultiplier = 1;

    /// <summary>The cells that it blocks while it lives.</summary>
    public DistanceFieldStamp? collisionStamp;
    public bool moveWhenSpawned = true;
    public CharacterDef.PriorityType priorityType = CharacterDef.PriorityType.Normal;
    public bool isInvulnerable;
    public string combatGroupName = "";
    public string encounterTag = "";
    public bool isPartOfAnEncounter;
    public bool IsEnabledForEncounter = true;
    public EntityStatsModificationDef? statsModifications;
    public SyncedObjectId spawnedBy;
    public SummonLevelSetupDef[]? summoningSetups;

    /// <summary>Present when the character itself spawns others.</summary>
    public CharacterSpawnerDef? characterSpawnerDef;
}
