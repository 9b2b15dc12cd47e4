/*
 * Turns gear, the hero soul and passives into stat bonuses, acts and brains. Stat bonuses go to
 * the StatBonusComponent, and the passive methods then refresh the health capacity and area
 * bonuses that depend on them. AssignPassives looks up each definition and hands it to
 * AssignPassive, which acts on its effect type and, on the server, registers it with the level's
 * passive bonuses. Passive acts are installed on server and client alike, while brains are added
 * on the server.
 */
using static CharacterGo;
using static PassiveDef;
using static StatBonusComponent;
using Inventory = Proto.Player.Inventory.Types;

/// <summary>What a character brings along: gear, passives and the hero soul.</summary>
public sealed class EquipmentComponent(CharacterGo character) : CharacterComponentBase(character)
{
    public void AssignGear(IEnumerable<Inventory.GearPieceData> gear)
    {
        _character.AssertIsServer();
        StatBonusDef pieces = new(),
            sets = new();
        pieces.AddGear(gear, _character.ElementalType);
        // The gear is enumerated a second time here, so callers must pass a sequence that can be
        // read twice.
        sets.AddGearSets(gear);
        _character.StatBonusComponent.ApplyStatBonus(pieces, StatBonusCondition.Always);
        // Comes last because it refreshes health capacity and fills the hitpoints; the bonus of
        // the single pieces, applied just before without a refresh, is thereby included.
        ApplyPassiveStatBonus(sets, StatBonusCondition.Always, true);
    }

    public void AssignHeroSoul(Inventory.HeroSoul? soul)
    {
        if (soul is null)
            return;
        _character.Blackboard.HeroSoulId = soul.Id;
        // A soul without stats gets an empty bonus, so the blackboard holds a usable object either
        // way.
        _character.Blackboard.HeroSoulStatBonuses = soul.Stats is null ? new StatBonusDef() : new StatBonusDef(soul.Stats);
        _character.StatBonusComponent.ApplyStatBonus(_character.Blackboard.HeroSoulStatBonuses, StatBonusCondition.Always);
        // Follows the bonus, so that health is reset with the soul's stats in place.
        _character.Health.ResetHealth();
    }

    public void AssignPassives(IReadOnlyList<Inventory.Passive> passives)
    {
        _character.Blackboard.Passives = passives;
        foreach (var passive in passives)
        {
            // An unknown id is logged and skipped; the remaining passives are still assigned.
            if (World.GetPassiveDef(passive.Id) is { } def)
                AssignPassive(def, passive.Level);
            else
                Log.Characters.Error($"Unknown passive found: {passive.Id}", _character);
        }
    }

    public void AssignPassive(PassiveDef def, int passiveLevel)
    {
        switch (def.Effect)
        {
            case EffectType.FreePassiveAbility or EffectType.ForcePassiveAbility or EffectType.FreeRegular or EffectType.FreeSpecial:
                // Returning rather than breaking also skips AddBonus below, so a refused passive
                // has no effect at all.
                if (!TryInstallPassiveAbility(def, passiveLevel))
                    return;
                break;
            case EffectType.ForceGenericAction when _character.IsServer:
                _character.Brains.AddBrain(new BrainPassiveAbility(_character));
                break;
            case EffectType.OverrideSpecialAbility:
                // An id for this level takes precedence over an inline ability. If there is an id,
                // the inline list is not consulted, even when GetAction finds nothing.
                var ability = AbilitiesComponent.ForLevel(def.OverriddenSpecialAbilityIds, passiveLevel) is { } id
                    ? _character.Def.GetAction(id)
                    : AbilitiesComponent.ForLevel(def.OverriddenSpecialAbilities, passiveLevel);
                if (ability is not null)
                    _character.Abilities.OverrideSpecialAbility(ability);
                break;
        }
        // Effects without a case above need no act or brain here and go straight to this
        // registration.
        if (_character.IsServer)
            _character.ServerLevelScene.PassiveBonuses.AddBonus(_character, def, passiveLevel);
    }

    public void ApplyPassiveStatBonus(StatBonusDef bonus, StatBonusCondition appliesWhen, bool setCurrentHpToMax)
    {
        _character.StatBonusComponent.ApplyStatBonus(bonus, appliesWhen);
        // Must precede SetCurrentHpToMax, or the hitpoints would be filled to the old maximum.
        OnStatBonusesChanged();
        if (setCurrentHpToMax)
            _character.SetCurrentHpToMax();
    }

    public void RemovePassiveStatBonus(StatBonusDef bonus, StatBonusCondition appliesWhen)
    {
        _character.StatBonusComponent.RemoveStatBonus(bonus, appliesWhen);
        OnStatBonusesChanged();
    }

    /// <summary>Returns false when the passive must be dropped. Both sides decide alike, because they must have the same acts.</summary>
    private bool TryInstallPassiveAbility(PassiveDef def, int passiveLevel)
    {
        // There is one passive slot and the first passive to take it keeps it, so the order of the
        // list matters. Both sides refuse the second, but the client alone logs it.
        if (_character.GetPassiveAbility() is not null)
        {
            if (_character.IsClient)
                Log.Characters.Error(
                    $"Character {_character.TypeId} has multiple passive bonuses that require the passive ability slot. Currently only 1 is supported for "
                        + $"{EffectType.ForcePassiveAbility}, {EffectType.FreePassiveAbility}, {EffectType.FreeRegular}, {EffectType.FreeSpecial}",
                    _character
                );
            return false;
        }

        // The free effects for regular and special attacks reuse the character's own ability, so
        // passiveLevel plays no part in that choice.
        var ability = def.Effect switch
        {
            EffectType.FreeRegular => _character.RegularAttack,
            EffectType.FreeSpecial => _character.Def.SpecialAbility,
            _ => AbilitiesComponent.ForLevel(def.PassiveAbilities, passiveLevel),
        };
        if (ability is null)
        {
            Log.Characters.Error($"No passive ability defined for passive bonus for character SID {_character.SyncedObjectId}", _character);
            return false;
        }
        if (_character.CreateActFromAbility(ability, Combat.PowerTags.Passive) is not { } act)
            return false;
        // The free effects deal an act's powers without playing it, which only a ranged act can do.
        if (def.Effect != EffectType.ForcePassiveAbility && act is not RangedCombatAct)
        {
            Log.Characters.Error(
                $"Passive {def.Id} of {_character.TypeId} is refused: {def.Effect} needs a ranged ability, and '{ability.Id}' is not one",
                _character
            );
            return false;
        }

        _character.Acts.InstallAct(ActSlotId.PassiveAbility, act);
        // FreeRegular and FreeSpecial get an act but no brain.
        if (_character.IsServer && def.Effect is EffectType.FreePassiveAbility or EffectType.ForcePassiveAbility)
            _character.Brains.AddBrain(new BrainPassiveAbility(_character));
        return true;
    }

    private void OnStatBonusesChanged()
    {
        _character.Health.RefreshHealthCapacity();
        _character.Abilities.RefreshAreaBonuses();
    }
}
