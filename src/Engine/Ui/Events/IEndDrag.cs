namespace Brightoak.Engine;

/// <summary>Hears that a drag is over.</summary>
public interface IEndDrag
{
    void OnEndDrag(PointerEvent e);
}
