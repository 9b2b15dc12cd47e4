namespace Brightoak.Engine;

/// <summary>Handles a drag that ends on the object.</summary>
public interface IDrop
{
    void OnDrop(PointerEvent e);
}
