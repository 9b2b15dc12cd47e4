using Brightoak.UI;
using static LocalizationGlobals;

/// <summary>A row of tabs in which the selected one is wider and taller. Button i stands for the value i of <typeparamref name="T"/>.</summary>
public class PanelTabController<T> : Component
    where T : struct, Enum
{
    private sealed record ButtonState(bool IsInteractable, bool IsDimmed, bool IsToggled);

    protected readonly List<PanelTabButton> _tabs = [];

    /// <summary>Fractions of the row. With either at 0 the tabs stay where they are.</summary>
    protected float _unselectedHeightFraction,
        _selectedWidthFraction = 0.2f;

    private static readonly T[] _tabTypes = Enum.GetValues<T>();

    // Null for a button whose look follows the selection.
    private readonly List<ButtonState?> _buttonStates = [];
    private Action<T>? _cbSetTab;

    public T CurrentTab { get; set; }
    public bool HasInitialized { get; private set; }

    /// <summary>Makes the controller's own rectangle a row of tabs: <c>body.Box("Tabs").Object.Add&lt;MyTabs&gt;().BuildTabs(...)</c>.</summary>
    /// <param name="selectedWidth">The selected tab's share of the row; 0 for a little more than the others.</param>
    public void BuildTabs(
        IReadOnlyList<(LocalizedKey? Caption, string? Icon)> tabs,
        float selectedWidth = 0,
        float unselectedHeight = 0.85f,
        float height = 80
    )
    {
        _selectedWidthFraction = selectedWidth > 0 ? selectedWidth : 1.2f / (tabs.Count + 0.2f);
        _unselectedHeightFraction = unselectedHeight;
        var row = Object.Rect.Height(height);
        foreach (var (caption, icon) in tabs)
        {
            var tab = row.Tab(caption, icon).Stretch(3, 0, 3, 0).WithSound(ButtonBase.Sfx.None);
            tab.DimmedOverlay = tab.Face().Background("rounded").Tinted(Theme.Ink.WithAlpha(0.55f)).Hidden().Object;
            tab._dimIfNotInteractable = false;
            _tabs.Add(PanelTabButton.Of(tab));
        }

        for (var i = 0; i < _tabs.Count; i++)
        {
            SetSizing(i, 0);
            _tabs[i].SetToggle(i == 0);
        }
    }

    /// <summary>Wires the buttons. Nothing is shown or called before the first <see cref="SwitchTab"/>.</summary>
    public void OnInit(Action<T> callback, T firstTab)
    {
        _cbSetTab = callback;
        _buttonStates.Clear();
        for (var i = 0; i < Math.Min(_tabs.Count, _tabTypes.Length); i++)
        {
            var tab = _tabTypes[i];
            _tabs[i].Button.OnClick.Clear();
            _tabs[i]
                .Button.OnClick.Add(() =>
                {
                    ButtonBase.PlaySfx(ButtonBase.Sfx.Tab);
                    SwitchTab(tab);
                });
            _buttonStates.Add(null);
        }

        CurrentTab = firstTab;
        HasInitialized = true;
    }

    public void SwitchTab(T newTab)
    {
        var selected = Convert.ToInt32(newTab);
        for (var i = 0; i < _tabs.Count; i++)
        {
            SetSizing(i, selected);
            var state = _buttonStates[i];
            _tabs[i].SetToggle(state?.IsToggled ?? i == selected);
            _tabs[i].SetInteractable(state?.IsInteractable ?? i != selected);
            if (state is { IsDimmed: var dimmed })
                _tabs[i].TrySetDimmed(dimmed);
        }

        CurrentTab = newTab;
        _cbSetTab!(newTab);
    }

    /// <summary>Fixes a button's look for all later switches.</summary>
    public void SetButtonState(int index, bool isInteractable, bool isDimmed, bool isToggled)
    {
        if (index >= 0 && index < _buttonStates.Count)
            _buttonStates[index] = new ButtonState(isInteractable, isDimmed, isToggled);
    }

    /// <summary>Holds until the next switch.</summary>
    public void EnableTab(T tab, bool enable) => GetTabButton(tab)!.SetInteractable(enable);

    public void TrySetDimmed(T tab, bool dimmed) => GetTabButton(tab)!.TrySetDimmed(dimmed);

    public int GetBadgeNewCount(bool forceCheckConditions)
    {
        if (forceCheckConditions)
            _tabs.ForEach(static tab => tab.Badge.ForceCheckConditions());
        return _tabs.Sum(static tab => tab.Badge.NewCount);
    }

    public int GetBadgeInfoCount() => _tabs.Sum(static tab => tab.Badge.InfoCount);

    public PanelTabButton? GetTabButton(T tab) => _tabs.ElementAtOrDefault(Array.IndexOf(_tabTypes, tab));

    private void SetSizing(int index, int selected)
    {
        if (_unselectedHeightFraction <= 0 || _selectedWidthFraction <= 0)
            return;

        var share = _tabs.Count < 2 ? 0 : (1 - _selectedWidthFraction) / (_tabs.Count - 1);
        var x = index > selected ? _selectedWidthFraction + share * (index - 1) : share * index;
        var width = index == selected ? _selectedWidthFraction : share;
        _tabs[index].SetSizingParams(new Rect(x, 0, width, 1), new Rect(x, 0, width, _unselectedHeightFraction));
    }
}
