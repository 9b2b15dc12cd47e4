namespace Brightoak.Engine;

public partial class PointerModule
{
    /// <summary>Presses on one object that follow each other faster than this count up, in seconds.</summary>
    private const float MultiClickTime = 0.3f;

    private void Press(PointerEvent e, bool isTouch)
    {
        var current = e.Current;
        e.MayClick = true;
        e.Delta = Vec2.Zero;
        e.IsDragging = false;
        e.UsesDragThreshold = true;
        e.PressPosition = e.Position;
        if (!IgnoredPress && EventRouter.FindHandler(current, EventKind.Select) != Ui.Selected)
            Ui.Select(null);
        if (isTouch)
            Hover(e, current);

        var target = EventRouter.SendUp(current, EventKind.PointerDown, e) ?? EventRouter.FindHandler(current, EventKind.PointerClick);
        var now = Clock.UnscaledTime;
        var repeats = target == e.LastPressTarget && now - e.ClickTime < MultiClickTime;
        e.ClickCount = repeats ? e.ClickCount + 1 : 1;
        e.PressTarget = target;
        e.LastPressTarget = target;
        e.ClickTime = now;

        e.DragTarget = EventRouter.FindHandler(current, EventKind.Drag);
        EventRouter.Send(e.DragTarget, EventKind.PotentialDrag, e);
    }

    private void Release(PointerEvent e, bool isTouch)
    {
        var current = e.Current;
        EventRouter.Send(e.PressTarget, EventKind.PointerUp, e);
        if (e.MayClick && e.PressTarget is not null && EventRouter.FindHandler(current, EventKind.PointerClick) == e.PressTarget)
            EventRouter.Send(e.PressTarget, EventKind.PointerClick, e);
        else if (e.DragTarget is not null && e.IsDragging)
            EventRouter.SendUp(current, EventKind.Drop, e);
        e.MayClick = false;
        e.PressTarget = null;

        if (e.DragTarget is not null && e.IsDragging)
            EventRouter.Send(e.DragTarget, EventKind.EndDrag, e);
        e.IsDragging = false;
        e.DragTarget = null;

        if (isTouch)
            Hover(e, null);
        else if (current != e.Entered)
        {
            Hover(e, null);
            Hover(e, current);
        }
    }

    /// <summary>Cancels a press whose release will never arrive, without a click.</summary>
    private static void Cancel(PointerEvent e)
    {
        if (e.IsDragging)
            EventRouter.Send(e.DragTarget, EventKind.EndDrag, e);
        EventRouter.Send(e.PressTarget, EventKind.PointerUp, e);
        e.MayClick = false;
        e.PressTarget = null;
        e.IsDragging = false;
        e.DragTarget = null;
    }

    private void Drag(PointerEvent e)
    {
        if (!DragsAllowed || e.DragTarget is null || e.Delta.SqrLength <= 0)
            return;
        if (!e.IsDragging && (!e.UsesDragThreshold || (e.PressPosition - e.Position).SqrLength >= Ui.DragThreshold * Ui.DragThreshold))
        {
            EventRouter.Send(e.DragTarget, EventKind.BeginDrag, e);
            e.IsDragging = true;
            _strayPresses.Forget();
        }
        if (!e.IsDragging)
            return;

        if (e.PressTarget != e.DragTarget)
        {
            EventRouter.Send(e.PressTarget, EventKind.PointerUp, e);
            e.MayClick = false;
            e.PressTarget = null;
        }
        EventRouter.Send(e.DragTarget, EventKind.Drag, e);
    }

    /// <summary>Sends exit events and then enter events; common ancestors get neither.</summary>
    private static void Hover(PointerEvent e, SceneObject? target)
    {
        if (!Exists(target))
            target = null;
        if (e.Entered == target && Exists(target))
            return;

        var inside = e.Inside;
        while (inside.Count > 0 && (target is null || !IsSelfOrPartOf(target, inside[0])))
        {
            var left = inside[0];
            inside.RemoveAt(0);
            EventRouter.Send(left, EventKind.PointerExit, e);
        }

        e.Entered = target;
        var shared = inside.Count > 0 ? inside[0].Transform : null;
        var at = 0;
        for (var enter = target?.Transform; enter is not null && enter != shared; enter = enter.Parent)
        {
            inside.Insert(at++, enter.Object);
            EventRouter.Send(enter.Object, EventKind.PointerEnter, e);
        }
    }

    private static bool IsSelfOrPartOf(SceneObject part, SceneObject whole)
    {
        if (!Exists(whole))
            return false;
        for (var at = part.Transform; at is not null; at = at.Parent)
        {
            if (at == whole.Transform)
                return true;
        }
        return false;
    }
}
