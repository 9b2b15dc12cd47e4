namespace Brightoak.Engine;

/// <summary>Something to click.</summary>
public class Button : Control, IPointerClick, ISubmit
{
    public Signal Clicked { get; } = new();

    public virtual void OnPointerClick(PointerEvent e)
    {
        if (Interactable)
            Clicked.Raise();
    }

    public virtual void OnSubmit(ControlEvent e)
    {
        if (Interactable)
            Clicked.Raise();
    }
}
