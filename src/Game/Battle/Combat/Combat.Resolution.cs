/*
 * Turns a request to use a power into damage, healing, side effects, displacement and follow-up
 * powers. The public entry restarts the combat-event clock, then fans an area power out to its
 * targets or passes a single one on; both routes end in ResolvePowerInternal. That method lets
 * ResolveOnTarget do the work that needs a target, then ends the booking and runs the steps that
 * also work without one. The parcel is a struct, so a step changes only its own copy unless it
 * takes it by ref, which is how critical tags get back to the caller. Nested critical-hit powers
 * share a depth counter and a stop flag.
 */
using static CombatMaths;

// Resolution is re-entrant: a hit can kill, and death powers, passives and harvests resolve their own powers before it returns.
public partial class Combat
{
    private const int MaxCriticalPowerDepth = 8;

    public void ResolvePower(ResolvePowerParcel data)
    {
        if (data.Power is null)
            return;
        _timeSinceLastCombatEvent = 0;
        if (data.Power.IsAoe)
            ResolveAoePower(data, data.Power);
        else
            ResolvePowerInternal(data);
    }

    /// <summary>
    /// Leaves PowerCluster at 0, which is NO_POWER_CLUSTER, and takes the team from the attacker,
    /// so a call without an attacker resolves for TeamId.None.
    /// </summary>
    public void ResolvePower(
        CharacterGo? attacker,
        int attackerLevel,
        CharacterGo? target,
        AimResult aim,
        PowerDef? power,
        uint damageBookingTicket,
        PowerTags powerTags
    ) =>
        ResolvePower(
            new ResolvePowerParcel
            {
                Attacker = attacker,
                AttackerLevel = attackerLevel,
                AttackerTeam = attacker?.Team ?? TeamId.None,
                Target = target,
                Aim = aim,
                Power = power,
                DamageBookingTicket = damageBookingTicket,
                PowerTags = powerTags,
            }
        );

    /// <summary>Applies those side effects of the power that belong before, or after, its damage.</summary>
    public void ResolvePowerSideEffects(
        CharacterGo? attacker,
        CharacterGo target,
        int attackerLevel,
        TeamId attackerTeam,
        PowerDef power,
        PowerTags powerTags,
        bool resolvingBeforeDamage
    )
    {
        // Passive powers apply their side effects at level 1, whatever the attacker's level.
        var level = (powerTags & PowerTags.Passive) != 0 ? 1 : attackerLevel;
        if (IsDue(power.SideEffectId))
            target.SideEffectComponent.TriggerSideEffect(IdOf(attacker), level, attacker?.LevelStruct, attackerTeam, power, false);
        foreach (var sideEffect in power.SideEffects ?? [])
        {
            if (IsDue(sideEffect.SideEffectId))
                target.SideEffectComponent.TriggerSideEffect(IdOf(attacker), level, attacker?.LevelStruct, attackerTeam, sideEffect, false);
        }

        // The mask test must equal the flag, so over the two calls around the damage an effect is
        // due in exactly one. The life check runs again for each effect, so once the target dies
        // the remaining ones are skipped.
        bool IsDue(SideEffectId id) =>
            id != SideEffectId.None
            && SideEffectsAreInMask(id, SideEffectId.AppliedBeforeDamage) == resolvingBeforeDamage
            && target.IsActiveAndNotDead();
    }

    /// <summary>Hits the opponents whose position lies in the circle around the aim. The parcel's booking stays open.</summary>
    private void ResolveAoePower(ResolvePowerParcel hit, PowerDef power)
    {
        var area = hit.Aim.CustomCatchArea;
        // A custom circle gives its radius directly, while the table entry is a diameter: an entry
        // of 6 gives a radius of 3.
        var radius = area.AreaShape == CatchArea.Shape.Circle ? area.CircleRadius : AREAS[power.RangeFilter] * 0.5f;
        var opponents = _scene.GameMode.GetTeamMaskFromFilter(hit.AttackerTeam, TargetTeam.OpponentTeam);
        // Targets are gathered before the first hit, so that nothing a hit sets off runs inside
        // the registry query.
        var targets = _targetLists.TakeWrapperless()!;
        foreach (var character in GameplayQuery.Query.ActiveIn(_scene.Registry))
        {
            if (
                !character.IsDead()
                && IsTeamInMask(character.Team, opponents)
                && MathTools.DistanceSq(character.Position, hit.Aim.Position) < radius * radius
            )
                targets.Add(character);
        }
        // Every target gets its own copy of the parcel. One that died from an earlier hit in this
        // loop still passes through, and the life checks further down keep damage and healing from
        // it.
        foreach (var target in targets)
            ResolvePowerInternal(hit with { Target = target, DamageBookingTicket = INVALID_TICKET });
        _targetLists.Return(targets);
    }

    private void ResolvePowerInternal(ResolvePowerParcel hit)
    {
        if (hit.Power is not { } power || !Enabled)
            return;
        // The limit sits a little above 1 to allow for rounding in a unit vector. A longer
        // direction is only logged and the resolution goes on; a zero direction passes.
        if (hit.Aim.Direction.SqrLength > 1.1f)
            Log.Combat.Error($"Invalid direction for ResolvePower: {hit.Aim.Direction}");
        // A vanished attacker is treated as none, but the level and team stored in the parcel
        // still count, so a late hit keeps its scaling and its side.
        if (!Exists(hit.Attacker))
            hit.Attacker = null;
        if (!Exists(hit.Target))
            hit.Target = null;

        // Keeps the caller's tags apart from those the power adds. The two attacker callbacks and
        // the melee test see only the caller's; later steps use the merged set.
        var givenTags = hit.PowerTags;
        foreach (var tag in power.AdditionalPowerTags ?? [])
            hit.PowerTags |= tag;
        hit.Attacker?.RandomPowerTriggerComponent.OnAttack(hit.Target, givenTags, hit.PowerCluster);
        hit.Attacker?.CombatCounter.OnResolvePower(hit.Target, givenTags, hit.PowerCluster);

        float damage = 0;
        if (hit.Target is { } target)
        {
            // A character of priority None can only be affected by its own powers; for others the
            // resolution ends here.
            if (target.PriorityType == CharacterDef.PriorityType.None && target != hit.Attacker)
                return;
            damage = ResolveOnTarget(ref hit, target, power, (givenTags & PowerTags.Melee) != 0);
        }
        // Runs after the damage has been dealt, and also when there was no target to hit.
        RemoveBooking(hit.DamageBookingTicket);

        Harvest(hit, power, damage);
        ApplyScaling(hit, power);
        CastFollowUpSpell(hit, power);
        if (power.Summon is { CharacterId: not 0 } summon && hit.Attacker is not null)
            _scene.Summons.SummonCharacters(hit.Attacker, summon, hit.Aim, hit.PowerTags);
        _powersTriggered++;
    }

    /// <summary>Does everything that needs a target and returns the damage. A critical hit adds its tags to the parcel.</summary>
    private float ResolveOnTarget(ref ResolvePowerParcel hit, CharacterGo target, PowerDef power, bool isMelee)
    {
        // The roll comes first because its tags feed the side effects, the damage and the healing
        // below.
        RollCriticalHit(ref hit, power);
        // Must precede the damage: the calculation reads the target's side effects, so one applied
        // here already counts for this hit.
        ResolvePowerSideEffects(hit.Attacker, target, hit.AttackerLevel, hit.AttackerTeam, power, hit.PowerTags, true);
        var damage = DealDamage(hit, target, power, isMelee);

        // Healing follows damage, so a power that does both cannot save a target that its own
        // damage kills.
        var healing = CalculateFinalHealing(hit.Attacker, power, hit.AttackerLevel, hit.PowerTags);
        if (healing > 0 && target.IsActiveAndNotDead())
            target.ReceiveHealing(healing, IdOf(hit.Attacker), hit.PowerTags, "Resolving power");

        ResolvePowerSideEffects(hit.Attacker, target, hit.AttackerLevel, hit.AttackerTeam, power, hit.PowerTags, false);
        if (!target.IsActiveAndNotDead())
            return damage;

        Displace(hit, target, power);
        var charge = CalculateScaledChargeGain(power, hit.AttackerLevel) + power.DirectChargeGain;
        if (charge > 0)
            target.AddCharge(charge);
        var armor = CalculateScaledArmor(power, hit.AttackerLevel);
        if (armor > 0)
            target.ReceiveArmor(armor);
        return damage;
    }

    private void RollCriticalHit(ref ResolvePowerParcel hit, PowerDef power)
    {
        // Only base damage or scaled healing makes a power eligible for a roll; flat direct
        // amounts do not.
        var damages = power.BaseDamage > 0;
        var heals = power.Healing > 0;
        if (hit.Attacker is not { } attacker || !(damages || heals) || !power.CanLandCriticalHit)
            return;
        if (!attacker.LogAndCheckForCriticalHit(power, attacker.Level))
            return;

        // One roll serves both parts: a power that damages and heals gets both tags. A power that
        // only heals stops before the attacker's critical-hit powers.
        if (heals)
            hit.PowerTags |= PowerTags.CriticalHeal;
        if (!damages)
            return;
        hit.PowerTags |= PowerTags.CriticalAttack;
        ResolveCriticalHitPowers(hit, attacker);
    }

    // These powers may land critical hits themselves. Once they run away, the whole cascade stops, not only its deepest branch.
    private void ResolveCriticalHitPowers(ResolvePowerParcel hit, CharacterGo attacker)
    {
        if (attacker.GetStatBonusOnCriticalHitPower() is not { Length: > 0 } powers)
            return;
        // The booking belongs to the hit that started this, so the extra powers must not end it.
        hit.DamageBookingTicket = INVALID_TICKET;
        // Drops tags such as Melee, so these powers are not reflected as melee hits. For example,
        // Melee, RegularAttack and CriticalAttack (37) become RegularAttack, StatBonus and
        // CriticalAttack (52).
        hit.PowerTags = (hit.PowerTags & PowerTags.RecursivePowerTagMask) | PowerTags.StatBonus;
        // Only the outermost call clears the flag, so a stop holds until the cascade has unwound.
        if (_criticalPowerDepth == 0)
            _criticalPowersRanAway = false;
        // Depths 0 to 7 run their powers. A call at depth 8 sets the flag, which makes the loops
        // at all outer levels skip what they have left, and the error is logged once.
        if (_criticalPowerDepth >= MaxCriticalPowerDepth && !_criticalPowersRanAway)
        {
            _criticalPowersRanAway = true;
            Log.Combat.Error($"Critical-hit powers of character {attacker.TypeId} keep triggering each other");
        }

        _criticalPowerDepth++;
        try
        {
            foreach (var power in powers)
            {
                if (!_criticalPowersRanAway)
                    ResolvePowerInternal(hit with { Power = power });
            }
        }
        finally
        {
            // Restores the depth even if a power throws; otherwise later cascades would start too
            // deep and never clear the flag.
            _criticalPowerDepth--;
        }
    }

    private float DealDamage(in ResolvePowerParcel hit, CharacterGo target, PowerDef power, bool isMelee)
    {
        var attacker = hit.Attacker;
        // The base damage is kept apart from the final damage because reflection starts from the
        // value before the target's defence.
        var baseDamage = CalculateBaseDamage(Modifiers, attacker, hit.AttackerLevel, target, power, hit.PowerTags);
        var damage = CalculateDamageReceived(CalculateDamageDealt(baseDamage, Modifiers, attacker, target, power), target, Modifiers);
        var total = damage.TotalDamage;

        // Heals by a share of the calculated total, not of the health actually lost: 50 damage at
        // 0.2 heals 10.
        if (attacker is not null && total > 0 && attacker.SideEffectComponent.HasSideEffect(SideEffectId.Vampirism))
            attacker.ReceiveHealing(
                total * Modifiers.SideEffects.VampirismConversionPercent,
                attacker.SyncedObjectId,
                hit.PowerTags,
                "Resolving power: Vampirism"
            );
        if (attacker is not null && isMelee && baseDamage.TotalDamage > 0 && target.SideEffectComponent.HasSideEffect(SideEffectId.Revenge))
            Reflect(baseDamage, target, attacker, -hit.Aim.Direction);
        if (total <= 0)
            return total;

        if (target.IsActiveAndNotDead())
        {
            target.ReceiveDamage(
                new DamageParcel
                {
                    Damage = damage,
                    SourceId = IdOf(attacker),
                    SourceCharacter = attacker,
                    SourceTeam = hit.AttackerTeam,
                    PowerTags = hit.PowerTags,
                    Direction = hit.Aim.Direction,
                }
            );
        }
        _timeSinceLastDamageEvent = 0;
        return total;
    }

    /// <summary>
    /// The damage is a copy, so scaling it leaves the caller's hit alone. With a base of 100 and a
    /// share of 0.3, 30 goes through the attacker's magical defence. The null power means no flat
    /// damage is added. The result goes straight to ReceiveDamage, not through DealDamage, so
    /// Revenge is not checked again for it.
    /// </summary>
    private void Reflect(DamageStruct damage, CharacterGo avenger, CharacterGo attacker, Vec2 direction)
    {
        damage.Multiply(avenger.ReflectedDmgPct);
        damage.DamageType = AttackType.Magical;
        damage = CalculateDamageReceived(CalculateDamageDealt(damage, Modifiers, avenger, attacker, null), attacker, Modifiers);
        if (damage.TotalDamage <= 0 || !attacker.IsActiveAndNotDead())
            return;
        attacker.ReceiveDamage(
            new DamageParcel
            {
                Damage = damage,
                SourceId = avenger.SyncedObjectId,
                SourceCharacter = avenger,
                SourceTeam = avenger.Team,
                PowerTags = PowerTags.Reflected,
                Direction = direction,
            }
        );
    }
}
