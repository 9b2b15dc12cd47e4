/*
 * Draws debug texts and a graph through a camera of their own and checks the exact pixels they
 * cover. A second camera supplies the background, and the drawer must be attached to the screen
 * camera before anything it holds can show. Each check compares two frames, so the order of the
 * Frame calls matters: a text added with 0 is gone after one of them.
 */
using Morrowen.DebugDraw;
using Drawer = Morrowen.DebugDraw.Drawer;

public class OverlayScreenshotTests : ScreenshotTest
{
    [Fact]
    public void Texts_and_graphs_show_at_their_pixels_until_they_expire() =>
        OnScreen(
            540,
            960,
            () =>
            {
                using var drawer = new Drawer(new TextRenderer(OverlayFont.Create(), 1));
                New("Background").Add<Camera>().Clear = Colors.DarkBlue;
                var camera = Helpers.CreateScreenCamera(null, 4);
                Helpers.AttachDrawerToCamera(drawer, camera);
                var empty = Frame();

                drawer.AddText(0, ReadOnlyString.CreateRef("AB"), true, 50, 500);
                // Two glyphs of 10 by 16 pixels; the 500 is their upper edge, so they reach down
                // to 484.
                Assert.Equal(new Rect(50, 484, 20, 16), Frame().ChangesTo(empty));
                Assert.Equal(default, Frame().ChangesTo(empty));

                var graph = drawer.AddGraph(Drawer.GraphType.Value, 200, 200, 500, 100, Colors.Pink, 30, 10, 1, 5, false);
                // Taken with the empty graph already on screen, so the next comparison finds the
                // new column alone.
                var before = Frame();
                drawer.AddSampleToGraph(graph, 5, 8);
                var column = Frame().ChangesTo(before);
                Assert.Equal((490, 10), (column.x, column.width));
                Assert.InRange(column.yMax, 178, 181);

                drawer.SetTextStyle(new TextStyling { FontSize = 2 });
                // The 95 printable ASCII characters from the space to the tilde, in rows of 32, 32
                // and 31.
                var glyphs = Enumerable.Range(' ', 95).Select(code => (char)code).Chunk(32).Select(row => new string(row));
                drawer.AddText(0, ReadOnlyString.CreateRef(string.Join('\n', glyphs) + "\nThe $$quick$$ brown fox jumps"), true, 20, 320);
                Frame();
                Keep("overlay");
                // Detaches the camera while the drawer still exists; the using disposes of it only
                // at the end of the block.
                Helpers.RemoveDrawerFromCamera(camera);
            }
        );
}
