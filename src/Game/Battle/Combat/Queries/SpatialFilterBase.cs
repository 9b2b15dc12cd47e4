/*
 * Keeps the precise flag for spatial filters and clones them shallowly, so a filter that owns
 * other filters must override Clone.
 */
namespace GameplayQuery;

public abstract class SpatialFilterBase : ISpatialFilter
{
    private bool _precise;

    public abstract bool Accept(ShapeBase shape, Vec2 p);

    public abstract bool Accept(Vec2 p);

    public virtual ISpatialFilter Clone() => (ISpatialFilter)MemberwiseClone();

    public bool IsPrecise() => _precise;

    public SpatialFilterBase Precise(bool p)
    {
        _precise = p;
        return this;
    }
}
