namespace Brightoak.Engine;

/// <summary>Can be selected, and hears of it.</summary>
public interface ISelect
{
    void OnSelect(UiEvent e);
}
