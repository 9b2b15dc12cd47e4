using CharacterAssets;
using Proto;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;
using Passive = Proto.Player.Inventory.Types.Passive;

// The power of a single hero or spell. The order of the single-precision operations is part of the score.
public sealed partial class MetaGameTools
{
    private const float AttackWeight = 22;
    private const float RangedAttackFactor = 1.25f;
    private const float SurvivabilityWeight = 1.1f;
    private const float SpecialAbilityWeight = 11;
    private const float PassiveWeight = 11;
    private const float SpellWeight = 5.5f;

    public static float CalcHeroPower(
        CharacterDef def,
        int level,
        int specialAbilityLevel,
        ElementalType elementalType,
        IReadOnlyList<GearPieceData>? equippedGear,
        IReadOnlyList<Passive>? passives,
        float elementalEffectPct,
        StatBonusDef? miscStatBonuses
    )
    {
        var bonus = GetGearStatBonuses(equippedGear, elementalType);
        if (passives is not null)
            bonus.AddBonuses(GetOnCreationPassiveStatBonuses(passives));
        if (miscStatBonuses is not null)
            bonus.AddBonuses(miscStatBonuses);

        var special =
            def.BaseSpecialPower
            * Growth(level + bonus.SummonLevelAddAbs + specialAbilityLevel)
            * (1 + bonus.HealingPercent)
            * SpecialAbilityWeight;
        var passivePower = 0f;
        foreach (var passive in passives ?? [])
            passivePower += CalcHeroPassivePower(def, level, passive);
        return (Offence(def, level, bonus) + Survivability(def, level, bonus) + special + passivePower * PassiveWeight)
            * elementalEffectPct;
    }

    /// <summary>Sums the bonuses of gear and of its sets. Neutral gear suits nobody here, not even a neutral hero.</summary>
    public static StatBonusDef GetGearStatBonuses(IReadOnlyList<GearPieceData>? equippedGear, ElementalType heroElementalType)
    {
        var total = new StatBonusDef();
        total.AddGear(equippedGear ?? [], heroElementalType == ElementalType.Neutral ? null : heroElementalType);
        total.AddGearSets(equippedGear ?? []);
        return total;
    }

    public static StatBonusDef GetOnCreationPassiveStatBonuses(IReadOnlyList<Passive> passives)
    {
        var total = new StatBonusDef();
        foreach (var passive in passives)
            if (
                World.GetPassiveDef(passive.Id) is { } def
                && GrantsStatsOnCreation(def)
                && def.StatBonuses?.ElementAtOrDefault(passive.Level - 1) is { } bonus
            )
                total.AddBonuses(bonus);
        return total;
    }

    /// <summary>A passive that grants stats scores 0 here, because those stats already count.</summary>
    public static float CalcHeroPassivePower(CharacterDef characterDef, int rarityCorrectedHeroLevel, Passive passive)
    {
        if (
            World.GetPassiveDef(passive.Id) is not { } def
            || World.GetHeroDef(NewCharacterAssets.CharacterTypeIdConverter(characterDef.CharTypeId)) is not { } hero
        )
            return 0;
        if (GrantsStatsOnCreation(def) || def is { Trigger: PassiveDef.TriggerType.SquadCreation, StatBonuses: not null })
            return 0;

        var rarityFactor = hero.Rarity switch
        {
            Rarity.Common => 1.21394f,
            Rarity.Rare => 1.82f,
            Rarity.Epic => 2.73f,
            _ => 0,
        };
        var slotFactor = hero.Passives.IndexOf(def.Id) switch
        {
            0 or 1 => 1,
            2 => 1.4f,
            3 => 2,
            _ => 0,
        };
        var levelFactor = passive.Level switch
        {
            1 => 1,
            2 => 2,
            3 => 3.5f,
            _ => 0,
        };
        return rarityFactor * slotFactor * levelFactor * def.PowerScoreMultiplier * Growth(rarityCorrectedHeroLevel);
    }

    public static float CalcSpellPower(SpellDef def, int level, int aspectLevel) =>
        level < 1 ? 0 : def.BaseSpellPower * Growth(level + aspectLevel) * SpellWeight;

    public int GetElementalLevelBoost(ElementalType heroType, ElementalEnhancement? enhancement) =>
        enhancement is null ? 0
        : enhancement.SuperiorPresence.Contains(heroType) ? CombatMaths.ElementalEnhancementSuperior
        : enhancement.StrongPresence.Contains(heroType) ? CombatMaths.ElementalEnhancementStrong
        : 0;

    /// <summary>Returns the level at which a hero would fight, with rarity, element and unlock boost; 0 if the player does not own it.</summary>
    public int GetAdjustedHeroLevelFromInventory(CharacterTypeId id, ElementalEnhancement? enhancement)
    {
        if (Inventory.FindHero(id) is not { } hero || Config.FindHero(id) is not { } def)
            return 0;
        return new CharacterLevel
        {
            BaseLevel = Math.Max(1, hero.Level),
            AddFromRarity = GetRarityCorrectedHeroLevel(def.Rarity, hero.Level) - hero.Level,
            AddFromElementalEnhancement = GetElementalLevelBoost(def.ElementalType, enhancement),
            AddFromUnlockHeroBoost = Inventory.GetUnlockHeroBoost(id)?.LevelsBoosted ?? 0,
        }.GameplayLevel;
    }

    private static float Growth(int level) => CombatMaths.CalculateScaledStat(1f, false, level);

    private static bool GrantsStatsOnCreation(PassiveDef def) =>
        def is { Trigger: PassiveDef.TriggerType.Creation, Effect: PassiveDef.EffectType.GainStats };

    private static float Offence(CharacterDef def, int level, StatBonusDef bonus)
    {
        if (RegularAttackOf(def) is not { RecoveryTime: > 0 } attack || attack.GetPowerDef() is not { } power)
            return 0;
        var damage = Growth(level) * power.BaseDamage * (1 + bonus.DamagePercent) + bonus.DamageAbs;
        var critRate = CombatMaths.CalculateCritChance(power, level, bonus);
        var critHit = bonus.CriticalDamageAbs + damage * (power.CriticalDamage + 1 + bonus.CriticalDamagePercent);
        var perSecond = (damage * (1 - critRate) + critRate * critHit) / attack.RecoveryTime;
        return perSecond * (attack.RangedCombat is null ? 1 : RangedAttackFactor) * AttackWeight;
    }

    private static AbilityDef? RegularAttackOf(CharacterDef def)
    {
        if (def.RegularAttack is not null)
            return def.RegularAttack;
        var attackId = def.CharacterVariations.FirstOrDefault(variation => variation.IsDefault())?.RegularAttackId;
        return def.Actions?.FirstOrDefault(action => action.Id == attackId);
    }

    private static float Survivability(CharacterDef def, int level, StatBonusDef bonus)
    {
        var growth = Growth(level);
        var hitPoints = (int)(growth * def.Health) * (1 + bonus.HitpointsPercent) + bonus.HitpointsAbs;
        var defence = growth * def.Defense * (1 + bonus.DefensePercent) + bonus.DefenseAbs;
        var resistance = growth * def.MagicalResistance * (1 + bonus.MagicalResistancePercent) + bonus.MagicalResistanceAbs;
        var taken = (ShareTaken(defence) + ShareTaken(resistance)) * 0.5f;
        return (1 + (def.CriticalResistance + bonus.CriticalResistancePercent) * 0.5f) * (hitPoints / taken) * SurvivabilityWeight;
    }

    private static float ShareTaken(float protection) => 1000 / (3 * protection + 1000);
}
