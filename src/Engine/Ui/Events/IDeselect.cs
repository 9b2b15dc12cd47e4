namespace Brightoak.Engine;

/// <summary>Hears that the object is no longer selected.</summary>
public interface IDeselect
{
    void OnDeselect(UiEvent e);
}
