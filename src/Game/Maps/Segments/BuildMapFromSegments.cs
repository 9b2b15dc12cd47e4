using Morrowen.Utils.Runtime.Extensions;

namespace LevelData.Tiled;

/// <summary>
/// Assembles a map from a template's horizontal segments, joining those whose edges fit. Server and client build the same map from the
/// same seed, so the order of all random draws matters, and so does the order in which lists are left after a removal.
/// </summary>
public static partial class BuildMapFromSegments
{
    /// <summary>No map can be built from this template. It can still be played as it is.</summary>
    public sealed class Error(string message) : Exception(message);

    /// <summary>The template stays as it is. All tags that it mentions are added to <paramref name="seenSegmentedTags"/>.</summary>
    public static Proto.Tiled.Map Test1(
        Proto.Tiled.Map srcMap,
        Proto.MapLoaderConfig config,
        RandomStream rnd,
        Action<string> logWarning,
        HashSet<string>? seenSegmentedTags,
        LoadBudget? budget = null
    )
    {
        budget ??= new LoadBudget();
        var height = Math.Max(config.Height < 1 ? srcMap.GetInt(srcMap.Properties, "generatedheight", 100) : config.Height, 1);
        var difficulty = config.Difficulty > 0 ? config.Difficulty : srcMap.GetFloat(srcMap.Properties, "generateddifficulty", 1);
        var wantedTags = config.IncludeMapTags.ToHashSet();
        RequireSize(srcMap, height);

        var segments = FindSegments(srcMap, logWarning, budget);
        if (segments.Count < 2)
            throw new Error("need at least two segments");
        RemoveUnwanted(segments, wantedTags, seenSegmentedTags);
        // Each pick looks at all segments, and so does each draw that shuffles the candidates of a break.
        var breakCandidates = segments.Sum(static segment => segment.Rule.BreakAt?.Count ?? 1L);
        budget.Spend("segments", (breakCandidates + height) * (breakCandidates + segments.Count));
        if (!PickSegments(out var picks, segments, rnd, height, logWarning))
            throw new Error("failed to pick segments");
        RequireSize(srcMap, picks[^1].DstEnd);

        var tileLayers = srcMap.Layers.Count(static layer => layer.TileLayer is not null);
        budget.Spend("segments", 4L * picks.Count * srcMap.Layers.Count, 2L * sizeof(uint) * tileLayers * srcMap.Width * picks[^1].DstEnd);
        foreach (var layer in srcMap.Layers)
            budget.SpendOnProperties(srcMap, layer.Properties);
        var rules = ReadLayerRules(srcMap, wantedTags, seenSegmentedTags);
        var assembly = new Assembly(srcMap, picks[^1].DstEnd, budget);
        PlaceSegments(assembly, picks, rules, difficulty, rnd);
        return assembly.Finish(logWarning);
    }

    private static void RequireSize(Proto.Tiled.Map srcMap, int height)
    {
        if (!MapDocument.IsPlayable(srcMap.Width, height))
            throw new InvalidDataException($"A map of {height} rows is too large");
    }

    private static void RemoveUnwanted(List<Segment> segments, HashSet<string> wantedTags, HashSet<string>? seenSegmentedTags)
    {
        for (var i = segments.Count - 1; i >= 0; i--)
        {
            if (segments[i].Rule.Tags is not { Count: > 0 } tags)
                continue;
            seenSegmentedTags?.UnionWith(tags);
            if (tags.Overlaps(wantedTags))
                continue;
            EngineLog.Write(LogLevel.Log, $"Segment {segments[i]} excluded by tags ");
            segments.RemoveAtByMovingLast(i);
        }
    }

    private static void PlaceSegments(Assembly assembly, List<SegmentPick> picks, LayerRules rules, float difficulty, RandomStream rnd)
    {
        // Later segments compensate for one that is too hard.
        var excess = 0f;
        foreach (var pick in picks)
        {
            foreach (var group in rules.Groups)
            {
                var wanted = difficulty - excess;
                var picked = group.PickLayerByDifficulty(wanted, pick.Segment, rules.OfLayers);
                if (picked > 0)
                {
                    excess = picked - wanted;
                    EngineLog.Write(
                        LogLevel.Log,
                        $"[segmented] picked layer by difficulty.  global.target={difficulty}  local.target={wanted}  picked={picked}  err={excess}"
                    );
                    continue;
                }
                group.PickRandomLayer(rules.OfLayers, pick.Segment, rnd);
                if (group.PickedLayerIndex < 0)
                    continue;
                var rule = rules.OfLayers[group.PickedLayerIndex];
                rule.Weight *= rule.WeightModifiedForPicked;
            }

            for (var i = 0; i < rules.OfLayers.Length; i++)
            {
                if (IsIncluded(rules.OfLayers[i], i, rnd))
                    assembly.CopyLayer(i, pick);
            }
        }
    }

    private static bool IsIncluded(LayerRule rule, int layer, RandomStream rnd)
    {
        // The random draw comes first: it must happen even if the layer is rejected for another reason.
        var chosen = rule.InGroup is { } group ? group.PickedLayerIndex == layer : rule.Weight >= rnd.Range(0, 100);
        return chosen && rule.IncludedByTags;
    }

    /// <summary>A random number from 0 (inclusive) to 1 (exclusive).</summary>
    private static double Draw(RandomStream rnd) => rnd.Next() / 4294967296.0;
}
