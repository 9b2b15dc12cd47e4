/*
 * Settles the depth of objects that are placed relative to others of the same layer. Add takes
 * objects one by one, and either files them by name as settled or queues them until the object
 * they refer to is settled. Resolve must run after the last Add and after the transforms have
 * their own z, because it reads the z of the named object at that moment.
 */
using Morrowen.Utils.Runtime.Extensions;

namespace LevelData.Tiled;

/// <summary>Sorts objects directly in front of or behind those that they name in their property "above" or "below".</summary>
internal sealed class AboveBelowResolver(ParsedMap parsed)
{
    /// <summary>Nearer objects are drawn later.</summary>
    private const float Step = 0.000001f;

    /// <summary>
    /// Settled objects by name; of several with the same name, the last one settled is found.
    /// </summary>
    private readonly Dictionary<string, Transform> zResolved = [];
    private readonly List<UnresolvedZOrdering> zUnresolved = [];

    private readonly record struct UnresolvedZOrdering(
        Proto.Tiled.Object TiledObject,
        Transform Transform,
        float ZOffset,
        string RelativeTo
    );

    public void Add(Proto.Tiled.Object obj, Transform transform, Proto.Tiled.LayerOrObjectGroup layer)
    {
        var above = parsed.Document.GetString(obj.Properties, "above", "", true);
        var below = parsed.Document.GetString(obj.Properties, "below", "", true);
        if (above != "" && below != "")
            parsed.AddWarning($"Object {parsed.GetObjDesc(obj, layer)} have both above and below set");

        // If both are set, "above" wins. A smaller z is nearer, hence the negative offset.
        if (above != "")
            zUnresolved.Add(new UnresolvedZOrdering(obj, transform, -Step, above));
        else if (below != "")
            zUnresolved.Add(new UnresolvedZOrdering(obj, transform, Step, below));
        else
            MarkResolved(obj, transform);
    }

    public void Resolve()
    {
        // Chains settle step by step: if B is above A and C above B, B gets A's z less 0.000001
        // and C gets B's new z less the same. A pass that settles nothing ends the loop, so
        // circles cannot keep it running.
        while (zUnresolved.Count > 0)
        {
            var before = zUnresolved.Count;
            // Runs backwards so that RemoveAt moves only entries that were already visited.
            for (var i = before - 1; i >= 0; i--)
            {
                var (obj, transform, offset, relativeTo) = zUnresolved[i];
                if (!zResolved.TryGetValue(relativeTo, out var other))
                    continue;
                transform.SetLocalZ(other.LocalPosition.z + offset);
                MarkResolved(obj, transform);
                zUnresolved.RemoveAt(i);
            }
            if (zUnresolved.Count < before)
                continue;
            WarnOfRest();
            return;
        }
    }

    private void MarkResolved(Proto.Tiled.Object obj, Transform transform)
    {
        // Nameless objects cannot be referred to, so they need no entry.
        if (obj.Name != "")
            zResolved[obj.Name] = transform;
    }

    private void WarnOfRest()
    {
        parsed.AddWarning(
            "Could not resolve all above/below orderings. Check for circular dependencies or references to non existing objects."
        );
        foreach (var rest in zUnresolved)
            parsed.AddWarning($"Obj {parsed.GetObjDesc(rest.TiledObject, null)} references {rest.RelativeTo}");
    }
}
