/*
 * Shows a progress bar while a background task prepares art, then hands control to a callback.
 * ShowIfNeeded either calls that callback directly or builds the screen and starts the task. The
 * task only writes the progress number; OnUpdate reads it, moves the bar, and ends the screen when
 * the task is done. Destroying the screen cancels the task's token.
 */
using Brightoak.Content;

namespace Brightoak.Desktop;

/// <summary>The progress bar of the very first start. It uses no generated sprites, since those are what it waits for.</summary>
internal sealed class PreparationScreen : Component
{
    private static readonly Vec2 s_barSize = new(480, 20);

    private readonly CancellationTokenSource _cancel = new();
    private Action _then = null!;
    private UiRect _fill = null!;
    private Task _work = null!;
    /// <summary>
    /// Written from the task and read in OnUpdate, hence volatile: it is the one value that the two
    /// share while the work runs.
    /// </summary>
    private volatile float _progress;

    /// <summary>Calls <paramref name="then"/> once the first screens' art is cached; at once if it already is.</summary>
    public static void ShowIfNeeded(Action then)
    {
        if (Preparation.HasEssentials)
        {
            then();
            return;
        }

        var screen = New("Preparation").Add<PreparationScreen>();
        screen._then = then;
        // OnUpdate uses the bar and the task without a null check, so both have to be set in this
        // same call, before the first update.
        screen.Build();
        screen._work = Task.Run(() => Preparation.PrepareEssentials(progress => screen._progress = progress, screen._cancel.Token));
    }

    protected override void OnUpdate()
    {
        // The bar never moves back: if it stands at 0.6 and 0.5 is reported, it stays at 0.6.
        _fill.AnchorMax = new Vec2(Math.Max(_fill.AnchorMax.x, _progress), 1);
        if (!_work.IsCompleted)
            return;
        // A failure is only logged. The callback below still runs, so the game starts without the
        // prepared art.
        if (_work.Exception is { } exception)
            EngineLog.Write(LogLevel.Warning, $"Preparing the art failed: {exception.GetBaseException()}");
        Object.SetActive(false);
        Destroy(Object);
        _then();
    }

    protected override void OnDestroyed() => _cancel.Cancel();

    private void Build()
    {
        var camera = New("Camera", Transform).Add<Camera>();
        camera.Clear = Color.FromHex("2B1D3D");
        var canvas = UiCanvas.Make("Canvas", Transform, camera).Transform;

        var title = AddLabel(canvas, "Brightoak", 110, 140);
        title.Font = Font.Title;
        title.Color = Color.FromHex("FFD45C");
        AddLabel(canvas, "Painting the world. This happens only once.", 28, -110);

        var bar = New("Bar", canvas).Rect.Place(new Vec2(0.5f, 0.5f), new Vec2(0, -40), s_barSize);
        bar.Object.Add<UiImage>().Color = Color.FromHex("171023");
        _fill = New("Fill", bar).Rect.Fill();
        // The right anchor is the share that is filled, so the bar starts with no width and is
        // full at 1.
        _fill.AnchorMax = new Vec2(0, 1);
        _fill.Object.Add<UiImage>().Color = Color.FromHex("7ED348");
    }

    private static Label AddLabel(Transform parent, string text, float size, float y)
    {
        var label = New("Label", parent).Rect.Place(new Vec2(0.5f, 0.5f), new Vec2(0, y), new Vec2(720, size * 1.5f)).Object.Add<Label>();
        label.Text = text;
        label.FontSize = size;
        label.Align = TextAlign.Center;
        return label;
    }
}
