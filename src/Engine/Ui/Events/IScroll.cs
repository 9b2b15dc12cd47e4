namespace Brightoak.Engine;

/// <summary>Takes turns of the mouse wheel.</summary>
public interface IScroll
{
    void OnScroll(PointerEvent e);
}
