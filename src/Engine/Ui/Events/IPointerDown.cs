namespace Brightoak.Engine;

/// <summary>Takes presses on the object and its parts.</summary>
public interface IPointerDown
{
    void OnPointerDown(PointerEvent e);
}
