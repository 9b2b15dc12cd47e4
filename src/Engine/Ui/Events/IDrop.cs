namespace Brightoak.Engine;

/// <summary>Takes what is dragged onto the object.</summary>
public interface IDrop
{
    void OnDrop(PointerEvent e);
}
