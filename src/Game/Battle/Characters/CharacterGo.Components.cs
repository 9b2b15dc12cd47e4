/*
 * Gives callers one surface for a character whose state is spread over several components.
 * Identity, team, squad and map setup come from the character's own fields, and a few tests, such
 * as activity and elevation, are worked out here. The remaining members hand their arguments to a
 * component and return its answer unchanged, so behaviour is changed in the component and a
 * signature in both places. Null results are passed on as well, and the caller has to deal with
 * them. The setters of plain fields store the value and trigger nothing else.
 */
using CharacterAssets;
using Effects;
using LevelData;
using static Blackboard;
using static CombatMaths;
using static StatBonusComponent;
using Inventory = Proto.Player.Inventory.Types;
using PowerTags = Combat.PowerTags;

// Forwards to the character's components. Callers use these members, and the component itself only for what isn't here.
public abstract partial class CharacterGo
{
    /// <summary>Null on a server, and on a client that only follows the battle without showing it.</summary>
    public ClientLevelScene? ClientLevelScene => LevelScene as ClientLevelScene;

    /// <summary>Server only.</summary>
    public ServerLevelScene ServerLevelScene => (ServerLevelScene)LevelScene;
    /// <summary>
    /// The ! checks nothing at run time. While the scene has no level this gives null, so read it
    /// only once the level exists.
    /// </summary>
    public LevelGo LevelGo => LevelScene.LevelGo!;
    public GameModeBase GameMode => LevelScene.GameMode;

    public Proto.CharacterTypeId TypeId => _typeId;
    public CharacterDef Def => _def;
    public CharacterAsset CharAsset => _charAsset;
    public string Name => _def.Name;
    public ArcheType ArcheType => _def.ArcheType;
    public Proto.ElementalType ElementalType => _elementalType;
    /// <summary>
    /// Read from the level struct each time, so it follows a CmdChangeLevel or a new LevelStruct at
    /// once.
    /// </summary>
    public int Level => _characterLevel.GameplayLevel;
    public CharacterLevel LevelStruct
    {
        get => _characterLevel;
        // Hit points and health bar are not touched. The CmdChangeLevel handler, which replaces
        // the same field, also reads new health data and sets up the bar.
        set => _characterLevel = value;
    }
    public CharacterSpritesMeta SpritesMeta => _spritesMeta;
    public string SkinName => _skinName;

    /// <summary>What a map says about a character that it places.</summary>
    public LevelData.Entity? LevelSetup
    {
        // Null for a character without map data. It then has no authored arrival path, no group or
        // encounter name, and no ghost brain.
        get => _setup;
        set => _setup = value;
    }
    public GameplayTags GameplayTags
    {
        get => _gameplayTags;
        set => _gameplayTags = value;
    }
    public string? CombatGroupName => _setup?.combatGroupName;
    public string? EncounterTagName => _setup?.encounterTag;
    public TeamId Team
    {
        get => _teamId;
        // The brain strategy is not picked again here, though a summon's strategy depends on the
        // team. Set the team before the brains are created.
        set => _teamId = value;
    }
    /// <summary>
    /// Tells whether a client owns the network object. Who gives the orders is a separate flag,
    /// IsPlayerControlled.
    /// </summary>
    public bool IsServerControlled => ClientId == ClientId.Nobody;
    public bool IsPlayerControlled => _isPlayerControlled;
    public SyncedObjectId OwningPlayerId => _owningPlayer;
    /// <summary>
    /// Looks the player up on each read, so keep the result if it is needed more than once. The
    /// Invalid id gives null without a lookup.
    /// </summary>
    public PlayerGo? OwningPlayer => _owningPlayer == SyncedObjectId.Invalid ? null : FindSyncedObjectWithId<PlayerGo>(_owningPlayer);
    public SyncedObjectId SpawnedBy
    {
        get => _spawnedBy;
        set => _spawnedBy = value;
    }

    /// <summary>
    /// A stamp counts only on a building, and it makes the sync range unlimited.
    /// </summary>
    public bool HasCollisionStamp => _def.ArcheType == ArcheType.Building && _setup?.collisionStamp is not null;

    /// <summary>Every client needs all heroes, and all buildings that block its path finder.</summary>
    public override SyncCircle SyncCircle =>
        _isPlayerControlled || HasCollisionStamp
            ? SyncCircle.Inf
            : new SyncCircle(Transform.Position, SizeComponent.Body.EnclosingCircleRadius());

    /// <summary>
    /// Says nothing about life: a dead character can be active. Activate uses it to turn down a
    /// second activation.
    /// </summary>
    public bool IsActive() => Object.ActiveSelf;

    /// <summary>
    /// Exists comes first, so that the object is not asked for its state once it is gone.
    /// </summary>
    public bool IsActiveAndNotDead() => Exists(this) && Object.ActiveSelf && !Life.IsDead();

    /// <summary>
    /// The exact opposite of the test above, so it is also true for a character that no longer
    /// exists. ReevaluateCurrentBrain does nothing in that case.
    /// </summary>
    public bool IsInactiveOrDead() => !IsActiveAndNotDead();

    public ISquad? GetSquad() => _ownedBySquad;

    /// <summary>
    /// Stores the link on this side and doesn't tell the squad. Heroes take their orders through
    /// it, provided that it is a HeroSquad.
    /// </summary>
    public void SetSquad(ISquad? squad) => _ownedBySquad = squad;

    public bool HasTag(string tag) => _gameplayTags.HasTag(tag);

    /// <summary>
    /// IndexOf gives -1 for a missing trait, and 0 is a valid hit, hence &gt;= 0. The Traits array
    /// must not be null.
    /// </summary>
    public bool HasTrait(Proto.CharacterTrait trait) => Array.IndexOf(_def.Traits, trait) >= 0;

    public TeamId GetOpponentTeamMask() => GameMode.GetOpponentTeamMask(_teamId);

    /// <summary>Whether the character stands on walkable ground that no player's heroes can reach.</summary>
    public bool CalculateIsElevated()
    {
        var tile = LevelGo.ToPathFinderTile(Body.Position);
        // Off the grid or on a blocked tile there is no walkable island to compare. The validity
        // test has to come first, as it guards the lookup.
        if (!Body.PathFinder.IsValidCoordinate(tile) || Body.PathFinder.IsBlocked(tile))
            return false;
        var island = Body.PathFinder.IslandId(tile);
        // One match is enough. A character on island 3 is elevated when the players' main islands
        // are 1 and 2, and not when one of them is 3.
        foreach (var player in LevelScene.Registry.AllPlayers)
        {
            if (player.MainPathfinderIsland == island)
                return false;
        }
        // Also reached when there are no players at all.
        return true;
    }

    /// <summary>
    /// Works in one direction. CalculateIsElevated returns its finding without storing it, so
    /// calling that doesn't set the flag again.
    /// </summary>
    public void LoseElevatedFlag(string reason) => IsElevated = false;

    /// <summary>
    /// ShouldHandleExternalInfluences asks this with BlockingSideEffects, which is how a side
    /// effect takes control from the character's own brain.
    /// </summary>
    public bool Has(SideEffectId sideEffects) => SideEffectComponent.HasSideEffect(sideEffects);

    /// <summary>
    /// The pattern needs a client scene, so a server scene gives false.
    /// </summary>
    public bool IsObserver => LevelScene is IClientLevelScene { IsObserver: true };

    public virtual string GetDebugString(bool includeLog) => DebugText.CreateDebugString(includeLog);

    // StanceComponent
    public bool CombatStance => Stance.CombatStance;
    public bool CurrentPoseHasMovement => Stance.CurrentPoseHasMovement;
    public AnimationId? LastRequestedPose => Stance.LastRequestedPose;

    public float GetCurrentBaseWalkSpeed() => Stance.GetCurrentBaseWalkSpeed();

    public void AddToCombatStanceBucket(float value) => Stance.AddToCombatStanceBucket(value);

    public bool CalculateInCombatHeuristic() => Stance.CalculateInCombatHeuristic();

    public void TickStance() => Stance.TickStance();

    public void ReevaluateLogicalPose() => Stance.ReevaluateLogicalPose();

    /// <summary>
    /// The defaults here are the ones that callers of this class get, whatever the component
    /// declares. Keep the two in step.
    /// </summary>
    public float SelectPose(LogicalPose logicalPose, float timeScale = 1, bool loop = true, bool force = false) =>
        Stance.SelectPose(logicalPose, timeScale, loop, force);

    /// <summary>
    /// Names the animation itself, where SelectPose takes a logical pose. A plain string is
    /// accepted too, since it converts to an AnimationId that equals the one of the same name.
    /// </summary>
    public float SetAnimation(AnimationId pose, float timeScale = 1, bool loop = true, bool force = false) =>
        Stance.SetAnimation(pose, timeScale, loop, force);

    public float GetAnimationDuration(AnimationId animId, int frameCountDeduction) =>
        Stance.GetAnimationDuration(animId, frameCountDeduction);

    // HealthComponent
    public float Hitpoints => Health.Hitpoints;
    public float MaxHitpoints => Health.MaxHitpoints;
    public float HealthNormalised => Health.HealthNormalised;
    public float HealthMissing => Health.HealthMissing;
    public float HealthMissingNormalized => Health.HealthMissingNormalized;
    public float Armor => Health.Armor;
    public float TotalHealthAndArmor => Health.TotalHealthAndArmor;
    public float ReflectedDmgPct => Health.ReflectedDmgPct;

    /// <summary>
    /// The client's CmdTakeDamage handler doesn't come through here. It shows the hit and leaves
    /// the hit points to the next update, so the loss isn't counted twice.
    /// </summary>
    public void ReceiveDamage(Combat.DamageParcel damageParcel) => Health.ReceiveDamage(damageParcel);

    public void ReceiveHealing(float amount, SyncedObjectId source, PowerTags powerTags, string debugReason) =>
        Health.ReceiveHealing(amount, source, powerTags, debugReason);

    public void ReceiveArmor(float armor) => Health.ReceiveArmor(armor);

    public void ResetArmor(string debugReason) => Health.ResetArmor(debugReason);

    public void SetHitpointsFraction(float fractionOfMaxHitpoints, string debugReason) =>
        Health.SetHitpointsFraction(fractionOfMaxHitpoints, debugReason);

    public void SetReflectedDamagePct(float pct) => Health.SetReflectedDamagePct(pct);

    public void SetInvulnerable(bool state) => Health.SetInvulnerable(state);

    /// <summary>
    /// Goes through the health component, unlike the LevelStruct setter, which just replaces the
    /// field.
    /// </summary>
    public void ChangeCharacterLevel(CharacterLevel characterLevel) => Health.ChangeCharacterLevel(characterLevel);

    /// <summary>
    /// Both are ref and not out, so the caller has to give them a value first, and the component
    /// can build on it.
    /// </summary>
    public void CalculateMaxHitpoints(ref float maxHitpoints, ref float hitpointsDrainSpeed) =>
        Health.CalculateMaxHitpoints(ref maxHitpoints, ref hitpointsDrainSpeed);

    public float CalculateSurvivability() => Health.CalculateSurvivability();

    public void SetCurrentHpToMax() => Health.SetCurrentHpToMax();

    // LifeComponent
    public AliveState Alive => Life.Alive;

    /// <summary>
    /// The source may be null: ReleaseFromStagedFight passes null and TeamId.None for a death that
    /// nobody is credited with, and true for the last argument to allow what follows from a death.
    /// </summary>
    public void DieOnServer(
        CharacterGo? source,
        CombatMaths.TeamId sourceTeam,
        string debugReason,
        bool allowEvolveOnDeathAndDeathPowersAndAbilities
    ) => Life.DieOnServer(source, sourceTeam, debugReason, allowEvolveOnDeathAndDeathPowersAndAbilities);

    public void TransitionFromDyingToDead() => Life.TransitionFromDyingToDead();

    /// <summary>
    /// The client's half, reached through CmdDie. Brains, teams and causes are the concern of
    /// DieOnServer.
    /// </summary>
    public void DieOnClient() => Life.DieOnClient();

    /// <summary>
    /// CmdRevive comes through here on a client, with keepPowerCharge set to true.
    /// </summary>
    public void Revive(Vec2 position, bool keepPowerCharge) => Life.Revive(position, keepPowerCharge);

    /// <summary>
    /// Not the same as having no hit points. ReleaseFromStagedFight can find a character at 0 that
    /// has yet to die, so test this for death and not Hitpoints.
    /// </summary>
    public bool IsDead() => Life.IsDead();

    // ArrivalComponent
    public void ActivateForEncounterActivation() => Arrival.ActivateForEncounterActivation();

    /// <summary>
    /// Meets one of two conditions. The encounter's flag is the other, and Activate must still be
    /// called afterwards.
    /// </summary>
    public void ActivateDeactivatedTileActiveBooleanFlag() => Arrival.ActivateDeactivatedTileActiveBooleanFlag();

    /// <summary>
    /// A client comes here from CmdActivate if its object is still inactive. An object that is
    /// already active gets just the appear effect.
    /// </summary>
    public void Activate(string debugReason) => Arrival.Activate(debugReason);

    /// <summary>
    /// For the server, and only once the brains exist, because it ends by activating one.
    /// </summary>
    public void TriggerArrivalBehaviour(string debugReason) => Arrival.TriggerArrivalBehaviour(debugReason);

    /// <summary>
    /// Null for None, so a character without an arrival has no act to install.
    /// </summary>
    public ActBase? CreateArrivalAct(ArrivalBehaviourType arrivalBehaviour) => Arrival.CreateArrivalAct(arrivalBehaviour);

    /// <summary>
    /// Depends on the act that is installed, so ask after the arrival act is in its slot. Before
    /// that the answer is the default parameters.
    /// </summary>
    public ActParameters GetArrivalActParams() => Arrival.GetArrivalActParams();

    public LevelMarkup.PathOptions GetArrivalPathOptions() => Arrival.GetArrivalPathOptions();

    /// <summary>
    /// Check ArrivalBehaviour before calling: FollowPath and GetOntoPathfinder are answered,
    /// perhaps with null, and the other kinds throw.
    /// </summary>
    public PathSequence? BuildArrivalPath() => Arrival.BuildArrivalPath();

    public void SetupEnemy(Entity entityData, Vec2 spawnOffset, TeamId team, CharacterLevel levelOverride) =>
        Arrival.SetupEnemy(entityData, spawnOffset, team, levelOverride);

    /// <summary>
    /// Three flags stand side by side here, isActiveInTiled, isEnabledForEncounter and isElevated.
    /// The compiler can't notice a swap, so name the arguments in a call. Tags, appear effect,
    /// stamp and squad may each be null.
    /// </summary>
    public void SetupEnemyProperties(
        bool isBoss,
        GameplayTags? gameplayTags,
        Blackboard.ArrivalBehaviourType arrivalBehaviour,
        string? appearEffectOverride,
        bool isActiveInTiled,
        bool isEnabledForEncounter,
        bool isElevated,
        DistanceFieldStamp? collisionStamp,
        bool moveWhenSpawned,
        float stayInsideRadius,
        ISquad? ownedBySquad
    ) =>
        Arrival.SetupEnemyProperties(
            isBoss,
            gameplayTags,
            arrivalBehaviour,
            appearEffectOverride,
            isActiveInTiled,
            isEnabledForEncounter,
            isElevated,
            collisionStamp,
            moveWhenSpawned,
            stayInsideRadius,
            ownedBySquad
        );

    // StatsComponent
    public float CalculateChargeRate() => Stats.CalculateChargeRate();

    /// <summary>
    /// The level is an argument and isn't taken from the character here, so a power can be worked
    /// out for a level that differs from Level.
    /// </summary>
    public float CalculateAttack(PowerDef powerDef, int level, PowerTags powerTags) => Stats.CalculateAttack(powerDef, level, powerTags);

    public float CalculateHealing(PowerDef powerDef, int level, PowerTags powerTags) => Stats.CalculateHealing(powerDef, level, powerTags);

    public float CalculateCriticalHitChance(PowerDef powerDef, int level, bool ignoreSideEffects) =>
        Stats.CalculateCriticalHitChance(powerDef, level, ignoreSideEffects);

    public float CalculateCriticalDamagePercent(PowerDef powerDef, int level, PowerTags powerTags) =>
        Stats.CalculateCriticalDamagePercent(powerDef, level, powerTags);

    public float CalculateCriticalHealingPercent(PowerDef powerDef, int level, PowerTags powerTags) =>
        Stats.CalculateCriticalHealingPercent(powerDef, level, powerTags);

    public float GetCriticalDamageAbs(PowerTags powerTags) => Stats.GetCriticalDamageAbs(powerTags);

    public float GetCriticalHealingAbs(PowerTags powerTags) => Stats.GetCriticalHealingAbs(powerTags);

    public int GetSummonLevelAddAbs(PowerTags powerTags) => Stats.GetSummonLevelAddAbs(powerTags);

    /// <summary>
    /// This wrapper makes no copy of the array, so treat it as read-only.
    /// </summary>
    public PowerDef[] GetStatBonusOnCriticalHitPower() => Stats.GetStatBonusOnCriticalHitPower();

    public float CalculateDamageMultiplier() => Stats.CalculateDamageMultiplier();

    public float CalculateHealingReceivedMultiplier(bool ignoreSideEffects) => Stats.CalculateHealingReceivedMultiplier(ignoreSideEffects);

    public float CalculateDamageReceivedMultiplier(bool ignoreSideEffects) => Stats.CalculateDamageReceivedMultiplier(ignoreSideEffects);

    public float CalculateDefense(bool ignoreSideEffects) => Stats.CalculateDefense(ignoreSideEffects);

    /// <summary>
    /// Stat bonuses can be left out here as well, which CalculateDefense doesn't offer. Both flags
    /// are booleans, so watch their order.
    /// </summary>
    public float CalculateMagicalDefense(bool ignoreSideEffects, bool ignoreStatBonuses) =>
        Stats.CalculateMagicalDefense(ignoreSideEffects, ignoreStatBonuses);

    public float CalculateCriticalResistance() => Stats.CalculateCriticalResistance();

    public float CalculateArmorDrainRate() => Stats.CalculateArmorDrainRate();

    public float CalculateWalkSpeedMultiplier() => Stats.CalculateWalkSpeedMultiplier();

    public float CalculateWalkSpeed() => Stats.CalculateWalkSpeed();

    public float CalculateAttackSpeedMultiplier(bool ignoreSideEffects) => Stats.CalculateAttackSpeedMultiplier(ignoreSideEffects);

    public bool LogAndCheckForCriticalHit(PowerDef powerDef, int level) => Stats.LogAndCheckForCriticalHit(powerDef, level);

    // AbilitiesComponent
    public AbilityDef? RegularAttack
    {
        get => Abilities.RegularAttack;
        set => Abilities.RegularAttack = value;
    }
    public AbilityDef? SpecialAbility
    {
        get => Abilities.SpecialAbility;
        // CreateBrains adds the brain for the special ability only if HasSpecialAbility is true at
        // that moment, so an ability that the character is to use by itself should be assigned
        // before.
        set => Abilities.SpecialAbility = value;
    }
    public float ChargeNormalised => Abilities.ChargeNormalised;
    public float AttackRecoveryTime => Abilities.AttackRecoveryTime;
    public float VisualCharge => Abilities.VisualCharge;

    /// <summary>
    /// Null has to be expected, as a character may have no regular attack: a building without one
    /// gets the Turnip strategy.
    /// </summary>
    public PowerDef? GetRegularAttackPower() => Abilities.GetRegularAttackPower();

    public PowerDef? GetSpecialAttackPower() => Abilities.GetSpecialAttackPower();

    public bool UsesIdealRange() => Abilities.UsesIdealRange();

    public bool AbilityIsBlocked(AbilityDef ability, bool isSpecial) => Abilities.AbilityIsBlocked(ability, isSpecial);

    public bool IsSpecialAbilityReady() => Abilities.IsSpecialAbilityReady();

    public bool CanTriggerSpecialAbilityNow() => Abilities.CanTriggerSpecialAbilityNow();

    public void SetSpecialAbilityLevel(int level) => Abilities.SetSpecialAbilityLevel(level);

    public void BuildSpecialAbility() => Abilities.BuildSpecialAbility();

    public void AddCharge(float charge) => Abilities.AddCharge(charge);

    public void AddChargeFromAttack() => Abilities.AddChargeFromAttack();

    public void SetChargeNormalised(float newChargeNormalised) => Abilities.SetChargeNormalised(newChargeNormalised);

    public void ExpendCharge() => Abilities.ExpendCharge();

    public void BumpSpecialAbilityVersion() => Abilities.BumpSpecialAbilityVersion();

    public bool IsRecovering() => Abilities.IsRecovering();

    public float GetAttackRecoveryProgress() => Abilities.GetAttackRecoveryProgress();

    public void TriggerRecoverFromAttack(float timer) => Abilities.TriggerRecoverFromAttack(timer);

    public void NotifyOfAttack(CharacterGo attacker, bool notify) => Abilities.NotifyOfAttack(attacker, notify);

    public int GetNumMeleeAttackers() => Abilities.GetNumMeleeAttackers();

    public AttackActParameters GetCurrentTargetAsActParametersForRegularAttack() =>
        Abilities.GetCurrentTargetAsActParametersForRegularAttack();

    public void BookCharacterSpell(OtherMagicInstanceGo characterSpell) => Abilities.BookCharacterSpell(characterSpell);

    public void AttachMagicInstance(MagicInstanceGo magic) => Abilities.AttachMagicInstance(magic);

    public void RemoveMagicInstance(MagicInstanceGo magic) => Abilities.RemoveMagicInstance(magic);

    public void RemoveMagicInstances(bool doKill) => Abilities.RemoveMagicInstances(doKill);

    public void CleanBeforeDestroy() => Abilities.CleanBeforeDestroy();

    /// <summary>
    /// Can differ from the area for aiming. An ability with a circle of 3 and an aiming override of
    /// 4 gives 3 here and 4 there, both before the bonus.
    /// </summary>
    public CatchArea GetModifiedAbilityCatchArea(AbilityDef abilityDef, bool isSpecialAbility) =>
        Abilities.GetModifiedAbilityCatchArea(abilityDef, isSpecialAbility);

    /// <summary>
    /// The one to use when an area is needed for certain, since it has a fallback. If that has no
    /// area to go by and the shape isn't a circle, it throws.
    /// </summary>
    public CatchArea GetModifiedAbilityCatchAreaForAiming(AbilityDef abilityDef, bool isSpecialAbility) =>
        Abilities.GetModifiedAbilityCatchAreaForAiming(abilityDef, isSpecialAbility);

    /// <summary>
    /// Don't pass in a result of the two methods above, which already contains the bonus. A bonus
    /// of 0.5 would make a radius of 4 into 6 and then into 9.
    /// </summary>
    public CatchArea ModifyCatchAreaFromCharacterBonuses(CatchArea input, bool isSpecialAbility) =>
        Abilities.ModifyCatchAreaFromCharacterBonuses(input, isSpecialAbility);

    /// <summary>
    /// Gives -1 when the ability is null, so test for a negative value before using the result as a
    /// size.
    /// </summary>
    public float GetAbilityAreaDiameter(AbilityDef? ability, bool isSpecialAbility) =>
        Abilities.GetAbilityAreaDiameter(ability, isSpecialAbility);

    /// <summary>
    /// Counts as a special ability, so the special area bonus applies and not the regular one.
    /// </summary>
    public float GetSpecialAbilityAreaDiameterForPreviewUi() => Abilities.GetSpecialAbilityAreaDiameterForPreviewUi();

    // ActsComponent
    public ActBase? CurrentAct => Acts.CurrentAct;
    public ActSlotId CurrentActSlotId => Acts.CurrentActSlotId;
    /// <summary>
    /// Null if the character has no such act, as for an immovable one; the same check is needed for
    /// DeathAct.
    /// </summary>
    public MovementAct? MovementAct => Acts.MovementAct;
    public DeathAct? DeathAct => Acts.DeathAct;

    public bool IsMoving() => Acts.IsMoving();

    public bool IsRegularAttacking() => Acts.IsRegularAttacking();

    public bool IsPerformingGenericAction() => Acts.IsPerformingGenericAction();

    public bool IsSpecialAbilityRunning() => Acts.IsSpecialAbilityRunning();

    public bool IsPassiveAbilityRunning() => Acts.IsPassiveAbilityRunning();

    public bool CanInterruptAct() => Acts.CanInterruptAct();

    /// <summary>
    /// Decides which strategy a building gets: Enemy with an attack, Turnip without. It therefore
    /// has to be right before the strategy is picked.
    /// </summary>
    public bool HasRegularAttack() => Acts.HasRegularAttack();

    /// <summary>
    /// Read while the brains are being created. A later change of the answer doesn't add or remove
    /// a brain there.
    /// </summary>
    public bool HasSpecialAbility() => Acts.HasSpecialAbility();

    public bool HasOnDeathAbility() => Acts.HasOnDeathAbility();

    public bool HasLocomotion() => Acts.HasLocomotion();

    public bool CanMove() => Acts.CanMove();

    /// <summary>
    /// Not what selects the teleporting brain: PickAppropriateFightingBrain reads the definition's
    /// own CanTeleport.
    /// </summary>
    public bool CanTeleport() => Acts.CanTeleport();

    /// <summary>
    /// Null without an attack, so check the result or ask HasRegularAttack first.
    /// </summary>
    public AttackActBase? GetRegularAttack() => Acts.GetRegularAttack();

    public AttackActBase? GetOnDeathAbility() => Acts.GetOnDeathAbility();

    public ActBase? GetPassiveAbility() => Acts.GetPassiveAbility();

    /// <summary>
    /// Picks the act by its slot, while StartGenericAct picks it by its action id. Null parameters
    /// are accepted by both.
    /// </summary>
    public void StartAct(ActSlotId id, ActParameters? actParams, string debugReason) => Acts.StartAct(id, actParams, debugReason);

    public void StartGenericAct(string actionId, ActParameters? actParams, string debugReason) =>
        Acts.StartGenericAct(actionId, actParams, debugReason);

    /// <summary>
    /// The two action ids are both strings and stand next to each other, so a swap compiles without
    /// complaint.
    /// </summary>
    public void SwitchAct(ActSlotId id, ActParameters? actParams, string genericActionId, string regularActionId, string debugReason) =>
        Acts.SwitchAct(id, actParams, genericActionId, regularActionId, debugReason);

    /// <summary>
    /// Returns the act to the caller, or null, so the result must be checked before it is put to
    /// use.
    /// </summary>
    public ActBase? CreateActFromAbility(AbilityDef ability, Combat.PowerTags tagsToPassAlong) =>
        Acts.CreateActFromAbility(ability, tagsToPassAlong);

    public void CreateGenericActsFromActions() => Acts.CreateGenericActsFromActions();

    public void AddGenericActions(AbilityDef[] actions) => Acts.AddGenericActions(actions);

    public void RemoveGenericActions(AbilityDef[] actions) => Acts.RemoveGenericActions(actions);

    public void InstallGenericAction(string actionId) => Acts.InstallGenericAction(actionId);

    /// <summary>
    /// The sequence may be evaluated while it is being read. Copy it before adding or removing
    /// actions in a loop over it.
    /// </summary>
    public IEnumerable<string> GetGenericActionList() => Acts.GetGenericActionList();

    public AbilityDef? GetGenericActionDef(string actionId) => Acts.GetGenericActionDef(actionId);

    // BodyComponent
    public Vec2 Position
    {
        get => Body.Position;
        // Sets the position and nothing more is asked of the caller. A jump that should also deal
        // with facing or AI state goes through JumpToPosition.
        set => Body.Position = value;
    }
    public Vec2 AuthPosition => Body.AuthPosition;
    public Vec2 TransformPosition => Body.TransformPosition;
    public Vec2 Forward => Body.Forward;
    public float ServerAngle => Body.ServerAngle;
    public float TargetFacingAngle => Body.TargetFacingAngle;
    public CollisionCircle CollisionObject => Body.CollisionObject;
    public int TiledTilePositionY => Body.TiledTilePositionY;

    /// <summary>
    /// Takes degrees as this side shows them. The CmdSetPosition handler turns the angle over for a
    /// mirrored map before it calls this, so don't mirror twice.
    /// </summary>
    public void SetAngle(float angleDeg) => Body.SetAngle(angleDeg);

    public void SetTargetAngle(float angleDeg) => Body.SetTargetAngle(angleDeg);

    /// <summary>
    /// The CmdSetPosition handler calls this right after SetAngle, so that the new facing is in
    /// place before the renderer updates.
    /// </summary>
    public void ForceUpdateAngle() => Body.ForceUpdateAngle();

    public void EnableFacingAngleInterpolation(bool enable) => Body.EnableFacingAngleInterpolation(enable);

    public Vec2 GetVelocity() => Body.GetVelocity();

    public Vec2 GetOverallDirectionAndSpeed() => Body.GetOverallDirectionAndSpeed();

    public Vec2 GetEstimatedFuturePosition(float inSecs) => Body.GetEstimatedFuturePosition(inSecs);

    public Vec2 DirectionToOther(CharacterGo? other) => Body.DirectionToOther(other);

    public Vec2 DirectionToOther(Vec2 pos) => Body.DirectionToOther(pos);

    public Vec2 GetPointOnRimInFront(float distance) => Body.GetPointOnRimInFront(distance);

    public bool IsInWorld() => Body.IsInWorld();

    public void SetInitialPosition(Vec2 pos) => Body.SetInitialPosition(pos);

    /// <summary>
    /// Leaving out the angle passes KeepAngle, the marker for a facing that stays as it is. Whether
    /// the AI state is cleared has no default, so each caller must decide.
    /// </summary>
    public void JumpToPosition(Vec2 position, bool clearAiState, float angle = BodyComponent.KeepAngle) =>
        Body.JumpToPosition(position, clearAiState, angle);

    public void ClearImpactsAndRemoteControl() => Body.ClearImpactsAndRemoteControl();

    /// <summary>
    /// Null has to be handled as having no path to the target.
    /// </summary>
    public Path? FindPathTo(Vec2 target) => Body.FindPathTo(target);

    public float SampleDistMap(Vec2 pos) => Body.SampleDistMap(pos);

    public Vec2 GetLevelTarget() => Body.GetLevelTarget();

    public void SetLevelTarget(Vec2 target) => Body.SetLevelTarget(target);

    /// <summary>
    /// Activate calls this at once for arrivals of the kind None or Animate, and the others do it
    /// when they end. An active character can thus be without collision while it arrives.
    /// </summary>
    public void EnableCollision(bool enable) => Body.EnableCollision(enable);

    /// <summary>
    /// Static, with level and place as arguments, so a stamp can be built before there is a
    /// character to own it. The result may be null.
    /// </summary>
    public static DistanceFieldStamp? BuildStampFromShapeDef(LevelGo level, ShapeDef shape, Vec2 atPosition) =>
        BodyComponent.BuildStampFromShapeDef(level, shape, atPosition);

    // TargetsComponent
    public TargetFinder TargetFinder => Targets.TargetFinder;
    public CharacterGo? CurrentTarget => Targets.CurrentTarget;
    /// <summary>
    /// Sends heroes, summons and enemies to Fighting when their strategy gets that far. Gaining or
    /// losing a target switches no brain until the next request or re-evaluation.
    /// </summary>
    public bool HasTarget => Targets.HasTarget;
    /// <summary>
    /// A yes or no. The radius itself is the number that goes into SetupEnemyProperties.
    /// </summary>
    public bool StayInsideRadius => Targets.StayInsideRadius;
    public CharacterDef.PriorityType PriorityType => Targets.PriorityType;
    public bool IsLowPriorityTarget => Targets.IsLowPriorityTarget;
    public float TargetDetectionRange => Targets.TargetDetectionRange;
    public Vec2 TargetDetectionPosition => Targets.TargetDetectionPosition;

    /// <summary>
    /// A priority is set in the name of a changer, and ClearTargetingPriority takes the changer
    /// alone. Clear with the same one that was used to set it.
    /// </summary>
    public void SetTargetingPriority(PriorityChanger changer, CharacterDef.PriorityType priority) =>
        Targets.SetTargetingPriority(changer, priority);

    public void ClearTargetingPriority(PriorityChanger changer) => Targets.ClearTargetingPriority(changer);

    public void SetAlerted(string debugReason) => Targets.SetAlerted(debugReason);

    /// <summary>
    /// RemoveCurse asks for the squad again, so whoever curses a character has to be able to name
    /// the squad later.
    /// </summary>
    public void Curse(GhostSquad squad) => Targets.Curse(squad);

    public void RemoveCurse(GhostSquad squad) => Targets.RemoveCurse(squad);

    // BrainsComponent
    public BrainBase? CurrentBrain => Brains.CurrentBrain;
    /// <summary>
    /// May differ from what was last asked for, since SetDefaultBrain ignores a brain that the
    /// character does not have.
    /// </summary>
    public BrainId DefaultBrain => Brains.DefaultBrain;
    public AiDebug AiDebug => Brains.AiDebug;
    public bool IsDebuggingBrain => Brains.IsDebuggingBrain;
    public BrainSpecialAbility? SpecialAbilityBrain => Brains.SpecialAbilityBrain;
    public BrainPassiveAbility? PassiveAbilityBrain => Brains.PassiveAbilityBrain;
    public BrainTransform? TransformBrain => Brains.TransformBrain;
    /// <summary>
    /// Null until the first CommandeerForStagedFight, which adds the brain. It stays in the table
    /// after the release.
    /// </summary>
    public BrainStagedFight? StagedFightBrain => Brains.StagedFightBrain;
    public BrainArrival? ArrivalBrain => Brains.ArrivalBrain;
    public BrainMiniCutActor? MiniCutActorBrain => Brains.MiniCutActorBrain;
    public BrainDebug? DebugBrain => Brains.DebugBrain;

    /// <summary>
    /// The brain that runs may be another than the one requested: an enemy with a target that is
    /// asked to Guard goes to Fighting. Read CurrentBrain afterwards if it matters.
    /// </summary>
    public void ActivateBrain(BrainId newBrainId, bool allowRestart, string debugReason) =>
        Brains.ActivateBrain(newBrainId, allowRestart, debugReason);

    /// <summary>
    /// Use this, and not ReevaluateCurrentBrain, to bring a character back from a brain whose
    /// reason has passed.
    /// </summary>
    public void ActivateDefaultBrain(string debugReason, bool allowRestart = false) =>
        Brains.ActivateDefaultBrain(debugReason, allowRestart);

    /// <summary>
    /// Call it after a change that the strategies look at, such as a side effect or a squad order.
    /// It doesn't restart a brain that remains the right one.
    /// </summary>
    public void ReevaluateCurrentBrain(string debugReason) => Brains.ReevaluateCurrentBrain(debugReason);

    /// <summary>
    /// Follow it with ActivateDefaultBrain if the character should change its behaviour now.
    /// </summary>
    public void SetDefaultBrain(BrainId brainid, string reason) => Brains.SetDefaultBrain(brainid, reason);

    public void SetDefaultBrainFromAiMode(AiMode aiMode, string reason) => Brains.SetDefaultBrainFromAiMode(aiMode, reason);

    /// <summary>
    /// Makes a new brain on each call and doesn't install it, so it is no way to get at the brain
    /// in use.
    /// </summary>
    public BrainBase PickAppropriateFightingBrain() => Brains.PickAppropriateFightingBrain();

    /// <summary>
    /// Returns nothing, even when the character is taken by a different director. That case is
    /// logged, and the character stays where it was.
    /// </summary>
    public void CommandeerForStagedFight(
        StagedFightDirector director,
        StagedFightDef.StageDef stageDef,
        StagedFightDef.ControlledCharacterDef stageCharacterDef
    ) => Brains.CommandeerForStagedFight(director, stageDef, stageCharacterDef);

    /// <summary>
    /// Restores the normal strategy, without which each request would still end in the staged
    /// fight. A character without hit points dies here.
    /// </summary>
    public void ReleaseFromStagedFight() => Brains.ReleaseFromStagedFight();

    public bool IsInMinicut() => Brains.IsInMinicut();

    /// <summary>
    /// Until ReleaseFromMinicut, requests end in MiniCutActor. Debugging and death come before it,
    /// and so does a special ability requested for a hero.
    /// </summary>
    public void GrabForMinicut(string minicutId) => Brains.GrabForMinicut(minicutId);

    public void ReleaseFromMinicut(string minicutId) => Brains.ReleaseFromMinicut(minicutId);

    /// <summary>
    /// While this is on, every strategy answers with BrainDebug, even for a dead character.
    /// </summary>
    public void SetBrainDebugState(bool enable) => Brains.SetBrainDebugState(enable);

    // BrainChoiceComponent
    public ResolveBrainPriority PickDefaultBrainResolutionStrategy() => BrainChoice.PickDefaultBrainResolutionStrategy();

    public bool IsPlayerSummon() => BrainChoice.IsPlayerSummon();

    /// <summary>
    /// False for a dead character, whatever still pulls at it, so death isn't held up by an
    /// influence.
    /// </summary>
    public bool ShouldHandleExternalInfluences() => BrainChoice.ShouldHandleExternalInfluences();

    /// <summary>
    /// A direct call to one of these strategies returns an answer and switches nothing.
    /// ActivateBrain is what acts on it.
    /// </summary>
    public BrainId ResolveBrainPriorityHero(BrainId requested) => BrainChoice.ResolveBrainPriorityHero(requested);

    public BrainId ResolveBrainPriorityPlayerSummon(BrainId requested) => BrainChoice.ResolveBrainPriorityPlayerSummon(requested);

    /// <summary>
    /// Also serves buildings that have a regular attack.
    /// </summary>
    public BrainId ResolveBrainPriorityEnemy(BrainId requested) => BrainChoice.ResolveBrainPriorityEnemy(requested);

    public BrainId ResolveBrainPriorityTurnip(BrainId requested) => BrainChoice.ResolveBrainPriorityTurnip(requested);

    /// <summary>
    /// Not among the choices of PickDefaultBrainResolutionStrategy: CommandeerForStagedFight
    /// installs it.
    /// </summary>
    public BrainId ResolveBrainPriorityStagedFight(BrainId requested) => BrainChoice.ResolveBrainPriorityStagedFight(requested);

    /// <summary>
    /// Doesn't look at targets, so a character that has one still keeps the brain that was
    /// requested.
    /// </summary>
    public BrainId ResolveBrainPriorityOnlyPerformAttacks(BrainId requested) =>
        BrainChoice.ResolveBrainPriorityOnlyPerformAttacks(requested);

    // VariationsComponent
    public float SpecialCountdown => Variations.SpecialCountdown;
    public CharacterDef.TargetableType TargetableSpecialAbilityType => Variations.TargetableSpecialAbilityType;

    public CharacterVariationsDef? GetCurVariation() => Variations.GetCurVariation();

    /// <summary>
    /// A null id is accepted, and the result may be null as well.
    /// </summary>
    public CharacterVariationsDef? GetVariationForId(string? variationId) => Variations.GetVariationForId(variationId);

    /// <summary>
    /// Null is allowed, for having no variation. CreateBrains adds the transform brain only if
    /// there is one at that time.
    /// </summary>
    public void SetVariation(CharacterVariationsDef? variation, float time) => Variations.SetVariation(variation, time);

    public void UpdateVariationStats() => Variations.UpdateVariationStats();

    public void SetupVariationActions() => Variations.SetupVariationActions();

    public AnimationId GetCharacterVariationPose(AnimationId pose) => Variations.GetCharacterVariationPose(pose);

    // EquipmentComponent
    public void AssignGear(IEnumerable<Inventory.GearPieceData> gear) => Equipment.AssignGear(gear);

    /// <summary>
    /// Null is accepted for a hero without a soul.
    /// </summary>
    public void AssignHeroSoul(Inventory.HeroSoul? soul) => Equipment.AssignHeroSoul(soul);

    public void AssignPassives(IReadOnlyList<Inventory.Passive> passives) => Equipment.AssignPassives(passives);

    public void AssignPassive(PassiveDef def, int passiveLevel) => Equipment.AssignPassive(def, passiveLevel);

    /// <summary>
    /// RemovePassiveStatBonus takes the same bonus and condition, so keep both for as long as the
    /// bonus is in force. Setting the hit points to the maximum has no counterpart there.
    /// </summary>
    public void ApplyPassiveStatBonus(StatBonusDef bonus, StatBonusCondition appliesWhen, bool setCurrentHpToMax) =>
        Equipment.ApplyPassiveStatBonus(bonus, appliesWhen, setCurrentHpToMax);

    public void RemovePassiveStatBonus(StatBonusDef bonus, StatBonusCondition appliesWhen) =>
        Equipment.RemovePassiveStatBonus(bonus, appliesWhen);

    // VisualsComponent
    public CharacterRenderer Renderer => Visuals.Renderer;
    /// <summary>
    /// May be null, so check it on each use. A CmdChangeLevel sets the bar up again.
    /// </summary>
    public HealthBar? HealthBar => Visuals.HealthBar;
    public SceneObject? CharacterSpriteRoot => Visuals.CharacterSpriteRoot;
    public UiOwnerTypes UiOwnerType => Visuals.UiOwnerType;
    public UiOwnerAttitude UiOwnershipAttitude => Visuals.UiOwnershipAttitude;
    public EffectPool? EffectPool => Visuals.EffectPool;

    public void ShowHealthAndLevelBar(bool show) => Visuals.ShowHealthAndLevelBar(show);

    public string GenerateEffectId(string abilityEffect) => Visuals.GenerateEffectId(abilityEffect);

    public string GetAppearEffectPath() => Visuals.GetAppearEffectPath();

    /// <summary>
    /// Activate calls this for a client that brings the character in, and CmdActivate calls it
    /// directly for one that is already active, so the effect is played once either way.
    /// </summary>
    public void TriggerAppearAffect() => Visuals.TriggerAppearAffect();

    public void SetVisible(bool visible) => Visuals.SetVisible(visible);

    /// <summary>
    /// The server doesn't call this for its clients: SetAsTargeted sends a flag, and the handler
    /// sets or clears the effect by it.
    /// </summary>
    public void SetTargetVfx() => Visuals.SetTargetVfx();

    public void ClearTargetVfx() => Visuals.ClearTargetVfx();

    public void SetNotTargeted() => Visuals.SetNotTargeted();

    public void ClearNotTargeted() => Visuals.ClearNotTargeted();

    public void TriggerDeathFlash() => Visuals.TriggerDeathFlash();

    public void RemoveEffectInstances() => Visuals.RemoveEffectInstances();

    /// <summary>
    /// The healing handler asks for a friendly attitude before it calls this, whereas damage is
    /// shown for any attitude. A new caller has to make that choice itself.
    /// </summary>
    public void DisplayDamageText(float value, DamageTextType dtt) => Visuals.DisplayDamageText(value, dtt);

    public void AddPredictedAbilityEffectUsage(AbilityDef ability) => Visuals.AddPredictedAbilityEffectUsage(ability);

    public void UpdateChargeIndicator() => Visuals.UpdateChargeIndicator();
}
