/*
 * Searches for the aim that catches the most characters, with a method that depends on the shape
 * of the area. Circles are placed on clusters of nearby characters, which AddToCluster builds in
 * one pass and which are then tried from the most valuable down. Lines, cones and paths are tested
 * in a fixed ring of directions around the source, and the direction with the highest count wins.
 * Every candidate is turned into an aim through the AimRequest, so the aim filter shapes the
 * result. PerformSimpleClusterAnalysis offers the same clustering to other callers.
 */
using GameplayQuery;

// Places an area so that it catches as many targets as possible.
public static partial class Targeting
{
    public record struct TargetCluster(Vec2 center, int numTargets, float totalValue);

    private readonly struct MostValuableFirst : IComparer<TargetCluster>
    {
        /// <summary>
        /// The operands are swapped to sort in descending order.
        /// </summary>
        public int Compare(TargetCluster x, TargetCluster y) => y.totalValue.CompareTo(x.totalValue);
    }

    /// <summary>
    /// Shrinks the distance at which a character may join: for a radius of 10, its rim must be
    /// within 8.5 of the cluster's centre.
    /// </summary>
    public const float SimpleClusteringRadiusMultiplier = 0.85f;
    /// <summary>
    /// At 1 the centre is the exact mean of its members' positions; a smaller value would make it
    /// lag behind newcomers.
    /// </summary>
    public const float SimpleClusteringCenterMovementMultiplier = 1;

    /// <summary>
    /// Sixteen directions are 22.5 degrees apart. For a source at angle 0 they run from -90 to
    /// 247.5.
    /// </summary>
    private const int SweepDirections = 16;

    /// <summary>Groups the characters greedily, in one pass. Without a value function each is worth 1.</summary>
    public static void PerformSimpleClusterAnalysis(
        float clusterRadius,
        Query validTargets,
        Func<CharacterGo, float>? targetValueFn,
        ref List<TargetCluster> results
    )
    {
        // The caller's list is emptied and refilled. The clusters come out in the order they were
        // started, not sorted by value.
        results.Clear();
        foreach (var character in validTargets.Iterate())
            AddToCluster(results, clusterRadius, character, targetValueFn?.Invoke(character) ?? 1);
    }

    /// <summary>
    /// Joins the first cluster that is close enough, not the closest, so the outcome depends on the
    /// order of the characters. Earlier members are not checked again when the centre moves.
    /// </summary>
    private static void AddToCluster(List<TargetCluster> clusters, float radius, CharacterGo character, float value)
    {
        for (var i = 0; i < clusters.Count; i++)
        {
            var (center, count, total) = clusters[i];
            if (character.BodyShape.GetDistanceToRim(center) > radius * SimpleClusteringRadiusMultiplier)
                continue;
            // Weighting the newcomer by 1 / (count + 1) keeps a running mean. A centre at 0 with
            // one member moves to 3 when a character at 6 joins, and to 4 when another at 6
            // follows, which is (0 + 6 + 6) / 3.
            clusters[i] = new TargetCluster(
                Vec2.Lerp(center, character.Position, SimpleClusteringCenterMovementMultiplier / (count + 1)),
                count + 1,
                total + value
            );
            return;
        }
        clusters.Add(new TargetCluster(character.Position, 1, value));
    }

    /// <summary>
    /// Areas without a shape to place are logged and give the empty aim, so the next rule still
    /// gets its turn. An unknown shape throws.
    /// </summary>
    private static AimResult AimAtMostTargets(in AimRequest request, AimAssistDef rule)
    {
        switch (request.Area.AreaShape)
        {
            case CatchArea.Shape.None:
                Log.Combat.Error($"Character type {request.Source.TypeId} had no catch area defined");
                return AimResult.NoneResults;
            case CatchArea.Shape.AimTarget:
                Log.Combat.Error($"Character type {request.Source.TypeId}: MaximizeTargetCount: Catch area AimTarget not implemented");
                return AimResult.NoneResults;
            case CatchArea.Shape.Circle:
                return CalcBestCircleAimPos(request, rule);
            case CatchArea.Shape.Line or CatchArea.Shape.Cone:
                return CalcBestAimPosFan(request, rule);
            case CatchArea.Shape.Path or CatchArea.Shape.MultiplePaths:
                return CalcBestPathAimPos(request, rule);
            default:
                throw new ArgumentOutOfRangeException(nameof(request), request.Area.AreaShape, "Unknown catch area shape");
        }
    }

    // Characters that may not be aimed at are worth nothing, but they still pull the centre of their cluster.
    private static AimResult CalcBestCircleAimPos(in AimRequest request, AimAssistDef rule)
    {
        var source = request.Source;
        var range = request.Range;
        using var scratch = s_clusterLists.Take();
        var clusters = scratch.V!;
        foreach (var character in Among(source.LevelScene, request.ValidTargets))
        {
            // A body that merely touches the range circle counts as in range. With values of 1 and
            // 0, a cluster's total is the number of its members that may be aimed at.
            if (!character.IsDead() && character.BodyShape.IntersectsCircle(source.Position, range))
                AddToCluster(clusters, request.Area.CircleRadius, character, MayAimAt(source, character, request.Filter, rule) ? 1 : 0);
        }
        // Stable, so clusters of equal value are tried in the order they were found.
        SortingTools.StableSort(clusters, new MostValuableFirst());
        foreach (var cluster in clusters)
        {
            // Skips clusters in which nobody may be aimed at. If the filter rejects the centre of
            // the best cluster, the next best is tried.
            if (cluster.totalValue > 0 && request.AtAllowed(cluster.center) is var aim && aim.IsValid())
                return aim;
        }
        return AimResult.NoneResults;
    }

    private static AimResult CalcBestAimPosFan(in AimRequest request, AimAssistDef rule)
    {
        // Only logs; the sweep below still runs.
        if (request.Filter.GetAutoAimRange(request.UseManualAimRange) > 0)
            Log.Combat.Error($"Support for catch area {request.Area.AreaShape} with auto aim range > 0 not yet implemented");

        using var scratch = CharacterLists.Take();
        var targets = scratch.V!;
        CollectSweepTargets(request, rule, targets);
        var best = AimResult.NoneResults;
        var bestCount = 0;
        var centroid = Vec2.Zero;
        for (var i = 0; i < SweepDirections && targets.Count > 0; i++)
        {
            var aim = SweepAim(request, SweepDirection(request.Source, i));
            var count = 0;
            var sum = Vec2.Zero;
            foreach (var target in targets)
            {
                if (!DoesCatchAreaContainCharacter(target, aim, aim.CustomCatchArea))
                    continue;
                count++;
                sum += target.Position;
            }
            // On a tie the earlier direction stays. Because a count of 0 is never accepted, the
            // division for the centroid cannot be by zero.
            if (count <= bestCount)
                continue;
            best = aim;
            bestCount = count;
            centroid = sum / count;
        }
        // Turns the winning sweep aim towards the middle of those it caught: for targets at (4, 0)
        // and (4, 2) it aims at (4, 1). If that aim is empty, the sweep aim is kept.
        return best.IsNone() || request.At(centroid) is var centred && centred.IsNone() ? best : centred;
    }

    /// <summary>Treats a path as a straight band from the source.</summary>
    private static AimResult CalcBestPathAimPos(in AimRequest request, AimAssistDef rule)
    {
        if (request.Filter.GetAutoAimRange(request.UseManualAimRange) > 0)
            Log.Combat.Warning("Support for Path catch areas with auto aim range > 0 not yet implemented");

        using var scratch = CharacterLists.Take();
        var targets = scratch.V!;
        CollectSweepTargets(request, rule, targets);
        var best = AimResult.NoneResults;
        var bestCount = 0;
        for (var i = 0; i < SweepDirections && targets.Count > 0; i++)
        {
            var direction = SweepDirection(request.Source, i);
            var aim = SweepAim(request, direction);
            if (!aim.IsValid())
                continue;
            // An aim used as a direction or size carries its own scaled area, while one used as a
            // position carries none and is measured with the requested area.
            var path = aim.CustomCatchArea.IsNone() ? request.Area : aim.CustomCatchArea;
            var count = 0;
            foreach (var target in targets)
            {
                if (target.BodyShape.IntersectsLineSegment(request.Source.Position, direction, path.PathWidth, path.PathScale))
                    count++;
            }
            if (count <= bestCount)
                continue;
            best = aim;
            bestCount = count;
        }
        // Unlike the fan search this does not aim again at a centroid, so the result is one of the
        // swept aims.
        return best;
    }

    // Who may be aimed at does not depend on the direction, so it is worked out once for all of them.
    private static void CollectSweepTargets(in AimRequest request, AimAssistDef rule, List<CharacterGo> targets)
    {
        // Appends to the caller's list. An empty outcome keeps the sweep loops from running at
        // all.
        foreach (var character in Among(request.Source.LevelScene, request.ValidTargets))
        {
            if (IsCandidate(character, false) && MayAimAt(request.Source, character, request.Filter, rule))
                targets.Add(character);
        }
    }

    /// <summary>The sweep starts at the source's right hand and turns counter-clockwise.</summary>
    private static Vec2 SweepDirection(CharacterGo source, int index) =>
        MathTools.FromAngle(source.ServerAngle - 90 + index * 360f / SweepDirections, 1);

    /// <summary>
    /// The direction must have length 1, because it is multiplied by the range. The distance starts
    /// at the rim: a round body of radius 1 with a range of 10 aims 11 from its centre. Larger
    /// ranges are cut to INFINITE_RANGE.
    /// </summary>
    private static AimResult SweepAim(in AimRequest request, Vec2 direction) =>
        request.At(
            request.Source.BodyShape.GetClosestPointOnRim(request.Source.Position + direction, 0)
                + direction * MathF.Min(request.Range, CombatMaths.INFINITE_RANGE)
        );
}
