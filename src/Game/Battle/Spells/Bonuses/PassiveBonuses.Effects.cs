/*
 * Carries out a single firing of a passive. TriggerPassiveSingle turns the definition's AppliesTo
 * settings into characters, asks PassiveCanTriggerSingle whether they allow the effect, shows the
 * visual and then branches on the effect type. The branches resolve a power, grant stats, force an
 * ability or make a dry run of a shot. Stats granted by the threshold trigger are noted in the
 * entry's BonusHolders, from which DisablePassive later takes them back. Abilities forced without
 * a target get their aim from AssistAim, and an aim of none means that the ability is not used.
 */
using static PassiveDef;
using Condition = StatBonusComponent.StatBonusCondition;

// What a passive does when it fires.
public sealed partial class PassiveBonuses
{
    /// <summary>
    /// Squad resolves to the same character as TriggerTarget, so the squad member concerned has to
    /// arrive as target. CurrentTarget is read from the owner at the moment of the call. Any value
    /// not listed gives null, which the effects treat as "nobody".
    /// </summary>
    private static CharacterGo? ResolveAppliesTo(AppliesTo value, CharacterGo owner, CharacterGo? source, CharacterGo? target) =>
        value switch
        {
            AppliesTo.Owner => owner,
            AppliesTo.TriggerSource => source,
            AppliesTo.TriggerTarget or AppliesTo.Squad => target,
            AppliesTo.CurrentTarget => owner.CurrentTarget,
            _ => null,
        };

    /// <summary>
    /// Granting and removing a bonus both use this, so the two conditions match. For
    /// GainSpecialAbilityStats the definition's own ApplyStatBonusFor is ignored.
    /// </summary>
    private static Condition BonusCondition(PassiveDef def) =>
        def.Effect == EffectType.GainSpecialAbilityStats ? Condition.SpecialAbility : def.ApplyStatBonusFor;

    /// <summary>
    /// Null passes because several effects work without one of their characters; only a character
    /// that is present and dead or inactive stops a passive.
    /// </summary>
    private static bool IsAbsentOrAlive(CharacterGo? character) => character is null || character.IsActiveAndNotDead();

    /// <summary>Returns whether this counts as a firing. It does even if the effect finds no character or no aim.</summary>
    private bool TriggerPassiveSingle(PassiveEntry entry, CharacterGo? source, CharacterGo? target)
    {
        var def = entry.Def;
        var applyTo = ResolveAppliesTo(def.EffectAppliesTo, entry.Owner, source, target);
        var applyFrom = ResolveAppliesTo(def.EffectAppliesFrom, entry.Owner, source, target);
        // Chooses whose position and facing a power uses. Without a source it is the receiver,
        // whatever EffectPosition says; with EffectPosition None it is the source. The result can
        // still be null, and ResolvePower then falls back to the owner.
        var positioned =
            applyFrom is null ? applyTo
            : def.EffectPosition == AppliesTo.None ? applyFrom
            : ResolveAppliesTo(def.EffectPosition, entry.Owner, source, target);
        if (!PassiveCanTriggerSingle(entry, applyFrom, applyTo))
            return false;
        if (ResolveAppliesTo(def.VfxAppliesTo, entry.Owner, source, target) is { } shownOn && Exists(shownOn))
            shownOn.OnTriggerPassiveBonus((int)def.Id);

        switch (def.Effect)
        {
            // Does not count as a firing, although the visual has been shown by now.
            case EffectType.None:
                return false;
            case EffectType.ResolvePower:
                ResolvePower(entry, applyFrom, applyTo, positioned);
                return true;
            case EffectType.FreePassiveAbility:
                // Without a target, aim assist searches on behalf of the owner, even if applyFrom
                // is the one who performs the dry run.
                DryRun(
                    applyFrom,
                    applyTo is null ? AssistAim(entry.Owner, entry.Owner.GetPassiveAbility()?.Def, false) : AimOn(entry, applyTo)
                );
                return true;
            case EffectType.FreeRegular or EffectType.FreeSpecial:
                // Needs both characters, since the shot's direction runs from performer to target.
                if (applyTo is not null && applyFrom is not null)
                    DryRun(
                        applyFrom,
                        AimResult.Create(applyTo, applyTo.Position, (applyTo.Position - applyFrom.Position).Normalized, CatchArea.None)
                    );
                return true;
            case EffectType.GainStats or EffectType.GainSpecialAbilityStats:
                GainStats(entry, applyTo);
                return true;
            case EffectType.ForceSpecial:
                ForceSpecial(entry, applyFrom, applyTo);
                return true;
            case EffectType.ForceSpecialAndResolvePower:
                ForceSpecial(entry, applyFrom, applyTo);
                ResolvePower(entry, applyFrom, applyTo, positioned);
                return true;
            case EffectType.ForcePassiveAbility:
                ForcePassiveAbility(entry, applyFrom, applyTo, entry.Owner.GetPassiveAbility()?.Def, null);
                return true;
            case EffectType.ForceGenericAction:
                // The one effect whose own result decides whether it fired: a missing action gives
                // false.
                return ForceGenericAction(entry, applyFrom, applyTo);
            default:
                throw new ArgumentOutOfRangeException(nameof(entry), def.Effect, "Unknown effect of a passive");
        }
    }

    private static bool PassiveCanTriggerSingle(PassiveEntry entry, CharacterGo? applyFrom, CharacterGo? applyTo)
    {
        if (!IsAbsentOrAlive(applyTo) || !IsAbsentOrAlive(applyFrom))
            return false;
        // The blocking side effect is looked for on the source, not on the owner, and is skipped
        // if there is no source.
        if (
            !entry.Def.EnabledWhileBlocked
            && applyFrom is not null
            && applyFrom.SideEffectComponent.HasSideEffect(CombatMaths.SideEffectId.BlockingSideEffects)
        )
            return false;
        // Picks who would use which ability, so that a block on that ability can stop the passive.
        // Effects that use no ability, such as GainStats, fall to the last arm and are not held
        // back by this check.
        var (user, ability, isSpecial) = entry.Def.Effect switch
        {
            EffectType.FreePassiveAbility or EffectType.ForcePassiveAbility => (entry.Owner, entry.Owner.GetPassiveAbility()?.Def, false),
            EffectType.FreeRegular => (applyFrom, applyFrom?.GetPassiveAbility()?.Def, false),
            EffectType.FreeSpecial => (applyFrom, applyFrom?.GetPassiveAbility()?.Def, true),
            EffectType.ForceSpecial or EffectType.ForceSpecialAndResolvePower => (applyFrom, applyFrom?.SpecialAbility, true),
            EffectType.ForceGenericAction => (entry.Owner, entry.Owner.GetGenericActionDef(entry.ActionId), false),
            _ => ((CharacterGo?)null, (AbilityDef?)null, false),
        };
        // A missing user or ability passes here and is left to the effect. For example, an unknown
        // generic action gets through and is then logged and refused by ForceGenericAction.
        return user is null || ability is null || !user.AbilityIsBlocked(ability, isSpecial);
    }

    private void ResolvePower(PassiveEntry entry, CharacterGo? applyFrom, CharacterGo? applyTo, CharacterGo? positioned)
    {
        // The error is logged, but the caller still counts this as a firing.
        if (entry.PowerDef is null)
        {
            Log.Characters.Error($"No EffectPower specified for passive bonus on {(uint)entry.Owner.SyncedObjectId}");
            return;
        }
        positioned ??= entry.Owner;
        var aim = AimResult.Create(positioned.Position, positioned.Forward, CatchArea.None);
        // The level comes from the passive's entry, even when the source is someone other than the
        // owner.
        _scene.Combat.ResolvePower(applyFrom, entry.OwnerLevel, applyTo, aim, entry.PowerDef, 0, Combat.PowerTags.Passive);
    }

    // Only shots have a dry run. The performer needn't be the owner, whose ability was checked when it was assigned.
    private static void DryRun(CharacterGo? performer, AimResult aim)
    {
        if (!aim.IsNone() && performer?.GetPassiveAbility() is RangedCombatAct act)
            act.ExecuteDryRun(AttackActParameters.CreateFromAimResult(aim));
    }

    private static void GainStats(PassiveEntry entry, CharacterGo? applyTo)
    {
        if (applyTo is null || entry.StatBonus is null)
            return;
        var def = entry.Def;
        // The last argument is true only for plain GainStats on Creation; GainSpecialAbilityStats
        // with the same trigger passes false.
        applyTo.ApplyPassiveStatBonus(
            entry.StatBonus,
            BonusCondition(def),
            def is { Effect: EffectType.GainStats, Trigger: PassiveDef.TriggerType.Creation }
        );
        // Only this trigger records its holders, because its bonus ends when the passive is
        // disabled.
        if (def.Trigger == PassiveDef.TriggerType.TakeDamageWhenCrossedAndStayBelowThreshold)
            entry.BonusHolders.Add(applyTo);
    }

    private static void DisablePassive(PassiveEntry entry, CharacterGo? source, CharacterGo target)
    {
        entry.CanBeDisabled = false;
        var def = entry.Def;
        if (
            !IsAbsentOrAlive(ResolveAppliesTo(def.EffectAppliesTo, entry.Owner, source, target))
            || !IsAbsentOrAlive(ResolveAppliesTo(def.EffectAppliesFrom, entry.Owner, source, target))
        )
            return;
        foreach (var holder in entry.BonusHolders)
        {
            // StatBonus is not null here: GainStats returns before it records a holder if there is
            // no bonus.
            if (Exists(holder))
                holder.RemovePassiveStatBonus(entry.StatBonus!, BonusCondition(def));
        }
        entry.BonusHolders.Clear();
        entry.RestartTimers();
    }

    private static void ForceSpecial(PassiveEntry entry, CharacterGo? applyFrom, CharacterGo? applyTo)
    {
        // Does nothing unless the source is a CharacterServerGo with a special ability.
        if (applyFrom is not CharacterServerGo { SpecialAbility: { } ability } user)
            return;
        var aim = applyTo is null ? AssistAim(user, ability, true) : ForcedAim(entry, user, ability, applyTo, true);
        if (!aim.IsNone())
            user.TriggerSpecialAbility(aim, false, entry.Def.AllowAbilityRestarts);
    }

    private static bool ForceGenericAction(PassiveEntry entry, CharacterGo? applyFrom, CharacterGo? applyTo)
    {
        if (entry.Owner.GetGenericActionDef(entry.ActionId) is not { } ability)
        {
            Log.Characters.Error($"Could not find generic action ID={entry.ActionId} for {EffectType.ForceGenericAction} passive.");
            return false;
        }
        ForcePassiveAbility(entry, applyFrom, applyTo, ability, entry.ActionId);
        return true;
    }

    /// <summary>
    /// The owner performs the ability, even if applyFrom is someone else. applyFrom matters only
    /// for the aim at a given target, where it stands in as the user.
    /// </summary>
    private static void ForcePassiveAbility(
        PassiveEntry entry,
        CharacterGo? applyFrom,
        CharacterGo? applyTo,
        AbilityDef? ability,
        string? actionId
    )
    {
        if (ability is null || entry.Owner is not CharacterServerGo owner || !Exists(owner))
            return;
        var aim = applyTo is null ? AssistAim(owner, ability, false) : ForcedAim(entry, applyFrom ?? owner, ability, applyTo, false);
        if (!aim.IsNone())
            owner.TriggerPassiveAbility(aim, actionId, entry.Def.AllowAbilityRestarts);
    }

    /// <summary>
    /// The aim sits on the target but faces the owner's forward direction, not the line from owner
    /// to target.
    /// </summary>
    private static AimResult AimOn(PassiveEntry entry, CharacterGo target) =>
        AimResult.Create(target, target.Position, entry.Owner.Forward, CatchArea.None);

    private static AimResult ForcedAim(PassiveEntry entry, CharacterGo user, AbilityDef ability, CharacterGo target, bool isSpecial)
    {
        var aim = AimOn(entry, target);
        // Only with ModifyAimForAbility may Targeting adjust the aim to the ability; otherwise the
        // plain aim on the target is kept.
        if (entry.Def.ModifyAimForAbility)
            Targeting.GetAimForSpecificTarget(user, ability, target, ref aim, isSpecial);
        return aim;
    }

    private static AimResult AssistAim(CharacterGo user, AbilityDef? ability, bool isSpecial)
    {
        // Stays none if there is no ability, which DryRun and the forcing methods check before
        // they act.
        var aim = AimResult.NoneResults;
        if (ability is not null)
            Targeting.DoAimAssist(user, ability, 0, ref aim, isSpecial, null, null, false);
        return aim;
    }
}
