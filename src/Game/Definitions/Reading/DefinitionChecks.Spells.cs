/*
 * Checks spells, their magic and passives for settings that cannot work in battle, and reports
 * each through Fault with the path of the value. CheckSpell judges a spell as a whole and passes
 * players' cards on to CheckCard, which is stricter because no character casts them. CheckMagic
 * picks its tests by the kind of magic, and CheckPassive covers triggers, squads and abilities
 * that fire by themselves. Owner and IsPlayersCard are only read here, so they must be set before
 * these checks run; tests that need an Owner are skipped without one.
 */
using static AimAssistDef.TargetSelectionType;
using static CombatMaths;

internal sealed partial class DefinitionChecks
{
    private void CheckSpell(string path, SpellDef spell)
    {
        // The area test below needs a first kind of magic, so a spell without one is reported and
        // left at that.
        if (spell.GetAllSpecializations().FirstOrDefault() is not { } first)
        {
            Fault(path, "has no kind of magic");
            return;
        }
        // The spell's own AreaShape steps in only where the first magic has no area. A magic with
        // a line of its own passes whatever AreaShape says.
        if (first.GetCatchArea().IsNone() && spell.AreaShape is not (AreaShape.Circle or AreaShape.Cone))
            Fault(path + ".AreaShape", $"is {spell.AreaShape}: a spell whose first magic has no area needs a circle or a cone");
        if (IsPlayersCard)
            CheckCard(path, spell);
        // A negative CharacterProjectileIndex means that the spell's own projectile is used. With
        // -1 there and a SpellProjectileIndex of 0, the spell needs at least one projectile.
        if (spell.ChainMagic is { JumpType: ChainMagicDef.JumpingType.Projectile, CharacterProjectileIndex: < 0 } chain)
            MustHaveEntry(path + ".ChainMagic.SpellProjectileIndex", chain.SpellProjectileIndex, spell.Projectiles);
    }

    private void CheckCard(string path, SpellDef spell)
    {
        if (spell.Arrow is not null)
            Fault(path + ".Arrow", "needs a character that casts it, not a player");
        if (spell.PathMagic is not null)
            Fault(path + ".PathMagic", "needs a character that casts it, not a player");
        // Bots aim cards at clusters, and every step of theirs would fail.
        else if (IsCone(spell))
            Fault(path, "covers a cone, which cannot be aimed as a card: give it a circle or a line");
        // No aim assist at all is allowed; only entries that are present are judged.
        foreach (var (i, aim) in (spell.AimAssist ?? []).Index())
        {
            if (aim.Selection is not (BestSingleTarget or MaximizeTargetCount))
                Fault($"{path}.AimAssist[{i}].Selection", $"is {aim.Selection}, by which no card can be aimed");
        }
    }

    /// <summary>
    /// The magic's area decides if there is one, and AreaShape only if there is none. A spell with
    /// AreaShape Cone whose magic covers a line is therefore no cone.
    /// </summary>
    private static bool IsCone(SpellDef spell) =>
        spell.GetCatchArea() is var area && area.IsNone() ? spell.AreaShape == AreaShape.Cone : area.AreaShape == CatchArea.Shape.Cone;

    /// <summary>
    /// Kinds of magic without a case here pass unchecked.
    /// </summary>
    private void CheckMagic(string path, ISpellDefSpecialisation magic)
    {
        switch (magic)
        {
            case MovingMagicDef moving:
                if (moving.GetCatchArea().AreaShape is not (CatchArea.Shape.Line or CatchArea.Shape.Cone))
                    Fault(path + ".CatchArea", "must be a line or a cone");
                MustBePositive(path, nameof(moving.Speed), moving.Speed);
                break;
            case PathMagicDef paths:
                CheckPaths(path, paths);
                break;
        }
    }

    private void CheckPaths(string path, PathMagicDef magic)
    {
        // Null counts as empty, so both are reported as missing and the loop below has nothing to
        // do.
        var paths = magic.Paths ?? [];
        if (paths.Length == 0)
            Fault(path + ".Paths", "are missing");
        // The ids match the paths by position. For three paths, two ids are too few and three will
        // do, with 0 for a path that carries nothing; leaving the list out altogether is also
        // allowed.
        if (magic.AttachedMagicIds is { Length: > 0 } attached && attached.Length < paths.Length)
            Fault(path + ".AttachedMagicIds", $"must hold one for each of the {paths.Length} paths; 0 stands for none");
        foreach (var (i, single) in paths.Index())
        {
            // Without speed the flight never arrives.
            foreach (var (j, point) in single.PathPoints.Index())
                MustBePositive($"{path}.Paths[{i}].PathPoints[{j}]", nameof(point.Speed), point.Speed);
        }
    }

    /// <summary>
    /// The healing test hits a passive that heals its owner whenever its owner is healed, unless
    /// Passive is among the forbidden tags. A missing list of tags counts as not holding it.
    /// </summary>
    private void CheckPassive(string path, PassiveDef passive)
    {
        CheckSquadCondition(path, passive);
        // Its own healing would set it off again.
        if (
            passive is { Trigger: PassiveDef.TriggerType.HealedByAtLeast, EffectAppliesTo: PassiveDef.AppliesTo.Owner }
            && passive.PowerDefs?.Any(static power => power.Healing > 0 || power.DirectHealing > 0) == true
            && passive.TriggerPowerTagsForbidden?.Contains(Combat.PowerTags.Passive) != true
        )
            Fault(path + ".TriggerPowerTagsForbidden", "must hold Passive, or the healing triggers itself");

        // Only shots can be fired without the act that goes with them.
        switch (passive.Effect)
        {
            case PassiveDef.EffectType.FreePassiveAbility:
                if (passive.PassiveAbilities is not { Length: > 0 })
                    Fault(path + ".PassiveAbilities", "are missing");
                // A missing list was reported just above and is walked as empty.
                foreach (var (i, ability) in (passive.PassiveAbilities ?? []).Index())
                    MustBeRanged($"{path}.PassiveAbilities[{i}]", ability);
                break;
            // The attack to test is the Owner's, so without an Owner there is nothing to look at.
            // The same goes for FreeSpecial.
            case PassiveDef.EffectType.FreeRegular when Owner is not null:
                MustBeRanged(path + ".Effect", Owner.RegularAttack);
                break;
            case PassiveDef.EffectType.FreeSpecial when Owner is not null:
                MustBeRanged(path + ".Effect", Owner.SpecialAbility);
                break;
        }
    }

    /// <summary>Squads are looked at once, when they are created, and only for stat bonuses.</summary>
    private void CheckSquadCondition(string path, PassiveDef passive)
    {
        // True when the passive works at the creation of a squad, which turns the rules round:
        // other triggers may only use Always or Leader, while this one is free in EnableWhen but
        // bound in effect and receiver.
        var forms = passive.Trigger == PassiveDef.TriggerType.SquadCreation;
        if (passive.EnableWhen is not (PassiveDef.EnableType.Always or PassiveDef.EnableType.Leader) && !forms)
            Fault(path + ".EnableWhen", $"is {passive.EnableWhen}, which only counts with the trigger SquadCreation");
        // Passives with other triggers may have any effect and receiver as far as squads are
        // concerned.
        if (!forms)
            return;
        if (passive.Effect is not (PassiveDef.EffectType.GainStats or PassiveDef.EffectType.GainSpecialAbilityStats))
            Fault(path + ".Effect", $"is {passive.Effect}, but the creation of a squad only gives stats");
        // Stats can go only to the owner or the squad, as no blow or cast has taken place that
        // would supply anyone else.
        if (passive.EffectAppliesTo is not (PassiveDef.AppliesTo.Owner or PassiveDef.AppliesTo.Squad))
            Fault(path + ".EffectAppliesTo", $"is {passive.EffectAppliesTo}, but the creation of a squad has no source or target");
    }

    /// <summary>
    /// Only the first specialisation counts: an ability that has a ranged one in second place is
    /// reported. So is a null ability, such as the special of an Owner who has none.
    /// </summary>
    private void MustBeRanged(string path, AbilityDef? ability)
    {
        if (ability?.GetAllSpecializations().FirstOrDefault() is not RangedAbilityDef)
            Fault(path, "fires an ability by itself, which only works with ranged ones");
    }
}
