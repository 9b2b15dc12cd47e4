/*
 * Chooses which segments make up a map and in what order. FillConnectionMasks turns connector
 * names into bit masks and builds the graph of what fits on what; segments cut off from the start
 * or the end are removed, and one segment is settled for each break. The outer PickSegments then
 * goes from break to break, and the inner one fills each gap by calling PickNext until enough rows
 * are there and the next break fits. Randomness comes from the caller's stream, and
 * LastPickedAtHeight in the rules carries the picking history within a gap.
 */
using Morrowen.Utils.Runtime.Extensions;

namespace LevelData.Tiled;

// Chooses the segments of the map from its start at the bottom to its end at the top.
public static partial class BuildMapFromSegments
{
    /// <summary>
    /// A leg is given up only when it has this many rows and also twice those wanted: at 1000 for
    /// 88 wanted rows, at 1600 for 800.
    /// </summary>
    private const int MostRowsPerLeg = 1000;

    /// <summary>
    /// Fills the picks from the top of the map down. False when no choice of breaks can be joined. Segments that cannot be used,
    /// and those that stand at breaks only, leave the source.
    /// </summary>
    public static bool PickSegments(
        out List<SegmentPick> picks,
        List<Segment> srcSegments,
        RandomStream rnd,
        int generatedHeight,
        Action<string> logWarning
    )
    {
        picks = [];
        // The masks have to be filled first, since removal, breaks and picking all read them.
        var graph = FillConnectionMasks(srcSegments, logWarning);
        RemoveUnconnected(srcSegments, graph, logWarning);
        var breaks = ExtractBreaks(srcSegments, rnd, logWarning);
        if (!PickBreakSegments(breaks, graph, logWarning))
            return false;

        var last = breaks[0].Segments[0];
        picks.Add(new SegmentPick(last));
        var height = last.Height;
        for (var i = 1; i < breaks.Count; i++)
        {
            var next = breaks[i].Segments[0];
            // Rows still missing below the break. For a height of 200, a break at 50 and 12 rows
            // so far, that is 100 - 12 = 88. Rows that an earlier leg added beyond its wish are
            // thereby taken off this one, and the result can be negative.
            var wanted = generatedHeight * breaks[i].BreakAtPct / 100 - height;
            var added = PickSegments(picks, srcSegments, graph, last.TopMask, next.BottomMask, rnd, wanted, logWarning);
            if (added < 0)
            {
                throw new InvalidDataException(
                    $"failed to connect two breaks: {last}({graph.EdgeMaskToNames(last.TopMask)}) to {next}({graph.EdgeMaskToNames(next.TopMask)})"
                );
            }
            picks.Add(new SegmentPick(next));
            height += added + next.Height;
            last = next;
        }

        // The picks still run from bottom to top, while rows count from the top. Heights 10, 20, 5
        // add up to 35 and get the rows 25-35, 5-25 and 0-5. Reversing afterwards puts the top one
        // first.
        foreach (var pick in picks)
        {
            pick.DstEnd = height;
            pick.DstStart = height -= pick.Segment.Height;
        }
        picks.Reverse();
        return true;
    }

    /// <summary>Fills the gap between two breaks with at least the given number of rows. Returns how many it added, or -1.</summary>
    public static int PickSegments(
        List<SegmentPick> picks,
        List<Segment> srcSegments,
        EdgeGraph graph,
        ulong startEdgeMask,
        ulong endEdgeMask,
        RandomStream rnd,
        int minHeight,
        Action<string> logWarning
    )
    {
        var path = $"PickSegments can't connect {graph.EdgeMaskToNames(startEdgeMask)} to {graph.EdgeMaskToNames(endEdgeMask)}";
        if (!graph.CanConnectWithoutBreaks(startEdgeMask, endEdgeMask))
            throw new InvalidDataException($"should not happen: {path}");
        // The picking history starts afresh for each leg, because its heights are counted from the
        // start of the leg.
        foreach (var segment in srcSegments)
            segment.Rule.LastPickedAtHeight = 0;
        if (minHeight < 1 && (startEdgeMask & endEdgeMask) != 0)
            return 0;

        // Holds, at the index of each segment, the paths from its top to the next break. It is
        // computed once, so srcSegments must keep its order and size during the loop.
        var paths = srcSegments.ConvertAll(segment => graph.GetEdge(segment.TopMask, endEdgeMask));
        var height = 0;
        var current = startEdgeMask;
        while (true)
        {
            // The long factor keeps doubling a large minHeight from overflowing. Picks already
            // added stay in the list when -1 is returned.
            if (height >= 2L * minHeight && height >= MostRowsPerLeg)
            {
                logWarning($"could not happen: {path} through {graph.EdgeMaskToNames(current)} withing desired minHeight");
                return -1;
            }
            if (PickNext(srcSegments, paths, current, endEdgeMask, minHeight - height, rnd) is not { } next)
                break;

            picks.Add(new SegmentPick(next));
            height += next.Height;
            next.Rule.LastPickedAtHeight = height;
            current = next.TopMask;
            // Both are needed: with enough rows but no common connector, the loop goes on and
            // PickNext heads for the break by the shortest path.
            if (height >= minHeight && (current & endEdgeMask) != 0)
                return height;
        }
        // Nothing more can be added, yet the break fits here, so the leg ends with fewer rows than
        // wanted.
        if ((current & endEdgeMask) != 0)
            return height;
        throw new InvalidDataException($"could not happen: {path} through {graph.EdgeMaskToNames(current)}");
    }

    /// <summary>
    /// The list must not be empty, or the index returned is -1. Segments that have not been picked
    /// for many rows gain weight, which spreads repeats apart.
    /// </summary>
    public static int PickRandomSegmentIndexByWeight(List<Segment> segments, RandomStream rnd)
    {
        var latest = 0;
        foreach (var segment in segments)
            latest = Math.Max(latest, segment.Rule.LastPickedAtHeight);
        var sum = 0.0;
        foreach (var segment in segments)
            sum += WeightOf(segment);

        // With equal weights of 100, last picked at 20, 10 and 0, the factors are 5/5, 15/5 and
        // 25/5, giving 100, 300 and 500. A draw of 0.5 leaves 450, then 350, then 50, and picks
        // the third.
        var left = Draw(rnd) * sum;
        for (var i = 0; i < segments.Count; i++)
        {
            var weight = WeightOf(segments[i]);
            if (weight > left)
                return i;
            left -= weight;
        }
        // Reached only if rounding leaves a remainder after the last weight.
        return segments.Count - 1;

        // Doubled when it was last picked five rows earlier than another.
        double WeightOf(Segment segment) => segment.Rule.Weight * (latest - segment.Rule.LastPickedAtHeight + 5) / 5;
    }

    public static Segment PickRandomSegmentByWeight(List<Segment> segments, RandomStream rnd) =>
        segments[PickRandomSegmentIndexByWeight(segments, rnd)];

    /// <summary>
    /// Names come first, then masks, then edges: the default mask covers the connectors known when
    /// it is read, and the table of edges gets its size from the node count when the first edge is
    /// added.
    /// </summary>
    public static EdgeGraph FillConnectionMasks(List<Segment> segments, Action<string> logWarning)
    {
        var graph = new EdgeGraph();
        foreach (var segment in segments)
        {
            foreach (var name in segment.Rule.Top ?? [])
                graph.AddNode(name);
            foreach (var name in segment.Rule.Bottom ?? [])
                graph.AddNode(name);
        }
        graph.AddDefaultNode();
        // A mask has one bit for each connector in a ulong, hence the limit.
        if (graph.NodeCount > EdgeGraph.MaxNodes)
            throw new Error($"Map contains more than 64 unique segment connection names ({graph.NodeCount})");

        // A missing list fits any connector, while an empty one marks the bottom or the top of the
        // map.
        foreach (var segment in segments)
        {
            segment.TopMask = MaskOf(graph, segment.Rule.Top, EdgeGraph.EndNodeEdgeMask);
            segment.BottomMask = MaskOf(graph, segment.Rule.Bottom, EdgeGraph.StartNodeEdgeMask);
        }
        if (!segments.Exists(static segment => segment.Rule.Bottom is { Count: 0 }))
        {
            logWarning("no start segments found, defaulting to any");
            // The bit is added to the mask, so segments keep their other connections. This has to
            // happen before the edges are made from the masks.
            foreach (var segment in segments)
                segment.BottomMask |= EdgeGraph.StartNodeEdgeMask;
        }
        if (!segments.Exists(static segment => segment.Rule.Top is { Count: 0 }))
        {
            logWarning("no end segments found, defaulting to any");
            foreach (var segment in segments)
                segment.TopMask |= EdgeGraph.EndNodeEdgeMask;
        }

        foreach (var segment in segments)
        {
            // Marking segments that stand at breaks lets the search tell paths that avoid them,
            // which is what a leg between two breaks requires.
            graph.AddSegment(segment.BottomMask, segment.TopMask, segment.Height, segment.Rule.BreakAt is { Count: > 0 });
        }
        graph.Fill();
        graph.PrintGraph();
        return graph;
    }

    /// <summary>
    /// With names at the indices 2 and 4 the mask is 4 + 16 = 20. Each name must have been added to
    /// the graph before.
    /// </summary>
    private static ulong MaskOf(EdgeGraph graph, List<string>? names, ulong maskOfNone)
    {
        if (names is null)
            return graph.DefaultEdgeMask;
        if (names.Count == 0)
            return maskOfNone;
        ulong mask = 0;
        foreach (var name in names)
            mask |= 1ul << graph.GetNodeIndex(name);
        return mask;
    }

    private static void RemoveUnconnected(List<Segment> segments, EdgeGraph graph, Action<string> logWarning)
    {
        // Backwards, as removal fills the gap with the last segment, which has been checked by
        // then. The graph is left as it is.
        for (var i = segments.Count - 1; i >= 0; i--)
        {
            var missing =
                !graph.CanConnectFromStart(segments[i].BottomMask) ? "start"
                : !graph.CanConnectToEnd(segments[i].TopMask) ? "end"
                : null;
            if (missing is null)
                continue;
            logWarning($"removing segment {segments[i]}: can't connect to {missing}");
            segments.RemoveAtByMovingLast(i);
        }
    }

    /// <summary>
    /// At random among those from which the rows still wanted can be filled; once there are enough, the one with the shortest path to the
    /// next break.
    /// </summary>
    private static Segment? PickNext(List<Segment> segments, List<Edge> paths, ulong current, ulong end, int wantedRows, RandomStream rnd)
    {
        List<Segment> longEnough = [],
            tooShort = [];
        Segment? nearest = null,
            last = null;
        var fewestRows = int.MaxValue;
        for (var i = 0; i < segments.Count; i++)
        {
            var (segment, path) = (segments[i], paths[i]);
            if ((segment.BottomMask & current) == 0)
                continue;
            // Remembered only while the break does not fit yet. If it does, null is the better
            // answer, as the caller then ends the leg.
            if ((current & end) == 0 && (segment.TopMask & end) != 0)
                last ??= segment;
            // The rest of the leg must be passable without another break.
            if (!path.Exists || path.minBreaks != 0)
                continue;
            (path.maxTiles >= wantedRows ? longEnough : tooShort).Add(segment);
            // The path starts at the segment's top, so its own rows are not counted. It is 0 for a
            // segment that the break fits on directly.
            if (path.minTiles < fewestRows)
            {
                nearest = segment;
                fewestRows = path.minTiles;
            }
        }
        // Where no path leads on from any of them, one that reaches the break itself will do.
        if (nearest is null)
            return last;
        if (wantedRows <= 0)
            return nearest;
        // At least one list is filled here, since whatever set nearest was also added to one. If
        // none can reach the wanted rows, the short ones still bring the leg closer to the break.
        return PickRandomSegmentByWeight(longEnough.Count > 0 ? longEnough : tooShort, rnd);
    }
}
