namespace Brightoak.Engine;

/// <summary>What all canvases share: the selected object, and what lies under a point.</summary>
public static class Ui
{
    private static readonly ControlEvent s_event = new();
    private static readonly List<PointerHit> s_hits = [];
    private static SceneObject? s_selected;
    private static bool s_selecting;

    /// <summary>The object that receives the keys.</summary>
    public static SceneObject? Selected => Exists(s_selected) ? s_selected : null;

    /// <summary>What is selected when nothing else was.</summary>
    public static SceneObject? FirstSelected { get; set; }

    /// <summary>Pixels that a pointer may travel before its press becomes a drag.</summary>
    public static float DragThreshold { get; set; } = 10;

    /// <summary>Whether keys move through the user interface.</summary>
    public static bool SendsNavigation { get; set; } = true;

    public static void Select(SceneObject? target)
    {
        if (s_selecting || target == Selected)
            return;
        s_selecting = true;
        s_event.Reuse();
        EventRouter.Send(Selected, EventKind.Deselect, s_event);
        s_selected = target;
        s_event.Reuse();
        EventRouter.Send(Selected, EventKind.Select, s_event);
        s_selecting = false;
    }

    /// <summary>The foremost graphic under a point of the screen.</summary>
    public static PointerHit? Hit(Vec2 screenPoint) => Hit(screenPoint, false);

    /// <inheritdoc cref="UiCanvas.Hit"/>
    internal static PointerHit? Hit(Vec2 screenPoint, bool asPainted)
    {
        s_hits.Clear();
        UiSystem.Hit(screenPoint, s_hits, true, asPainted);
        return s_hits.Count > 0 ? s_hits[0] : null;
    }

    internal static void Reset()
    {
        s_selected = null;
        FirstSelected = null;
        s_selecting = false;
        DragThreshold = 10;
        SendsNavigation = true;
    }
}
