using LevelData;
using Proto;

/// <summary>
/// Tracks a character's summons and answers whom it summons, how many and at what level. The power's own values are overridden, in this
/// order, by the character's legacy spawner, its generic setup, its setup for the current ability or staged fight, and the setup passed
/// down by its own summoner. Server only.
/// </summary>
public sealed class SummonComponent : CharacterComponentBase
{
    public delegate void SummonEventDelegate(CharacterGo summoner, SyncedObjectId summoned);

    private readonly SummonLevelSetupDef? _genericSetup;
    private readonly List<SummonLevelSetupDef> _specificSetups = [];
    private readonly SummonLevelSetupDef? _setupToPassToSummons;
    private readonly CharacterSpawnerDef? _spawnerDef;
    private readonly HashSet<SyncedObjectId> _summonedCharacters = [];
    private int _totalSummonCount;

    public SummonComponent(CharacterGo character, SummonLevelSetupDef[]? setups, CharacterSpawnerDef? spawnerDef)
        : base(character)
    {
        _spawnerDef = spawnerDef;
        foreach (var setup in setups ?? [])
        {
            if (setup.PassSetupToSummons)
                _setupToPassToSummons = setup;
            else if (
                string.IsNullOrEmpty(setup.AbilityId)
                && string.IsNullOrEmpty(setup.StagedFightName)
                && string.IsNullOrEmpty(setup.StagedFightStageTag)
            )
                _genericSetup = setup;
            else
                _specificSetups.Add(setup);
        }
    }

    public event SummonEventDelegate? OnSummon;

    private SummonLevelSetupDef? CurrentSetup => _specificSetups.Find(AppliesNow);

    private SummonLevelSetupDef? PassedDownSetup =>
        _character.FindSyncedObjectWithId<CharacterGo>(_character.SpawnedBy) is { } summoner && Exists(summoner)
            ? summoner.SummonComponent._setupToPassToSummons
            : null;

    /// <summary>Later ones override earlier ones.</summary>
    private IEnumerable<SummonLevelSetupDef> Setups => new[] { _genericSetup, CurrentSetup, PassedDownSetup }.OfType<SummonLevelSetupDef>();

    private CharacterTypeId SpawnerCharacterId =>
        Enum.TryParse<CharacterTypeId>(_spawnerDef?.spawnedCharacterType, true, out var id) ? id : CharacterTypeId.None;

    public CharacterTypeId GetSummonedCharacterId(CharacterTypeId fallbackId)
    {
        if (PassedDownSetup is { } passedDown)
            return passedDown.CharacterId;
        foreach (
            var id in (ReadOnlySpan<CharacterTypeId>)[CurrentSetup?.CharacterId ?? 0, _genericSetup?.CharacterId ?? 0, SpawnerCharacterId]
        )
        {
            if (id != CharacterTypeId.None)
                return id;
        }
        return fallbackId;
    }

    /// <param name="fallbackBase">-1 stands for the character's own base level.</param>
    public int GetSummonLevel(int fallbackBase, int fallbackMultiplier, int fallBackAddition, Combat.PowerTags powerTags)
    {
        var level = fallbackBase == -1 ? _character.LevelStruct.BaseLevel : fallbackBase;
        var multiply = fallbackMultiplier;
        var add = fallBackAddition;
        if (_spawnerDef is { spawnedCharacterLevel: >= 1 })
            level = _spawnerDef.spawnedCharacterLevel;
        foreach (var setup in Setups)
        {
            level = setup.LevelBase != -1 ? setup.LevelBase : level;
            multiply = setup.LevelMultiply != -1 ? setup.LevelMultiply : multiply;
            add = setup.LevelAdd != 0 ? setup.LevelAdd : add;
        }
        return Math.Max(add + multiply * level + _character.GetSummonLevelAddAbs(powerTags), 1);
    }

    /// <summary>Returns 0 or less when a cap has been reached.</summary>
    public int GetSummonCount(int fallbackCount)
    {
        var count = fallbackCount;
        var maxTotal = -1;
        var maxConcurrent = -1;
        if (_spawnerDef is { } spawner)
            Override(
                spawner.charactersSpawnedAtATime,
                Math.Max(spawner.spawnerStock, spawner.charactersSpawnedAtATime),
                spawner.maxSpawnsAllowed
            );
        foreach (var setup in Setups)
            Override(setup.CharactersPerSummon, setup.MaxTotalCharacters, setup.MaxConcurrentCharacters);
        if (maxTotal != -1)
            count = Math.Min(count, maxTotal - _totalSummonCount);
        if (maxConcurrent != -1)
            count = Math.Min(count, maxConcurrent - _summonedCharacters.Count);
        return count;

        void Override(int perSummon, int total, int concurrent)
        {
            count = perSummon >= 1 ? perSummon : count;
            maxTotal = total >= 1 ? total : maxTotal;
            maxConcurrent = concurrent >= 1 ? concurrent : maxConcurrent;
        }
    }

    /// <summary>Whether an ability does nothing but summon, and a cap lets nobody come.</summary>
    public bool WouldCallNobody(AbilityDef ability)
    {
        // Asked in every step by whoever has a full charge, and most of them never summon.
        if (_summonedCharacters.Count == 0 && _totalSummonCount == 0)
            return false;
        var summons = false;
        foreach (var power in ability.GetAllPowerDefs())
        {
            if (power?.Summon is not { CharacterId: not 0 } summon)
                return false;
            if (!summons)
                PruneDeadSummons();
            summons = true;
            if (GetSummonCount(summon.Count) > 0)
                return false;
        }
        return summons;
    }

    public bool GetSummonIsBoss() => CurrentSetup is { IsBoss: true } || _genericSetup is { IsBoss: true };

    public string GetSummonTags()
    {
        var passOwnTags = _spawnerDef is { passTagsToSpawns: true } || Setups.Any(setup => setup.PassMyTagsToSummons);
        var tags = passOwnTags ? _character.GameplayTags.SetupTags : "";
        foreach (var setup in Setups.Reverse())
            tags = StringTools.AddTags(setup.TagsToPassToSummons, tags);
        return StringTools.AddTags(_spawnerDef?.giveTagsToSpawns, tags) ?? "";
    }

    public AiMode GetSummonedCharacterMode() => _spawnerDef is { destinationSet: true } ? AiMode.Stroll : AiMode.Seek;

    public Vec2 GetSummonCharacterLevelTarget(Vec2 fallback) =>
        _spawnerDef is { destinationSet: true } ? _spawnerDef.destination : fallback;

    public Vec2 GetSummonCharacterOffsetPosition(Vec2 target)
    {
        if (_character.Def.SpawnCharacterOffsetDef is not { } def)
            return target;
        var origin = def.UseCharacterPosition ? _character.Position : target;
        return _spawnerDef is null ? origin : origin + DrawSpawnOffset(def);
    }

    public int GetSummonedCharactersCount() => _summonedCharacters.Count;

    public bool DidSummonCharacter(SyncedObjectId sid) => _summonedCharacters.Contains(sid);

    public void PruneDeadSummons() =>
        _summonedCharacters.RemoveWhere(id =>
            _character.FindSyncedObjectWithId<CharacterGo>(id) is not { } summon || !Exists(summon) || summon.IsDead()
        );

    public void OnCharacterSummoned(SyncedObjectId id, bool countInTotalSummoned)
    {
        if (countInTotalSummoned)
            _totalSummonCount++;
        _summonedCharacters.Add(id);
        OnSummon?.Invoke(_character, id);
    }

    /// <summary>Adds the types that the level has this character summon, for preloading. Each setup counts once.</summary>
    public void CollectAllPossibleSummons(Dictionary<CharacterTypeId, int> summonCounts)
    {
        foreach (var setup in (SummonLevelSetupDef?[])[.. _specificSetups, _genericSetup, _setupToPassToSummons])
            Add(setup?.CharacterId ?? 0, setup?.CharactersPerSummon ?? 0);
        Add(SpawnerCharacterId, _spawnerDef?.charactersSpawnedAtATime ?? 0);

        void Add(CharacterTypeId id, int count)
        {
            if (id != CharacterTypeId.None)
                summonCounts[id] = summonCounts.GetValueOrDefault(id) + Math.Max(count, 1);
        }
    }

    private static Vec2 DrawSpawnOffset(SpawnCharacterOffsetDef def)
    {
        if (def.SpawnOffsetRadius != 0)
        {
            var (sin, cos) = MathF.SinCos(Rng.Range(0, MathF.Tau));
            return new Vec2(sin, cos) * def.SpawnOffsetRadius;
        }
        // The jitter keeps summons from standing on exactly the same spot.
        if (def.SpawnOffsetX != 0 || def.SpawnOffsetY != 0)
            return new Vec2(def.SpawnOffsetX + Rng.Range(-2f, 2f), def.SpawnOffsetY + Rng.Range(-2f, 2f));
        if (def is { SpawnOffsetMinX: 0, SpawnOffsetMaxX: 0, SpawnOffsetMinY: 0, SpawnOffsetMaxY: 0 })
            return Vec2.Zero;
        return new Vec2(Rng.Range(def.SpawnOffsetMinX, def.SpawnOffsetMaxX), Rng.Range(def.SpawnOffsetMinY, def.SpawnOffsetMaxY));
    }

    private static bool Names(string? wanted, string? actual) =>
        !string.IsNullOrEmpty(wanted) && wanted.Equals(actual, StringComparison.OrdinalIgnoreCase);

    private bool AppliesNow(SummonLevelSetupDef setup) =>
        Names(setup.AbilityId, _character.CurrentAct?.Def?.Id)
        || Names(setup.StagedFightName, _character.StagedFight?.Fight?.Name)
        || Names(setup.StagedFightStageTag, _character.StagedFight?.StageDef?.Tag);
}
