using Morrowen.Utils.Runtime.Extensions;
using PropertyType = Proto.Tiled.Properties.Types.Type;

namespace LevelData.Tiled;

/// <summary>
/// Assembles a map from a template's horizontal segments, joining those whose edges fit. Server and client build the same map from the
/// same seed, so the order of all random draws matters, and so does the order in which lists are left after a removal.
/// </summary>
public static partial class BuildMapFromSegments
{
    private const string RowOfSegment = "{seg}";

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

    /// <summary>The map that grows from the template.</summary>
    private sealed class Assembly
    {
        private readonly Proto.Tiled.Map _template;
        private readonly Proto.Tiled.Map _map;
        private readonly LoadBudget _budget;
        private readonly uint[]?[] _templateTiles;
        private readonly uint[]?[] _tiles;
        private readonly Dictionary<uint, uint> _newObjectIdToOldIdMap = [];
        private uint _nextObjectId = 1;
        private long _bytes;

        public Assembly(Proto.Tiled.Map template, int height, LoadBudget budget)
        {
            _budget = budget;
            _template = template;
            _map = template.Clone();
            _map.Height = (uint)height;
            ClearSegmented();
            _templateTiles = [.. template.Layers.Select(static layer => layer.TileLayer?.Tiles.ToArray())];
            _tiles = [.. template.Layers.Select(layer => layer.TileLayer is null ? null : new uint[template.Width * height])];
            foreach (var layer in _map.Layers)
                layer.ObjectGroup?.Objects.Clear();
        }

        public void CopyLayer(int layer, SegmentPick pick)
        {
            if (_tiles[layer] is { } tiles)
            {
                var width = (int)_map.Width;
                Array.Copy(_templateTiles[layer]!, pick.Segment.Start * width, tiles, pick.DstStart * width, pick.Segment.Height * width);
            }
            foreach (var obj in pick.Segment.objectsPerLayerIndex[layer] ?? [])
                _map.Layers[layer].ObjectGroup.Objects.Add(Place(obj, pick));
        }

        public Proto.Tiled.Map Finish(Action<string> logWarning)
        {
            for (var i = 0; i < _tiles.Length; i++)
            {
                var layer = _map.Layers[i];
                if (layer.ObjectGroup is not null)
                    SortObjects(i, logWarning);
                if (_tiles[i] is not { } tiles)
                    continue;
                layer.TileLayer.Tiles.Clear();
                layer.TileLayer.Tiles.AddRange(tiles);
            }
            return _map;
        }

        private void ClearSegmented()
        {
            if (_map.Properties == 0 || !_map.TryGetPropertyNameIndex("segmented", out var name))
                return;
            var set = _map.PropertyPool[(int)_map.Properties];
            var at = set.GetPropertyIndex((uint)name);
            if (at >= 0)
                set.Values[at] = 0;
        }

        private Proto.Tiled.Object Place(Proto.Tiled.Object obj, SegmentPick pick)
        {
            _budget.SpendOnProperties(_template, obj.Properties);
            var copy = obj.Clone();
            _newObjectIdToOldIdMap[_nextObjectId] = obj.Id;
            copy.Id = _nextObjectId++;
            copy.Y += (pick.DstStart - pick.Segment.Start) * (int)_template.TileHeight;
            if (copy.Properties != 0)
                copy.Properties = NameRow(copy.Properties, pick.DstStart);
            _bytes += copy.CalculateSize();
            if (_nextObjectId > MapDocument.MaxObjects || _bytes > MapDocument.MaxBytes)
                throw new InvalidDataException("The segments hold too much to be repeated so often");
            return copy;
        }

        /// <summary>Texts can mention the row where their segment begins. They get a set of their own then.</summary>
        private uint NameRow(uint properties, int row)
        {
            Proto.Tiled.Properties? own = null;
            var set = _map.PropertyPool[(int)properties];
            for (var i = 0; i < set.Values.Count; i++)
            {
                if (set.Types_[i] != PropertyType.String)
                    continue;
                var text = _map.PropertyValuePool[(int)set.Values[i]];
                if (!text.Contains(RowOfSegment))
                    continue;
                own ??= set.Clone();
                own.Values[i] = _map.PropertyValuePool.Count;
                _map.PropertyValuePool.Add(text.Replace(RowOfSegment, $"{row}"));
                _bytes += text.Length;
            }
            if (own is null)
                return properties;
            _map.PropertyPool.Add(own);
            return (uint)_map.PropertyPool.Count - 1;
        }

        /// <summary>In the order of the template, unless the layer wants to keep the order in which its objects were placed.</summary>
        private void SortObjects(int layer, Action<string> logWarning)
        {
            var mode = _map.GetInt(_map.Layers[layer].Properties, "sortmode", 0);
            if (mode is not (0 or 1))
                logWarning($"layer {_map.Layers[layer].Name} has invalid SortMode ({mode})");
            if (mode != 0)
                return;

            var places = new Dictionary<uint, int>();
            foreach (var obj in _template.Layers[layer].ObjectGroup.Objects)
                places.TryAdd(obj.Id, places.Count);
            var objects = _map.Layers[layer].ObjectGroup.Objects;
            Proto.Tiled.Object[] sorted = [.. objects.OrderBy(obj => places[_newObjectIdToOldIdMap[obj.Id]]).ThenBy(static obj => obj.Y)];
            objects.Clear();
            objects.AddRange(sorted);
        }
    }
}
