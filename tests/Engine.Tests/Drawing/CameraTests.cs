using System.Collections;

public sealed class CameraTests : EngineTest
{
    [Theory]
    [InlineData(540, 960, 0, 0, 1, 1)]
    [InlineData(1600, 900, 0, 0, 1, 1)]
    [InlineData(768, 1024, 0.125f, 0, 0.75f, 1)]
    [InlineData(540, 960, 0, 0.25f, 1, 0.5f)]
    public void Screen_and_world_map_onto_each_other(int width, int height, float x, float y, float w, float h)
    {
        RecordingDevice.Start(width, height);
        var camera = New("Camera").Add<Camera>();
        camera.OrthoSize = 512;
        camera.Viewport = new Rect(x, y, w, h);
        camera.Transform.LocalPosition = new Vec3(300, -200, -1000);
        camera.Transform.LocalRotation = Rotation.FromDegrees(20);

        Assert.Equal((int)(width * w), camera.PixelWidth);
        var centre = camera.WorldToScreen(new Vec3(300, -200, 5));
        Assert.Equal(new Vec3((x + w / 2) * width, (y + h / 2) * height, 1005), centre);
        foreach (var p in (ReadOnlySpan<Vec3>)[new(0, 0, 0), new(width, height, 10), new(17, 400, 990)])
        {
            var back = camera.WorldToScreen(camera.ScreenToWorld(p));
            Assert.InRange((back - p).Length, 0, 0.01f);
        }
    }

    [Fact]
    public void Cameras_draw_by_depth_and_the_marked_one_is_the_main_one()
    {
        var late = New("Late").Add<Camera>();
        var early = New("Early").Add<Camera>();
        late.Depth = 2;
        late.IsMain = true;
        List<string> drawn = [];
        late.AfterRender += () => drawn.Add("late");
        early.AfterRender += () => drawn.Add("early");
        Frames();
        Assert.Equal(["early", "late"], drawn);
        Assert.Same(late, Camera.Main);

        late.Object.SetActive(false);
        Assert.Null(Camera.Main);
    }

    [Fact]
    public void Frames_that_hurry_are_drawn_only_for_a_routine_that_waits_for_it()
    {
        static IEnumerator TakeScreenshot()
        {
            yield return Wait.EndOfFrame;
        }

        var drawn = 0;
        var camera = New("Camera").Add<Camera>();
        camera.AfterRender += () => drawn++;
        Frames();
        App.Hurry(3);
        Frames();
        Assert.Equal(1, drawn);
        camera.Run(TakeScreenshot());
        Frames();
        Assert.Equal(2, drawn);
        Frames();
        Assert.Equal(2, drawn);
        Frames();
        Assert.Equal(3, drawn);
    }
}
