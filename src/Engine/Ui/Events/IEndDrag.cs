namespace Brightoak.Engine;

/// <summary>Called when a drag is over.</summary>
public interface IEndDrag
{
    void OnEndDrag(PointerEvent e);
}
