/// <summary>Holds one payload of a <see cref="DragDropSituation"/>. Pointer events that it has no use for go on to its ancestors.</summary>
public class DragDropSlot : Component, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IPointerClick
{
    public enum SlotAction
    {
        None = 0,
        Clear = 1,
        ReturnToSpawner = 2,
    }

    public UiRect? Content;
    public UiImage? DecoratorCrown;
    public SlotAction ClickAction;

    /// <summary>What becomes of the payload when it is dropped nowhere, or pushed out by one that does not swap.</summary>
    public SlotAction DragAwayAction;

    /// <summary>Accepts drops while it is full.</summary>
    public bool IsASwapTarget;

    public bool IgnoreHorizontalDrag;

    private DragDropSituation? _manager;

    // Set while this slot's payload is being dragged.
    private UiRect? _dragable;
    private bool _ignoringCurrentDrag;

    public DragDropPayload? Payload { get; private set; }

    public bool IsFull => Payload is not null;

    /// <summary>
    /// Each slot is looked up in the other's situation, so a slot without one never matches.
    /// </summary>
    public static bool IsValidSourceTargetCombination(DragDropSlot source, DragDropSlot target) =>
        target._manager?.IsSourceSlot(source) == true && source._manager?.IsTargetSlot(target) == true;

    /// <summary>
    /// The last situation to add the slot wins. Enabling it here makes up for OnWake, which
    /// disables a slot that has no manager yet.
    /// </summary>
    public void SetManager(DragDropSituation manager)
    {
        _manager = manager;
        Enabled = true;
    }

    /// <summary>Runs no callback: the owner redraws.</summary>
    public void SetPayload(DragDropPayload? payload) => Payload = payload;

    public void EnableDecoratorCrown(bool enable) => DecoratorCrown?.Object.SetActive(enable);

    public void OnPotentialDrag(PointerEvent e)
    {
        if (_manager is { DragGoingOn: false })
            _ignoringCurrentDrag = false;
        Ancestor<IPotentialDrag>()?.OnPotentialDrag(e);
    }

    public void OnBeginDrag(PointerEvent e)
    {
        // The drag is left to the ancestors if there is no manager, if a drag is already going on,
        // or if it is mostly sideways and the slot ignores that: a delta of (9, 2) is passed on,
        // as 9 > 8, but (8, 2) is not.
        _ignoringCurrentDrag =
            _manager is not { DragGoingOn: false } || (IgnoreHorizontalDrag && MathF.Abs(e.Delta.x) > 4 * MathF.Abs(e.Delta.y));
        if (_ignoringCurrentDrag)
        {
            Ancestor<IBeginDrag>()?.OnBeginDrag(e);
        }
        else if (IsFull)
        {
            StartDrag();
            // Places the dragable at once and not only at the next move; it needs the _dragable
            // that StartDrag has just set.
            OnDrag(e);
        }
    }

    public void OnDrag(PointerEvent e)
    {
        if (_ignoringCurrentDrag)
            Ancestor<IDrag>()?.OnDrag(e);
        else if (_dragable is not null && _manager!.DragContext.ScreenToLocal(e.Position, e.Camera, out var position))
            _dragable.AnchoredPosition = position;
    }

    public void OnEndDrag(PointerEvent e)
    {
        if (_ignoringCurrentDrag)
            Ancestor<IEndDrag>()?.OnEndDrag(e);
        if (_ignoringCurrentDrag || _dragable is null)
            return;

        // The object under the pointer may lie deep inside a slot, so its ancestors are searched.
        // Where there is no slot, target is null and the drag is cancelled.
        var target = e.Current?.GetInParents<DragDropSlot>();
        // Dropped where it came from, the payload stays, whatever DragAwayAction says.
        if (target == this)
            CancelDragToSelf();
        else if (target is not null && IsValidSourceTargetCombination(this, target))
            CompleteDrag(target);
        else
            CancelDrag();
    }

    /// <summary>
    /// An empty slot with a click action and a manager swallows the click; a slot without either
    /// passes it on, full or not.
    /// </summary>
    public void OnPointerClick(PointerEvent e)
    {
        if (_manager is null || ClickAction == SlotAction.None)
            Ancestor<IPointerClick>()?.OnPointerClick(e);
        else if (IsFull && _dragable is null && !e.IsDragging)
            ClickSlot();
    }

    public void StartDrag() => _dragable = _manager!.HandleStartedDrag(this);

    public void CancelDragToSelf()
    {
        _dragable = null;
        _manager!.HandleReturnToSlot(this);
    }

    public void CancelDrag()
    {
        _dragable = null;
        Perform(DragAwayAction);
    }

    /// <summary>
    /// A full target that takes no swaps sends the payload back. If both slots swap, they trade
    /// payloads; if only the target does, it first gives up its own and then takes the new one.
    /// </summary>
    public void CompleteDrag(DragDropSlot target)
    {
        _dragable = null;
        if (target.IsFull && !target.IsASwapTarget)
        {
            _manager!.HandleReturnToSlot(this);
        }
        else if (target.IsFull && IsASwapTarget)
        {
            _manager!.HandleSwapSlots(this, target);
        }
        else
        {
            // None would leave the old payload in the target, where the move would overwrite it,
            // so here it counts as ReturnToSpawner.
            if (target.IsFull)
                target.Perform(target.DragAwayAction == SlotAction.None ? SlotAction.ReturnToSpawner : target.DragAwayAction);
            _manager!.HandleMoveSlot(this, target);
        }
    }

    public void ClickSlot() => Perform(ClickAction);

    /// <summary>
    /// Keeps the slot enabled if SetManager ran earlier, so the two can come in either order.
    /// </summary>
    protected override void OnWake() => Enabled = _manager is not null;

    /// <summary>
    /// Starts at the parent, as this slot has the same interfaces and could otherwise find and call
    /// itself.
    /// </summary>
    private T? Ancestor<T>()
        where T : class => Transform.Parent?.Object.GetInParents<T>();

    /// <summary>
    /// Each known action ends in the manager, which hides the dragable and redraws, so a slot
    /// without a manager must not get here.
    /// </summary>
    private void Perform(SlotAction action)
    {
        switch (action)
        {
            case SlotAction.None:
                _manager!.HandleReturnToSlot(this);
                break;
            case SlotAction.Clear:
                _manager!.HandleClearSlot(this);
                break;
            case SlotAction.ReturnToSpawner:
                _manager!.HandleReturnToOriginalSlot(this);
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(action), action, "Unknown slot action");
        }
    }
}
