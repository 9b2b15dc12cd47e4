namespace Brightoak.Engine;

/// <summary>Hears that a pointer came over the object or one of its parts.</summary>
public interface IPointerEnter
{
    void OnPointerEnter(PointerEvent e);
}
