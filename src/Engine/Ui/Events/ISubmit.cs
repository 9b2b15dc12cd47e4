namespace Brightoak.Engine;

/// <summary>Handles the submit key while the object is selected.</summary>
public interface ISubmit
{
    void OnSubmit(ControlEvent e);
}
