namespace Brightoak.Engine.Desktop;

/// <summary>
/// Finds room for rectangles on square pages. Each is cut from the smallest free area that holds it, so that glyphs fill the gaps between
/// large sprites. A cut is undone when both of its parts are free again.
/// </summary>
internal sealed class PagePacker(int size)
{
    /// <summary>Hardly anything fits into a thinner strip, and it would slow every search.</summary>
    private const int Thinnest = 8;

    private readonly List<Area> _offered = [];
    private readonly Dictionary<Region, Area> _taken = [];

    public int PageCount { get; private set; }

    public void AddPage() => Offer(new Area(new Region(PageCount++, 0, 0, size, size), null));

    public void Clear()
    {
        _offered.Clear();
        _taken.Clear();
        PageCount = 0;
    }

    public bool HasRoom(int width, int height) => Smallest(width, height) is not null;

    public bool TryTake(int width, int height, out Region taken)
    {
        taken = default;
        if (Smallest(width, height) is not { } area)
            return false;

        Withdraw(area);
        // The corner goes to the part that it makes largest.
        var whole = area.Region;
        area =
            (whole.Width - width) * whole.Height > whole.Width * (whole.Height - height)
                ? CutBelow(CutRight(area, width), height)
                : CutRight(CutBelow(area, height), width);
        taken = area.Region;
        _taken.Add(taken, area);
        return true;
    }

    public void Return(Region taken)
    {
        if (!_taken.Remove(taken, out var area))
            return;
        for (; area.Sibling is { IsFree: true } sibling; area = area.Parent!)
            Withdraw(sibling);
        Offer(area);
    }

    private Area? Smallest(int width, int height)
    {
        Area? best = null;
        var bestSize = int.MaxValue;
        foreach (var area in _offered)
        {
            var free = area.Region;
            if (width <= free.Width && height <= free.Height && free.Width * free.Height < bestSize)
                (best, bestSize) = (area, free.Width * free.Height);
        }
        return best;
    }

    private Area CutRight(Area area, int width)
    {
        var whole = area.Region;
        return Cut(area, whole with { Width = width }, whole with { X = whole.X + width, Width = whole.Width - width });
    }

    private Area CutBelow(Area area, int height)
    {
        var whole = area.Region;
        return Cut(area, whole with { Height = height }, whole with { Y = whole.Y + height, Height = whole.Height - height });
    }

    /// <summary>Offers the rest and returns the part that is kept.</summary>
    private Area Cut(Area area, Region kept, Region rest)
    {
        if (kept == area.Region)
            return area;
        var first = new Area(kept, area);
        first.Sibling = new Area(rest, area) { Sibling = first };
        Offer(first.Sibling);
        return first;
    }

    private void Offer(Area area)
    {
        area.IsFree = true;
        if (Math.Min(area.Region.Width, area.Region.Height) < Thinnest)
            return;
        area.Index = _offered.Count;
        _offered.Add(area);
    }

    private void Withdraw(Area area)
    {
        area.IsFree = false;
        if (area.Index < 0)
            return;
        var last = _offered[^1];
        _offered[area.Index] = last;
        last.Index = area.Index;
        _offered.RemoveAt(_offered.Count - 1);
        area.Index = -1;
    }

    /// <summary>A whole page, or one of the two parts of a cut.</summary>
    private sealed class Area(Region region, Area? parent)
    {
        public Region Region { get; } = region;
        public Area? Parent { get; } = parent;
        public Area? Sibling { get; set; }
        public bool IsFree { get; set; }

        /// <summary>Its place among the offered areas, or -1.</summary>
        public int Index { get; set; } = -1;
    }
}
