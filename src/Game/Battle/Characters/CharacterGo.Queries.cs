/*
 * Answers questions about the character for the rest of the game: its identity, owner, health,
 * target, squad and the ground it stands on. The answers are read from fields that Setup and the
 * components fill, so they mean little before Setup has run. A few methods also write: they change
 * the targeting priority, the alerted flag, the squad, the curses and the elevated flag. Priority
 * and alert belong to the server; a client's priority requests are dropped, while SetAlerted
 * asserts.
 */
using CharacterAssets;
using static CombatMaths;

// Who the character is and what state it is in.
public abstract partial class CharacterGo
{
    /// <summary>Null on a server, and on a client that only follows the battle without showing it.</summary>
    public ClientLevelScene? ClientLevelScene => LevelScene as ClientLevelScene;

    /// <summary>Server only.</summary>
    public ServerLevelScene ServerLevelScene => (ServerLevelScene)LevelScene;
    public LevelGo LevelGo => LevelScene.LevelGo!;
    public GameModeBase GameMode => LevelScene.GameMode;

    public Proto.CharacterTypeId TypeId => _typeId;
    public CharacterDef Def => _def;
    public CharacterAsset CharAsset => _charAsset;
    public string Name => _def.Name;
    public ArcheType ArcheType => _def.ArcheType;
    public Proto.ElementalType ElementalType => _elementalType;
    public int Level => _characterLevel.GameplayLevel;
    public CharacterLevel LevelStruct => _characterLevel;
    public GameplayTags GameplayTags => _gameplayTags;
    public string? CombatGroupName => _setup?.combatGroupName;
    public string? EncounterTagName => _setup?.encounterTag;
    public TeamId Team
    {
        get => _teamId;
        set => _teamId = value;
    }
    /// <summary>
    /// Reads the client id directly, whereas IsPlayerControlled returns the opposite answer as
    /// OnNetworkSetup stored it, and so is valid only after that call.
    /// </summary>
    public bool IsServerControlled => ClientId == ClientId.Nobody;
    public bool IsPlayerControlled => _isPlayerControlled;
    public SyncedObjectId OwningPlayerId => _owningPlayer;
    /// <summary>
    /// Looked up by id on each read, so keep the result in a local when it is needed more than
    /// once. It is null for a character without an owner.
    /// </summary>
    public PlayerGo? OwningPlayer => _owningPlayer == SyncedObjectId.Invalid ? null : FindSyncedObjectWithId<PlayerGo>(_owningPlayer);
    public SyncedObjectId SpawnedBy => _spawnedBy;

    public AliveState Alive => _alive;
    public float Hitpoints => _health.Hitpoints;
    public float MaxHitpoints => _health.Capacity;
    public float HealthNormalised => _health.HitpointsNormalised;
    public float HealthMissing => _health.Capacity - _health.Hitpoints;
    /// <summary>
    /// A capacity of 0 gives 0 instead of a division by zero. With 30 of 120 hit points left the
    /// result is 0.75.
    /// </summary>
    public float HealthMissingNormalized => _health.Capacity > 0 ? HealthMissing / _health.Capacity : 0;
    public float Armor => _armor.Hitpoints;
    public float TotalHealthAndArmor => _health.Hitpoints + _armor.Hitpoints;
    public float ReflectedDmgPct => _reflectedDmgPct;

    public CharacterGo? CurrentTarget => _targetFinder.CurrentTarget;
    public bool HasTarget => _targetFinder.HasTarget();
    public bool StayInsideRadius => _stayInsideRadius;
    /// <summary>
    /// The gate takes requests only on the server once Setup is done, so a client answers from the
    /// separate field that Setup fills from the definition.
    /// </summary>
    public CharacterDef.PriorityType PriorityType => IsServer ? _targetingPriorityGate.HighestValue : _clientSidePriorityType;
    public bool IsLowPriorityTarget => _targetingPriorityGate.HighestValue == CharacterDef.PriorityType.Low;

    /// <summary>
    /// Being alerted swaps the character's own range for the alerted one. The longest attack range
    /// is a lower bound in both cases, so that the character can notice whatever it is able to hit:
    /// a range of 200 with an attack range of 350 gives 350.
    /// </summary>
    public float TargetDetectionRange =>
        MathF.Max(_alerted ? AlertedDetectionRange : _targetDetectionRange, _def.GetMaxAttackRange(_curVariation));

    /// <summary>
    /// A character bound to its squad's area searches around the squad's centre, so walking away
    /// from it does not shift the area searched. Players' characters and those without a squad
    /// search around themselves.
    /// </summary>
    public Vec2 TargetDetectionPosition =>
        !_isPlayerControlled && _stayInsideRadius && _ownedBySquad is not null ? _ownedBySquad.SquadCenterPosition : Position;

    public bool HasCollisionStamp => _def.ArcheType == ArcheType.Building && _setup?.collisionStamp is not null;

    /// <summary>Every client needs all heroes, and all buildings that block its path finder.</summary>
    public override SyncCircle SyncCircle =>
        _isPlayerControlled || HasCollisionStamp
            ? SyncCircle.Inf
            : new SyncCircle(Transform.Position, SizeComponent.Body.EnclosingCircleRadius());

    /// <summary>Also true while dying.</summary>
    public bool IsDead() => _alive != AliveState.Alive;

    public bool IsActive() => Object.ActiveSelf;

    /// <summary>
    /// Exists comes first, so that the object's active flag is not read on a character that is
    /// already gone.
    /// </summary>
    public bool IsActiveAndNotDead() => Exists(this) && Object.ActiveSelf && _alive == AliveState.Alive;

    /// <summary>
    /// The exact opposite of the test above, so a character that no longer exists counts here as
    /// well, and so does a dying one.
    /// </summary>
    public bool IsInactiveOrDead() => !IsActiveAndNotDead();

    public ISquad? GetSquad() => _ownedBySquad;

    public void SetSquad(ISquad? squad) => _ownedBySquad = squad;

    public bool HasTag(string tag) => _gameplayTags.HasTag(tag);

    public bool HasTrait(Proto.CharacterTrait trait) => Array.IndexOf(_def.Traits, trait) >= 0;

    public TeamId GetOpponentTeamMask() => GameMode.GetOpponentTeamMask(_teamId);

    /// <summary>A changer that already holds a request keeps its old value until it is cleared.</summary>
    public void SetTargetingPriority(PriorityChanger changer, CharacterDef.PriorityType priority)
    {
        if (IsServer)
            _targetingPriorityGate.Open(changer, priority);
    }

    public void ClearTargetingPriority(PriorityChanger changer)
    {
        // The highest of the remaining requests counts from now on. Setup leaves two open, Default
        // and CharacterSetup, to fall back on.
        if (IsServer)
            _targetingPriorityGate.Close(changer);
    }

    public void SetAlerted(string debugReason)
    {
        AssertIsServer();
        _alerted = true;
    }

    public void Curse(GhostSquad squad)
    {
        // A squad is entered once at most, so a single RemoveCurse lifts its curse however often
        // it was laid.
        if (!_cursedBySquads.Contains(squad))
            _cursedBySquads.Add(squad);
    }

    public void RemoveCurse(GhostSquad squad) => _cursedBySquads.Remove(squad);

    /// <summary>Whether the character stands on walkable ground that no player's heroes can reach.</summary>
    public bool CalculateIsElevated()
    {
        var tile = LevelGo.ToPathFinderTile(Position);
        // The coordinate is validated before the tile is looked up. A position off the map or on a
        // blocked tile counts as not elevated.
        if (!PathFinder.IsValidCoordinate(tile) || PathFinder.IsBlocked(tile))
            return false;
        // One player whose main island is the same is enough to deny elevation. With no players in
        // the registry, a walkable tile counts as elevated.
        var island = PathFinder.IslandId(tile);
        foreach (var player in LevelScene.Registry.AllPlayers)
        {
            if (player.MainPathfinderIsland == island)
                return false;
        }
        return true;
    }

    public void LoseElevatedFlag(string reason) => IsElevated = false;

    private bool Has(SideEffectId sideEffects) => SideEffectComponent.HasSideEffect(sideEffects);
}
