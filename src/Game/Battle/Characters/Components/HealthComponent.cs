/*
 * Keeps a character's hit points and armour and carries changes to them from the server to its
 * clients. ReceiveDamage spends armour first and hit points second, hands a death over to
 * DieOnServer, and then informs rule triggers, events and clients. Damage, healing and level
 * changes end in commands, which the Handle methods read back on the client in the order written.
 * The maximum is worked out by CalculateMaxHitpoints, which can swap the health object itself, so
 * code here must not hold on to the old one. PackUpdate and UnpackUpdate replicate the values
 * themselves.
 */
using Network;
using static CharacterGo;
using static CombatMaths;
using PowerTags = Combat.PowerTags;

/// <summary>A character's hit points and armour, and everything that changes them.</summary>
public sealed class HealthComponent(CharacterGo character) : CharacterComponentBase(character)
{
    /// <summary>A hit from further away than this (squared) keeps the character in combat stance even without a target.</summary>
    private const float DistantAttackerDistanceSq = 288000;
    private const float DistantAttackerStanceTime = 3;

    /// <summary>Less critical damage than this counts as fully resisted.</summary>
    private const float MinCriticalDamage = 0.01f;

    /// <summary>
    /// One definition shared by all characters, so it must not be changed at run time. Its timer is
    /// the largest float, so in practice it lasts until SetInvulnerable(false) cancels it.
    /// </summary>
    private static readonly PowerDef s_invulnerability = new()
    {
        SideEffectId = SideEffectId.Protected,
        SideEffectTimer = float.MaxValue,
        RespectArchetype = false,
    };

    private readonly HealthBase _armor = new HealthSinglePrecision();
    /// <summary>
    /// Starts in single precision and is replaced by a double precision object once the maximum
    /// passes the threshold in CalculateMaxHitpoints. It never goes back, even if the maximum falls
    /// again.
    /// </summary>
    private HealthBase _health = new HealthSinglePrecision();
    private float _hitpointsDrainSpeed;
    private float _reflectedDmgPct;

    public float Hitpoints => _health.Hitpoints;
    public float MaxHitpoints => _health.Capacity;
    public float HealthNormalised => _health.HitpointsNormalised;
    public float HealthMissing => _health.Capacity - _health.Hitpoints;
    public float HealthMissingNormalized => _health.Capacity > 0 ? HealthMissing / _health.Capacity : 0;
    public float Armor => _armor.Hitpoints;
    public float TotalHealthAndArmor => _health.Hitpoints + _armor.Hitpoints;
    public float ReflectedDmgPct => _reflectedDmgPct;

    public float ArmorCapacity => _armor.Capacity;

    public void ReceiveDamage(Combat.DamageParcel damageParcel)
    {
        _character.AssertIsServer();
        if (_character.IsDead())
            return;
        var source = damageParcel.SourceCharacter;
        var before = _health.HitpointsNormalised;
        // Has to run before the damage is applied, because it credits no more than the health and
        // armour still present.
        RecordDamage(damageParcel);
        var remaining = AbsorbWithArmor(damageParcel.Damage.TotalDamage);
        if (remaining > 0)
            _health.Sub(remaining);
        if (Exists(source))
            _character.TargetFinder.OnDamageTaken(source);
        var after = _health.HitpointsNormalised;

        // A staged fight can forbid death from lack of hit points; without a staged fight the
        // pattern matches and the character dies. One that is spared goes on to the branch below,
        // so its brain still hears of the hit.
        if (_health.Hitpoints <= 0 && _character.StagedFight is not { CanDieFromNoHitpoints: false })
        {
            _character.DieOnServer(source, damageParcel.SourceTeam, "Received damage", true);
            if (source == _character)
                _character.Blackboard.KilledBySuicide = true;
        }
        else if (_character.CurrentBrain is not null)
        {
            _character.CurrentBrain.OnDamageTaken(damageParcel);
            if (
                Exists(source)
                && source != _character.CurrentTarget
                && MathTools.DistanceSq(_character.Position, source.Position) > DistantAttackerDistanceSq
            )
                _character.AddToCombatStanceBucket(DistantAttackerStanceTime);
        }

        // A flat gain per hit survived, whatever the damage, even if armour took it all.
        if (!_character.IsDead() && _character.IsPlayerControlled)
            _character.AddCharge(_character.Stats.GameRules.HeroChargePerHit);
        // Stored only now, so during the death above the blackboard still holds the hit before
        // this one.
        _character.Blackboard.PreviousDamageParcel = damageParcel;
        _character.UsedRuleTrigger?.OnTakeDamage(damageParcel, _character, before, after, _character.IsDead());
        _character.LevelScene.GameplayEvents.TriggerOnTakeDamage(damageParcel, _character, before, after, _character.IsDead());

        // The tag alone isn't enough: a critical hit resisted down to 0.01 or less shows as normal
        // damage.
        var isCritical = damageParcel.PowerTags.HasFlag(PowerTags.CriticalAttack) && damageParcel.Damage.CriticalDamage > MinCriticalDamage;
        var command = _character.BuildCommand(CmdTakeDamage);
        WriteDamageParcel(damageParcel, command);
        command.WriteUInt((uint)(isCritical ? DamageTextType.CritDamage : DamageTextType.Damage)).Send();
    }

    /// <summary>The command and the event carry the whole amount, also what exceeds the maximum.</summary>
    public void ReceiveHealing(float amount, SyncedObjectId source, PowerTags powerTags, string debugReason)
    {
        _character.AssertIsServer();
        if (_character.IsDead())
            return;
        var healed = amount * _character.CalculateHealingReceivedMultiplier(false);
        var before = _health.HitpointsNormalised;
        _health.Add(healed);
        var after = _health.HitpointsNormalised;

        // The critical tag wins over the passive one when a heal carries both.
        var textType =
            powerTags.HasFlag(PowerTags.CriticalHeal) ? DamageTextType.CritHeal
            : powerTags.HasFlag(PowerTags.Passive) ? DamageTextType.PassiveBonusHealing
            : DamageTextType.Healing;
        _character.BuildCommand(CmdReceiveHealing).WriteFloat(healed).WriteUInt((uint)textType).WriteUInt((uint)powerTags).Send();
        var healer = _character.FindSyncedObjectWithId<CharacterGo>(source);
        _character.LevelScene.GameplayEvents.TriggerOnHealed(Exists(healer) ? healer : null, _character, healed, before, after, powerTags);
    }

    /// <summary>Armour is replaced, never added: a grant smaller than what is left does nothing.</summary>
    public void ReceiveArmor(float armor)
    {
        _character.AssertIsServer();
        if (_character.IsDead() || armor <= _armor.Hitpoints)
            return;
        // Capacity and content both become the new grant: with 30 left of 50, a grant of 40 gives
        // 40 of 40, while a grant of 30 was turned away above.
        _armor.SetNewCapacity(armor);
        _armor.SetToCapacity();
    }

    public void ResetArmor(string debugReason)
    {
        // Capacity goes to zero too, so ArmorCapacity doesn't go on reporting a used-up grant.
        _armor.SetNewCapacity(0);
        _armor.SetToCapacity();
    }

    public void SetHitpointsFraction(float fractionOfMaxHitpoints, string debugReason)
    {
        _character.AssertIsServer();
        _health.SetFraction(fractionOfMaxHitpoints);
    }

    public void SetReflectedDamagePct(float pct) => _reflectedDmgPct = pct;

    /// <summary>An invulnerable character is protected and ignored by targeting.</summary>
    public void SetInvulnerable(bool state)
    {
        if (_character.IsClient)
            return;
        if (state)
        {
            _character.SideEffectComponent.TriggerSideEffect(
                _character.SyncedObjectId,
                1,
                _character.LevelStruct,
                _character.Team,
                s_invulnerability,
                true
            );
            _character.SetTargetingPriority(PriorityChanger.InvulnerableState, CharacterDef.PriorityType.None);
            return;
        }
        _character.SideEffectComponent.CancelSideEffects(SideEffectId.Protected);
        _character.ClearTargetingPriority(PriorityChanger.InvulnerableState);
    }

    /// <summary>Also heals the character fully.</summary>
    public void ChangeCharacterLevel(CharacterLevel characterLevel)
    {
        _character.AssertIsServer();
        _character.LevelStruct = characterLevel;
        ResetHealth();
        var command = _character.BuildCommand(CmdChangeLevel);
        // The level goes into the payload before the health, and HandleChangeLevelCommand reads
        // them in that order.
        CharacterLevel.Serialize(characterLevel, command);
        _health.Serialize(command);
        command.Send();
    }

    /// <summary>
    /// The percentage bonus comes before the absolute one, then the multipliers apply to the sum:
    /// 1000 scaled hit points with 0.2 and 50 give 1250, and a hero multiplier of 2 makes 2500. The
    /// drain follows from that final maximum, so a drain percentage of 0.05 with multiplier 1 takes
    /// 125 per unit of time. Besides filling the two refs, the call may replace the health object,
    /// even when the caller passes variables of its own.
    /// </summary>
    public void CalculateMaxHitpoints(ref float maxHitpoints, ref float hitpointsDrainSpeed)
    {
        var bonus = _character.Stats.AlwaysBonus;
        maxHitpoints =
            CalculateScaledHitpoints(_character.Def, _character.Level, _character.GetCurVariation()) * (1 + bonus.HitpointsPercent)
            + bonus.HitpointsAbs;
        if (_character.IsPlayerControlled)
        {
            maxHitpoints *= _character.Stats.GameRules.HeroMaxHealthMultiplier;
            maxHitpoints *= _character.GameMode.LevelConfig?.ShowcaseTweaks?.HeroHealthMultiplier ?? 1;
        }
        else
            maxHitpoints *= _character.LevelSetup?.statsModifications?.multipliers?.maxHitpointsMultiplier ?? 1;

        var drains = _character.Def.HealthDrainPercent > 0 && _character.Blackboard.HealthDrainMultiplier > 0;
        hitpointsDrainSpeed = drains ? _character.Blackboard.HealthDrainMultiplier * _character.Def.HealthDrainPercent * maxHitpoints : 0;
        if (maxHitpoints > thresholdForDoublePrecisionHealth && _health is not HealthDoublePrecision)
            _health = new HealthDoublePrecision(_health);
    }

    /// <summary>Effective hit points against an even mix of normal and magical damage.</summary>
    public float CalculateSurvivability()
    {
        // A defence D lets 1000 / (3D + 1000) of the damage through. With a defence of 1000 and a
        // magical defence of 0 that is 0.25 and 1, on average 0.625, so a capacity of 1000 counts
        // as 1600. Present wounds and armour points play no part.
        var normal = 1000 / (3 * _character.CalculateDefense(false) + 1000);
        var magical = 1000 / (3 * _character.CalculateMagicalDefense(false, false) + 1000);
        return _health.Capacity / (0.5f * (normal + magical));
    }

    public void SetCurrentHpToMax() => _health.SetToCapacity();

    private void RecordDamage(in Combat.DamageParcel parcel)
    {
        // Overkill earns no credit: 50 damage against 20 hit points and 10 armour counts as 30.
        var credited = MathTools.Clamp(parcel.Damage.TotalDamage, 0, TotalHealthAndArmor);
        _character.Analytics.DamageReceived += credited;
        if (parcel.SourceCharacter?.Analytics is not { } dealer)
            return;
        // The critical and ability totals are overlapping shares of DamageDealt: a critical
        // ability hit adds to all three.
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
        // With 20 armour, a hit of 30 loses 20 here and 10 goes on to the hit points.
        var absorbed = MathF.Min(damage, _armor.Hitpoints);
        _armor.Sub(absorbed);
        if (_armor.Hitpoints <= 0)
            ResetArmor("Depleted from damage");
        return damage - absorbed;
    }

    /// <summary>
    /// Advances both drains by one fixed step. The drain of hit points bypasses armour and names
    /// the character itself as its killer. If the character is dead already, DieOnServer returns
    /// early, so further ticks cause no second death.
    /// </summary>
    public void TickDrains()
    {
        if (_hitpointsDrainSpeed > 0)
        {
            _health.Sub(_hitpointsDrainSpeed * Ticker.Dt.Fixed);
            if (_health.Hitpoints <= 0)
                _character.DieOnServer(_character, _character.Team, "Died from lifetime/hitpoint drain", true);
        }
        if (_armor.Hitpoints > 0 && _character.CalculateArmorDrainRate() is > 0 and var rate)
        {
            _armor.Sub(rate * Ticker.Dt.Fixed);
            if (_armor.Hitpoints <= 0)
                ResetArmor("Depleted from drain");
        }
    }

    /// <summary>
    /// LifeComponent calls this at death, so the hit points are zero also when something other than
    /// damage was the cause.
    /// </summary>
    public void DepleteHealth() => _health.Set(0);

    /// <summary>Keeps the fraction of the hit points that are left.</summary>
    public void RescaleHealth()
    {
        // The calculation may replace the health object.
        var max = RecalculateMaxHitpoints();
        // Unlike in RefreshHealthCapacity, a wound scales along: 300 of 600 becomes 400 of 800.
        _health.SetNewCapacityButKeepHealthFraction(max);
    }

    public void SetHealthCapacity(float capacity) => _health.SetNewCapacity(capacity);

    public void PackUpdate(TypedBinaryWriter w)
    {
        _health.Serialize(w);
        _armor.Serialize(w);
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        _health.Deserialize(r);
        _armor.Deserialize(r);
    }

    public void PackArmor(TypedBinaryWriter w) => _armor.Serialize(w);

    public void UnpackArmor(TypedBinaryReader r) => _armor.Deserialize(r);

    public void HandleChangeLevelCommand(TypedBinaryReader payload)
    {
        _character.LevelStruct = CharacterLevel.Deserialize(payload);
        _health.Deserialize(payload);
        // Comes last, so the health bar is set up when the new level and hit points are in place.
        _character.SetupHealthBar();
    }

    /// <summary>May replace the health object, so read that only afterwards.</summary>
    private float RecalculateMaxHitpoints()
    {
        var max = 0f;
        CalculateMaxHitpoints(ref max, ref _hitpointsDrainSpeed);
        return max;
    }

    public void RefreshHealthCapacity()
    {
        // Must stay a statement of its own. C# evaluates the object of a call before its
        // arguments, so with the calculation nested in the next line the capacity could be set on
        // the health object that was just replaced.
        var max = RecalculateMaxHitpoints();
        _health.SetNewCapacity(max);
    }

    public void ResetHealth()
    {
        RefreshHealthCapacity();
        _health.SetToCapacity();
    }

    /// <summary>
    /// ReadDamageParcel mirrors these fields one for one, so a change of order or type must be made
    /// in both. ReceiveDamage appends the text type after them.
    /// </summary>
    private static void WriteDamageParcel(in Combat.DamageParcel parcel, TypedBinaryWriter writer)
    {
        writer.WriteFloat(parcel.Damage.AttackDamage);
        writer.WriteFloat(parcel.Damage.CriticalDamage);
        writer.WriteFloat(parcel.Damage.DirectDamage);
        writer.WriteUInt((uint)parcel.Damage.DamageType);
        writer.WriteBool(parcel.Damage.CriticalDamageReduced);
        writer.WriteSyncedObjectId(parcel.SourceId);
        writer.WriteUInt((uint)parcel.PowerTags);
        writer.WriteUInt((uint)parcel.SourceTeam);
        writer.WriteVector2(parcel.Direction);
    }

    /// <summary>
    /// Object initialisers run in the order written, so the order of these lines is the order in
    /// which the payload is read.
    /// </summary>
    private static Combat.DamageParcel ReadDamageParcel(TypedBinaryReader reader) =>
        new()
        {
            Damage = new Combat.DamageStruct
            {
                AttackDamage = reader.ReadFloat(),
                CriticalDamage = reader.ReadFloat(),
                DirectDamage = reader.ReadFloat(),
                DamageType = (CombatMaths.AttackType)reader.ReadUInt(),
                CriticalDamageReduced = reader.ReadBool(),
            },
            SourceId = reader.ReadSyncedObjectId(),
            PowerTags = (PowerTags)reader.ReadUInt(),
            SourceTeam = (CombatMaths.TeamId)reader.ReadUInt(),
            Direction = reader.ReadVector2(),
        };

    /// <summary>Only shows the hit; the hit points come with the next update.</summary>
    public void HandleTakeDamageCommand(TypedBinaryReader buffer)
    {
        var parcel = ReadDamageParcel(buffer);
        _character.DisplayDamageText(parcel.Damage.TotalDamage, (DamageTextType)buffer.ReadUInt());
        // Goes by the tag alone, unlike the server's choice of text, so ShowCriticalHit also gets
        // the hits that were resisted.
        var isCritical = parcel.PowerTags.HasFlag(PowerTags.CriticalAttack);
        if (isCritical)
            ShowCriticalHit(parcel.Damage);
        // Many powers are aimed at a place, so only the hit tells whom they strike.
        if (
            _character.FindSyncedObjectWithId<CharacterGo>(parcel.SourceId) is { } attacker
            && (attacker.IsBoss || parcel.PowerTags.HasFlag(PowerTags.SpecialAbility))
        )
            _character.ClientLevelScene?.AttackArrows.Offer(attacker, _character);
        // A dead character still shows the text and the arrow, but skips the impact and the
        // ordinary hit sound.
        if (_character.IsDead())
            return;

        var standsFirm =
            _character.Def.ArcheType == ArcheType.Building
            || _character.Def.CollisionCategory == CollisionCategory.Immovable
            || _character.StagedFight is { IsCommandeered: true };
        // Zero for what stands firm; a critical hit adds half, so an impact strength of 2 becomes
        // 3. The sound below plays either way.
        var strength = standsFirm ? 0 : (isCritical ? 1.5f : 1) * _character.Def.HitImpactStrength;
        if (parcel.Direction.SqrLength > 1.1f)
            Log.Characters.Error($"Invalid direction for CharacterGo.HandleTakeDamageCommand: {parcel.Direction}", _character);
        if (strength > 0)
            _character.Renderer.TriggerHitImpact(parcel.Direction, strength);
        _character.SoundsComponent?.OnCharacterTakeDamage();
    }

    public void HandleReceiveHealingCommand(TypedBinaryReader buffer)
    {
        // The three values are read before any test, in the order ReceiveHealing wrote them. The
        // text depends on the character being friendly, the shock only on the critical tag.
        var amount = buffer.ReadFloat();
        var textType = (DamageTextType)buffer.ReadUInt();
        var tags = (PowerTags)buffer.ReadUInt();
        if (_character.UiOwnershipAttitude == UiOwnerAttitude.Friendly)
            _character.DisplayDamageText(amount, textType);
        if (tags.HasFlag(PowerTags.CriticalHeal))
            _character.ClientLevelScene?.Shock.AddShock(Shock.Magnitude.Moderate);
    }

    /// <summary>
    /// Three outcomes: a full critical hit shakes hard and plays its sound; a reduced one above
    /// 0.01 shakes moderately and may show the resistant text; one at or below that shows at most
    /// the immune text, without a shake.
    /// </summary>
    private void ShowCriticalHit(in Combat.DamageStruct damage)
    {
        if (_character.ClientLevelScene is not { } scene)
            return;
        if (!damage.CriticalDamageReduced)
        {
            scene.Shock.AddShock(Shock.Magnitude.Violent);
            _character.SoundsComponent?.OnCharacterTakeCriticalHit();
            return;
        }
        var showText = !Proto.SaveGame.Load().Options.HideSideEffectImmunityFloatingText;
        if (damage.CriticalDamage > MinCriticalDamage)
        {
            if (showText)
                scene.DisplayCritResistantText(_character.Transform);
            scene.Shock.AddShock(Shock.Magnitude.Moderate);
        }
        else if (showText)
            scene.DisplayCritImmuneText(_character.Transform);
    }
}
