/*
 * Decides whether characters or points are in reach and collects the characters in a circle. The
 * IsWithinRange overloads come down to two comparisons, shape against shape and shape against
 * point, in which slack scales the allowed range and never the measured distance. The other range
 * methods supply a range from the ability or the character's definition. Of the area searches, one
 * returns a query for the caller to run, and the other runs a given query and fills the caller's
 * list.
 */
using GameplayQuery;
using HitTest = SizeComponent.HitTest;

// Range tests and area searches. Ranges are measured between rims, not between centres.
public static partial class CombatMaths
{
    /// <summary>Stretches or shrinks a range, so that decisions at its edge do not flicker.</summary>
    public enum SlackType
    {
        /// <summary>
        /// Entering is stricter than leaving: with a range of 10, an attacker comes in at 9.5 but
        /// drops out only beyond 10. Chasing extends that to 12.5.
        /// </summary>
        Entering = 0,
        Leaving = 1,
        Chasing = 2,
        HighPriority = 3,
        LowPriority = 4,
        Neutral = 5,
    }

    /// <summary>
    /// Filled by calling Slack for each enum member, so a member without a case there makes the
    /// initialisation of this class throw.
    /// </summary>
    public static readonly IReadOnlyDictionary<SlackType, float> SLACK_RANGES = Enum.GetValues<SlackType>()
        .ToDictionary(slack => slack, Slack);

    /// <summary>
    /// An override of zero or less counts as unset and falls back to the definition for the
    /// character's current variation.
    /// </summary>
    public static float DeriveRawAttackRangeValue(CharacterGo attacker, AbilityDef ability) =>
        ability.AttackRangeOverride > 0 ? ability.AttackRangeOverride : attacker.Def.GetMaxAttackRange(attacker.GetCurVariation());

    /// <summary>
    /// Adds the attacker's own radius because the raw range starts at its rim: 4 with a radius of
    /// 0.5 reaches 4.5 from the centre.
    /// </summary>
    public static float GetAttackRangeFromCenter(CharacterGo attacker, AbilityDef ability) =>
        DeriveRawAttackRangeValue(attacker, ability) + attacker.BodyShape.InscribedCircleRadius();

    /// <summary>
    /// Treats both bodies as their inscribed circles. Slack scales the radii too, unlike in
    /// IsWithinRange: radii of 0.5 each and a range of 4, when entering, give 5 * 0.95 = 4.75.
    /// </summary>
    public static float ApproximateMinimumAttackDistanceBetween(CharacterGo attacker, CharacterGo target, float range, SlackType slack) =>
        (attacker.BodyShape.InscribedCircleRadius() + target.BodyShape.InscribedCircleRadius() + range) * Slack(slack);

    public static bool IsWithinRange(CharacterGo attacker, CharacterGo target, float range, SlackType slack) =>
        IsWithinRange(attacker, target, range, HitTest.Shape, slack);

    /// <summary>
    /// A distance exactly at the limit still counts as within range.
    /// </summary>
    public static bool IsWithinRange(CharacterGo attacker, CharacterGo target, float range, HitTest hitTest, SlackType slack) =>
        attacker.ShapeFor(hitTest).GetDistanceToShape(target.ShapeFor(hitTest)) <= Slack(slack) * range;

    public static bool IsWithinRange(CharacterGo c0, Vec2 p0, float range, SlackType slack) =>
        IsWithinRange(c0, p0, range, HitTest.Shape, slack);

    public static bool IsWithinRange(CharacterGo c0, Vec2 p0, float range, HitTest hitTest, SlackType slack) =>
        c0.ShapeFor(hitTest).GetDistanceToRim(p0) <= Slack(slack) * range;

    public static bool IsWithinMaxAttackRange(CharacterGo attacker, CharacterGo target, SlackType slack) =>
        IsWithinRange(attacker, target, attacker.Def.GetMaxAttackRange(attacker.GetCurVariation()), slack);

    /// <summary>Always true for an attacker without an ideal range.</summary>
    public static bool IsWithinIdealAttackRange(CharacterGo attacker, CharacterGo target, SlackType slack)
    {
        var range = attacker.Def.GetIdealAttackRange(attacker.GetCurVariation());
        // A negative range stands for none; a range of zero is still tested.
        return range < 0 || IsWithinRange(attacker, target, range, slack);
    }

    /// <summary>An unresolved query of the living characters whose position lies in the circle.</summary>
    public static Query GetAllCharactersInArea(ILevelScene scene, Vec2 center, float radius, TeamId includeTeamMask, bool includeElevated)
    {
        var query = scene.Registry.QueryAllCharacters().Living().OnTeam(includeTeamMask).AddSpatialFilter(new CircleFilter(center, radius));
        return includeElevated ? query : query.NotElevated();
    }

    /// <summary>Appends the characters that touch the circle, by targeting priority and then nearest first.</summary>
    public static void GetAllCharactersInAreaSorted(
        Query validTargets,
        Vec2 center,
        float radius,
        List<CharacterGo> matches,
        int maxCount,
        TeamId includeTeamMask,
        bool includeOnTargetPriority,
        bool includeElevated,
        HitTest hitTest
    )
    {
        // Priorities are compared by their numeric order, and the passes below start at Normal, so
        // a lower value is never matched.
        var lastPriority = includeOnTargetPriority ? CharacterDef.PriorityType.OnTarget : CharacterDef.PriorityType.Low;
        using var scratch = Targeting.CharacterLists.Take();
        var inArea = scratch.V!;
        foreach (var character in validTargets.Iterate())
        {
            if (character.IsDead() || character.PriorityType > lastPriority || (character.IsElevated && !includeElevated))
                continue;
            if (IsTeamInMask(character.Team, includeTeamMask) && character.ShapeFor(hitTest).IntersectsCircle(center, radius))
                inArea.Add(character);
        }
        // One sort by distance is enough, since each priority pass below walks the list in this
        // order. A Normal character at distance 5 thus comes before a Low one at distance 1.
        SortingTools.StableSort(inArea, new SortingTools.TargetDistComparer(center, true));

        for (var priority = CharacterDef.PriorityType.Normal; priority <= lastPriority; priority++)
        {
            foreach (var character in inArea)
            {
                // The limit covers what the list already held: with 2 entries in it and a maxCount
                // of 3, one more fits.
                if (character.PriorityType == priority && matches.Count < maxCount)
                    matches.Add(character);
            }
        }
    }

    private static float Slack(SlackType slack) =>
        slack switch
        {
            SlackType.Entering => 0.95f,
            SlackType.Leaving or SlackType.Neutral => 1,
            SlackType.Chasing => 1.25f,
            SlackType.HighPriority => 1.55f,
            SlackType.LowPriority => 0.5f,
            _ => throw new ArgumentOutOfRangeException(nameof(slack), slack, "Unknown slack"),
        };
}
