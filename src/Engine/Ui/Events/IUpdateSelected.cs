namespace Brightoak.Engine;

/// <summary>Called once a frame while the object is selected, before keys go anywhere else.</summary>
public interface IUpdateSelected
{
    void OnUpdateSelected(ControlEvent e);
}
