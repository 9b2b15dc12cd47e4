namespace Brightoak.Engine;

/// <summary>Called when a pointer left the object.</summary>
public interface IPointerExit
{
    void OnPointerExit(PointerEvent e);
}
