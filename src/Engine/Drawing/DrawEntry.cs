namespace Brightoak.Engine;

/// <summary>
/// One entry in the order in which all cameras draw: by sorting layer, sorting order, z from far to near, and creation. It is added by
/// <see cref="DrawSystem.Add"/> and removed when it is no longer running.
/// </summary>
// A class, because each frame asks every entry for its place: calls through an interface of many types take several times as long.
public abstract class DrawEntry : Component
{
    private protected DrawEntry() { }

    /// <summary>Maintained by <see cref="DrawSystem"/>.</summary>
    internal bool IsListed { get; set; }

    /// <summary>The index of the sorting layer.</summary>
    internal int LayerIndex { get; private protected set; }
    internal abstract int Order { get; }

    /// <summary>Only cameras that see one of these layers paint the entry.</summary>
    internal abstract uint Layers { get; }

    /// <summary>Sets the painter's transform and material, and paints.</summary>
    internal abstract void PaintEntry(Painter painter);
}
