public sealed class PagesTests : ScreenshotTest
{
    /// <summary>Four of these fill a page.</summary>
    private const int Side = 1000;

    [Fact]
    public void Sprites_beyond_the_first_pages_are_drawn_and_idle_ones_make_room() =>
        OnScreen(
            540,
            960,
            () =>
            {
                LookTests.MakeCamera();
                EngineHost.Device.TrimPages();
                var textures = Enumerable.Range(0, 40).Select(Plain).ToArray();
                var shown = 0..0;
                New("Painted").Add<PaintedDrawer>().Screenshot = painter =>
                {
                    for (var i = shown.Start.Value; i < shown.End.Value; i++)
                        painter.Quad(textures[i], new Rect(i * 10, 0, 10, 10), new Rect(0, 0, 1, 1), Color.White);
                };

                // The second group takes the regions of the first, which comes back all the same.
                foreach (var group in new[] { 0..20, 20..40, 0..20 })
                {
                    shown = group;
                    var screenshot = Frame();
                    for (var i = group.Start.Value; i < group.End.Value; i++)
                        Assert.Equal(ColorOf(i), screenshot.At(i * 10 + 5, 5));
                    shown = 0..0;
                    EngineHost.RunFrames(130);
                }
                var newPage = EngineHost.Device.Upload(new byte[2000 * 2000 * 4], 2000, 2000).Page;
                // A group fills five pages, and what earlier tests left on the first may add one. Without eviction it would be ten.
                Assert.InRange(newPage, 5, 6);
                EngineHost.Device.TrimPages();
            }
        );

    [Fact]
    public void A_slow_change_of_sprites_needs_no_more_pages() =>
        OnScreen(
            540,
            960,
            () =>
            {
                LookTests.MakeCamera();
                EngineHost.Device.TrimPages();
                var textures = Enumerable.Range(0, 40).Select(Plain).ToArray();
                var first = 0;
                New("Painted").Add<PaintedDrawer>().Screenshot = painter =>
                {
                    foreach (var texture in textures.AsSpan(first, 4))
                        painter.Quad(texture, new Rect(0, 0, 10, 10), new Rect(0, 0, 1, 1), Color.White);
                };
                for (var page = 0; page < 10; page++)
                {
                    first = page * 4;
                    EngineHost.RunFrames(40);
                }

                // Of these ten pages, only what was drawn lately stays. Filling them up shows how many there are.
                var full = new byte[2000 * 2000 * 4];
                while (EngineHost.Device.HasRoom(2000, 2000))
                    EngineHost.Device.Upload(full, 2000, 2000);
                Assert.InRange(EngineHost.Device.Upload(full, 2000, 2000).Page, 4, 5);
                EngineHost.Device.TrimPages();
            }
        );

    private static Color32 ColorOf(int index) => new((byte)(index * 6), 100, 200);

    private static Texture Plain(int index) =>
        new(Side, Side, pixels => System.Runtime.InteropServices.MemoryMarshal.Cast<byte, Color32>(pixels).Fill(ColorOf(index)));
}
