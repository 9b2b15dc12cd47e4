// The bookmark outlives the scene, so that the menu comes back from a battle as it was left.
public partial class MainMenuScene
{
    public sealed class MainMenuBookmark
    {
        public int CurrentPanelRoot { get; init; } = -1;
        public List<MainMenuSubPanelBookmark> CurrentPanelStackBookmarks { get; } = [];
    }

    /// <summary>A panel's place in the stack. Panels derive from it to remember state of their own.</summary>
    public class MainMenuSubPanelBookmark
    {
        public string PanelName { get; set; } = "";
    }

    public static void ClearBookmark() => _bookmark = new MainMenuBookmark();

    public void StoreBookmark()
    {
        _bookmark = new MainMenuBookmark { CurrentPanelRoot = _focusPanel };
        foreach (var panel in _panelStack[_focusPanel].Stack)
        {
            if (panel.StoreBookmark() is not { } entry)
                break;

            entry.PanelName = panel.Object.Name;
            _bookmark.CurrentPanelStackBookmarks.Add(entry);
        }
    }

    private void LoadBookmark()
    {
        if (_bookmark is not { CurrentPanelRoot: >= 0 } bookmark)
            return;

        _focusPanel = _prevFocusPanel = bookmark.CurrentPanelRoot;
        var column = _panelStack[_focusPanel];
        var panels = bookmark.CurrentPanelStackBookmarks.ConvertAll(entry =>
            column.All.Find(panel => panel.Object.Name == entry.PanelName)
        );
        if (panels.Contains(null))
        {
            EngineLog.Write(LogLevel.Warning, "Main menu book mark was broken.");
            _bookmark = null;
        }
        else if (panels.Count > 0)
        {
            column.Stack.Clear();
            column.Stack.AddRange(panels!);
        }
    }
}
