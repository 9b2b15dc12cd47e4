/*
 * Gathers the segments that are tied to a height of the map and decides which of them to use.
 * ExtractBreaks groups them by percentage, with the start at 0 and the end at 100, and returns the
 * groups in ascending order. PickBreakSegments relies on that order: it searches from start to
 * end, going back whenever a candidate leads nowhere, and cuts each group down to one segment.
 */
using Morrowen.Utils.Runtime.Extensions;

namespace LevelData.Tiled;

// The fixed points of a map: its start, its end, and segments that stand at a percentage of its height.
public static partial class BuildMapFromSegments
{
    /// <summary>Takes the break segments out of the source. Each break's candidates come in a random order that favours weight.</summary>
    public static List<Break> ExtractBreaks(List<Segment> srcSegments, RandomStream rnd, Action<string> logWarning)
    {
        var breaks = new SortedList<int, Break>();
        // Runs backwards because a removal moves the last segment into the gap, and that one has
        // been handled already.
        for (var i = srcSegments.Count - 1; i >= 0; i--)
        {
            var segment = srcSegments[i];
            if (segment.Rule.BreakAt is not { } percentages)
            {
                // Only a list that exists and is empty marks a start or an end; null does not
                // match. Such segments stay in the source, and one segment can be both.
                if (segment.Rule.Bottom is { Count: 0 })
                    AddTo(0, segment);
                if (segment.Rule.Top is { Count: 0 })
                    AddTo(100, segment);
                continue;
            }
            foreach (var percentage in percentages)
            {
                // 0 and 100 are reserved for start and end segments. A bad value is skipped alone,
                // but the segment leaves the source even if none of its values is valid.
                if (percentage is >= 1 and <= 99)
                    AddTo(percentage, segment);
                else
                    logWarning($"break segment {segment} has invalid breakAt {percentage} (it must be 1-99)");
            }
            srcSegments.RemoveAtByMovingLast(i);
        }
        if (!breaks.ContainsKey(0))
            throw new Error("no start segments found, should not happen");
        if (!breaks.ContainsKey(100))
            throw new Error("no end segments found, should not happen");

        foreach (var place in breaks.Values)
        {
            if (place.Segments.Count > 1)
                place.Segments = ShuffleByWeight(place.Segments, rnd);
        }
        return [.. breaks.Values];

        void AddTo(int percentage, Segment segment)
        {
            if (!breaks.TryGetValue(percentage, out var place))
                breaks[percentage] = place = new Break(percentage);
            place.Segments.Add(segment);
        }
    }

    /// <summary>Leaves each break the first candidate with which all of them can be joined.</summary>
    public static bool PickBreakSegments(List<Break> breaks, EdgeGraph graph, Action<string> logWarning)
    {
        var chosen = new int[breaks.Count];
        if (!PickBreak(breaks, 0, EdgeGraph.StartNodeEdgeMask, graph, chosen, []))
        {
            logWarning("failed to connect all break segments from start to end");
            return false;
        }
        // Reached only after success, so a failed search leaves all candidates in place.
        for (var i = 0; i < chosen.Length; i++)
            breaks[i].Segments.RemoveAllButIndex(chosen[i]);
        return true;
    }

    private static bool PickBreak(
        List<Break> breaks,
        int at,
        ulong previousMask,
        EdgeGraph graph,
        int[] chosen,
        HashSet<(int, ulong)> deadEnds
    )
    {
        var indent = new string(' ', 2 * at);
        // Past the last break, the top of the end segment has to match the end node exactly.
        if (at == breaks.Count)
        {
            EngineLog.Write(LogLevel.Log, $"{indent}END");
            return previousMask == EdgeGraph.EndNodeEdgeMask;
        }
        // Many breaks with many candidates would otherwise try the same paths forever.
        if (deadEnds.Contains((at, previousMask)))
            return false;

        var candidates = breaks[at].Segments;
        for (var i = 0; i < candidates.Count; i++)
        {
            var fits = graph.CanConnectWithoutBreaks(previousMask, candidates[i].BottomMask);
            EngineLog.Write(LogLevel.Log, $"{indent}{candidates[i]} {(fits ? "?" : ": NC")}");
            // The candidate's top becomes the lower side for the next break. If the rest fails,
            // the next candidate gets its turn.
            if (!fits || !PickBreak(breaks, at + 1, candidates[i].TopMask, graph, chosen, deadEnds))
                continue;
            EngineLog.Write(LogLevel.Log, $"{indent}{candidates[i]} +");
            // Written only on the way back from a complete path, from the last break to the first.
            chosen[at] = i;
            return true;
        }
        EngineLog.Write(LogLevel.Log, $"{indent}EOF");
        // What can follow depends only on the break and the mask below it. Two candidates with the
        // same top therefore need just one search of the rest.
        deadEnds.Add((at, previousMask));
        return false;
    }

    private static List<Segment> ShuffleByWeight(List<Segment> segments, RandomStream rnd)
    {
        var shuffled = new List<Segment>(segments.Count);
        while (segments.Count > 0)
        {
            // Drawing without putting back favours heavy segments for the early places, which
            // PickBreak tries first. The list passed in ends up empty, so the caller has to use
            // the result.
            var index = PickRandomSegmentIndexByWeight(segments, rnd);
            shuffled.Add(segments[index]);
            segments.RemoveAtByMovingLast(index);
        }
        return shuffled;
    }
}
