/// <summary>Writes down the pointer events of its object, drags only where it takes them.</summary>
public class EventProbe : Component, IPointerEnter, IPointerExit, IPointerDown, IPointerUp, IPointerClick, IDrop
{
    /// <summary>
    /// Shared by all probes, so that events of several objects stand in the order in which they
    /// came.
    /// </summary>
    public static readonly List<string> Log = [];

    /// <summary>
    /// Hands out the oldest entries and removes them, so the next call starts where this one
    /// stopped. Without a count it empties the log.
    /// </summary>
    public static string Take(int count = int.MaxValue)
    {
        var text = string.Join(" ", Log.Take(count));
        // RemoveRange throws when asked for more than there is, hence the smaller number.
        Log.RemoveRange(0, Math.Min(count, Log.Count));
        return text;
    }

    public void OnPointerEnter(PointerEvent e) => Note("enter");

    public void OnPointerExit(PointerEvent e) => Note("exit");

    public void OnPointerDown(PointerEvent e) => Note("down");

    public void OnPointerUp(PointerEvent e) => Note("up");

    /// <summary>
    /// A single click is "click", a double one "click2".
    /// </summary>
    public void OnPointerClick(PointerEvent e) => Note(e.ClickCount == 1 ? "click" : $"click{e.ClickCount}");

    public void OnDrop(PointerEvent e) => Note("drop");

    protected void Note(string what) => Log.Add($"{Object.Name}.{what}");
}

/// <summary>
/// A class of its own, because an object that implements the drag interfaces takes drags, which a
/// plain probe must not.
/// </summary>
public sealed class DragProbe : EventProbe, IPotentialDrag, IBeginDrag, IDrag, IEndDrag
{
    public void OnPotentialDrag(PointerEvent e) => Note("maydrag");

    public void OnBeginDrag(PointerEvent e) => Note("begin");

    public void OnDrag(PointerEvent e) => Note("drag");

    public void OnEndDrag(PointerEvent e) => Note("end");
}
