/*
 * Applies what a player's inventory adds to a character: gear, hero soul and passives. Gear and
 * souls end up as stat bonuses in StatBonusComponent. A passive may also install an act, add a
 * brain or override the special ability, after which the server registers it with PassiveBonuses.
 * Changes made through ApplyPassiveStatBonus and RemovePassiveStatBonus are followed by
 * OnStatBonusesChanged, which refreshes health capacity and the cached area bonuses.
 */
using static PassiveDef;
using static StatBonusComponent;
using Inventory = Proto.Player.Inventory.Types;

// Gear, passives and hero souls.
public abstract partial class CharacterGo
{
    public void AssignGear(IEnumerable<Inventory.GearPieceData> gear)
    {
        AssertIsServer();
        var pieces = new StatBonusDef();
        var collected = new Dictionary<GearSet, HashSet<Proto.GearPiece.Types.GearId>>();
        foreach (var piece in gear)
        {
            // A piece without a def is skipped entirely and does not count towards a set either.
            if (World.GetGearDef(piece.Id) is not { } def)
                continue;
            // A piece of the character's own element counts one level higher, so level 4 yields
            // the bonuses of level 5.
            var level = piece.Level + (def.ElementalType == _elementalType ? 1 : 0);
            foreach (var bonus in (ReadOnlySpan<StatBonusDef?>)[def.Bonuses, def.SecondaryBonuses, def.TertiaryBonuses])
            {
                if (bonus is not null)
                    pieces.AddBonuses(StatBonusDef.GenerateLeveledUpBonusDef(bonus, level));
            }
            // The ids sit in a hash set, so two copies of the same piece count once towards the
            // set.
            if (World.GetGearSet(piece.Id) is { } set && !collected.TryAdd(set, [piece.Id]))
                collected[set].Add(piece.Id);
        }

        var sets = new StatBonusDef();
        foreach (var set in World.GearItems.GearSets)
        {
            var count = collected.GetValueOrDefault(set)?.Count ?? 0;
            // Only the highest tier reached applies; tiers do not add up. With tiers at 2 and 4,
            // three pieces give the first bonus and four give the second alone.
            var best = set.Bonuses.Where(bonus => bonus.UnlockRequirement <= count).MaxBy(static bonus => bonus.UnlockRequirement);
            if (best?.StatBonus is { } setBonus)
                sets.AddBonuses(setBonus);
        }

        // Piece bonuses go in first without a refresh. The call for the sets then refreshes
        // derived values for both and fills health, so it must come last, even when no set bonus
        // was earned.
        StatBonusComponent.ApplyStatBonus(pieces, StatBonusCondition.Always);
        ApplyPassiveStatBonus(sets, StatBonusCondition.Always, true);
    }

    public void AssignHeroSoul(Inventory.HeroSoul? soul)
    {
        if (soul is null)
            return;
        Blackboard.HeroSoulId = soul.Id;
        // A soul without stats gets an empty bonus, so the call below has an object to work with.
        Blackboard.HeroSoulStatBonuses = soul.Stats is null ? new StatBonusDef() : new StatBonusDef(soul.Stats);
        StatBonusComponent.ApplyStatBonus(Blackboard.HeroSoulStatBonuses, StatBonusCondition.Always);
        ResetHealth();
    }

    /// <summary>
    /// Order matters: the first passive to take the passive ability slot keeps it, and later ones
    /// that need it are dropped. An unknown id is logged and the rest go on.
    /// </summary>
    public void AssignPassives(IReadOnlyList<Inventory.Passive> passives)
    {
        Blackboard.Passives = passives;
        foreach (var passive in passives)
        {
            if (World.GetPassiveDef(passive.Id) is { } def)
                AssignPassive(def, passive.Level);
            else
                Log.Characters.Error($"Unknown passive found: {passive.Id}", this);
        }
    }

    public void AssignPassive(PassiveDef def, int passiveLevel)
    {
        switch (def.Effect)
        {
            case EffectType.FreePassiveAbility or EffectType.ForcePassiveAbility or EffectType.FreeRegular or EffectType.FreeSpecial:
                // Leaving here also skips the registration at the end, so a refused passive has no
                // effect through PassiveBonuses.
                if (!TryInstallPassiveAbility(def, passiveLevel))
                    return;
                break;
            case EffectType.ForceGenericAction when IsServer:
                AddBrain(new BrainPassiveAbility(this));
                break;
            case EffectType.OverrideSpecialAbility:
                // An id listed for this level takes precedence over an inline ability. If the
                // result is null the special ability stays as it was, yet the passive is still
                // registered.
                var ability = ForLevel(def.OverriddenSpecialAbilityIds, passiveLevel) is { } id
                    ? _def.GetAction(id)
                    : ForLevel(def.OverriddenSpecialAbilities, passiveLevel);
                if (ability is not null)
                    _specialAbilityBuilder.OverrideAbility(ability);
                break;
        }
        if (IsServer)
            ServerLevelScene.PassiveBonuses.AddBonus(this, def, passiveLevel);
    }

    public void ApplyPassiveStatBonus(StatBonusDef bonus, StatBonusCondition appliesWhen, bool setCurrentHpToMax)
    {
        StatBonusComponent.ApplyStatBonus(bonus, appliesWhen);
        OnStatBonusesChanged();
        if (setCurrentHpToMax)
            SetCurrentHpToMax();
    }

    public void RemovePassiveStatBonus(StatBonusDef bonus, StatBonusCondition appliesWhen)
    {
        StatBonusComponent.RemoveStatBonus(bonus, appliesWhen);
        OnStatBonusesChanged();
    }

    public void SetCurrentHpToMax() => _health.SetToCapacity();

    /// <summary>Returns false when the passive must be dropped. Both sides decide alike, because they must have the same acts.</summary>
    private bool TryInstallPassiveAbility(PassiveDef def, int passiveLevel)
    {
        if (GetPassiveAbility() is not null)
        {
            if (IsClient)
                Log.Characters.Error(
                    $"Character {_typeId} has multiple passive bonuses that require the passive ability slot. Currently only 1 is supported for "
                        + $"{EffectType.ForcePassiveAbility}, {EffectType.FreePassiveAbility}, {EffectType.FreeRegular}, {EffectType.FreeSpecial}",
                    this
                );
            return false;
        }

        // FreeSpecial reads the def's special ability and not the ability builder, which is where
        // an OverrideSpecialAbility passive puts its replacement.
        var ability = def.Effect switch
        {
            EffectType.FreeRegular => RegularAttack,
            EffectType.FreeSpecial => _def.SpecialAbility,
            _ => ForLevel(def.PassiveAbilities, passiveLevel),
        };
        if (ability is null)
        {
            Log.Characters.Error($"No passive ability defined for passive bonus for character SID {SyncedObjectId}", this);
            return false;
        }
        if (CreateActFromAbility(ability, Combat.PowerTags.Passive) is not { } act)
            return false;
        // The free effects deal an act's powers without playing it, which only a ranged act can do.
        if (def.Effect != EffectType.ForcePassiveAbility && act is not RangedCombatAct)
        {
            Log.Characters.Error(
                $"Passive {def.Id} of {_typeId} is refused: {def.Effect} needs a ranged ability, and '{ability.Id}' is not one",
                this
            );
            return false;
        }

        _actSlots[ActSlotId.PassiveAbility] = act;
        // The pattern covers both effects, so each needs the server. FreeRegular and FreeSpecial
        // fill the slot but get no brain here.
        if (IsServer && def.Effect is EffectType.FreePassiveAbility or EffectType.ForcePassiveAbility)
            AddBrain(new BrainPassiveAbility(this));
        return true;
    }

    /// <summary>
    /// The area bonuses are cached copies and go stale unless this runs after a change to the
    /// bonuses.
    /// </summary>
    private void OnStatBonusesChanged()
    {
        RefreshHealthCapacity();
        _regularAbilityAreaBonus = StatBonusComponent.GetStatBonus(StatBonusCondition.RegularAbility).AbilityAreaSizePercent;
        _specialAbilityAreaBonus = StatBonusComponent.GetStatBonus(StatBonusCondition.SpecialAbility).AbilityAreaSizePercent;
    }
}
