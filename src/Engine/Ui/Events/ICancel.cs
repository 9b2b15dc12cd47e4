namespace Brightoak.Engine;

/// <summary>Takes the cancelling key while the object is selected.</summary>
public interface ICancel
{
    void OnCancel(ControlEvent e);
}
