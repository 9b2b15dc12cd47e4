namespace Brightoak.Engine;

/// <summary>Handles the mouse wheel.</summary>
public interface IScroll
{
    void OnScroll(PointerEvent e);
}
