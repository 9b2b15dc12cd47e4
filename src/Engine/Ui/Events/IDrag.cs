namespace Brightoak.Engine;

/// <summary>Takes drags that begin on the object or its parts.</summary>
public interface IDrag
{
    void OnDrag(PointerEvent e);
}
