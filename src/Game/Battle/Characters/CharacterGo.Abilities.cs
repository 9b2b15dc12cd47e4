using static CombatMaths;

// The regular attack and the special ability: levels, charge, recovery and attached magic.
public abstract partial class CharacterGo
{
    private const float EnemyChargePerAttack = 0.2f;

    public AbilityDef? RegularAttack
    {
        get => _regularAttack ?? _def.RegularAttack;
        set => _regularAttack = value;
    }
    public AbilityDef? SpecialAbility
    {
        get => _specialAbility ?? _def.SpecialAbility;
        set => _specialAbility = value;
    }
    public float ChargeNormalised => MathF.Min(_chargeNormalised, 1);
    public float AttackRecoveryTime => _attackRecoveryTime;

    /// <summary>The charge as a client shows it, rising smoothly between updates.</summary>
    public float VisualCharge
    {
        get
        {
            if (Clock.Scale <= 0.01f)
            {
                _visualChargeStartAt = 0;
                _visualChargeEndAt = 0;
                _visualChargeStart = _chargeNormalised;
            }
            if (_visualChargeStartAt == _visualChargeEndAt)
                return _chargeNormalised;
            var shown = MathTools.RemapClamped(Clock.Time, _visualChargeStartAt, _visualChargeEndAt, _visualChargeStart, _chargeNormalised);
            return MathF.Min(shown, _chargeNormalised);
        }
    }

    public PowerDef? GetRegularAttackPower() => RegularAttack?.GetPowerDef();

    public PowerDef? GetSpecialAttackPower() => SpecialAbility?.GetPowerDef();

    public bool UsesIdealRange() => _def.GetIdealAttackRange(_curVariation) > 0;

    public bool AbilityIsBlocked(AbilityDef ability, bool isSpecial) =>
        isSpecial && Has(SideEffectId.BlockSpecialAbility)
        || Has(SideEffectId.Trapped) && ability.GetAbilityTags().HasFlag(AbilityDef.AbilityTags.MovesUser);

    public bool IsSpecialAbilityReady() => ChargeNormalised == 1;

    public bool CanTriggerSpecialAbilityNow()
    {
        if (_def.GetTargetableSpecialAbilityType(_curVariation) == CharacterDef.TargetableType.None)
            return false;
        if (SpecialAbility is { } special && AbilityIsBlocked(special, true))
            return false;
        if (Impacts.HasImpacts || RemoteControl.IsRemoteControlled || !IsSpecialAbilityReady() || IsSpecialCountdown)
            return false;
        return !_isPlayerControlled || OwningPlayer is not { } player || player.CanUseSpecial(this);
    }

    /// <summary>Takes effect at the next <see cref="BuildSpecialAbility"/>.</summary>
    public void SetSpecialAbilityLevel(int level)
    {
        Blackboard.SpecialAbilityLevel = level;
        if (level < 1)
            return;
        if (_def.SpecialAbilityUpgrades is not { Length: > 0 } upgrades)
        {
            EngineLog.Write(LogLevel.Warning, $"No special ability levels defined for '{_typeId}'");
            return;
        }
        if (level > upgrades.Length)
            EngineLog.Write(LogLevel.Warning, $"Tried to apply invalid special ability level {level} for '{_typeId}'");

        var upgrade = ForLevel(upgrades, level)!;
        var hasOverrideId = !string.IsNullOrEmpty(upgrade.OverrideId);
        if ((hasOverrideId ? _def.GetAction(upgrade.OverrideId) : upgrade.Override) is { } replacement)
            _specialAbilityBuilder.OverrideAbility(replacement);
        else if (hasOverrideId)
            EngineLog.Write(
                LogLevel.Warning,
                $"Invalid ability override ID '{upgrade.OverrideId}' for special ability level {level} for '{_typeId}'"
            );
        if (upgrade.Mod is not null)
            _specialAbilityBuilder.ApplyMod(upgrade.Mod);
    }

    public void BuildSpecialAbility()
    {
        var ability = _specialAbilityBuilder.Build(out var changed);
        if (!changed)
            return;
        _specialAbility = ability;
        FillSlot(ActSlotId.SpecialAbility, ability, Combat.PowerTags.SpecialAbility);
    }

    public void AddCharge(float charge)
    {
        AssertIsServer();
        if (_def.ChargeCapacity > 0)
            _chargeNormalised = Math.Clamp(_chargeNormalised + charge / _def.ChargeCapacity, 0, 1);
    }

    public void AddChargeFromAttack()
    {
        if (_isPlayerControlled)
            AddCharge(GameRules.HeroChargePerAttack);
        else if (!HasTrait(Proto.CharacterTrait.Psions) && !HasTrait(Proto.CharacterTrait.Scaled))
            AddCharge(EnemyChargePerAttack);
    }

    public void SetChargeNormalised(float newChargeNormalised)
    {
        AssertIsServer();
        if (_def.ChargeCapacity <= 0)
            return;
        _visualChargeStart = 0;
        _chargeNormalised = Math.Clamp(newChargeNormalised, 0, 1);
    }

    public void ExpendCharge()
    {
        _chargeNormalised = 0;
        _visualChargeStart = 0;
    }

    /// <summary>A client whose version is ahead of the server's ignores the replicated charge until the server catches up.</summary>
    public void BumpSpecialAbilityVersion() => _specialAbilityUsageVersion++;

    public bool IsRecovering() => _attackRecoveryTime > 0;

    public float GetAttackRecoveryProgress() => _attackRecoveryStartTime > 0 ? 1 - _attackRecoveryTime / _attackRecoveryStartTime : 0;

    /// <summary>Never shortens a recovery that is running.</summary>
    public void TriggerRecoverFromAttack(float timer)
    {
        _attackRecoveryTime = MathF.Max(MathF.Max(_attackRecoveryTime, timer), 0);
        _attackRecoveryStartTime = _attackRecoveryTime;
    }

    /// <summary>Attackers are not tracked, so target finders do not spread over targets by their number of attackers.</summary>
    public void NotifyOfAttack(CharacterGo attacker, bool notify) { }

    public int GetNumMeleeAttackers() => 0;

    public AttackActParameters GetCurrentTargetAsActParametersForRegularAttack()
    {
        var aim = AimResult.NoneResults;
        if (Exists(CurrentTarget) && RegularAttack is { } ability)
            Targeting.GetAimForSpecificTarget(this, ability, CurrentTarget, ref aim, false);
        return aim.IsValid() ? AttackActParameters.CreateFromAimResult(aim) : AttackActParameters.NoneParameters;
    }

    /// <summary>
    /// The result is not valid when the ability's aim assist finds nothing. An ability without rules of its own is aimed at the current
    /// target, if that is in range.
    /// </summary>
    public AimResult AimWithAssist(AbilityDef ability, bool isSpecialAbility)
    {
        var aim = AimResult.NoneResults;
        // An attack that names no range for its aim reaches as far as the character attacks.
        var reach =
            !isSpecialAbility && ability.AimFilters is null or { AutoAimRange: 0, AimUsage: AimFilterDef.AimUsageModifier.AsAimPosition }
                ? DeriveRawAttackRangeValue(this, ability) * SLACK_RANGES[SlackType.Leaving]
                : 0;
        if (ability.AimAssist is { Length: > 0 })
            Targeting.DoAimAssist(this, ability, reach, ref aim, isSpecialAbility, null, null, false);
        else if (CurrentTarget is { } target && IsWithinRange(this, target, DeriveRawAttackRangeValue(this, ability), SlackType.Leaving))
            Targeting.GetAimForSpecificTarget(this, ability, target, ref aim, isSpecialAbility);
        return aim;
    }

    /// <summary>The aim of powers that the character sets off where it stands.</summary>
    public AimResult AimAtOwnPosition() => AimResult.Create(Position, Forward, CatchArea.None);

    /// <summary>A new character spell ends the previous one if that allows only a single instance.</summary>
    public void BookCharacterSpell(OtherMagicInstanceGo characterSpell)
    {
        var previous = FindSyncedObjectWithId<OtherMagicInstanceGo>(_specialAbilitySlot);
        if (Exists(previous) && previous.SpellDef is { SingleInstance: true })
            previous.Kill(false);
        _specialAbilitySlot = characterSpell.SyncedObjectId;
    }

    public void AttachMagicInstance(MagicInstanceGo magic)
    {
        if (!_attachedMagics.Add(magic))
            Log.Characters.Warning(
                $"Tried to attach magic instance, sid={magic.SyncedObjectId} to character sid={SyncedObjectId}, but it was already attached",
                this
            );
    }

    public void RemoveMagicInstance(MagicInstanceGo magic)
    {
        if (!_attachedMagics.Remove(magic))
            Log.Characters.Warning(
                $"Tried to remove magic instance, sid={magic.SyncedObjectId} from character sid={SyncedObjectId}, but it wasn't attached",
                this
            );
    }

    public void RemoveMagicInstances(bool doKill)
    {
        if (_attachedMagics.Count == 0)
            return;
        // A magic may detach itself when it ends.
        foreach (var magic in _attachedMagics.ToArray())
        {
            if (!Exists(magic))
                continue;
            magic.CancelFollowing();
            if (doKill && IsServer)
                magic.Kill(false);
        }
        _attachedMagics.Clear();
    }

    public void CleanBeforeDestroy() => RemoveMagicInstances(false);

    /// <summary>The entry of a per-level table; levels beyond its end use the last one.</summary>
    private static T? ForLevel<T>(T[]? entries, int level)
        where T : class => entries is { Length: > 0 } ? entries[Math.Clamp(level - 1, 0, entries.Length - 1)] : null;
}
