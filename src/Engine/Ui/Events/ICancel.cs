namespace Brightoak.Engine;

/// <summary>Handles the cancel key while the object is selected.</summary>
public interface ICancel
{
    void OnCancel(ControlEvent e);
}
