namespace Brightoak.Engine;

/// <summary>The UI's work in each frame.</summary>
internal static class UiSystem
{
    private const int MaxRounds = 4;

    private static readonly List<UiCanvas> s_front = [];
    private static List<UiRect> s_dirty = [],
        s_layingOut = [],
        s_resized = [],
        s_checking = [];
    private static int s_round;

    /// <summary>All enabled canvases.</summary>
    public static List<UiCanvas> Canvases { get; } = [];

    /// <summary>Graphics whose alpha is fading.</summary>
    public static List<UiGraphic> Fading { get; } = [];

    public static bool IsLayingOut { get; set; }

    public static void TakeInput(InputState input)
    {
        Pointer.Take(input);
        Keys.Take(input);
    }

    /// <summary>Sends pointer and navigation events.</summary>
    public static void DispatchEvents()
    {
        FitCanvases();
        PointerModule.Current?.Step();
    }

    /// <summary>Runs layout groups and then notifies rectangles that changed, at most four passes.</summary>
    public static void LayOut()
    {
        StepFades();
        FitCanvases();
        for (var round = 0; round < MaxRounds && s_dirty.Count + s_resized.Count > 0; round++)
        {
            LayOutDirty();
            NotifyResized();
        }
    }

    /// <summary>Runs the groups that wait for the end of the frame, for code that needs their sizes now.</summary>
    public static void LayOutPending()
    {
        if (!IsLayingOut && s_dirty.Count > 0)
            LayOutDirty();
    }

    /// <summary>Marks the layout of a rectangle, or of its children, as dirty.</summary>
    public static void NeedsLayout(UiRect rect)
    {
        if (rect.WaitsForLayout || IsLayingOut)
            return;
        rect.WaitsForLayout = true;
        s_dirty.Add(rect);
    }

    /// <summary>Remembers a rectangle whose size must be compared in the next layout.</summary>
    public static void CheckSizeOf(UiRect rect) => s_resized.Add(rect);

    /// <summary>Adds what lies under a point of the screen, over all canvases, front first.</summary>
    public static void Hit(Vec2 screenPoint, List<PointerHit> into, bool firstOnly, bool asPainted = false)
    {
        s_front.Clear();
        foreach (var canvas in Canvases)
        {
            if (canvas.StandsAlone && canvas.Camera is { Target: null, ActiveAndEnabled: true })
                s_front.Add(canvas);
        }
        s_front.Sort(static (a, b) => CompareDepth(b, a));
        foreach (var canvas in s_front)
        {
            canvas.Hit(screenPoint, into, firstOnly, asPainted);
            if (firstOnly && into.Count > 0)
                return;
        }
    }

    public static void Reset()
    {
        foreach (var list in (ReadOnlySpan<List<UiRect>>)[s_dirty, s_layingOut, s_resized, s_checking])
            list.Clear();
        Canvases.Clear();
        Fading.Clear();
        s_front.Clear();
        IsLayingOut = false;
        Pointer.Reset();
        Keys.Reset();
        Ui.Reset();
        PointerModule.Reset();
    }

    /// <summary>Negative when a lies behind b. The order is that in which cameras and canvases are drawn.</summary>
    private static int CompareDepth(UiCanvas a, UiCanvas b)
    {
        var order = a.Camera!.Depth.CompareTo(b.Camera!.Depth);
        if (order == 0)
            order = a.SortingOrder.CompareTo(b.SortingOrder);
        if (order == 0)
            order = b.Transform.ToWorld.m23.CompareTo(a.Transform.ToWorld.m23);
        return order != 0 ? order : a.Number.CompareTo(b.Number);
    }

    private static void FitCanvases()
    {
        for (var i = 0; i < Canvases.Count; i++)
        {
            try
            {
                Canvases[i].Fit();
            }
            catch (Exception exception)
            {
                EngineLog.Write(exception, Canvases[i]);
            }
        }
    }

    private static void StepFades()
    {
        for (var i = Fading.Count - 1; i >= 0; i--)
        {
            if (!Fading[i].StepFade())
                Fading.RemoveAt(i);
        }
    }

    private static void LayOutDirty()
    {
        (s_dirty, s_layingOut) = (s_layingOut, s_dirty);
        s_round++;
        foreach (var rect in s_layingOut)
        {
            rect.WaitsForLayout = false;
            if (!Exists(rect) || StartOf(rect) is not { } start || start.LaidOutIn == s_round)
                continue;
            start.LaidOutIn = s_round;
            try
            {
                Layout.Run(start, false);
            }
            catch (Exception exception)
            {
                EngineLog.Write(exception, start.Object);
            }
        }
        s_layingOut.Clear();
    }

    /// <summary>The outermost of the groups that depend on the rectangle, each one directly inside the next.</summary>
    private static UiRect? StartOf(UiRect rect)
    {
        var start = rect.Object.ActiveInHierarchy && Layout.HasController(rect) ? rect : null;
        while ((start ?? rect).Parent is UiRect { Object.ActiveInHierarchy: true } outer && Layout.HasGroup(outer))
            start = outer;
        return start;
    }

    private static void NotifyResized()
    {
        (s_resized, s_checking) = (s_checking, s_resized);
        foreach (var rect in s_checking)
        {
            if (!rect.FinishSizeCheck() || !Exists(rect))
                continue;
            if (rect.WasResizedByHand || (Layout.HasController(rect) && !rect.LaidOutSize.Equals(rect.Size)))
                NeedsLayout(rect);
            if (rect.Object.ActiveInHierarchy)
                FrameDriver.NotifyRectChanged(rect.Object);
        }
        s_checking.Clear();
    }
}
