/*
 * Turns the different reasons for a summon into one set of parameters and spawns the characters
 * from it. Each public SummonCharacters overload fills a SummonParams, partly through
 * FromDefinition, and ends in SummonCharactersInternal. That loops over the count, picks a
 * position with ChoosePosition, creates the character with Spawn and applies an optional power to
 * it. The overloads return null when there is nothing to summon, otherwise the ids in order of
 * spawning.
 */
using CharacterAssets;
using Proto;
using static CombatMaths;

/// <summary>Puts new characters on the field for powers, spells, curses and evolutions. One for each battle, on the server.</summary>
public sealed partial class Summons(ServerLevelScene scene)
{
    /// <summary>
    /// One request for a group of equal characters. The defaults count: an overload sets only what
    /// differs from them, so changing a default changes the summons of each overload that does not
    /// mention the field.
    /// </summary>
    private sealed class SummonParams
    {
        public required string characterId;
        public required int count;
        /// <summary>
        /// Required but may be null, in which case nobody is summoned.
        /// </summary>
        public required CharacterLevel? level;
        public required Vec2 pos;
        public Vec2 dir;
        public required TeamId sourceTeam;
        /// <summary>
        /// When true, the game mode decides the team from the source team and the position; when
        /// false, the source team is taken as it is.
        /// </summary>
        public bool recalculateTeam = true;
        public SpawnFormationDef? formation;
        /// <summary>
        /// Matched to the summons by index. Summons beyond the end of the array use the shared
        /// settings.
        /// </summary>
        public SummonOverridesDef[]? overrides;
        public SummonDef.PositionRestriction positionRestriction = SummonDef.PositionRestriction.None;
        public SummonDef.PositionFallbackType positionFallback = SummonDef.PositionFallbackType.SummonOriginThenSummoner;
        public bool correctPosition;
        public bool randomizePositionForCharacterShape;
        public bool applySpawnCharacterOffsetDef;
        public PowerDef? applyPowerToSummons;
        public bool isBoss;
        public bool recalculateIsElevated;
        public Blackboard.ArrivalBehaviourType arrivalBehavior = Blackboard.ArrivalBehaviourType.Spawning;
        public string combatGroupName = "";
        public string tags = "";
        public string encounterTag = "";
        public bool activeInTiled = true;
        public bool moveWhenSpawned;
        public bool countsTowardsSummonTotal;
        public float damageSpawnedWith;
        /// <summary>
        /// -1 is handed on when a power's summon is not told to stay within a radius; spells use
        /// UnboundedRadius for that.
        /// </summary>
        public float stayInsideRadius = -1;
        public ISquad? squad;
        public bool shouldAlert;
    }

    private const float UnboundedRadius = 200000;

    /// <summary>
    /// Shared by all spells that summon more than one character, so it must not be modified.
    /// </summary>
    private static readonly SpawnFormationDef s_spellFormation = new()
    {
        Shape = new CatchAreaDef { CircleRadius = 100 },
        Distribution = SpawnFormationDef.ShapeDistribution.RandomlyInArea,
    };

    private readonly ServerLevelScene _scene = scene;

    /// <summary>A power's summon. Returns the ids of the summons, or null if there was nobody to summon.</summary>
    public List<SyncedObjectId>? SummonCharacters(CharacterGo summoner, SummonDef def, AimResult aim, Combat.PowerTags powerTags)
    {
        var component = summoner.SummonComponent;
        // The summoner's component may replace the defined character; None means there is nobody
        // to summon.
        var characterId = component.GetSummonedCharacterId(def.CharacterId);
        if (characterId == CharacterTypeId.None)
            return null;
        // Done before the component is asked for level and count, so that the dead are already off
        // its list.
        component.PruneDeadSummons();
        var level = summoner.LevelStruct.CloneForSummon(component.GetSummonLevel(def.Level, def.LevelMultiply, def.LevelAdd, powerTags));
        // Starts from the definition's values; the assignments below replace or add what depends
        // on the summoner.
        var sp = FromDefinition(def, level, summoner.Team, aim);
        sp.characterId = characterId.ToString();
        sp.count = component.GetSummonCount(def.Count);
        sp.isBoss = component.GetSummonIsBoss();
        sp.tags = component.GetSummonTags();
        sp.combatGroupName = summoner.CombatGroupName ?? "";
        sp.encounterTag = summoner.EncounterTagName ?? "";
        sp.moveWhenSpawned = def.MoveWhenSpawned;
        sp.countsTowardsSummonTotal = true;
        sp.damageSpawnedWith = def.TransferDamageToSpawnedCharacters ? Overkill(summoner) : 0;
        sp.stayInsideRadius = def.StayInRadius ? def.CharacterTargetDetectionRange : -1;
        // Scatters groups that would otherwise stand on a single point: two or more, with no
        // formation or one that puts them on the origin. The pattern after "is" covers both cases,
        // so a single summon is never scattered.
        sp.randomizePositionForCharacterShape =
            sp.count >= 2 && def.Formation is null or { Distribution: SpawnFormationDef.ShapeDistribution.OnOrigin };
        sp.applySpawnCharacterOffsetDef = true;
        return SummonCharactersInternal(summoner, sp);
    }

    /// <summary>A spell's summon. Those of players and their heroes join the squad; the others come alerted.</summary>
    public List<SyncedObjectId>? SummonCharacters(MagicInstanceGo magic, SummonMagicDef def)
    {
        // The caster may be gone by the time the magic takes effect. The summons then appear
        // without a summoner.
        var caster = Exists(magic.Source) ? magic.Source : null;
        var player = (magic as PlayerMagicInstanceGo)?.Owner;
        // Decides the squad: the hero's own if a hero cast the spell, otherwise that of the owning
        // player, if there is one. Only when neither applies are the summons alerted.
        var byHero = caster is { IsPlayerControlled: true };
        return SummonCharactersInternal(
            caster,
            new SummonParams
            {
                characterId = def.CharacterId,
                count = def.CharacterCount,
                level = player is not null ? CharacterLevel.Create(magic.SpellLevel) : magic.CasterCharacterLevel,
                pos = magic.Position,
                dir = magic.Direction,
                sourceTeam = magic.Team,
                formation = def.CharacterCount > 1 ? s_spellFormation : null,
                correctPosition = true,
                countsTowardsSummonTotal = true,
                stayInsideRadius = def.StayInRadius ? def.CharacterTargetDetectionRange : UnboundedRadius,
                squad = byHero ? caster!.GetSquad() as HeroSquad : player?.Squad,
                shouldAlert = player is null && !byHero,
            }
        );
    }

    /// <summary>The forms that a dying character evolves into. They stay inactive until it activates them.</summary>
    public List<SyncedObjectId>? SummonCharacters(CharacterGo evolver, EvolveDef def)
    {
        // Looks up whether the new form has an arrival animation. If the asset or the table is
        // missing, the form arrives by plain spawning.
        var poses = NewCharacterAssets.Instance?.GetCharacterAsset(def.CharacterId, true)?.Def.AnimationTable;
        // The forms belong to whoever summoned the evolver, not to the evolver itself. For a
        // character that nobody summoned, or whose summoner is gone, they have no summoner.
        var summoner = evolver.FindSyncedObjectWithId<CharacterGo>(evolver.SpawnedBy);
        return SummonCharactersInternal(
            Exists(summoner) ? summoner : null,
            new SummonParams
            {
                characterId = def.CharacterId.ToString(),
                count = def.SpawnCount,
                level = evolver.LevelStruct,
                pos = evolver.Position,
                sourceTeam = evolver.Team,
                recalculateTeam = false,
                isBoss = evolver.IsBoss,
                arrivalBehavior =
                    poses?.ContainsKey(CharacterGo.AnimationId.Arrive) == true
                        ? Blackboard.ArrivalBehaviourType.Animate
                        : Blackboard.ArrivalBehaviourType.Spawning,
                combatGroupName = evolver.CombatGroupName ?? "",
                tags = evolver.GameplayTags.SetupTags ?? "",
                encounterTag = evolver.EncounterTagName ?? "",
                activeInTiled = false,
            }
        );
    }

    /// <summary>A summon without a summoner.</summary>
    public List<SyncedObjectId>? SummonCharacters(SummonDef def, CharacterLevel summonLevel, TeamId sourceTeam, AimResult aim) =>
        SummonCharactersInternal(null, FromDefinition(def, summonLevel, sourceTeam, aim));

    /// <summary>
    /// Derives the level from the source's level, unless the definition names one of at least 1.
    /// With LevelAdd 1 and LevelMultiply 2, a source of level 5 gives 11; a defined Level of 3
    /// gives 7 whatever the source.
    /// </summary>
    public List<SyncedObjectId>? SummonCharacters(SummonDef def, int sourceLevel, TeamId sourceTeam, AimResult aim) =>
        SummonCharacters(
            def,
            CharacterLevel.Create(def.LevelAdd + def.LevelMultiply * (def.Level < 1 ? sourceLevel : def.Level)),
            sourceTeam,
            aim
        );

    /// <summary>
    /// Copies what a definition and an aim settle by themselves. CharacterTypeId.None becomes an
    /// empty id, which SummonCharactersInternal answers with null. Summons made this way have their
    /// elevation worked out after spawning.
    /// </summary>
    private static SummonParams FromDefinition(SummonDef def, CharacterLevel level, TeamId sourceTeam, AimResult aim) =>
        new()
        {
            characterId = def.CharacterId == CharacterTypeId.None ? "" : def.CharacterId.ToString(),
            count = def.Count,
            level = level,
            pos = aim.Position,
            dir = aim.Direction,
            sourceTeam = sourceTeam,
            formation = def.Formation,
            overrides = def.Overrides,
            positionRestriction = def.PositionRestrictions,
            positionFallback = def.PositionFallback,
            applyPowerToSummons = def.ApplyPowerToSummons,
            arrivalBehavior = def.ArrivalBehavior,
            recalculateIsElevated = true,
        };

    /// <summary>By how much the last hit exceeded the summoner's whole health.</summary>
    private static int Overkill(CharacterGo summoner)
    {
        var lastHit = summoner.Blackboard.PreviousDamageParcel;
        // Without a recorded hit, or after a suicide, nothing is passed on. A last hit of 150
        // against a maximum of 100 gives 50; the cast drops any fraction.
        return lastHit.IsNoneParcel() || summoner.Blackboard.KilledBySuicide
            ? 0
            : (int)(lastHit.Damage.TotalDamage - summoner.MaxHitpoints);
    }

    private List<SyncedObjectId>? SummonCharactersInternal(CharacterGo? summoner, SummonParams sp)
    {
        // The common gate of all overloads: no id, no count or no level means null and not an
        // empty list.
        if (string.IsNullOrEmpty(sp.characterId) || sp.count == 0 || sp.level is null)
            return null;
        summoner?.SummonComponent.PruneDeadSummons();
        var ids = new List<SyncedObjectId>();
        for (var i = 0; i < sp.count; i++)
        {
            // Null once the index is past the end. With two overrides and a count of three, the
            // third summon uses the shared formation and power.
            var overrides = sp.overrides?.ElementAtOrDefault(i);
            // An override's formation replaces the shared one for this summon only, but index and
            // count still refer to the whole group, so the spacing stays that of the group.
            var summon = Spawn(summoner, sp, ChoosePosition(summoner, sp, overrides?.Formation ?? sp.formation, i), overrides);
            ids.Add(summon.SyncedObjectId);
            // Applied once the summon exists, since it is the target. The summon's own power goes
            // before the shared one, and without a summoner the power counts as level 1.
            if ((overrides?.ApplyPowerToSummon ?? sp.applyPowerToSummons) is { } power)
                _scene.Combat.ResolvePower(
                    summoner,
                    summoner?.Level ?? 1,
                    summon,
                    AimResult.Create(summon, sp.pos, sp.dir, CatchArea.AimTarget),
                    power,
                    0,
                    Combat.PowerTags.None
                );
        }
        return ids;
    }

    private CharacterGo Spawn(CharacterGo? summoner, SummonParams sp, Vec2 position, SummonOverridesDef? overrides)
    {
        // A negative or missing override leaves the health drain at 1, whereas 0 is a valid
        // override and is kept. Without a summoner spawnedBy is Invalid, which SpawnInfo reads as
        // not summoned.
        var entity = new LevelData.Entity
        {
            type = sp.characterId,
            mode = LevelData.AiMode.Stroll,
            x = position.x,
            y = position.y,
            healthDrainMultiplier = overrides is { HealthDrainMultiplier: >= 0 } ? overrides.HealthDrainMultiplier : 1,
            damageSpawnedWith = sp.damageSpawnedWith,
            combatGroupName = sp.combatGroupName,
            spawnedBy = summoner?.SyncedObjectId ?? SyncedObjectId.Invalid,
            encounterTag = sp.encounterTag,
            tags = sp.tags,
        };
        // Needs the final position, which is why the team is settled here and not when the
        // parameters are built.
        var team = sp.recalculateTeam ? _scene.GameMode.CalculateSummonTeam(sp.sourceTeam, position) : sp.sourceTeam;
        var summon = _scene.SpawnEnemyCharacter(entity, Vec2.Zero, team, true, sp.level!);
        // The component learns of the summon before SetupEnemyProperties runs, so whatever it does
        // at this point meets a character that is not fully set up.
        summoner?.SummonComponent.OnCharacterSummoned(summon.SyncedObjectId, sp.countsTowardsSummonTotal);
        // Asked of the spawned character, so it can't be worked out ahead of SpawnEnemyCharacter.
        var isElevated = sp.recalculateIsElevated && summon.CalculateIsElevated();
        summon.SetupEnemyProperties(
            sp.isBoss,
            null,
            sp.arrivalBehavior,
            "",
            sp.activeInTiled,
            true,
            isElevated,
            null,
            sp.moveWhenSpawned,
            sp.stayInsideRadius,
            sp.squad
        );
        if (sp.shouldAlert)
            summon.SetAlerted("Summoned");
        if (sp.randomizePositionForCharacterShape)
        {
            // The scatter depends on the size of the character, which is read from the spawned
            // object.
            var shape = summon.SizeComponent.Shape[SizeComponent.HitTest.Shape];
            // Dropping the third coordinate of a point on the unit sphere leaves a point within
            // the unit circle. From (0.6, 0, 0.8) and an enclosing radius of 50, the character
            // moves 30 along x, plus the offset of its shape.
            summon.SetInitialPosition((Vec2)Rng.PointOnSphere() * shape.EnclosingCircleRadius() + shape.Offset + summon.Position);
        }
        return summon;
    }
}
