namespace Brightoak.Engine;

/// <summary>Called for a press that may become a drag.</summary>
public interface IPotentialDrag
{
    void OnPotentialDrag(PointerEvent e);
}
