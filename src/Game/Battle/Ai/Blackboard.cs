/// <summary>The AI settings and formation state of one character, shared by its brains, its acts and its squad.</summary>
public sealed class Blackboard(CharacterGo character) : CharacterComponentBase(character)
{
    /// <summary>How a character comes into the battle.</summary>
    public enum ArrivalBehaviourType
    {
        None = 0,
        Spawning = 1,
        FollowPath = 2,
        GetOntoPathfinder = 3,
        Animate = 4,
    }

    public enum FormationBehaviourMode
    {
        None = 0,
        WaitAndCatchup = 1,
        Catchup = 2,
    }

    private FormationBehaviourMode _formationBehaviourFromSquadFormationError;

    public LevelData.AiMode AiModeFromLevelSetup { get; set; } = LevelData.AiMode.Seek;
    public ArrivalBehaviourType ArrivalBehaviour { get; set; }
    public bool KilledBySuicide { get; set; }
    public Combat.DamageParcel PreviousDamageParcel { get; set; } = Combat.DamageParcel.NoneDamageParcel;
    public bool MoveWhenSpawned { get; set; }

    /// <summary>A blind character finds no targets.</summary>
    public bool Blind { get; set; }

    /// <summary>False only deactivates the dead character, so that it can be revived.</summary>
    public bool DestroyOnDeath { get; set; }

    // The character stays deactivated while either is false.
    public bool IsActiveInTiled { get; set; } = true;
    public bool IsActiveForEncounter { get; set; } = true;

    public bool HasArrived { get; set; }
    public float HealthDrainMultiplier { get; set; } = 1;

    /// <summary>Positive when the hero lags behind its slot, negative when it is ahead.</summary>
    public float FormationCatchupFactor { get; set; }
    public FormationBehaviourMode DefaultFormationBehaviour { get; set; }

    public FormationBehaviourMode FormationBehaviour =>
        _formationBehaviourFromSquadFormationError != FormationBehaviourMode.None
            ? _formationBehaviourFromSquadFormationError
            : DefaultFormationBehaviour;

    /// <summary>The world position of the hero's formation slot.</summary>
    public Vec2 FormationTarget { get; set; }
    public Vec2 DesiredFormationOffsetNormalized { get; set; }

    public IReadOnlyList<Proto.Player.Inventory.Types.Passive>? Passives { get; set; }
    public int SpecialAbilityLevel { get; set; }
    public Proto.HeroSoulId HeroSoulId { get; set; }
    public StatBonusDef HeroSoulStatBonuses { get; set; } = StatBonusDef.Empty;
    public Color32 HeroSoulVfxTint { get; set; } = ColorTools.White;

    public void SetCurrentFormationDeviance(float lagDist, FormationBehaviourMode behaviourMode)
    {
        _formationBehaviourFromSquadFormationError = behaviourMode;
        FormationCatchupFactor = lagDist;
    }
}
