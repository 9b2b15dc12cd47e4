namespace Brightoak.Engine;

/// <summary>Handles drags that begin on the object or its descendants.</summary>
public interface IDrag
{
    void OnDrag(PointerEvent e);
}
