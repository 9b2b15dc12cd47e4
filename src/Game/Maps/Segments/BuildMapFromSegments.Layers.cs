/*
 * Decides which layers of the template take part for a segment. ReadLayerRules turns the
 * properties of each layer into a LayerRule, notes whether its tags are wanted and gathers layers
 * with the same group name into a LayerGroup. A group then picks one of its layers for a given
 * segment, either by weight or by difficulty, and leaves the result in PickedLayerIndex. Each pick
 * overwrites the one before, so it must be read before the group is used for the next segment.
 */
namespace LevelData.Tiled;

public static partial class BuildMapFromSegments
{
    /// <summary>When a layer of the template takes part.</summary>
    public sealed class LayerRule
    {
        public string? Group;
        /// <summary>
        /// Set by ReadLayerRules, and null exactly when Group is null after reading.
        /// </summary>
        public LayerGroup? InGroup;
        public double Weight = 100;

        /// <summary>Changes the weight each time that the layer is picked at random.</summary>
        public float WeightModifiedForPicked = 1;
        public float Difficulty;
        public bool ExcludeIfEmpty;
        public HashSet<string> Tags = [];
        /// <summary>
        /// Not a property of the map but the outcome of matching Tags with the wanted ones.
        /// </summary>
        public bool IncludedByTags;

        /// <summary>
        /// The layer argument is an index into the layers of the map, which the segment's array
        /// shares.
        /// </summary>
        public bool SuitsContentOf(Segment segment, int layer) => !ExcludeIfEmpty || segment.objectsPerLayerIndex[layer] is { Count: > 0 };
    }

    /// <summary>Layers of which each segment gets at most one.</summary>
    public sealed class LayerGroup
    {
        /// <summary>-1 for none.</summary>
        public int PickedLayerIndex = -1;
        public readonly List<int> LayerIndices = [];

        /// <summary>Draws nothing when no layer has any weight.</summary>
        public void PickRandomLayer(LayerRule[] layerRules, Segment segment, RandomStream rnd)
        {
            // Cleared first so that a group without a candidate does not keep the layer of an
            // earlier segment.
            PickedLayerIndex = -1;
            var sum = 0.0;
            foreach (var layer in LayerIndices)
            {
                if (IsCandidate(layer))
                    sum += layerRules[layer].Weight;
            }
            if (sum == 0)
                return;

            // Walks the weights until the drawn share is used up. With weights 100, 50, 50 and a
            // draw of 0.6, left is 120; the first layer takes 100 off, and 20 is below 50, so the
            // second is picked.
            var left = Draw(rnd) * sum;
            PickedLayerIndex = LayerIndices[^1];
            foreach (var layer in LayerIndices)
            {
                if (!IsCandidate(layer))
                    continue;
                if (layerRules[layer].Weight > left)
                {
                    PickedLayerIndex = layer;
                    return;
                }
                left -= layerRules[layer].Weight;
            }

            bool IsCandidate(int layer) => layerRules[layer].IncludedByTags && layerRules[layer].SuitsContentOf(segment, layer);
        }

        /// <summary>Picks the layer nearest to a difficulty and returns its own; 0 when no layer has one.</summary>
        public float PickLayerByDifficulty(float wantedDifficulty, Segment segment, LayerRule[] layerRules)
        {
            PickedLayerIndex = -1;
            var nearest = float.MaxValue;
            foreach (var layer in LayerIndices)
            {
                var rule = layerRules[layer];
                var distance = MathF.Abs(rule.Difficulty - wantedDifficulty);
                // Layers without a difficulty are passed over. On equal distance the earlier layer
                // stays: with difficulties 1 and 3, a wish for 2 picks the first.
                if (rule.Difficulty <= 0 || distance >= nearest || !rule.SuitsContentOf(segment, layer))
                    continue;
                nearest = distance;
                PickedLayerIndex = layer;
            }
            return PickedLayerIndex < 0 ? 0 : layerRules[PickedLayerIndex].Difficulty;
        }
    }

    /// <summary>
    /// OfLayers has the same indices as the layers of the map; Groups is ordered by the first layer
    /// of each group.
    /// </summary>
    private readonly record struct LayerRules(LayerRule[] OfLayers, List<LayerGroup> Groups);

    private static LayerRules ReadLayerRules(Proto.Tiled.Map srcMap, HashSet<string> wantedTags, HashSet<string>? seenSegmentedTags)
    {
        var groups = new List<LayerGroup>();
        var groupsByName = new Dictionary<string, LayerGroup>();
        var rules = new LayerRule[srcMap.Layers.Count];
        for (var i = 0; i < rules.Length; i++)
        {
            var rule = rules[i] = ReadLayerRule(srcMap, srcMap.Layers[i].Properties);
            // A layer without tags is included whatever is wanted; otherwise one common tag is
            // enough.
            rule.IncludedByTags = rule.Tags.Count == 0 || rule.Tags.Overlaps(wantedTags);
            // Collects the tags of excluded layers as well, so the caller learns of all that
            // occur.
            seenSegmentedTags?.UnionWith(rule.Tags);
            if (rule.Group is null)
                continue;
            if (!groupsByName.TryGetValue(rule.Group, out var group))
            {
                groupsByName[rule.Group] = group = new LayerGroup();
                groups.Add(group);
            }
            group.LayerIndices.Add(i);
            rule.InGroup = group;
        }
        return new LayerRules(rules, groups);
    }

    /// <summary>
    /// Negative weights and difficulties are raised to 0, as a negative weight would upset the sum
    /// and the walk in PickRandomLayer.
    /// </summary>
    private static LayerRule ReadLayerRule(Proto.Tiled.Map srcMap, uint properties)
    {
        var rule = new LayerRule
        {
            Group = srcMap.GetString(properties, "group", "", true),
            Weight = Math.Max(srcMap.GetFloat(properties, "weight", 100), 0),
            WeightModifiedForPicked = srcMap.GetFloat(properties, "weightmodifier", 1),
            ExcludeIfEmpty = srcMap.GetBool(properties, "excludeifempty", false),
            Difficulty = Math.Max(srcMap.GetFloat(properties, "difficulty", 0), 0),
            Tags = StringTools.Undelimit(srcMap.GetString(properties, "tags", "", true)).ToHashSet(),
        };
        // Layers with a difficulty but no group name share one group, so that they compete with
        // each other. A named group is kept even when there is a difficulty.
        if (string.IsNullOrWhiteSpace(rule.Group))
            rule.Group = rule.Difficulty > 0 ? "[difficulty]" : null;
        return rule;
    }
}
