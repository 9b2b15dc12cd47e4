/*
 * Chooses where, and in which direction, a character uses its special ability.
 * FindAbilityTargetPos branches on the ability's power, charge and shape and passes the search to
 * a Calc method or to PlaceCircle, which relies on the circle searches of this class. Answers come
 * back through ref parameters and a TargetEvalResult, while the return value tells whether the aim
 * succeeded. The line, cone and path searches start with FindAnchor, for which the character's
 * current target counts even when it is out of range. The helpers at the end look up the spell,
 * the aim filter and the teams.
 */
using CharacterAssets;
using GameplayQuery;
using static TargetingMathTools.TargetEvalResult.StateType;
using AreaShape = CombatMaths.AreaShape;
using TeamId = CombatMaths.TeamId;

// Aims a special ability by the shape of its power or of the spell that the power casts.
public static partial class TargetingMathTools
{
    /// <summary>
    /// targetPos is not reset at the start, so after a false return it may still hold the caller's
    /// value. targetDir is set in any case, to the character's forward unless a search replaces it.
    /// </summary>
    public static bool FindAbilityTargetPos(
        ref Vec2 targetPos,
        ref Vec2 targetDir,
        CharacterGo character,
        ref TargetEvalResult evalData,
        Query validTargets
    )
    {
        targetDir = character.Forward;
        evalData = new TargetEvalResult();
        if (character.SpecialAbility is not { } ability)
            return false;
        // Without a power there is no shape to aim, so any valid target will do. targetDir keeps
        // the character's forward; the direction to the target is found only in evalData.
        if (ability.GetPowerDef() is null)
        {
            if (FindAnyTargetForSpecialAbility(character) is not { } target)
                return false;
            targetPos = target.Position;
            evalData = Result(Succeeded, target, targetPos, DirectionTo(character, targetPos), 1);
            return true;
        }

        var range = CombatMaths.GetAttackRangeFromCenter(character, ability);
        var teams = GetSpecialAbilityTargetTeam(character);
        // Tested before the shapes, so a charge that is aimed by direction never reaches
        // PlaceCircle. Other charges go by their shape.
        if (
            ability.Charge is not null
            && character.Def.GetTargetableSpecialAbilityType(character.GetCurVariation()) == CharacterDef.TargetableType.Direction
        )
        {
            if (!CalcBestTargetDir(character, ref targetDir, range, teams, false, ref evalData))
                return false;
            // The aim point lies at full range along the direction, not at the target: from (0, 0)
            // along (1, 0) with a range of 5 it is (5, 0).
            targetPos = evalData.TargetPos = character.Position + evalData.TargetDir * range;
            return true;
        }

        var spell = SpellOf(ability);
        // The circle takes this as a diameter, the path and the cone take it as a length: 8 gives
        // a circle with a radius of 4 but a cone 8 long. It stays 0 if the power casts no spell.
        var spellSize = spell is null ? 0 : CombatMaths.AREAS[spell.RangeFilter];
        switch (spell?.AreaShape ?? ability.AreaShape)
        {
            case AreaShape.Circle:
                return PlaceCircle(ref targetPos, ref targetDir, character, ability, spellSize * 0.5f, ref evalData, validTargets);
            case AreaShape.Path when spell is not null:
                if (!CalcBestPathTarget(character, ref targetPos, spellSize, teams, ref evalData))
                    return false;
                // CalcBestPathTarget reports the character's forward as the direction. The offset
                // to the target replaces it here; it is not normalized, so its length is the
                // distance.
                targetDir = evalData.TargetDir = targetPos - character.Position;
                return true;
            case AreaShape.Cone:
            // The condition belongs to this label only. A cone is aimed with or without a spell,
            // while a rect or line without one ends in the exception below. With a spell, both are
            // aimed by the cone search as well.
            case AreaShape.Rect or AreaShape.Line when spell is not null:
                var aimsAtBuildings = AimFilterOf(ability).CanAimAtBuildings;
                if (
                    !CalcBestConeTargetDir(
                        character,
                        ref targetDir,
                        spell is null ? range : spellSize,
                        GetSpecialAbilityAngle(character),
                        teams,
                        aimsAtBuildings,
                        ref evalData
                    )
                )
                    return false;
                // The cone opens from the character, so the position is its own and only the
                // direction is aimed.
                targetPos = character.Position;
                return true;
            default:
                throw new NotImplementedException($"The special ability of {character.TypeId} has a shape that cannot be aimed");
        }
    }

    /// <summary>
    /// A spell's team filter goes before that of the ability's aim filter. The hero must have a
    /// special ability, which is not checked here.
    /// </summary>
    public static TeamId GetSpecialAbilityTargetTeam(CharacterGo hero) =>
        TeamsFor(hero, SpellOf(hero.SpecialAbility!)?.TeamFilter ?? AimFilterOf(hero.SpecialAbility!).TeamFilter);

    /// <summary>
    /// Gives the full opening angle, which the cone search halves for each side. As with the teams,
    /// the spell's value goes before the ability's, and a special ability is required.
    /// </summary>
    public static float GetSpecialAbilityAngle(CharacterGo hero) =>
        CombatMaths.SPREAD[SpellOf(hero.SpecialAbility!)?.AreaSpread ?? hero.SpecialAbility!.AreaSpread];

    public static CharacterGo? FindAnyTargetForSpecialAbility(CharacterGo go)
    {
        var ability = go.SpecialAbility!;
        var teams = TeamsFor(go, AimFilterOf(ability).TeamFilter);
        // The current target is kept without a range check if its team equals the wanted mask.
        if (go.CurrentTarget is { } current && current.Team == teams)
            return current;
        var radius = CombatMaths.GetAttackRangeFromCenter(go, ability);
        // If the character may aim at itself, the closest match is taken and can be the character.
        // Otherwise it is excluded, and the first match of the query is taken, which need not be
        // the closest.
        return AimFilterOf(ability).CanAimAtSelf
            ? GetClosestCharacterInArea(AllCharacters(go), go.Position, radius, teams, false, true, SizeComponent.HitTest.Shape)
            : CombatMaths.GetAllCharactersInArea(go.LevelScene, go.Position, radius, teams, true).IsNot(go).First();
    }

    /// <summary>Finds the straight line from the character that runs through the most targets.</summary>
    public static bool CalcBestTargetDir(
        CharacterGo character,
        ref Vec2 targetDir,
        float range,
        TeamId includeTeamMask,
        bool includeElevated,
        ref TargetEvalResult evalResult
    )
    {
        // The anchor only tells whether there is anything to aim at; its position is not used.
        // Without one the caller gets the team's direction and false.
        if (FindAnchor(character, AllCharacters(character), range, includeTeamMask, includeElevated) is null)
            return FallBackToTeamDirection(character, ref targetDir, ref evalResult);

        evalResult = new TargetEvalResult();
        var candidates = CombatMaths
            .GetAllCharactersInArea(character.LevelScene, character.Position, range, includeTeamMask, includeElevated)
            .Resolve();
        foreach (var candidate in candidates)
        {
            var direction = DirectionTo(character, candidate.Position);
            // The 1 is the candidate itself, which the count leaves out. Each candidate is tested
            // against the others, so the cost grows with the square of the number in range.
            var hits = 1 + candidates.Count(other => other != candidate && other.BodyShape.IntersectsLine(character.Position, direction));
            // Only strictly more hits replace the best, so the earlier candidate wins a tie: with
            // 2, 3 and 3 hits the second one stays.
            if (hits <= evalResult.TargetsHit)
                continue;
            targetDir = direction;
            evalResult = Result(Succeeded, candidate, candidate.Position, direction, hits);
        }
        return evalResult.State == Succeeded;
    }

    /// <summary>Finds the cone that holds the most targets. Buildings count as hits even where they are not aimed at.</summary>
    public static bool CalcBestConeTargetDir(
        CharacterGo character,
        ref Vec2 targetDir,
        float range,
        float angle,
        TeamId includeTeamMask,
        bool autoTargetBuildings,
        ref TargetEvalResult evalResult
    )
    {
        if (FindAnchor(character, AllCharacters(character), range, includeTeamMask, true) is null)
            return FallBackToTeamDirection(character, ref targetDir, ref evalResult);

        var candidates = new List<CharacterGo>();
        GetAllCharactersInArea(
            character.LevelScene,
            character.Position,
            range,
            includeTeamMask,
            candidates,
            true,
            SizeComponent.HitTest.Shape
        );
        // Possible in spite of an anchor, because the current target may be out of range.
        // targetDir is left alone here, and the result reports the character's forward.
        if (candidates.Count == 0)
        {
            evalResult = Result(Fallback, null, character.Position, character.Forward, 0);
            return false;
        }

        // Prepares the answer for the case that the candidates are all buildings that may not be
        // aimed at. Its 0 hits also let the first eligible candidate win, since that one has at
        // least 1. The returned false is ignored on purpose, as the search goes on.
        FallBackToTeamDirection(character, ref targetDir, ref evalResult);
        foreach (var candidate in candidates)
        {
            if (IsBuilding(candidate) && !autoTargetBuildings)
                continue;
            var direction = DirectionTo(character, candidate.Position);
            // The angle is the whole opening, so a cone of 60 degrees reaches 30 to each side of
            // the direction. Others are tested by their position and not by their body shape, and
            // the buildings skipped as aims are counted here.
            var hits =
                1
                + candidates.Count(other => other != candidate && Vec2.Angle(other.Position - character.Position, direction) <= angle / 2);
            if (hits <= evalResult.TargetsHit)
                continue;
            targetDir = direction;
            evalResult = Result(Succeeded, null, candidate.Position, direction, hits);
        }
        return evalResult.State == Succeeded;
    }

    /// <summary>
    /// Takes the anchor as it is and compares no candidates. The range limits only the search for
    /// the closest character, not the current target. On failure targetPos keeps its value.
    /// </summary>
    public static bool CalcBestPathTarget(
        CharacterGo character,
        ref Vec2 targetPos,
        float range,
        TeamId includeTeamMask,
        ref TargetEvalResult evalResult
    )
    {
        if (FindAnchor(character, AllCharacters(character), range, includeTeamMask, true) is not { } target)
        {
            evalResult = Result(Failed, null, character.Position, character.Forward, 0);
            return false;
        }
        targetPos = target.Position;
        evalResult = Result(Succeeded, target, targetPos, character.Forward, 1);
        return true;
    }

    /// <summary>
    /// Finds the centre with the healing or the damage search, then derives a direction from it or,
    /// for a charge without a spell, the point where the charge stops. Without a spell the radius
    /// is 0.
    /// </summary>
    private static bool PlaceCircle(
        ref Vec2 targetPos,
        ref Vec2 targetDir,
        CharacterGo character,
        AbilityDef ability,
        float radius,
        ref TargetEvalResult evalData,
        Query validTargets
    )
    {
        var range = CombatMaths.GetAttackRangeFromCenter(character, ability);
        var teams = GetSpecialAbilityTargetTeam(character);
        var spell = SpellOf(ability);
        // Healing needs a spell whose teams are exactly the character's own; the rest goes to the
        // damage search. A spell with an Instant part leaves out allies at full health, other
        // healing spells still consider them. For damage, PowerTime is the delay before the shot
        // leaves.
        var placed =
            spell is not null && teams == character.Team
                ? CalcBestAoeHealingTargetPos(
                    character,
                    ref targetPos,
                    range,
                    radius,
                    teams,
                    AimFilterOf(ability).CanAimAtSelf,
                    spell.Instant is not null,
                    ref evalData,
                    validTargets
                )
                : CalcBestAoeDamageTargetPos(
                    character,
                    ref targetPos,
                    range,
                    radius,
                    ProjectileSpeedOf(character, ability),
                    ability.PowerTime,
                    teams,
                    false,
                    ref evalData,
                    validTargets
                );
        if (!placed)
            return false;

        if (spell is not null || ability.Charge is null)
        {
            // A centre on the character itself gives no direction, so targetDir keeps the value it
            // came with.
            if (Vec2.Distance(character.Position, targetPos) > 0)
                targetDir = DirectionTo(character, targetPos);
            return true;
        }

        // A charge ends in front of its target.
        var center = targetPos;
        // The target is tried first and the centre second. The centre was copied because the first
        // call receives targetPos by reference and may change it. A damage circle placed for
        // several targets names no TargetGo, so then only the centre is tried.
        var stopsAtTarget = evalData.TargetGo is { } target && GetPositionInFrontOfTarget(character, target, true, ref targetPos);
        if (!stopsAtTarget && !GetPositionInFrontOfTarget(character, center, true, ref targetPos))
            return false;
        // The search stored the circle's centre here; the stopping point replaces it so that both
        // outputs agree.
        evalData.TargetPos = targetPos;
        return true;
    }

    /// <summary>The current target, or else the closest one in range.</summary>
    private static CharacterGo? FindAnchor(CharacterGo character, Query validTargets, float range, TeamId teams, bool includeElevated) =>
        character.CurrentTarget
        ?? GetClosestCharacterInArea(validTargets, character.Position, range, teams, false, includeElevated, SizeComponent.HitTest.Shape);

    /// <summary>
    /// Always returns false, so a search can give up in one return statement and still hand out a
    /// usable direction. The result has no target and 0 hits.
    /// </summary>
    private static bool FallBackToTeamDirection(CharacterGo character, ref Vec2 targetDir, ref TargetEvalResult evalResult)
    {
        targetDir = character.LevelScene.GameMode.GetMirrorWorldTeamDirectionVector(character.Team);
        evalResult = Result(Fallback, null, character.Position, targetDir, 0);
        return false;
    }

    /// <summary>
    /// Gives 0 without ranged combat, and also if the assets or the projectile cannot be found.
    /// CalcInterception takes 0 as no lead at all and aims at the target's present position.
    /// </summary>
    private static float ProjectileSpeedOf(CharacterGo character, AbilityDef ability) =>
        ability.RangedCombat is { } ranged
            ? NewCharacterAssets
                .Instance?.GetProjectileDef(NewCharacterAssets.GenerateProjectileId(character.Def.CharTypeId, ranged.ProjectileIndex))
                ?.Speed
                ?? 0
            : 0;

    /// <summary>
    /// Null can mean no power, a power with a SpellId of 0 or an asset that is not available.
    /// Callers then use the ability's own values.
    /// </summary>
    private static SpellDef? SpellOf(AbilityDef ability) =>
        ability.GetPowerDef() is { SpellId: not 0 } power ? NewCharacterAssets.Instance?.GetSpellAsset(power.SpellId)?.Def : null;

    private static AimFilterDef AimFilterOf(AbilityDef ability) => ability.AimFilters ?? AimFilterDef.Default;

    /// <summary>
    /// Only SameTeam gives the character's own team; any other filter value is treated as the
    /// opponents.
    /// </summary>
    private static TeamId TeamsFor(CharacterGo character, CombatMaths.TargetTeam filter) =>
        filter == CombatMaths.TargetTeam.SameTeam ? character.Team : character.GetOpponentTeamMask();

    private static Query AllCharacters(CharacterGo character) => character.LevelScene.Registry.QueryAllCharactersWp();
}
