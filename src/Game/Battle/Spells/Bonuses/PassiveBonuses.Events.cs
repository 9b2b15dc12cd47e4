/*
 * Turns battle events into attempts for the passives registered under the matching trigger. Damage
 * is packed into a Hit and goes through Offer and Matches, side effects go through
 * OfferSideEffect, and events that only ask who owns the passive go through TriggerOwned. These
 * paths end in TriggerPassive, which applies the gate and performs the effect. CanBeDisabled links
 * the events for passives that stay on below a health threshold: damage sets it, and healing or
 * revival uses it to decide whether to call DisablePassive.
 */
using static CombatMaths;
using PowerTags = Combat.PowerTags;
using Trigger = PassiveDef.TriggerType;

// Which gameplay event offers which passives an attempt, and in what order.
public sealed partial class PassiveBonuses
{
    /// <summary>
    /// Before and After are the target's health fractions around the hit. Source can be null, so
    /// the team and summon conditions read the parcel instead.
    /// </summary>
    private readonly record struct Hit(
        CharacterGo? Source,
        CharacterGo Target,
        Combat.DamageParcel Parcel,
        float Before,
        float After,
        SideEffectId TargetSideEffects
    );

    /// <summary>Keeps a passive from flickering while the health hovers at its threshold.</summary>
    private const float RecoveryMargin = 0.01f;

    /// <summary>
    /// Offers follow this order, and each one may draw a random chance, so reordering the list
    /// changes the outcome of a seeded battle. A trigger added here also needs an arm in Matches,
    /// unless ownership by the source is its whole condition.
    /// </summary>
    private static readonly Trigger[] s_triggersOfEveryHit =
    [
        Trigger.TakeDamageWhenCrossedThreshold,
        Trigger.TakeDamageWhenCrossedAndStayBelowThreshold,
        Trigger.TakeDamageWhenBelowThreshold,
        Trigger.TakeDamagePercentage,
        Trigger.TakeDamagePercentageFromSummon,
        Trigger.TakeDamageDebuffed,
        Trigger.TakeDamageRegularAttackSameTarget,
    ];

    /// <summary>
    /// Reaches only passives registered before this call. It carries no power tags, so a creation
    /// passive that requires a tag can't fire.
    /// </summary>
    public void OnCharacterCreated(CharacterGo go) => TriggerOwned(Trigger.Creation, go, go, go, PowerTags.None);

    public void OnCharacterTakeDamage(Combat.DamageParcel parcel, CharacterGo target, float pctBefore, float pctAfter, bool killed)
    {
        // The side effects are read once, before any passive fires. A debuff that one passive adds
        // during this hit therefore doesn't satisfy the debuff condition of a later one.
        var hit = new Hit(parcel.SourceCharacter, target, parcel, pctBefore, pctAfter, target.SideEffectComponent.ActiveSideEffects);
        foreach (var trigger in s_triggersOfEveryHit)
            Offer(trigger, hit);
        // A killing blow has already been offered to the triggers of every hit above; these come
        // on top.
        if (killed)
        {
            Offer(Trigger.AnyHeroKilledSomeone, hit);
            Offer(Trigger.AnyOnHeroTeamKilledSomeone, hit);
            if ((parcel.PowerTags & PowerTags.RegularAttack) != 0)
                Offer(Trigger.HeroKilledSomeoneByRegularAttack, hit);
        }
        // The two triggers exclude each other: a special ability that kills is offered as a kill
        // only, not as damage as well.
        if ((parcel.PowerTags & PowerTags.SpecialAbility) != 0)
            Offer(killed ? Trigger.HeroKilledSomeoneBySpecialAbility : Trigger.TakeDamageSpecialAbility, hit);
        if ((parcel.PowerTags & PowerTags.CriticalHit) != 0)
        {
            Offer(Trigger.AnyHeroPerformedCriticalHit, hit);
            Offer(Trigger.HeroPerformedCriticalHit, hit);
        }
    }

    public void OnCharacterHealed(
        CharacterGo? source,
        CharacterGo target,
        float amount,
        float pctBefore,
        float pctAfter,
        PowerTags powerTags
    )
    {
        // The value is compared with the amount healed here, not with a health fraction.
        foreach (var entry in EntriesOf(Trigger.HealedByAtLeast))
        {
            if (entry.Owner == target && amount >= entry.TriggerValue)
                TriggerPassive(entry, source, target, powerTags);
        }
        foreach (var entry in EntriesOf(Trigger.TakeDamageWhenCrossedAndStayBelowThreshold))
        {
            // With a threshold of 0.3 the passive ends at 0.31. A heal from 0.25 to 0.305 leaves
            // it on, and a later one from 0.305 to 0.35 ends it, because that heal starts below
            // 0.31.
            var recovered = entry.TriggerValue + RecoveryMargin;
            if (entry.Owner == target && entry.CanBeDisabled && pctBefore < recovered && pctAfter >= recovered)
                DisablePassive(entry, source, target);
        }
        if ((powerTags & PowerTags.SpecialAbility) != 0)
            TriggerOwned(Trigger.HeroHealedFromSpecialAbility, source, source, target, powerTags);
    }

    public void OnSideEffectStartHandler(SideEffectId id, CharacterGo? source, CharacterGo target)
    {
        if (!target.IsActiveAndNotDead())
            return;
        // Debuffs and buffs are tested separately, so an id with bits of both is offered to all
        // four triggers.
        if ((id & SideEffectId.Debuffs) != 0)
        {
            OfferSideEffect(Trigger.EnemyDebuffed, id, source, target);
            OfferSideEffect(Trigger.DebuffReceived, id, source, target);
        }
        if ((id & SideEffectId.Buffs) != 0)
        {
            OfferSideEffect(Trigger.AnotherHeroBuffed, id, source, target);
            OfferSideEffect(Trigger.BuffReceived, id, source, target);
        }
    }

    public void OnCharacterRevived(CharacterGo character)
    {
        foreach (var entry in EntriesOf(Trigger.TakeDamageWhenCrossedAndStayBelowThreshold))
        {
            // A revival brings no health from before, so there is no crossing to test, only the
            // present health. With a threshold of 0.3, a revival at 0.5 ends the passive and one
            // at 0.2 leaves it on.
            if (entry.Owner == character && entry.CanBeDisabled && entry.TriggerValue < character.HealthNormalised)
                DisablePassive(entry, character, character);
        }
    }

    private void TriggerOwned(Trigger trigger, CharacterGo? owner, CharacterGo? source, CharacterGo target, PowerTags powerTags)
    {
        foreach (var entry in EntriesOf(trigger))
        {
            if (entry.Owner == owner)
                TriggerPassive(entry, source, target, powerTags);
        }
    }

    /// <summary>
    /// Walks the list as it was at the start, so a passive registered by an effect waits for the
    /// next event. Each condition is tested just before its own firing and sees what earlier
    /// firings changed.
    /// </summary>
    private void Offer(Trigger trigger, in Hit hit)
    {
        foreach (var entry in EntriesOf(trigger))
        {
            if (!Matches(entry, hit))
                continue;
            // Set before firing, so that damage caused by the effect itself finds the passive
            // already on and doesn't start it again. It is set even if the gate then refuses the
            // attempt.
            if (trigger == Trigger.TakeDamageWhenCrossedAndStayBelowThreshold)
                entry.CanBeDisabled = true;
            TriggerPassive(entry, hit.Source, hit.Target, hit.Parcel.PowerTags);
        }
    }

    /// <summary>
    /// With a value of 0.5, a hit from 0.6 to 0.4 crosses the threshold, while one from 0.4 to 0.3
    /// is only below it; exactly 0.5 isn't below. The same-target test lets every third hit of a
    /// chain through for a count of 3, and its check for less than 2 also keeps zero out of the
    /// modulo. The last arm serves the triggers that only need the owner to be the source.
    /// </summary>
    private bool Matches(PassiveEntry entry, in Hit hit)
    {
        var owner = entry.Owner;
        var value = entry.TriggerValue;
        return entry.Def.Trigger switch
        {
            Trigger.TakeDamageWhenCrossedThreshold => owner == hit.Target && hit.Before >= value && hit.After < value,
            Trigger.TakeDamageWhenCrossedAndStayBelowThreshold => owner == hit.Target
                && hit.Before >= value
                && hit.After < value
                && !entry.CanBeDisabled,
            Trigger.TakeDamageWhenBelowThreshold => owner == hit.Target && hit.After < value,
            Trigger.TakeDamagePercentage => owner == hit.Source && hit.Before - hit.After >= value,
            Trigger.TakeDamagePercentageFromSummon => owner.SummonComponent.DidSummonCharacter(hit.Parcel.SourceId)
                && hit.Before - hit.After >= value,
            Trigger.TakeDamageDebuffed => owner == hit.Source
                && (hit.TargetSideEffects & entry.DebuffType) != 0
                && IsOpponent(entry, hit.Target),
            Trigger.TakeDamageRegularAttackSameTarget => owner == hit.Source
                && (
                    entry.TriggerSameTargetCount < 2 || owner.CombatCounter.GetRegularAttackChainCount() % entry.TriggerSameTargetCount == 0
                ),
            Trigger.AnyHeroKilledSomeone or Trigger.AnyHeroPerformedCriticalHit => entry.OwnerTeam == hit.Parcel.SourceTeam,
            Trigger.AnyOnHeroTeamKilledSomeone => IsTeamInMask(hit.Parcel.SourceTeam, ExpandToTrueTeam(entry.OwnerTeam)),
            _ => owner == hit.Source,
        };
    }

    private void OfferSideEffect(Trigger trigger, SideEffectId id, CharacterGo? source, CharacterGo target)
    {
        foreach (var entry in EntriesOf(trigger))
        {
            // An empty list of debuffs means none, an empty list of buffs means all.
            var listedDebuff = (id & entry.DebuffType) != 0;
            var listedBuff = entry.BuffType == 0 || (id & entry.BuffType) != 0;
            // AnotherHeroBuffed needs the target to be in a hero squad, so two characters without
            // a squad don't count as squad mates.
            var matches = trigger switch
            {
                Trigger.EnemyDebuffed => listedDebuff && IsOpponent(entry, target),
                Trigger.DebuffReceived => listedDebuff && entry.Owner == target,
                Trigger.AnotherHeroBuffed => listedBuff
                    && entry.Owner != target
                    && target.GetSquad() is HeroSquad squad
                    && entry.Owner.GetSquad() == squad,
                _ => listedBuff && entry.Owner == target,
            };
            if (matches)
                TriggerPassive(entry, source, target, PowerTags.None);
        }
    }

    /// <summary>
    /// Judged from the team that the owner had when the passive was registered.
    /// </summary>
    private bool IsOpponent(PassiveEntry entry, CharacterGo character) =>
        IsTeamInMask(character.Team, _scene.GameMode.GetOpponentTeamMask(entry.OwnerTeam));
}
