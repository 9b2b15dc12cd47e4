namespace Brightoak.Engine;

/// <summary>Called when a drag begins.</summary>
public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent e);
}
