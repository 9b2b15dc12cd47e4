/// <summary>A scroll view that hands drags across its own axis to the scroll view around it.</summary>
public class RoutingScrollRect : ScrollView
{
    private ScrollView? _receiverScrollRect;
    private bool _isRoutingCurrentDrag;

    public bool IsDragging { get; private set; }

    public override void OnPotentialDrag(PointerEvent e)
    {
        // Looked up for each press, because lists are often built before they get their parent.
        _receiverScrollRect = Transform.Parent?.Object.GetInParents<ScrollView>();
        _receiverScrollRect?.OnPotentialDrag(e);
        base.OnPotentialDrag(e);
    }

    public override void OnBeginDrag(PointerEvent e)
    {
        if (e.Id > 0)
            return;
        IsDragging = true;
        var dx = MathF.Abs(e.Delta.x);
        var dy = MathF.Abs(e.Delta.y);
        _isRoutingCurrentDrag = _receiverScrollRect is not null && (!Horizontal && dx > dy || !Vertical && dx < dy);
        if (_isRoutingCurrentDrag)
            _receiverScrollRect?.OnBeginDrag(e);
        else
            base.OnBeginDrag(e);
    }

    public override void OnDrag(PointerEvent e)
    {
        if (e.Id > 0)
            return;
        if (_isRoutingCurrentDrag)
            _receiverScrollRect?.OnDrag(e);
        else
            base.OnDrag(e);
    }

    public override void OnEndDrag(PointerEvent e)
    {
        if (e.Id > 0)
            return;
        IsDragging = false;
        if (_isRoutingCurrentDrag)
            _receiverScrollRect?.OnEndDrag(e);
        else
            base.OnEndDrag(e);
    }
}
