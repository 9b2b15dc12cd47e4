/*
 * Delivers one UI event to the components of a scene object. SendUp climbs from an object through
 * its parents with FindHandler and passes the object it finds to Send, which calls the active
 * components there that take the kind. Whether a component takes a kind depends on its handler
 * interfaces or, for an EventTrigger, on its entries. Takes and Call must agree on this, because
 * Call casts without testing again. Nothing here reads the event's Used flag, so consuming an
 * event doesn't keep it from the object's other components.
 */
namespace Brightoak.Engine;

/// <summary>Finds the components that handle an event and calls them.</summary>
internal static class EventRouter
{
    /// <summary>Notifies all components of one object; true when any handled the event.</summary>
    public static bool Send(SceneObject? target, EventKind kind, ControlEvent e)
    {
        if (!Exists(target) || !target.ActiveInHierarchy)
            return false;
        var taken = false;
        var components = target.Components;
        // Count is read again on each pass, so the index stays within the list even if a handler
        // shortens it.
        for (var i = 0; i < components.Count; i++)
        {
            var component = components[i];
            // Checked right before each call, so a component that an earlier handler has disabled
            // is passed over.
            if (!component.ActiveAndEnabled || !Takes(component, kind))
                continue;
            // Set before the call, so that a handler that throws still counts as having taken the
            // event.
            taken = true;
            try
            {
                Call(component, kind, e);
            }
            catch (Exception exception)
            {
                // One failing handler is logged, and the loop goes on to the next component.
                EngineLog.Write(exception, component);
            }
        }
        return taken;
    }

    /// <summary>Sends the event to the nearest ancestor that handles it, and returns that object.</summary>
    public static SceneObject? SendUp(SceneObject? from, EventKind kind, ControlEvent e)
    {
        var handler = FindHandler(from, kind);
        if (handler is not null)
            Send(handler, kind, e);
        return handler;
    }

    /// <summary>Returns the nearest ancestor that handles this kind of event.</summary>
    public static SceneObject? FindHandler(SceneObject? from, EventKind kind)
    {
        if (!Exists(from))
            return null;
        // The climb starts at the object itself. For example, a click on a label without
        // IPointerClick goes to the button above it.
        for (var at = from.Transform; at is not null; at = at.Parent)
        {
            if (Takes(at.Object, kind))
                return at.Object;
        }
        return null;
    }

    /// <summary>
    /// Applies the same conditions as Send, so an object found here has a component for Send to
    /// call.
    /// </summary>
    private static bool Takes(SceneObject o, EventKind kind)
    {
        if (!o.ActiveInHierarchy)
            return false;
        foreach (var component in o.Components)
        {
            if (component.ActiveAndEnabled && Takes(component, kind))
                return true;
        }
        return false;
    }

    /// <summary>
    /// A trigger answers by its entries, other components by their interfaces. A new EventKind
    /// needs an arm here and a case in Call; without the arm it falls to false and reaches only
    /// triggers.
    /// </summary>
    private static bool Takes(Component component, EventKind kind) =>
        component is EventTrigger trigger
            ? trigger.Takes(kind)
            : kind switch
            {
                EventKind.PointerEnter => component is IPointerEnter,
                EventKind.PointerExit => component is IPointerExit,
                EventKind.PointerDown => component is IPointerDown,
                EventKind.PointerUp => component is IPointerUp,
                EventKind.PointerClick => component is IPointerClick,
                EventKind.PotentialDrag => component is IPotentialDrag,
                EventKind.BeginDrag => component is IBeginDrag,
                EventKind.Drag => component is IDrag,
                EventKind.EndDrag => component is IEndDrag,
                EventKind.Drop => component is IDrop,
                EventKind.Scroll => component is IScroll,
                EventKind.UpdateSelected => component is IUpdateSelected,
                EventKind.Select => component is ISelect,
                EventKind.Deselect => component is IDeselect,
                EventKind.Move => component is IMove,
                EventKind.Submit => component is ISubmit,
                EventKind.Cancel => component is ICancel,
                _ => false,
            };

    /// <summary>
    /// Requires that Takes was true for the same component and kind. The event must fit too:
    /// PointerEnter to Scroll need a PointerEvent and Move a MoveEvent, while the rest accept any
    /// ControlEvent. A wrong type fails in the cast, which Send logs while still returning true.
    /// </summary>
    private static void Call(Component component, EventKind kind, ControlEvent e)
    {
        if (component is EventTrigger trigger)
        {
            // A trigger implements none of the handler interfaces, so it must return before the
            // casts below.
            trigger.Raise(kind, e);
            return;
        }
        switch (kind)
        {
            case EventKind.PointerEnter:
                ((IPointerEnter)component).OnPointerEnter((PointerEvent)e);
                break;
            case EventKind.PointerExit:
                ((IPointerExit)component).OnPointerExit((PointerEvent)e);
                break;
            case EventKind.PointerDown:
                ((IPointerDown)component).OnPointerDown((PointerEvent)e);
                break;
            case EventKind.PointerUp:
                ((IPointerUp)component).OnPointerUp((PointerEvent)e);
                break;
            case EventKind.PointerClick:
                ((IPointerClick)component).OnPointerClick((PointerEvent)e);
                break;
            case EventKind.PotentialDrag:
                ((IPotentialDrag)component).OnPotentialDrag((PointerEvent)e);
                break;
            case EventKind.BeginDrag:
                ((IBeginDrag)component).OnBeginDrag((PointerEvent)e);
                break;
            case EventKind.Drag:
                ((IDrag)component).OnDrag((PointerEvent)e);
                break;
            case EventKind.EndDrag:
                ((IEndDrag)component).OnEndDrag((PointerEvent)e);
                break;
            case EventKind.Drop:
                ((IDrop)component).OnDrop((PointerEvent)e);
                break;
            case EventKind.Scroll:
                ((IScroll)component).OnScroll((PointerEvent)e);
                break;
            case EventKind.UpdateSelected:
                ((IUpdateSelected)component).OnUpdateSelected(e);
                break;
            case EventKind.Select:
                ((ISelect)component).OnSelect(e);
                break;
            case EventKind.Deselect:
                ((IDeselect)component).OnDeselect(e);
                break;
            case EventKind.Move:
                ((IMove)component).OnMove((MoveEvent)e);
                break;
            case EventKind.Submit:
                ((ISubmit)component).OnSubmit(e);
                break;
            case EventKind.Cancel:
                ((ICancel)component).OnCancel(e);
                break;
        }
    }
}
