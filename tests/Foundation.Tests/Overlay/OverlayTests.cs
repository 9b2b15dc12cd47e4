/*
 * Checks the debug overlay at three places: the mesh built for a text, the texture that holds a
 * graph's samples, and the error a drawer reports when it is collected without being disposed. The
 * first two read the generated data back and compare it; the last depends on the garbage collector
 * and therefore on the order of its steps.
 */
using System.Runtime.CompilerServices;
using Morrowen.DebugDraw;
using Drawer = Morrowen.DebugDraw.Drawer;

public class OverlayTests : EngineTest
{
    /// <summary>
    /// Each line needs 16 vertices for its frame and 4 for each letter, which is 6 wide: "AB" gives
    /// 16 + 8 = 24, two lines give 32 + 8 = 40. An empty text is still 8 wide. The $$ marks and the
    /// é add neither vertices nor width.
    /// </summary>
    [Theory]
    [InlineData("AB", 24, 70, 484)]
    [InlineData("A\nB", 40, 64, 472)]
    [InlineData("", 16, 58, 484)]
    [InlineData("a$$b$$c\u00e9", 28, 76, 484)]
    [InlineData("\t\t", 24, 100, 484)]
    public void A_text_is_framed_below_and_right_of_its_corner(string text, int vertices, int right, int bottom)
    {
        using var renderer = new TextRenderer(OverlayFont.Create(), 1);
        var mesh = new Mesh();

        renderer.GenerateMesh(ReadOnlyString.CreateRef(text), null, 50, 500, 0, mesh);

        var points = mesh.Vertices.ToArray();
        Assert.Equal(
            (vertices, 50, right, bottom, 500),
            (points.Length, (int)points.Min(p => p.x), (int)points.Max(p => p.x), (int)points.Min(p => p.y), (int)points.Max(p => p.y))
        );
    }

    [Fact]
    public void A_graph_shifts_its_history_and_rescales_it_when_the_peak_rises()
    {
        using var graph = new Graph();
        graph.GraphDrawer.Setup(3, 10, Colors.Pink, 1, 5, true);
        string Samples() => string.Join(' ', graph.GraphDrawer.Material!.MainTexture!.ReadPixels().Select(texel => $"{texel.r}+{texel.g}"));

        // Red holds the first value and green the rest up to the second, relative to the scale of
        // 10: 5 gives 127, and 8 - 5 = 3 gives 76.
        graph.AddSample(5, 8);
        graph.AddSample(10, 0);
        Assert.Equal("0+0 127+76 255+0", Samples());

        // A value above the scale lifts it from 10 to 15, and the stored texels shrink by two
        // thirds: 127 becomes 84, 255 becomes 170, and the new 12 is 204. The oldest sample drops
        // out.
        graph.AddSample(12, 0);
        Assert.Equal("84+50 170+0 204+0", Samples());
    }

    [Fact]
    public void A_forgotten_drawer_reports_its_leaks_without_ending_the_process()
    {
        ExpectError("[DebugDraw]");
        Forget();

        // The finalizer runs on its own thread, so the test waits for it and then lets a frame
        // pass before it looks for the report.
        GC.Collect();
        GC.WaitForPendingFinalizers();
        Frames();

        Assert.Contains("[DebugDraw] Color Material not destroyed", ClaimErrors());
    }

    /// <summary>
    /// Without inlining, the reference to the drawer dies with this method's stack frame. Inlined,
    /// it could stay alive in the test, and the collector would not finalize the drawer.
    /// </summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    private static void Forget()
    {
        var drawer = new Drawer(new TextRenderer(OverlayFont.Create(), 1));
        drawer.AddQuad(Drawer.NO_TIMEOUT, Colors.Blue, 0, 10, 10, 0);
        drawer.AddText(Drawer.NO_TIMEOUT, ReadOnlyString.CreateRef("live"), true, 0, 0);
        drawer.AddGraph(Drawer.GraphType.Delta, 0, 10, 10, 0, Colors.Pink, 8, 1, 1, 1, false);
    }
}
