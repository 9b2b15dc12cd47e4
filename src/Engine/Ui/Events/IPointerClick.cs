namespace Brightoak.Engine;

/// <summary>Takes clicks: presses that begin and end on the object.</summary>
public interface IPointerClick
{
    void OnPointerClick(PointerEvent e);
}
