/*
 * Turns an object drawn on the map into a trigger with conditions, effects and a placement.
 * ParseTriggerObject gets both lists from ReadTrigger, drops empty entries, settles the tags and
 * then has CheckEffects look over the result. CheckEffects also gathers animation names in
 * _skeletonNames, which AddSkeletons enters in the map, so that call has to come after the
 * triggers are parsed. Unreadable JSON ends in a warning and a trigger that still gets its id and
 * placement.
 */
using Brightoak.ZelPooling;

namespace LevelData.Tiled;

// Areas that make something happen. Their conditions and effects are lists in JSON.
public sealed partial class TiledMapLoader
{
    private readonly List<string> _skeletonNames = [];

    private Trigger ParseTriggerObject(Proto.Tiled.Object obj, bool ignoreMissingCondition)
    {
        var id = DisplayName(obj);
        var trigger = ReadTrigger(obj, id);
        // Both length checks see the lists before gaps are removed, so a list of nothing but null
        // entries gets the gap warning and not this one.
        if (trigger.conditions.Length == 0 && !ignoreMissingCondition)
            AddWarning("Trigger {0} has no conditions", id);
        if (trigger.effects.Length == 0)
            AddWarning("Trigger {0} has no effects", id);
        // Gaps go first because the loops below dereference each entry.
        trigger.conditions = WithoutGaps(trigger.conditions, "conditions", id);
        trigger.effects = WithoutGaps(trigger.effects, "effects", id);

        foreach (var condition in trigger.conditions)
            condition.TargetTag = TagOf(condition.TargetTag, condition.Variable);
        foreach (var effect in trigger.effects)
            effect.TargetTag = TagOf(effect.TargetTag, effect.Variable);
        // Has to follow the loops above: it compares tags with an empty string, and TagOf has
        // turned null into one by then.
        CheckEffects(trigger.effects, id);

        var (place, size) = (PlaceOf(obj), SizeOf(obj));
        trigger.Id = id;
        trigger.Name = obj.Name;
        trigger.CleanId = obj.Id.ToString();
        // Tiled's y axis points down and its angles run clockwise, so y is flipped and the angle
        // negated. At rotation 0 the local point (10, 20) lands at place + (10, -20).
        trigger.matrix = Matrix4.Trs(place, Rotation.FromDegrees(-obj.Rotation), new Vec3(1, -1, 1));
        trigger.inverse = trigger.matrix.Inverse;
        trigger.position = place;
        trigger.size = size;
        trigger.rectanglePosition = new Rect(place, size);
        return trigger;
    }

    private Trigger ReadTrigger(Proto.Tiled.Object obj, string id)
    {
        var conditions = _tiledMap.GetString(obj.Properties, "condition", "[]");
        var effects = _tiledMap.GetString(obj.Properties, "effect", "[]");
        try
        {
            // Both properties are pasted in as raw JSON and parsed as one text, so a syntax error
            // in either loses both lists.
            var text = $"{{\"conditions\": {conditions}, \"effects\": {effects}}}";
            var trigger = JsonTools.DeserializeWithErrorParsing<Trigger>(text, "<unknown>");
            trigger.conditions ??= [];
            trigger.effects ??= [];
            return trigger;
        }
        catch (Exception exception)
        {
            AddWarning("Error on condition and/or effect on trigger '{0}': {1}", id, BeginningOf(exception));
            return new Trigger();
        }
    }

    private T[] WithoutGaps<T>(T[] entries, string kind, string id)
        where T : class
    {
        var present = Array.FindAll(entries, static entry => entry is not null);
        // One warning for each dropped entry: with 5 entries and 3 present, i runs over 3 and 4.
        for (var i = present.Length; i < entries.Length; i++)
            AddWarning($"Empty trigger {kind} on {id}, possibly too many commas");
        return present;
    }

    /// <summary>Tags are in lower case; flags of the level, which share the field, keep their own spelling too.</summary>
    private static string TagOf(string? tag, string? variable) =>
        (string.IsNullOrEmpty(variable) ? tag ?? "" : variable).ToLowerInvariant();

    private void CheckEffects(TriggerEffect[] effects, string id)
    {
        for (var i = 0; i < effects.Length; i++)
        {
            var effect = effects[i];
            if (effect.EffectType is EffectType.SetMode or EffectType.Activate && effect.TargetTag == "")
                AddWarning("Trigger {0} has no target tag for effect #{1} (1 is the first index)", id, i + 1);
            if (effect.EffectType == EffectType.StartSkeletonAnim && !string.IsNullOrEmpty(effect.Parameter))
                _skeletonNames.Add(effect.Parameter);
        }
    }

    /// <summary>Asks the pools, which belong to the main thread. A battle server has none and takes every name.</summary>
    private void AddSkeletons(Map map)
    {
        foreach (var name in _skeletonNames)
        {
            var poolId = "UI/InGame/" + name;
            // Several effects may name the same animation; the entry made first stays.
            if (map.SkeletonAssets.ContainsKey(name))
                continue;
            if (ZQPoolManager.Instance is { } pools && !pools.HasPooling(poolId))
                AddWarning("Skeleton anim {0} not found.", name);
            else
                map.SkeletonAssets[name] = new Map.SkeletonAndMaterial { PoolId = poolId };
        }
    }
}
