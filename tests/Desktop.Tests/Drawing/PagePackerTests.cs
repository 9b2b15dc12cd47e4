/*
 * Checks how PagePacker hands out rectangles on square pages and takes them back. Pages are added
 * by the caller: TryTake reports failure when no page has room, and AddPage makes a new one. The
 * tests cover random traffic, one large region reused again and again, and the joining of freed
 * room between small regions that stay.
 */
using Brightoak.Engine.Desktop;

public sealed class PagePackerTests
{
    private const int Size = 2048;

    [Fact]
    public void Sprites_that_come_and_go_never_overlap_or_leave_their_page()
    {
        // A fixed seed repeats the same sizes in every run, so a failure can be reproduced.
        var random = new Random(1);
        var packer = new PagePacker(Size);
        List<Region> taken = [];
        for (var i = 0; i < 3000; i++)
        {
            // Sides are usually 8 to 116, and up to 1396 in every fiftieth round. That always fits
            // an empty page, so the loop below ends.
            var most = i % 50 == 0 ? 350 : 30;
            var (width, height) = (random.Next(2, most) * 4, random.Next(2, most) * 4);
            Region place;
            while (!packer.TryTake(width, height, out place))
                packer.AddPage();

            Assert.Equal((width, height), (place.Width, place.Height));
            Assert.True(place.X + width <= Size && place.Y + height <= Size);
            Assert.DoesNotContain(taken, other => other.Page == place.Page && Area(other).Overlaps(Area(place)));
            taken.Add(place);
            // One region goes back for every three taken, so the pages fill up while gaps keep
            // opening.
            if (i % 3 != 0)
                continue;
            var gone = random.Next(taken.Count);
            packer.Return(taken[gone]);
            taken.RemoveAt(gone);
        }
    }

    [Fact]
    public void A_banner_that_is_swapped_over_and_over_needs_no_further_page()
    {
        var packer = new PagePacker(Size);
        packer.AddPage();
        // Stays taken, so the page is never quite empty when the banner comes back.
        packer.TryTake(16, 16, out _);
        for (var i = 0; i < 100; i++)
        {
            // A hundred banners would need about 22 million texels and the page has 4.2 million,
            // so this succeeds only if returned room is used again.
            Assert.True(packer.TryTake(772, 284, out var banner));
            packer.Return(banner);
        }
    }

    [Fact]
    public void Room_comes_back_in_one_piece_although_glyphs_stay()
    {
        var packer = new PagePacker(Size);
        packer.AddPage();
        List<Region> sprites = [];
        // Takes a small glyph before each sprite and never returns it. If glyphs were strewn among
        // the sprites, they would split the room that is asked for at the end.
        while (packer.TryTake(12, 16, out _) && packer.TryTake(100 + sprites.Count % 7 * 8, 120, out var sprite))
            sprites.Add(sprite);
        Assert.False(packer.HasRoom(1000, 1000));

        sprites.ForEach(packer.Return);
        Assert.True(packer.TryTake(1000, 1000, out _));
    }

    private static Rect Area(Region region) => new(region.X, region.Y, region.Width, region.Height);
}
