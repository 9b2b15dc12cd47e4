namespace Brightoak.Engine;

/// <summary>Called at the end of a press that the object handled, wherever the pointer is by then.</summary>
public interface IPointerUp
{
    void OnPointerUp(PointerEvent e);
}
