/*
 * Turns a spell definition into the table of stats that is shown for it. The entry point applies
 * the mods, hands over to the first attached spell if there is one, and otherwise lets a helper
 * for each kind of magic write into one shared table. That table keeps the first row of each kind,
 * so the order of the calls decides which value stays. A Scope carries the levels and bonuses
 * along, and through it a power that casts another spell leads back to the entry point, whose
 * result is then merged or nested.
 */
using static CombatMaths;
using static LocalizationEntries;
using static LocalizationGlobals;
using static StatsOutputTools.StatsOutputData;

// Spells, by their kinds of magic.
public static partial class StatsOutputTools
{
    /// <param name="hideSingleTargetTargeting">For callers that already show a target row.</param>
    public static StatsOutputData CreateStatsOutput(
        SpellDef spellDef,
        int gameplayLevel,
        int displayLevel,
        IEnumerable<string>? modIds,
        StatBonusDef? statBonuses,
        bool hideSingleTargetTargeting
    )
    {
        // The rest of the method reads this result and not spellDef, so that the rows reflect the
        // mods.
        var spell = modIds is null ? spellDef : ApplyMods(spellDef, modIds);
        var scope = new Scope(gameplayLevel, displayLevel, statBonuses);
        // An attached spell replaces the whole read-out, so none of the carrier's own rows appear.
        // Only the first id counts, together with the first mod id. If that id has no definition,
        // the spell is shown by its own rows below.
        if (spell.PathMagic?.AttachedMagicIds is [var attachedId, ..] && attachedId.GetSpellAssetDef() is { } attached)
            return CreateStatsOutput(
                attached,
                gameplayLevel,
                displayLevel,
                spell.PathMagic.AttachedMagicModIds?.Take(1),
                statBonuses,
                false
            );

        var data = new StatsOutputData(DataType.SpellDef);
        var area = CatchArea.Of(spell, modIds);
        data.AddTargeting(spell, area, gameplayLevel, hideSingleTargetTargeting);
        if (spell.Summon is not null)
            data.AddSummonMagic(spell.Summon, scope);
        if (spell.Instant is not null)
            data.AddInstantMagic(spell.Instant, spell.Id, area, scope);
        // Power gives null for a missing power and AddAll ignores null, so a spell that has no
        // moving magic needs no check here.
        data.AddAll(scope.WithoutBonuses.Power(spell.Moving?.Power));
        if (spell.Arrow?.Power is not null)
            data.AddArrowMagic(spell.Arrow, scope);
        if (spell.ChainMagic?.Power is not null)
            data.AddChainMagic(spell.ChainMagic, scope);
        // The shown damage and healing come from the periodic power; their benefits and the charge
        // and critical rows come from the spell's own power, if it has one.
        if (spell.Periodic?.Power is { } periodicPower)
            data.AddPeriodicMagic(spell.Periodic, periodicPower, spell.GetPowerDef() ?? periodicPower, scope);
        if (spell.PathMagic is not null)
            data.AddPathMagic(spell.PathMagic, scope);
        return data;
    }

    private static SpellDef ApplyMods(SpellDef spell, IEnumerable<string> modIds)
    {
        var builder = new SpellBuilder(spell);
        // Mods are looked up in the unmodified spell and applied in the order of the ids. An id
        // without a mod is skipped.
        foreach (var id in modIds)
            if (spell.GetSpellMod(id) is { } mod)
                builder.ApplyMod(mod);
        return builder.Build();
    }

    private static void AddTargeting(this StatsOutputData data, SpellDef spell, CatchArea area, int level, bool hideSingleTarget)
    {
        // 1 means a single target, 0 that there is no cap to show, and more is the number of
        // targets. The first case wins over any TargetCap. Where each target is hit only once,
        // every trigger can reach new ones: a cap of 3 with 4 triggers gives 12.
        var cap =
            spell.RangeFilter == AreaCategory.SingleTarget || spell.ChainMagic is not null || spell.Instant?.CenterPower is not null ? 1
            : spell.TargetCap is < 1 or int.MaxValue ? 0
            : spell.TargetCap * (spell.Periodic is { OnlyDamageOnce: true } periodic ? periodic.GetTriggerCount(level) : 1);
        // Such a spell gets no area or team row here. For path magic this leaves those rows free
        // for the area of the first path, which AddPathMagic adds later and which would otherwise
        // lose to the rows already present.
        var hitsNothingItself =
            spell.Summon is not null
            || spell.PathMagic is { Power: null or { BaseDamage: <= 0, Healing: <= 0, SideEffectId: SideEffectId.None, SpellId: 0 } };

        // A cap of 0 also takes this branch: the area is shown, but no number of targets. The
        // caller's wish to hide the row affects only single targets.
        if (!hitsNothingItself && cap != 1)
            data.AddAll(CreateStatsOutput(area, TargetTeam.OpponentTeam));
        else if (!hitsNothingItself && !hideSingleTarget)
            data.AddTargetTeam(spell.TeamFilter);
        if (cap > 1)
            data.Add(StatType.Targets, cap, General);
    }

    private static void AddInstantMagic(
        this StatsOutputData data,
        InstantMagicDef magic,
        Proto.SpellTypeId spellId,
        CatchArea area,
        Scope scope
    )
    {
        if (magic.CenterPower is null)
        {
            scope.NestSpell(data, magic.Power);
            data.AddAll(scope.Power(magic.Power));
            return;
        }

        // The centre power fills the main table, which is why AddTargeting counts one target for
        // it. The splash needs a table of its own, as its damage would be dropped beside the
        // centre's.
        data.AddAll(scope.WithoutBonuses.Power(magic.CenterPower));
        if (magic.Power is null)
            return;
        var splash = new StatsOutputData(DataType.SpellDef);
        splash.AddAll(CreateStatsOutput(area, TargetTeam.OpponentTeam));
        splash.AddAll(scope.WithoutBonuses.Power(magic.Power));
        data.AddNested(splash, spellId.GetSpellAsset()?.LocalizedName ?? LocalizationEntries.EMPTY);
    }

    private static void AddArrowMagic(this StatsOutputData data, ArrowMagicDef magic, Scope scope)
    {
        if (magic.numArrowsCharacter > 1)
            data.Add(StatType.Shots, magic.numArrowsCharacter, General);
        data.AddAll(scope.WithoutBonuses.Power(magic.Power, isMultishot: true));
        // Merged, not nested: where the arrow's power and the spell both give a row of the same
        // kind, the arrow's stays.
        data.AddAll(scope.CastSpell(magic.Power));
    }

    private static void AddChainMagic(this StatsOutputData data, ChainMagicDef magic, Scope scope)
    {
        data.AddAll(scope.WithoutBonuses.Power(magic.Power));
        scope.NestSpell(data, magic.Power);
        // A range such as 2-4 is added as text without a number, so SetBenefitsFromDiff can give
        // it no benefit.
        if (magic.MinJumps == magic.MaxJumps)
            data.Add(StatType.Jumps, magic.MinJumps, General);
        else
            data.Add(StatType.Jumps, Text("{0}-{1}", magic.MinJumps, magic.MaxJumps));
        if (scope.Power(magic.JumpPower) is { } jump)
            data.AddNested(jump, STS_CHAIN_JUMP);
    }

    /// <summary>Shows rates per second, unless each target is hit only once or the magic summons.</summary>
    private static void AddPeriodicMagic(
        this StatsOutputData data,
        PeriodicMagicDef magic,
        PowerDef power,
        PowerDef firstPower,
        Scope scope
    )
    {
        var (level, displayLevel, bonuses) = scope;
        var summon = power.Summon is { Count: > 0, CharacterId: not Proto.CharacterTypeId.None } ? power.Summon : null;
        // The test for a positive phase also keeps the divisions below from dividing by zero. With
        // a phase of 0.5, a damage of 10 shows as 20 per second; in the other cases the period is
        // 1 and the damage stays 10.
        var perSecond = !magic.OnlyDamageOnce && summon is null && magic.Phase > 0;
        var period = perSecond ? magic.Phase : 1;
        // These rows go in first and so win over regular rows of the same kind. A side effect
        // found here also keeps the regular one out further down.
        foreach (var trigger in magic.TriggerPowers ?? [])
            data.AddAll(DifferingTriggerPower(trigger, power, scope));

        var damage = data.AddPositive(
            perSecond ? StatType.Dps : StatType.Damage,
            CalculateScaledDamageWithStatBonus(power, bonuses, level) / period,
            Tenths
        );
        damage?.SetBenefitValue(GetUpgradeBenefit(firstPower, bonuses, level, CalculateScaledDamageWithStatBonus) / period);
        data.AddPositive(
                perSecond ? StatType.Hps : StatType.Healing,
                CalculateScaledHealingWithStatBonus(power, bonuses, level) / period,
                Tenths
            )
            ?.SetBenefitValue(GetUpgradeBenefit(firstPower, bonuses, level, CalculateScaledHealingWithStatBonus) / period);
        data.AddChargePerPeriod(firstPower, level, period);
        data.AddCriticalStats(firstPower, level);

        // With a phase of 0.5, 8 triggers last 4 seconds; if the next level has 10, the benefit is
        // 1 second. Equal counts give 0, which SetBenefitValue turns into no benefit.
        var triggers = perSecond ? magic.GetTriggerCount(level) : 1;
        var upgradedTriggers = perSecond ? magic.GetTriggerCount(level + 1) : 1;
        if (perSecond)
            data.AddSeconds(StatType.Duration, period * triggers).SetBenefitValue(period * (upgradedTriggers - triggers));
        if (damage is not null)
            data.Add(StatType.DamageType, GetLocalizedKey(power.TypeOfAttack));
        if (!data.HasValue(StatType.SideEffect))
            data.AddAll(scope.SideEffects(power, triggers, upgradedTriggers, period));
        if (summon is not null)
            data.AddAll(CreateStatsOutput(summon, level, displayLevel, magic.Triggers, bonuses));
    }

    /// <summary>The rows of a single tick's power, less those that the regular ticks show anyway.</summary>
    private static StatsOutputData DifferingTriggerPower(PowerDef trigger, PowerDef regular, Scope scope)
    {
        // If the regular power summons nothing, the comparison of the ids is already false, so its
        // count is not read from null.
        var summonsTheSame =
            trigger.Summon is { } summon && summon.CharacterId == regular.Summon?.CharacterId && summon.Count == regular.Summon.Count;
        var data = scope.Power(trigger, showSummon: !summonsTheSame)!;
        // The base values are compared, before any scaling by level or bonuses.
        if (trigger.BaseDamage == regular.BaseDamage)
            data.RemoveIfAble(StatType.Damage);
        if (trigger.Healing == regular.Healing)
            data.RemoveIfAble(StatType.Healing);
        if (trigger.SideEffectId == regular.SideEffectId && trigger.SideEffectTimer == regular.SideEffectTimer)
            data.RemoveIfAble(StatType.SideEffect, StatType.SideEffectMinTime, StatType.SideEffectProtectionPiercing);
        scope.NestSpell(data, trigger);
        return data;
    }

    private static void AddPathMagic(this StatsOutputData data, PathMagicDef magic, Scope scope)
    {
        data.AddAll(scope.WithoutBonuses.Power(magic.Power));
        scope.NestSpell(data, magic.Power);
        // Attached ids get this far only if the first of them had no definition.
        if (magic.AttachedMagicIds?.Length > 0 || magic.Paths is null)
            return;

        // The first path with a power stands for all of them; the others show only in the number
        // of shots.
        if (magic.Paths.FirstOrDefault(path => path.Power is not null) is { } first)
        {
            data.AddAll(CreateStatsOutput(first.PowerCatchArea?.Convert() ?? CatchArea.None, TargetTeam.OpponentTeam));
            // A spell cast by the path's power takes the place of that power's own rows. Its
            // single-target row is hidden because the path's area has just been added.
            if (!scope.NestSpell(data, first.Power, hideSingleTarget: true))
                data.AddAll(scope.WithoutBonuses.Power(first.Power, showType: false));
        }
        if (magic.Paths.Length > 1)
            data.Add(StatType.Shots, magic.Paths.Length, General);
    }
}
