namespace Brightoak.Engine;

/// <summary>Called when a pointer came over the object or one of its parts.</summary>
public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent e);
}
