/*
 * Shows rows that are copies of one hidden button and runs a callback for the row that is pressed.
 * A flat list is filled with AddEntry. A tree needs EnableTreeNavigation before AddTreeNode and
 * GotoTrunk, as they use the navigation that it creates; ShowCurrentNode then replaces the rows
 * with the children of the current node.
 */
using Brightoak.UI;

/// <summary>A list of buttons to choose from, flat or as a tree.</summary>
public sealed class DevListViewModal : Modal, ITemplate
{
    public bool CloseOnSelection = true;

    private LocalizedRichText _title = null!;
    private ScalingButton _buttonTemplate = null!;

    /// <summary>Its first child is the template of the rows.</summary>
    private UiRect _scrollContent = null!;
    private Action? _onCancel;
    private TreeNavigation? _tree;

    public string Title
    {
        set => _title.SetNonLocalizedText(value);
    }
    public Action? CancelCallback
    {
        set => _onCancel = value;
    }

    public static DevListViewModal Open() => OpenModal<DevListViewModal>();

    public void Build(UiRect root)
    {
        Frame(null, out _title, height: 800, tone: Tone.Blue).ScrollList(out _scrollContent, style: PanelStyle.Inset);
        _buttonTemplate = _scrollContent.Widget<DevRowButton>().Hidden();
    }

    public void AddEntry(string label, Action? onSelected) => AddRow(label, onSelected, isChoice: true);

    public void RemoveAllEntries()
    {
        // Child 0 is the template and has to stay. Detaching a row lowers ChildCount at once, so
        // the loop ends however late Destroy takes effect.
        while (_scrollContent.ChildCount > 1)
        {
            var row = _scrollContent.Child(1);
            row.Object.SetActive(false);
            row.SetParent(null, false);
            Destroy(row.Object);
        }
    }

    public void EnableTreeNavigation(string pathDelimiter) => _tree = new TreeNavigation(pathDelimiter, ShowCurrentNode);

    public void AddTreeNode(string[] path, Action onSelected) => _tree!.AddTreeNode(path, onSelected);

    public void GotoTrunk() => _tree!.GotoTrunk();

    /// <summary>
    /// The close button and the back button both end here. Choosing a row calls Close directly and
    /// so doesn't run the cancel callback.
    /// </summary>
    public void OnCancel()
    {
        _onCancel?.Invoke();
        Close();
    }

    public override void OnClosePressed() => OnCancel();

    public override void OnBackPressed() => OnCancel();

    private void ShowCurrentNode()
    {
        Title = _tree!.Current.FullPath;
        RemoveAllEntries();
        // Only leaves count as a choice. A branch has to leave the modal open, so that its
        // children can be shown.
        foreach (var node in _tree.Current.Children)
            AddRow(node.Label, node.OnSelected, node.IsLeaf);
    }

    private void AddRow(string label, Action? onSelected, bool isChoice)
    {
        var row = Instantiate(_buttonTemplate, _scrollContent);
        row.Object.SetActive(true);
        row.SetCaption(label.EscapeRichText());
        row.OnClick.Add(() =>
        {
            // Runs before Close, so the callback still finds the list open.
            onSelected?.Invoke();
            if (CloseOnSelection && isChoice)
                Close();
        });
    }
}
