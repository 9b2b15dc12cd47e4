/*
 * Builds triggers from map objects and remembers which skeleton animations their effects start.
 * TiledMapLoader passes one reader to LogicBuilder on a worker thread and calls AddSkeletons once
 * that work is done, because only then is _skeletonNames complete. Within ParseTriggerObject the
 * order matters too: lists are read, gaps removed, tags settled, effects checked, and the
 * placement is filled in last. Problems in the data are reported through the parsed map's
 * warnings, and the trigger is returned all the same.
 */
using Brightoak.ZelPooling;

namespace LevelData.Tiled;

/// <summary>Reads the areas that make something happen. Their conditions and effects are lists in JSON.</summary>
internal sealed class TriggerReader(ParsedMap parsed)
{
    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;
    /// <summary>
    /// Filled by CheckEffects, read by AddSkeletons and never cleared; it may hold the same name
    /// more than once.
    /// </summary>
    private readonly List<string> _skeletonNames = [];

    public Trigger ParseTriggerObject(Proto.Tiled.Object obj, bool ignoreMissingCondition)
    {
        var id = ParsedMap.DisplayName(obj);
        var trigger = ReadTrigger(obj, id);
        // Counts entries before WithoutGaps runs, so null entries still count here. The caller can
        // silence this warning, but not the one for effects.
        if (trigger.conditions.Length == 0 && !ignoreMissingCondition)
            parsed.AddWarning($"Trigger {id} has no conditions");
        if (trigger.effects.Length == 0)
            parsed.AddWarning($"Trigger {id} has no effects");
        trigger.conditions = WithoutGaps(trigger.conditions, "conditions", id);
        trigger.effects = WithoutGaps(trigger.effects, "effects", id);

        foreach (var condition in trigger.conditions)
            condition.TargetTag = TagOf(condition.TargetTag, condition.Variable);
        foreach (var effect in trigger.effects)
            effect.TargetTag = TagOf(effect.TargetTag, effect.Variable);
        CheckEffects(trigger.effects, id);

        var (place, size) = (parsed.PlaceOf(obj), parsed.SizeOf(obj));
        trigger.Id = id;
        trigger.Name = obj.Name;
        trigger.CleanId = obj.Id.ToString();
        // Converts from the object's own axes, y down and clockwise angles, to level axes with y
        // up. An object turned by 90 degrees is passed on as -90.
        trigger.matrix = Matrix4.Trs(place, Rotation.FromDegrees(-obj.Rotation), new Vec3(1, -1, 1));
        trigger.inverse = trigger.matrix.Inverse;
        trigger.position = place;
        trigger.size = size;
        // Built from place and size alone; the rotation is only in the matrix and its inverse.
        trigger.rectanglePosition = new Rect(place, size);
        return trigger;
    }

    /// <summary>Asks the pools, which belong to the main thread. A battle server has none and takes every name.</summary>
    public void AddSkeletons(Map map)
    {
        foreach (var name in _skeletonNames)
        {
            var poolId = "UI/InGame/" + name;
            if (map.SkeletonAssets.ContainsKey(name))
                continue;
            // A name without a pool gets no entry, so two effects naming it give two warnings.
            // Without a pool manager the first condition fails and the name is entered unchecked.
            if (ZQPoolManager.Instance is { } pools && !pools.HasPooling(poolId))
                parsed.AddWarning($"Skeleton anim {name} not found.");
            else
                map.SkeletonAssets[name] = new Map.SkeletonAndMaterial { PoolId = poolId };
        }
    }

    private Trigger ReadTrigger(Proto.Tiled.Object obj, string id)
    {
        var conditions = _tiledMap.GetString(obj.Properties, "condition", "[]");
        var effects = _tiledMap.GetString(obj.Properties, "effect", "[]");
        try
        {
            // The doubled braces are literal ones. With neither property set, the text is
            // {"conditions": [], "effects": []}.
            var text = $"{{\"conditions\": {conditions}, \"effects\": {effects}}}";
            var trigger = JsonTools.DeserializeWithErrorParsing<Trigger>(text, "<unknown>");
            // An explicit null in the JSON would otherwise reach the caller, which reads Length at
            // once.
            trigger.conditions ??= [];
            trigger.effects ??= [];
            return trigger;
        }
        catch (Exception exception)
        {
            parsed.AddWarning($"Error on condition and/or effect on trigger '{id}'", exception);
            // The caller goes on with this trigger and reads its lists, so a new Trigger must
            // start with arrays that are not null.
            return new Trigger();
        }
    }

    private T[] WithoutGaps<T>(T[] entries, string kind, string id)
        where T : class
    {
        var present = Array.FindAll(entries, static entry => entry is not null);
        for (var i = present.Length; i < entries.Length; i++)
            parsed.AddWarning($"Empty trigger {kind} on {id}, possibly too many commas");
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
                parsed.AddWarning($"Trigger {id} has no target tag for effect #{i + 1} (1 is the first index)");
            if (effect.EffectType == EffectType.StartSkeletonAnim && !string.IsNullOrEmpty(effect.Parameter))
                _skeletonNames.Add(effect.Parameter);
        }
    }
}
