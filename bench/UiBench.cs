/*
 * Builds a list of 100 rows with four parts each and times frames, layout and hit testing on it.
 * Build nests a horizontal layout in every row of a vertical one, so a change in one part can pass
 * up to the list. The benchmarks share this tree and do not rebuild it.
 */
using BenchmarkDotNet.Attributes;

namespace Brightoak.Bench;

/// <summary>A busy screen: a list of 100 rows, each with a sprite and four parts side by side.</summary>
[MemoryDiagnoser]
public class UiBench
{
    private UiRect _list = null!;
    /// <summary>
    /// After Build this is the last part of the last row, the one that ChangedFrame resizes.
    /// </summary>
    private LayoutValues _part = null!;

    [GlobalSetup]
    public void Build()
    {
        EngineHost.Reset();
        var camera = New("camera").Add<Camera>();
        camera.OrthoSize = 480;
        camera.Transform.LocalPosition = new Vec3(270, 480);
        _list = New("list", UiCanvas.Make("canvas", null, camera).Transform).Rect;
        var column = _list.Object.Add<VerticalLayout>();
        column.SetsHeight = true;
        column.Spacing = 4;
        _list.Object.Add<SizeFitter>().Vertical = FitMode.Preferred;
        for (var i = 0; i < 100; i++)
        {
            var row = New("row", _list);
            row.Add<UiImage>();
            row.Add<HorizontalLayout>().SetsWidth = true;
            for (var j = 0; j < 4; j++)
            {
                _part = New("part", row.Transform).Add<LayoutValues>();
                _part.PreferredWidth = 50;
                _part.Object.Add<UiImage>();
            }
        }
        New("pointer").Add<PointerModule>();
        // Settles the first layout before anything is timed.
        EngineHost.RunFrames(10);
    }

    /// <summary>Nothing changes.</summary>
    [Benchmark(Baseline = true)]
    public void SteadyFrame() => EngineHost.Step();

    /// <summary>One part grows, and the list is laid out again.</summary>
    [Benchmark]
    public void ChangedFrame()
    {
        // Alternates between 51 and 52 as the frame number goes up. A fixed width would be a
        // change only once.
        _part.PreferredWidth = 51 + Clock.Frame % 2;
        EngineHost.Step();
    }

    [Benchmark]
    public void WholeLayout() => Layout.RebuildNow(_list);

    /// <summary>
    /// Returning the hit keeps the call from being optimised away.
    /// </summary>
    [Benchmark]
    public PointerHit? Hit() => Ui.Hit(new Vec2(300, 400));
}
