/*
 * Runs powers through the combat code and checks the damage, the order of the effects and who is
 * hit. One test calls CalculateDamageReceived directly and so sees the separate shares of a blow.
 * The others go through Hit, which resolves a whole power at level 1, and read the outcome from
 * health, armour or gameplay events.
 */
using static CombatMaths;
using CombatModifier = Proto.CombatModifier.Types;
using PowerTags = Combat.PowerTags;

public sealed class DamageChainTests : SkirmishTest
{
    // At level 11 the power's damage is 200.423. Defence leaves a quarter of it, resistance a half, and the two scales triple it.
    [Theory]
    [InlineData("plain", 150.317f, 0, 15)]
    [InlineData("critical", 150.317f, 60.127f, 15)]
    [InlineData("critical by a stat bonus", 150.317f, 0, 15)]
    [InlineData("magical", 300.635f, 0, 15)]
    [InlineData("psychic", 300.635f, 0, 15)]
    [InlineData("protected", 0, 0, 15)]
    [InlineData("on itself", 120.254f, 0, 15)]
    [InlineData("last stand", 75.159f, 30.063f, 7.5f)]
    [InlineData("last stand behind armour", 108.497f, 43.399f, 10.827f)]
    [InlineData("spell", 300.635f, 0, 15)]
    [InlineData("spell on a building", 75.159f, 0, 15)]
    public void AHitPassesThroughTheWholeChain(string situation, float attack, float critical, float direct)
    {
        const string defences = """ "Health": 1000, "Defense": 1000, "MagicalResistance": 333.3333, "CriticalResistance": 0.2 """;
        Define(TestCharacters.Hero, defences);
        Define(TestCharacters.Dummy, defences + """, "ArcheType": "Building" """);
        var mods = Start().Mode.Modifiers;
        // This scale and the next multiply to 3 for attack damage: 200.423 / 4 * 3 = 150.317.
        // Direct damage takes just the 1.5, so 10 becomes 15.
        mods.CombatModifiers.AddSource(CombatModifier.CombatModifierType.GlobalAttackScale, 2, default);
        mods.GlobalAttackScale = 1.5f;
        mods.LastStand = new LastStandDef { Threshold = 0.25f, DamageMultiplier = 0.5f };
        // Both multipliers apply when a spell hits a building: 150.317 * 2 * 0.25 = 75.159. Direct
        // damage is left at 15.
        mods.GameRules = new GameRulesDef { SpellDamageMultiplier = 2, SpellDamageToBuildingsMultiplier = 0.25f };
        // The critical share is half the attack damage, less the target's resistance of 0.2:
        // 150.317 * 0.5 * 0.8 = 60.127. Self damage grows with the level as well but skips
        // defence: 20 * 2.00423 * 3 = 120.254.
        var power = new PowerDef
        {
            BaseDamage = 100,
            BaseSelfDamage = 20,
            CriticalDamage = 0.5f,
            DirectDamage = 10,
        };
        CharacterGo? source = Foe(0, 0, TestCharacters.Melee);
        var target = Battle.Hero;
        var tags = PowerTags.None;
        switch (situation)
        {
            case "critical":
                tags = PowerTags.CriticalAttack;
                break;
            // The StatBonus tag cancels the critical share although CriticalAttack is set too.
            case "critical by a stat bonus":
                tags = PowerTags.CriticalAttack | PowerTags.StatBonus;
                break;
            case "magical":
                power.TypeOfAttack = AttackType.Magical;
                break;
            case "psychic":
                power.TypeOfAttack = AttackType.Psychic;
                break;
            // Protection removes the attack damage but lets the direct damage through.
            case "protected":
                Afflict(null, target, SideEffectId.Protected);
                break;
            case "on itself":
                source = target;
                break;
            case "last stand" or "last stand behind armour":
                tags = PowerTags.CriticalAttack;
                // A health of 0.2 is below the threshold of 0.25, so damage to health is halved.
                // Armour takes its part first, at the full rate: of 150.317 + 60.127 + 15 =
                // 225.444 it absorbs 100, and the other 125.444 shrinks to 62.722. That leaves
                // 162.722 / 225.444 = 0.7218 of every share, such as 15 * 0.7218 = 10.827.
                target.SetHitpointsFraction(0.2f, "Test");
                target.ReceiveArmor(situation == "last stand" ? 0 : 100);
                break;
            case "spell":
                (source, tags) = (null, PowerTags.PlayerSpell);
                break;
            case "spell on a building":
                (source, tags, target) = (null, PowerTags.PlayerSpell, Foe(300, 0));
                break;
        }

        var damage = CalculateDamageReceived(mods, source, 11, target, power, tags);

        Assert.Equal(attack, damage.AttackDamage, 0.01f);
        Assert.Equal(critical, damage.CriticalDamage, 0.01f);
        Assert.Equal(direct, damage.DirectDamage, 0.01f);
    }

    /// <summary>
    /// With 5000 damage the target dies, which drops the healing, the slow and the armour, while
    /// the spell and the summon still follow. The curse comes from the SideEffects list, which
    /// resolves before the damage; the single SideEffectId resolves after it.
    /// </summary>
    [Theory]
    [InlineData(100, "damage 1, curse, damage 100, healing, slow, spell, summon", 30)]
    [InlineData(5000, "damage 1, curse, damage 5000, spell, summon", 0)]
    public void ThePartsOfAPowerResolveInOrderAndOnlySomeOutliveTheTarget(float damage, string expected, float armor)
    {
        // The delay keeps the spell registered after the cast, so it can still be counted when the
        // summoned character appears.
        var spell = DefineSpell(Proto.SpellTypeId.Fireball, """ "Instant": { "Delay": 1 } """);
        Start();
        var (attacker, target) = (Ally(0, 0), Foe(0, 200));
        // A critical rate of 2 makes the blow critical, and the bonus power deals its 1 damage
        // ahead of the blow's own.
        attacker.StatBonusComponent.ApplyStatBonus(
            new StatBonusDef { CriticalRateAbs = 2, OnCriticalHitPower = [new() { DirectDamage = 1 }] },
            StatBonusComponent.StatBonusCondition.Always
        );
        List<string> seen = [];
        var events = Battle.Server.GameplayEvents;
        events.AddOnTakeDamage((parcel, _, _, _, _) => seen.Add($"damage {parcel.Damage.TotalDamage}"));
        events.AddOnHealed((_, _, _, _, _, _) => seen.Add("healing"));
        events.AddOnSideEffectStart((id, _, _) => seen.Add(id == SideEffectId.SummonCurse ? "curse" : "slow"));
        // None of these events reports the spell, so its place is inferred: it is listed before
        // the summon if it is already registered when the character spawns.
        events.AddOnCharacterSpawned(_ => seen.Add(Battle.Server.Registry.AllMagic.Count == 1 ? "spell, summon" : "summon"));

        Hit(
            attacker,
            target,
            new PowerDef
            {
                BaseDamage = damage,
                CanLandCriticalHit = true,
                Healing = 5,
                Armor = 30,
                SpellId = spell.Id,
                Summon = new() { CharacterId = TestCharacters.Melee },
                SideEffectId = SideEffectId.Slowed,
                SideEffectTimer = 5,
                SideEffects = [new() { SideEffectId = SideEffectId.SummonCurse, SideEffectTimer = 5 }],
            }
        );

        Assert.Equal(expected, string.Join(", ", seen));
        // The whole 30 is left although 100 damage was dealt, which shows that armour is granted
        // after the damage.
        Assert.Equal(armor, target.Armor);
    }

    [Fact]
    public void CriticalPowersThatFeedEachOtherEnd()
    {
        Start();
        var (attacker, target) = (Ally(0, 0), Foe(0, 200));
        // The bonus below lists this power twice, so each critical hit sets off two more of the
        // same. Without a limit the chain would never end.
        var power = new PowerDef { BaseDamage = 1, CanLandCriticalHit = true };
        attacker.StatBonusComponent.ApplyStatBonus(
            new StatBonusDef { CriticalRateAbs = 2, OnCriticalHitPower = [power, power] },
            StatBonusComponent.StatBonusCondition.Always
        );

        Hit(attacker, target, power);

        Assert.Contains("keep triggering each other", Assert.Single(ClaimErrors()));
        // At 1 damage per blow, nine blows land before the chain is cut off.
        Assert.Equal(9, target.HealthMissing);
    }

    [Theory]
    [InlineData(PowerTags.Melee, 50)]
    [InlineData(PowerTags.Projectile, 0)]
    public void RevengeReflectsMeleeBlowsOnly(PowerTags tags, float reflected)
    {
        Start();
        var (attacker, target) = (Ally(0, 0), Foe(0, 200));
        Afflict(null, target, SideEffectId.Revenge);
        // The share is set by hand once the effect is running. For a melee blow, 100 * 0.5 = 50
        // goes back to the attacker.
        target.SetReflectedDamagePct(0.5f);

        Hit(attacker, target, new PowerDef { BaseDamage = 100 }, tags);

        Assert.Equal((100, reflected), (target.HealthMissing, attacker.HealthMissing));
    }

    [Fact]
    public void AnAreaPowerHitsTheOpponentsWhoseCentreIsInside()
    {
        Start();
        // The foes at 195 and -205 bracket the medium radius, measured to their centres. The ally
        // is the attacker itself and goes unhurt, though it stands well inside at 100.
        CharacterGo[] all = [Foe(0, 0), Foe(195, 0), Foe(-205, 0), Ally(0, 100)];

        Hit(
            all[3],
            all[0],
            new PowerDef
            {
                DirectDamage = 10,
                IsAoe = true,
                RangeFilter = AreaCategory.Medium,
            }
        );

        Assert.Equal([10, 10, 0, 0], all.Select(character => character.HealthMissing));
    }
}
