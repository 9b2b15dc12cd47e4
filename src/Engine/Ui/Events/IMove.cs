namespace Brightoak.Engine;

/// <summary>Takes steps by keys while the object is selected.</summary>
public interface IMove
{
    void OnMove(MoveEvent e);
}
