namespace Brightoak.Engine;

/// <summary>Makes an object selectable; called when it is selected.</summary>
public interface ISelect
{
    void OnSelect(ControlEvent e);
}
