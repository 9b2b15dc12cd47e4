/*
 * Takes each hit through armour first and lets only the rest reach health, then settles death or
 * the brain's reaction, and last tells events and clients. ReceiveDamage drives that path with
 * RecordDamage and AbsorbWithArmor as its steps, while TickDrains wears down the same _health and
 * _armor over time. Either route can end in DieOnServer, and both go through ResetArmor once
 * armour runs out. Healing, armour grants, invulnerability and level changes are separate entry
 * points on the same state.
 */
using static CombatMaths;
using PowerTags = Combat.PowerTags;

// Everything that changes hit points and armour on the server.
public abstract partial class CharacterGo
{
    /// <summary>A hit from further away than this (squared) keeps the character in combat stance even without a target.</summary>
    private const float DistantAttackerDistanceSq = 288000;
    private const float DistantAttackerStanceTime = 3;

    /// <summary>Less critical damage than this counts as fully resisted.</summary>
    private const float MinCriticalDamage = 0.01f;

    /// <summary>
    /// One instance serves all characters, so it must not be changed per character. With
    /// float.MaxValue as its timer, the effect in practice lasts until SetInvulnerable(false)
    /// cancels it.
    /// </summary>
    private static readonly PowerDef s_invulnerability = new()
    {
        SideEffectId = SideEffectId.Protected,
        SideEffectTimer = float.MaxValue,
        RespectArchetype = false,
    };

    public void ReceiveDamage(Combat.DamageParcel damageParcel)
    {
        AssertIsServer();
        if (IsDead())
            return;
        var source = damageParcel.SourceCharacter;
        var before = _health.HitpointsNormalised;
        // Must come before armour and health are reduced, because the credit is capped by
        // TotalHealthAndArmor.
        RecordDamage(damageParcel);
        var remaining = AbsorbWithArmor(damageParcel.Damage.TotalDamage);
        if (remaining > 0)
            _health.Sub(remaining);
        if (Exists(source))
            _targetFinder.OnDamageTaken(source);
        var after = _health.HitpointsNormalised;

        // Without a staged fight, zero hit points mean death. A staged fight with
        // CanDieFromNoHitpoints false keeps the character alive at zero, and the hit then goes to
        // the brain like any other.
        if (_health.Hitpoints <= 0 && StagedFight is not { CanDieFromNoHitpoints: false })
        {
            DieOnServer(source, damageParcel.SourceTeam, "Received damage", true);
            if (source == this)
                Blackboard.KilledBySuicide = true;
        }
        else if (_currentBrain is not null)
        {
            _currentBrain.OnDamageTaken(damageParcel);
            // Distances are compared squared, so the limit is about 537 units. An attacker who is
            // already the current target adds no stance time.
            if (Exists(source) && source != CurrentTarget && MathTools.DistanceSq(Position, source.Position) > DistantAttackerDistanceSq)
                AddToCombatStanceBucket(DistantAttackerStanceTime);
        }

        // Charge is granted per hit, whatever its size, even when armour took all of it.
        if (!IsDead() && _isPlayerControlled)
            AddCharge(GameRules.HeroChargePerHit);
        Blackboard.PreviousDamageParcel = damageParcel;
        // The fractions cover health only: a hit fully absorbed by armour reports no loss between
        // before and after.
        _ruleTrigger?.OnTakeDamage(damageParcel, this, before, after, IsDead());
        LevelScene.GameplayEvents.TriggerOnTakeDamage(damageParcel, this, before, after, IsDead());

        var isCritical = damageParcel.PowerTags.HasFlag(PowerTags.CriticalAttack) && damageParcel.Damage.CriticalDamage > MinCriticalDamage;
        var command = BuildCommand(CmdTakeDamage);
        WriteDamageParcel(damageParcel, command);
        command.WriteUInt((uint)(isCritical ? DamageTextType.CritDamage : DamageTextType.Damage)).Send();
    }

    /// <summary>The command and the event carry the whole amount, also what exceeds the maximum.</summary>
    public void ReceiveHealing(float amount, SyncedObjectId source, PowerTags powerTags, string debugReason)
    {
        AssertIsServer();
        if (IsDead())
            return;
        var healed = amount * CalculateHealingReceivedMultiplier(false);
        var before = _health.HitpointsNormalised;
        _health.Add(healed);
        var after = _health.HitpointsNormalised;

        // The critical flag wins when a heal is both critical and passive.
        var textType =
            powerTags.HasFlag(PowerTags.CriticalHeal) ? DamageTextType.CritHeal
            : powerTags.HasFlag(PowerTags.Passive) ? DamageTextType.PassiveBonusHealing
            : DamageTextType.Healing;
        BuildCommand(CmdReceiveHealing).WriteFloat(healed).WriteUInt((uint)textType).WriteUInt((uint)powerTags).Send();
        var healer = FindSyncedObjectWithId<CharacterGo>(source);
        LevelScene.GameplayEvents.TriggerOnHealed(Exists(healer) ? healer : null, this, healed, before, after, powerTags);
    }

    /// <summary>Armour is replaced, never added: a grant smaller than what is left does nothing.</summary>
    public void ReceiveArmor(float armor)
    {
        AssertIsServer();
        if (IsDead() || armor <= _armor.Hitpoints)
            return;
        // Capacity goes first, since the next call fills up to it. With 50 armour left, a grant of
        // 80 gives 80, not 130.
        _armor.SetNewCapacity(armor);
        _armor.SetToCapacity();
    }

    public void ResetArmor(string debugReason)
    {
        _armor.SetNewCapacity(0);
        _armor.SetToCapacity();
    }

    /// <summary>
    /// Runs no death check itself, even for a fraction of 0.
    /// </summary>
    public void SetHitpointsFraction(float fractionOfMaxHitpoints, string debugReason)
    {
        AssertIsServer();
        _health.SetFraction(fractionOfMaxHitpoints);
    }

    public void SetReflectedDamagePct(float pct) => _reflectedDmgPct = pct;

    /// <summary>An invulnerable character is protected and ignored by targeting.</summary>
    public void SetInvulnerable(bool state)
    {
        if (IsClient)
            return;
        if (state)
        {
            SideEffectComponent.TriggerSideEffect(SyncedObjectId, 1, _characterLevel, _teamId, s_invulnerability, true);
            SetTargetingPriority(PriorityChanger.InvulnerableState, CharacterDef.PriorityType.None);
            return;
        }
        // Cancels by id alone, so it does not single out the effect started above.
        SideEffectComponent.CancelSideEffects(SideEffectId.Protected);
        ClearTargetingPriority(PriorityChanger.InvulnerableState);
    }

    /// <summary>Also heals the character fully.</summary>
    public void ChangeCharacterLevel(CharacterLevel characterLevel)
    {
        AssertIsServer();
        _characterLevel = characterLevel;
        ResetHealth();
        var command = BuildCommand(CmdChangeLevel);
        // Level first, then the refilled health: the receiver has to read them in this order.
        CharacterLevel.Serialize(characterLevel, command);
        _health.Serialize(command);
        command.Send();
    }

    /// <summary>
    /// Overkill earns nothing: 500 damage against a total of 300 credits 300. A critical ability
    /// hit counts in all three dealer totals, and a missing dealer still leaves the received total
    /// updated.
    /// </summary>
    private void RecordDamage(in Combat.DamageParcel parcel)
    {
        var credited = MathTools.Clamp(parcel.Damage.TotalDamage, 0, TotalHealthAndArmor);
        Analytics.DamageReceived += credited;
        if (parcel.SourceCharacter?.Analytics is not { } dealer)
            return;
        dealer.DamageDealt += credited;
        if (parcel.PowerTags.HasFlag(PowerTags.CriticalAttack))
            dealer.DamageDealtCritical += credited;
        if (parcel.PowerTags.HasFlag(PowerTags.SpecialAbility))
            dealer.DamageDealtAbilities += credited;
    }

    /// <summary>Returns the damage that gets through.</summary>
    private float AbsorbWithArmor(float damage)
    {
        if (_armor.Hitpoints <= 0)
            return damage;
        // With 30 armour, a hit of 100 loses 30 here and 70 goes on to health.
        var absorbed = MathF.Min(damage, _armor.Hitpoints);
        _armor.Sub(absorbed);
        if (_armor.Hitpoints <= 0)
            ResetArmor("Depleted from damage");
        return damage - absorbed;
    }

    private void TickDrains()
    {
        if (_hitpointsDrainSpeed > 0)
        {
            // The speed is per second, scaled by the fixed step. This drain bypasses armour, and
            // the character counts as its own killer.
            _health.Sub(_hitpointsDrainSpeed * Ticker.Dt.Fixed);
            if (_health.Hitpoints <= 0)
                DieOnServer(this, _teamId, "Died from lifetime/hitpoint drain", true);
        }
        if (_armor.Hitpoints > 0 && CalculateArmorDrainRate() is > 0 and var rate)
        {
            _armor.Sub(rate * Ticker.Dt.Fixed);
            if (_armor.Hitpoints <= 0)
                ResetArmor("Depleted from drain");
        }
    }
}
