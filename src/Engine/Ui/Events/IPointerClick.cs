namespace Brightoak.Engine;

/// <summary>Handles clicks: presses that begin and end on the object.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent e);
}
