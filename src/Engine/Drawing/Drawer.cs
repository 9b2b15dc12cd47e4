namespace Brightoak.Engine;

/// <summary>Something visible in the world.</summary>
public abstract class Drawer : Component, IDrawEntry
{
    private ShaderParams? _params;
    private int _layer;

    public Material? Material { get; set; }

    /// <summary>Shader parameters of this drawer alone; they override the material's.</summary>
    public ShaderParams Params => _params ??= new ShaderParams();

    public string SortingLayer
    {
        get => SortingLayers.Name(_layer);
        set => _layer = SortingLayers.Find(value);
    }

    public int SortingOrder { get; set; }

    bool IDrawEntry.IsShown => IsRunning;
    bool IDrawEntry.IsListed { get; set; }
    int IDrawEntry.LayerIndex => _layer;
    int IDrawEntry.Order => SortingOrder;
    float IDrawEntry.Z => Transform.ToWorld.m23;
    int IDrawEntry.Number => Number;

    uint IDrawEntry.Layers => 1u << Object.Layer;

    void IDrawEntry.Paint(Painter painter)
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
        _layer = other._layer;
        SortingOrder = other.SortingOrder;
        if (other._params is not null)
            Params.CopyFrom(other._params);
    }
}
