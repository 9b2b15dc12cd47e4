namespace Brightoak.Engine;

/// <summary>Called when the object is no longer selected.</summary>
public interface IDeselect
{
    void OnDeselect(ControlEvent e);
}
