namespace Brightoak.Engine.Desktop;

/// <summary>
/// Finds room for rectangles on square pages. Each goes into the smallest free area that holds it, and the rest of that area is cut in
/// two, so that glyphs fill the gaps between large sprites.
/// </summary>
internal sealed class PagePacker(int size)
{
    /// <summary>Hardly anything fits into a thinner strip, and it would slow every search.</summary>
    private const int Thinnest = 8;

    private readonly List<Region> _free = [];
    private readonly List<int> _takenOnPage = [];

    public int PageCount => _takenOnPage.Count;

    public void AddPage()
    {
        _free.Add(new Region(PageCount, 0, 0, size, size));
        _takenOnPage.Add(0);
    }

    public void Clear()
    {
        _free.Clear();
        _takenOnPage.Clear();
    }

    public bool TryTake(int width, int height, out Region taken)
    {
        var (best, bestArea) = (-1, int.MaxValue);
        for (var i = 0; i < _free.Count; i++)
        {
            var free = _free[i];
            if (width <= free.Width && height <= free.Height && free.Width * free.Height < bestArea)
                (best, bestArea) = (i, free.Width * free.Height);
        }
        taken = default;
        if (best < 0)
            return false;

        var area = _free[best];
        _free.RemoveAt(best);
        taken = area with { Width = width, Height = height };
        _takenOnPage[area.Page]++;

        // The corner goes to the part that it makes largest.
        var right = area with
        {
            X = area.X + width,
            Width = area.Width - width,
        };
        var below = area with { Y = area.Y + height, Height = area.Height - height };
        if (right.Width * right.Height > below.Width * below.Height)
            below = below with { Width = width };
        else
            right = right with { Height = height };
        Offer(right);
        Offer(below);
        return true;
    }

    /// <summary>Free areas are joined only when their whole page is empty; until then they serve what is no larger.</summary>
    public void Return(Region taken)
    {
        if (--_takenOnPage[taken.Page] > 0)
        {
            Offer(taken);
            return;
        }
        _free.RemoveAll(free => free.Page == taken.Page);
        _free.Add(new Region(taken.Page, 0, 0, size, size));
    }

    private void Offer(Region area)
    {
        if (Math.Min(area.Width, area.Height) >= Thinnest)
            _free.Add(area);
    }
}
