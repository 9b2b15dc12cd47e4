/*
 * Compares what 1000 labels cost when their texts stay, change a number or become entirely new.
 * Setup starts the engine without a window and creates the labels once; each engine benchmark then
 * sets the texts and runs a single frame, in which the change takes effect. The last benchmark
 * paints the same kind of text with RichTextKit alone, without stepping the engine.
 */
using BenchmarkDotNet.Attributes;
using Brightoak.Engine.Desktop;
using SkiaSharp;
using Topten.RichTextKit;

namespace Brightoak.Bench;

/// <summary>Labels in headless frames. Each time is per label, with RichTextKit's own painting as the baseline.</summary>
[MemoryDiagnoser]
public class TextLabels
{
    private const int Count = 1000;
    private const string Paragraph =
        "The old keeper counts his coins by lamplight, and every evening the number is a little smaller than he remembers. "
        + "He blames the mice, the draught under the door, and, on bad days, the lamp itself, which has seen too much and says too little.";

    private readonly List<WorldLabel> _labels = [];
    private readonly SKBitmap _bitmap = new(600, 200);
    private readonly Style _style = new() { FontSize = 20, TextColor = SKColors.White };
    private readonly FontLibrary _fonts = new();
    private SKCanvas _canvas = null!;
    /// <summary>
    /// Runs on through all iterations, so each new text differs from the last and cannot be served
    /// from an earlier result.
    /// </summary>
    private int _number = 100_000;

    [GlobalSetup]
    public void Setup()
    {
        EngineHost.Reset();
        EngineHost.Start(
            new SteppedClock(),
            new NoInput(),
            new NoRenderDevice { IsVisible = true },
            new SkiaTextShaper(),
            new NoImageCodec(),
            new SilentOutput()
        );
        var camera = New("camera").Add<Camera>();
        camera.OrthoSize = 480;
        camera.Transform.Position = new Vec3(0, 0, -10);
        for (var i = 0; i < Count; i++)
        {
            var label = New("label").Add<WorldLabel>();
            label.Text = $"Gold {i + 100_000}";
            label.FontSize = 20;
            label.Size = new Vec2(480, 100);
            _labels.Add(label);
        }
        _canvas = new SKCanvas(_bitmap);
        // Lets the first preparation of all labels happen here rather than in the first measured
        // frame.
        EngineHost.RunFrames(3);
    }

    /// <summary>
    /// The time of one call is divided by the 1000 labels, and the other methods' ratios refer to
    /// this one.
    /// </summary>
    [Benchmark(Baseline = true, OperationsPerInvoke = Count)]
    public void Unchanged() => EngineHost.Step();

    [Benchmark(OperationsPerInvoke = Count)]
    public void ChangedNumber()
    {
        // Sixteen characters are enough: "Gold " and six digits take eleven.
        Span<char> text = stackalloc char[16];
        foreach (var label in _labels)
        {
            // Keeps the number at six digits, so the text length stays the same: 899,999 becomes
            // 999,999 and 900,000 becomes 100,000.
            text.TryWrite($"Gold {_number++ % 900_000 + 100_000}", out var length);
            label.SetText(text[..length]);
        }
        EngineHost.Step();
    }

    [Benchmark(OperationsPerInvoke = Count)]
    public void NewTextWithTags() => Change("Gold <color=#ffd700><b>", "</b></color>");

    /// <summary>
    /// Right-to-left letters followed by a number, so the text runs in both directions.
    /// </summary>
    [Benchmark(OperationsPerInvoke = Count)]
    public void NewHebrewText() => Change("\u05D6\u05D4\u05D1 ", "");

    /// <summary>
    /// The number in front makes every paragraph a new text.
    /// </summary>
    [Benchmark(OperationsPerInvoke = Count)]
    public void NewParagraph() => Change("", Paragraph);

    [Benchmark(OperationsPerInvoke = Count)]
    public void PaintedByRichTextKit()
    {
        for (var i = 0; i < Count; i++)
        {
            // A new block each time, so layout is paid for along with painting. All are painted
            // over each other at one spot.
            var block = new TextBlock { FontMapper = _fonts };
            block.AddText($"Gold {_number++}", _style);
            block.Paint(_canvas, new SKPoint(10, 10));
        }
    }

    private void Change(string before, string after)
    {
        foreach (var label in _labels)
            label.Text = $"{before}{_number++}{after}";
        EngineHost.Step();
    }
}
