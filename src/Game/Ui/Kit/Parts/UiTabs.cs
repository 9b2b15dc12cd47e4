namespace Brightoak.UI;

/// <summary>A row of tabs of which one is selected.</summary>
public sealed class UiTabs : Component
{
    public List<UiTab> Tabs { get; } = [];
    public int Selected { get; private set; }

    /// <summary>Raised when the player picks another tab.</summary>
    public Signal<int> Changed { get; } = new();

    /// <summary>Selects a tab without raising <see cref="Changed"/>.</summary>
    public void Select(int index)
    {
        Selected = index;
        for (var i = 0; i < Tabs.Count; i++)
            Tabs[i].SetSelected(i == index);
    }

    internal void Add(UiTab tab)
    {
        var index = Tabs.Count;
        Tabs.Add(tab);
        tab.OnClick.Add(() =>
        {
            if (index == Selected)
                return;
            Select(index);
            Changed.Raise(index);
        });
    }
}
