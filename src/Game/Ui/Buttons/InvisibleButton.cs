/// <summary>A button without a look of its own. It fires whether or not it is interactable; subclasses check that.</summary>
public class InvisibleButton : ButtonBase
{
    private float _holdTime;

    public bool IsDown { get; private set; }
    public bool IsInside { get; private set; }
    public UiRect RectTransform => Object.Rect;

    public override void OnPointerDown(PointerEvent e) => IsDown = true;

    public override void OnPointerUp(PointerEvent e) => IsDown = false;

    public override void OnPointerEnter(PointerEvent e) => IsInside = true;

    public override void OnPointerExit(PointerEvent e) => IsInside = false;

    public override void OnPointerClick(PointerEvent e)
    {
        PlayClickSfx();
        OnClick.Raise();
    }

    protected override void OnUpdate()
    {
        var before = _holdTime;
        _holdTime = IsDown ? _holdTime + Clock.UnscaledDelta : 0;
        if (before >= TimeInvokeHold || _holdTime < TimeInvokeHold)
            return;
        PlayHoldSfx();
        OnHold.Raise();
    }
}
