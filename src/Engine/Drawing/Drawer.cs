namespace Brightoak.Engine;

/// <summary>Something visible in the world.</summary>
public abstract class Drawer : DrawEntry
{
    private ShaderParams? _params;

    public Material? Material { get; set; }

    /// <summary>Shader parameters of this drawer alone; they override the material's.</summary>
    public ShaderParams Params => _params ??= new ShaderParams();

    public string SortingLayer
    {
        get => SortingLayers.Name(LayerIndex);
        set => LayerIndex = SortingLayers.Find(value);
    }

    public int SortingOrder { get; set; }

    internal override int Order => SortingOrder;
    internal override uint Layers => 1u << Object.Layer;

    internal override void PaintEntry(Painter painter)
    {
        painter.Place(Transform.ToWorld);
        painter.Use(Material, _params);
        Paint(painter);
    }

    /// <summary>Paints in the object's own units.</summary>
    protected abstract void Paint(Painter painter);

    /// <summary>Overrides must call the base: it adds the drawer to the drawing order.</summary>
    protected internal override void OnEnabled() => DrawSystem.Add(this);

    protected internal override void TakeStateFrom(Component source)
    {
        if (source is not Drawer other)
            return;
        Material = other.Material;
        LayerIndex = other.LayerIndex;
        SortingOrder = other.SortingOrder;
        if (other._params is not null)
            Params.CopyFrom(other._params);
    }
}
