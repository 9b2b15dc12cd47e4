namespace Brightoak.Engine;

/// <summary>Called when a pointer enters the object or one of its descendants.</summary>
public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent e);
}
