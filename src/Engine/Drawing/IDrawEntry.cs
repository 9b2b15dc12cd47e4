namespace Brightoak.Engine;

/// <summary>
/// One entry in the order in which all cameras draw: by sorting layer, sorting order, z from far to near, and creation. It is added by
/// <see cref="DrawSystem.Add"/> and removed when it is no longer shown.
/// </summary>
internal interface IDrawEntry
{
    bool IsShown { get; }

    /// <summary>Maintained by <see cref="DrawSystem"/>.</summary>
    bool IsListed { get; set; }

    /// <summary>The index of the sorting layer.</summary>
    int LayerIndex { get; }
    int Order { get; }
    float Z { get; }
    int Number { get; }

    /// <summary>Only cameras that see one of these layers paint the entry.</summary>
    uint Layers { get; }

    /// <summary>Sets the painter's transform and material, and paints.</summary>
    void Paint(Painter painter);
}
