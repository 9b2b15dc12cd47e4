/// <summary>A set of slots between which payloads are dragged. It only keeps the state; its owner draws, in the callbacks that it registers.</summary>
public class DragDropSituation : Component
{
    public delegate void OnConfigureDragable(UiRect dragable, DragDropSlot source);

    public delegate void OnConfigureSlot(DragDropSlot target, SlotState state);

    /// <summary>The slot still holds its old payload while this runs.</summary>
    public delegate void OnPayloadChanged(DragDropSlot source, DragDropPayload? newPayload);

    /// <summary>
    /// Redraw gives only Empty or Full; BeingDragged comes from HandleStartedDrag, while the source
    /// still holds its payload.
    /// </summary>
    public enum SlotState
    {
        Empty = 0,
        Full = 1,
        BeingDragged = 2,
    }

    public UiRect _dragContext = null!;

    /// <summary>Follows the pointer. It is a child of the drag context, and must not catch the pointer.</summary>
    public UiRect _dragable = null!;

    /// <summary>
    /// Slots set here before OnWake are registered by it; later ones must go through AddTarget or
    /// AddSource.
    /// </summary>
    public DragDropSlot[] _targets = [];
    public DragDropSlot[] _sources = [];

    private readonly List<DragDropSlot> _allTargets = [];
    private readonly List<DragDropSlot> _allSources = [];
    private OnConfigureDragable? _configDragable;
    private OnConfigureSlot? _configSlot;
    private OnPayloadChanged? _payloadChanged;

    public UiRect DragContext => _dragContext;

    public bool DragGoingOn { get; private set; }

    /// <summary>
    /// A second call replaces the callbacks of the first. Until there has been one, payloads still
    /// move but nothing is drawn.
    /// </summary>
    public void Register(OnConfigureDragable configDragable, OnConfigureSlot configSlot, OnPayloadChanged payloadChanged)
    {
        _configDragable = configDragable;
        _configSlot = configSlot;
        _payloadChanged = payloadChanged;
    }

    public void AddTarget(DragDropSlot slot) => Add(_allTargets, slot);

    public void AddSource(DragDropSlot slot) => Add(_allSources, slot);

    /// <summary>
    /// Empties the list only: the slots keep their payload and their manager, but no longer count
    /// as targets.
    /// </summary>
    public void ClearTargets() => _allTargets.Clear();

    public void ClearSources() => _allSources.Clear();

    public bool IsSourceSlot(DragDropSlot slot) => _allSources.Contains(slot);

    public bool IsTargetSlot(DragDropSlot slot) => _allTargets.Contains(slot);

    public void ConfigureAllSlots() => Redraw([.. _allTargets, .. _allSources]);

    public UiRect HandleStartedDrag(DragDropSlot source)
    {
        _dragable.Object.SetActive(true);
        _configDragable?.Invoke(_dragable, source);
        _configSlot?.Invoke(source, SlotState.BeingDragged);
        // Set after the callbacks, which therefore still see no drag going on.
        DragGoingOn = true;
        return _dragable;
    }

    /// <summary>
    /// Overwrites what the target holds, so a caller that wants to keep that must move it first.
    /// </summary>
    public void HandleMoveSlot(DragDropSlot source, DragDropSlot target) => Finish((source, null), (target, source.Payload));

    public void HandleSwapSlots(DragDropSlot source, DragDropSlot target) => Finish((source, target.Payload), (target, source.Payload));

    public void HandleClearSlot(DragDropSlot source) => Finish((source, null));

    /// <summary>
    /// Needs a full source. If the source is itself the original slot, it is emptied and then
    /// filled again with the same payload, which works only because HandleMoveSlot lists the source
    /// before the target.
    /// </summary>
    public void HandleReturnToOriginalSlot(DragDropSlot source) => HandleMoveSlot(source, source.Payload!.OriginalSlot);

    public void HandleReturnToSlot(DragDropSlot source)
    {
        EndDrag();
        Redraw([source]);
    }

    protected override void OnWake()
    {
        // With the context's pivot and the dragable's anchors in the same corner, the point that
        // DragDropSlot.OnDrag gets from ScreenToLocal can serve as AnchoredPosition unchanged. The
        // centred pivot keeps the middle of the dragable at the pointer.
        _dragContext.Pivot = Vec2.Zero;
        _dragContext.Fill(0);
        _dragable.AnchorMin = Vec2.Zero;
        _dragable.AnchorMax = Vec2.Zero;
        _dragable.Pivot = new Vec2(0.5f, 0.5f);
        EndDrag();
        Array.ForEach(_targets, AddTarget);
        Array.ForEach(_sources, AddSource);
    }

    private void Add(List<DragDropSlot> slots, DragDropSlot slot)
    {
        slots.Add(slot);
        slot.SetManager(this);
    }

    /// <summary>
    /// The new payloads are all worked out before the first is set, so a swap of X and Y gives Y
    /// and X and loses neither. Redrawing waits until each slot has its new payload.
    /// </summary>
    private void Finish(params (DragDropSlot Slot, DragDropPayload? Payload)[] changes)
    {
        EndDrag();
        foreach (var (slot, payload) in changes)
        {
            _payloadChanged?.Invoke(slot, payload);
            slot.SetPayload(payload);
        }
        Redraw([.. changes.Select(change => change.Slot)]);
    }

    private void EndDrag()
    {
        _dragable.Object.SetActive(false);
        DragGoingOn = false;
    }

    private void Redraw(DragDropSlot[] slots) =>
        Array.ForEach(slots, slot => _configSlot?.Invoke(slot, slot.IsFull ? SlotState.Full : SlotState.Empty));
}
