namespace Brightoak.Engine;

/// <summary>Hears that a drag begins.</summary>
public interface IBeginDrag
{
    void OnBeginDrag(PointerEvent e);
}
