/*
 * Joins filters with "or", whereas the filters added to a query must all accept. Without members
 * it accepts nothing.
 */
namespace GameplayQuery;

/// <summary>Accepts what any of its members accepts.</summary>
public sealed class CompoundSpatialFilter(params ISpatialFilter[] filters) : SpatialFilterBase
{
    public override bool Accept(ShapeBase shape, Vec2 p)
    {
        foreach (var filter in filters)
        {
            if (filter.Accept(shape, p))
                return true;
        }
        return false;
    }

    public override bool Accept(Vec2 p)
    {
        foreach (var filter in filters)
        {
            if (filter.Accept(p))
                return true;
        }
        return false;
    }

    /// <summary>
    /// Members are cloned as well, and the precise flag is handed over because the constructor does
    /// not take it.
    /// </summary>
    public override ISpatialFilter Clone() =>
        new CompoundSpatialFilter(Array.ConvertAll(filters, filter => filter.Clone())).Precise(IsPrecise());
}
