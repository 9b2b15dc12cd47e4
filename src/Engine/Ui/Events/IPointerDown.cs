namespace Brightoak.Engine;

/// <summary>Handles presses on the object and its descendants.</summary>
public interface IPointerDown
{
    void OnPointerDown(PointerEvent e);
}
