namespace Brightoak.Engine;

public partial class DropDown
{
    /// <summary>Above everything else on the same camera.</summary>
    private const int ListOrder = 30000;

    private SceneObject? _list;

    public bool IsOpen => Exists(_list);

    public void Open()
    {
        if (IsOpen || Options.Count == 0 || Object.GetInParents<UiCanvas>()?.Root is not { } canvas)
            return;
        _list = New("Options", canvas.Transform);
        _list.Layer = Object.Layer;
        _list.Rect.Fill();
        _list.Add<UiCanvas>().SortingOrder = ListOrder;

        // Covers the rest, so that a tap beside the list closes it and does nothing else.
        _list.Add<UiImage>().Color = Color.Clear;
        _list.Add<Button>().Clicked.Add(Close);

        var rowHeight = Exists(Row) ? Row.Rect.Size.y : Object.Rect.Size.y;
        var shown = Math.Min(Options.Count, MaxRows);
        var window = New("Window", _list.Transform);
        PlaceWindow(window.Rect, rowHeight * shown);
        window.Add<ClipRect>();

        var content = New("Rows", window.Transform).Rect;
        content.AnchorMin = new Vec2(0, 1);
        content.AnchorMax = Vec2.One;
        content.Pivot = new Vec2(0.5f, 1);
        content.AnchoredPosition = Vec2.Zero;
        content.SizeDelta = new Vec2(0, rowHeight * Options.Count);
        var view = window.Add<ScrollView>();
        view.Content = content;
        view.Horizontal = false;
        view.Movement = ScrollMovement.Clamped;
        for (var i = 0; i < Options.Count; i++)
            AddRow(content, i, rowHeight);
        view.VerticalPosition = Options.Count <= shown ? 1 : 1 - Math.Clamp((float)_value / (Options.Count - shown), 0, 1);
    }

    public void Close()
    {
        Destroy(_list);
        _list = null;
    }

    /// <summary>Below the control, or above it where there is no room.</summary>
    private void PlaceWindow(UiRect window, float height)
    {
        Span<Vec3> corners = stackalloc Vec3[4];
        Object.Rect.WorldCorners(corners);
        var toList = _list!.Transform.ToLocal;
        Vec2 low = toList.MultiplyPoint(corners[0]),
            high = toList.MultiplyPoint(corners[2]);
        var area = _list.Rect.Rect;
        var isBelow = low.y - height >= area.yMin || low.y - area.yMin >= area.yMax - high.y;
        window.Pivot = new Vec2(0, isBelow ? 1 : 0);
        window.SizeDelta = new Vec2(high.x - low.x, height);
        window.LocalPosition = new Vec3(low.x, isBelow ? low.y : high.y);
    }

    private void AddRow(UiRect content, int index, float height)
    {
        var row = Exists(Row) ? Instantiate(Row, content) : PlainRow(content, index == _value);
        row.SetActive(true);
        var rect = row.Rect;
        rect.AnchorMin = new Vec2(0, 1);
        rect.AnchorMax = Vec2.One;
        rect.Pivot = new Vec2(0.5f, 1);
        rect.AnchoredPosition = new Vec2(0, -height * index);
        rect.SizeDelta = new Vec2(0, height);
        if (row.GetInChildren<Label>(true) is { } label)
            label.Text = Options[index].Text;
        if (row.GetInChildren<Toggle>(true) is { } mark)
            mark.SetSilently(index == _value);
        var button = row.Get<Button>() ?? row.Add<Button>();
        button.Clicked.Add(() =>
        {
            Close();
            Value = index;
        });
    }

    private SceneObject PlainRow(UiRect content, bool isChosen)
    {
        var row = New("Row", content);
        row.Add<UiImage>().Color = isChosen ? new Color(0.84f, 0.9f, 1) : Color.White;
        var label = New("Label", row.Transform).Add<Label>();
        label.Object.Rect.Fill(8);
        label.Color = Color.Black;
        label.CatchesPointer = false;
        label.Align = TextAlign.Left;
        if (!Exists(Caption))
            return row;
        label.Font = Caption.Font;
        label.FontSize = Caption.FontSize;
        return row;
    }
}
