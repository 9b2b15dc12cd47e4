namespace Brightoak.Engine;

/// <summary>Handles navigation keys while the object is selected.</summary>
public interface IMove
{
    void OnMove(MoveEvent e);
}
