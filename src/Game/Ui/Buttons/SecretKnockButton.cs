/// <summary>A hidden button that reacts only to every fifth tap, however slowly they come.</summary>
public class SecretKnockButton : ButtonBase
{
    public int _tapsRequired = 5;

    private int _secretKnock;

    public override void OnPointerClick(PointerEvent e)
    {
        if (++_secretKnock < _tapsRequired)
            return;

        _secretKnock = 0;
        OnClick.Raise();
    }

    public override void OnPointerDown(PointerEvent e) { }

    public override void OnPointerUp(PointerEvent e) { }

    public override void OnPointerEnter(PointerEvent e) { }

    public override void OnPointerExit(PointerEvent e) { }
}
