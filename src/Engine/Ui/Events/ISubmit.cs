namespace Brightoak.Engine;

/// <summary>Takes the confirming key while the object is selected.</summary>
public interface ISubmit
{
    void OnSubmit(ControlEvent e);
}
