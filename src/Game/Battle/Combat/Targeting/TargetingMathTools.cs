using GameplayQuery;
using HitTest = SizeComponent.HitTest;
using TeamId = CombatMaths.TeamId;

/// <summary>Geometric target searches for spells, special abilities and bots.</summary>
public static partial class TargetingMathTools
{
    /// <summary>What a search chose.</summary>
    public sealed class TargetEvalResult
    {
        public enum StateType
        {
            Failed = 0,
            Succeeded = 1,

            /// <summary>No target was found; the direction is a default.</summary>
            Fallback = 2,
        }

        public StateType State;
        public CharacterGo? TargetGo;
        public Vec2 TargetPos;
        public Vec2 TargetDir;
        public int TargetsHit;
    }

    /// <summary>The side of the square in front of a cone's tip that is hit too, and the least width of a moving spell.</summary>
    private const float MinBandSize = 50;

    public static void FindTargetsForSpell(
        ref List<CharacterGo> targets,
        CharacterGo? source,
        SpellDef spell,
        Vec2 position,
        Vec2 direction,
        ILevelScene levelScene,
        TeamId teamId,
        HitTest hitTest
    ) =>
        FindTargetsForSpell(
            ref targets,
            source,
            spell,
            position,
            direction,
            CombatMaths.AREAS[spell.RangeFilter],
            0,
            CombatMaths.SPREAD[spell.AreaSpread],
            levelScene,
            teamId,
            hitTest,
            null
        );

    /// <summary>Fills the list with the characters that a spell of the given team hits, sorted and capped by its rules.</summary>
    public static void FindTargetsForSpell(
        ref List<CharacterGo> targets,
        CharacterGo? source,
        SpellDef spell,
        Vec2 position,
        Vec2 direction,
        float width,
        float height,
        float angle,
        ILevelScene levelScene,
        TeamId teamId,
        HitTest hitTest,
        HashSet<CharacterGo>? charsToExclude
    )
    {
        var teams = levelScene.GameMode.GetTeamMaskFromFilter(teamId, spell.TeamFilter);
        targets.Clear();
        switch (spell.AreaShape)
        {
            case CombatMaths.AreaShape.Circle or CombatMaths.AreaShape.Path when spell.RangeFilter == CombatMaths.AreaCategory.SingleTarget:
                if (GetCharacterAtPoint(levelScene, position, teams, hitTest) is { } target)
                    targets.Add(target);
                break;
            case CombatMaths.AreaShape.Circle or CombatMaths.AreaShape.Path:
                GetAllCharactersInArea(levelScene, position, width * 0.5f, teams, targets, true, hitTest);
                break;
            case CombatMaths.AreaShape.Rect:
                GetCharactersOnLine(levelScene, position + direction * height, direction, width, height, teams, targets, hitTest);
                break;
            case CombatMaths.AreaShape.Cone or CombatMaths.AreaShape.Line when spell.Moving is not null:
                GetCharactersOnLine(levelScene, position, direction, MathF.Max(width, MinBandSize), height, teams, targets, hitTest);
                break;
            case CombatMaths.AreaShape.Cone or CombatMaths.AreaShape.Line:
                // A character in both the cone and the band is listed, and hit, twice.
                GetAllCharactersInCone(levelScene, position, direction, angle, width, targets, teams, hitTest);
                GetCharactersOnLine(levelScene, position, direction, MinBandSize, MinBandSize, teams, targets, hitTest);
                break;
        }

        Targeting.RemoveExcluded(targets, charsToExclude);
        Targeting.SortTargetList(targets, new Targeting.TargetSortingData(position, Vec2.Zero), spell.TargetFilter);
        for (var i = targets.Count - 1; i >= 0; i--)
        {
            if (!TargetPassesSpellFilter(spell, targets[i], source, null, false))
                targets.RemoveAt(i);
        }
        Targeting.Truncate(targets, spell.TargetCap);
    }

    public static bool TargetPassesSpellFilter(
        SpellDef spell,
        CharacterGo? target,
        CharacterGo? source,
        PlayerGo? player,
        bool checkPathfinderRequirement
    ) =>
        Exists(target)
        && (spell.CanTargetSelf || target != source)
        && (spell.CanTargetBuildings || !IsBuilding(target))
        && (spell.BelowHealthFraction >= 1 || target.HealthNormalised < spell.BelowHealthFraction)
        && (
            !checkPathfinderRequirement
            || !Exists(player)
            || Targeting.DoesPositionFulfilSpellBinaryAimFilter(target.Position, spell, player)
        );

    /// <summary>Appends the living, targetable characters that touch the circle.</summary>
    public static void GetAllCharactersInArea(
        ILevelScene scene,
        Vec2 center,
        float radius,
        TeamId includeTeamMask,
        List<CharacterGo> matches,
        bool includeElevated,
        HitTest hitTest
    )
    {
        foreach (var character in Query.ActiveIn(scene.Registry))
        {
            if (
                !IsLivingOn(character, includeTeamMask)
                || (character.IsElevated && !includeElevated)
                || character.PriorityType == CharacterDef.PriorityType.None
            )
                continue;
            if (character.ShapeFor(hitTest).IntersectsCircle(center, radius))
                matches.Add(character);
        }
    }

    /// <summary>Appends the query's living characters that touch the circle.</summary>
    public static void GetAllCharactersInArea(
        Query validTargets,
        Vec2 center,
        float radius,
        TeamId includeTeamMask,
        List<CharacterGo> matches,
        bool includeElevated
    )
    {
        foreach (var character in validTargets.Iterate())
        {
            if (
                IsLivingOn(character, includeTeamMask)
                && (includeElevated || !character.IsElevated)
                && character.BodyShape.IntersectsCircle(center, radius)
            )
                matches.Add(character);
        }
    }

    public static CharacterGo? GetClosestCharacterInArea(
        Query validTargets,
        Vec2 center,
        float radius,
        TeamId includeTeamMask,
        bool includeOnTargetPriority,
        bool includeElevated,
        HitTest hitTest
    )
    {
        var matches = new List<CharacterGo>(1);
        CombatMaths.GetAllCharactersInAreaSorted(
            validTargets,
            center,
            radius,
            matches,
            1,
            includeTeamMask,
            includeOnTargetPriority,
            includeElevated,
            hitTest
        );
        return matches.FirstOrDefault();
    }

    public static CharacterGo? GetCharacterAtPoint(ILevelScene scene, Vec2 center, TeamId includeTeamMask, HitTest hitTest) =>
        GetClosestCharacterInArea(
            scene.Registry.QueryAllCharactersWp(),
            center,
            CombatMaths.TOUCH_RADIUS,
            includeTeamMask,
            true,
            true,
            hitTest
        );

    /// <summary>Appends the living characters that touch the band.</summary>
    public static void GetCharactersOnLine(
        ILevelScene scene,
        Vec2 linePos,
        Vec2 direction,
        float width,
        float length,
        TeamId includeTeamMask,
        List<CharacterGo> matches,
        HitTest hitTest
    )
    {
        foreach (var character in Query.ActiveIn(scene.Registry))
        {
            if (
                IsLivingOn(character, includeTeamMask)
                && character.ShapeFor(hitTest).IntersectsLineSegment(linePos, direction, width, length)
            )
                matches.Add(character);
        }
    }

    /// <summary>Replaces the list's contents with the living characters whose position, not shape, lies in the cone.</summary>
    public static void GetAllCharactersInCone(
        ILevelScene scene,
        Vec2 center,
        Vec2 forward,
        float angle,
        float range,
        List<CharacterGo> matches,
        TeamId includeTeamMask,
        HitTest hitTest
    )
    {
        matches.Clear();
        foreach (var character in Query.ActiveIn(scene.Registry))
        {
            var offset = character.Position - center;
            if (IsLivingOn(character, includeTeamMask) && offset.SqrLength < range * range && Vec2.Angle(offset, forward) <= angle / 2)
                matches.Add(character);
        }
    }

    private static bool IsLivingOn(CharacterGo character, TeamId teamMask) =>
        !character.IsDead() && CombatMaths.IsTeamInMask(character.Team, teamMask);

    private static bool IsBuilding(CharacterGo character) => character.ArcheType == ArcheType.Building;

    private static TargetEvalResult Result(
        TargetEvalResult.StateType state,
        CharacterGo? target,
        Vec2 position,
        Vec2 direction,
        int hits
    ) =>
        new()
        {
            State = state,
            TargetGo = target,
            TargetPos = position,
            TargetDir = direction,
            TargetsHit = hits,
        };

    private static Vec2 DirectionTo(CharacterGo character, Vec2 point) => (point - character.Position).Normalized;
}
