namespace Brightoak.Engine;

/// <summary>Distances from the four edges of a rectangle inwards.</summary>
public record struct Border(float Left, float Bottom, float Right, float Top)
{
    public Border(float all)
        : this(all, all, all, all) { }
}
