namespace Brightoak.Engine;

/// <summary>Hears of a press that may become a drag.</summary>
public interface IPotentialDrag
{
    void OnPotentialDrag(PointerEvent e);
}
