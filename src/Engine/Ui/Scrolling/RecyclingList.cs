namespace Brightoak.Engine;

/// <summary>
/// A list of any length in a vertical scroll view that keeps objects only for the rows in sight. Pulling it beyond an end
/// can ask for more rows.
/// </summary>
public sealed class RecyclingList : Component
{
    private readonly List<SceneObject?> _rows = [];
    private readonly List<float> _tops = [];
    private readonly Stack<SceneObject> _free = [];
    private ScrollView? _view;
    private int _first,
        _end;
    private bool _pulls;

    /// <summary>Called with a row's index and object whenever the row comes into sight.</summary>
    public Action<int, SceneObject>? Fill { get; set; }

    /// <summary>Says how high a row is; without it each is as high as the template.</summary>
    public Func<int, float>? HeightOf { get; set; }

    /// <summary>Called with the end that the player pulled away from the view's edge.</summary>
    public Action<ScrollEdge>? Pulled { get; set; }
    public bool PullsAtTop { get; set; }
    public bool PullsAtBottom { get; set; }

    /// <summary>How far an end must be pulled from the view's edge.</summary>
    public float PullDistance { get; set; } = 60;

    /// <summary>The row template, instantiated for each visible row.</summary>
    public SceneObject? Row { get; set; }
    public float Spacing { get; set; }

    public int Count => _rows.Count;

    private ScrollView View =>
        _view ??= Get<ScrollView>() ?? throw new InvalidOperationException($"{Object.Name} has no scroll view for its rows");
    private UiRect Content => View.Content ?? throw new InvalidOperationException($"The scroll view of {Object.Name} has no content");

    /// <summary>Resets the list to a number of rows and scrolls to the top.</summary>
    public void Init(int count)
    {
        RecycleAll();
        Add(count);
        View.Stop();
        var place = Content.AnchoredPosition;
        Content.AnchoredPosition = new Vec2(place.x, 0);
        ShowRows();
    }

    /// <summary>Adds rows at an end. Rows added at the top get the first indexes; what is in sight stays where it is.</summary>
    public void Extend(int count, ScrollEdge edge = ScrollEdge.Bottom)
    {
        if (edge is ScrollEdge.Left or ScrollEdge.Right)
            throw new ArgumentOutOfRangeException(nameof(edge), edge, "the list grows at the top or at the bottom");
        if (edge == ScrollEdge.Bottom)
        {
            Add(count);
            ShowRows();
            return;
        }

        var (total, place) = (_rows.Count + count, Content.AnchoredPosition);
        var heightBefore = Content.Size.y;
        RecycleAll();
        Add(total);
        Content.AnchoredPosition = place + new Vec2(0, Content.Size.y - heightBefore);
        ShowRows();
    }

    /// <summary>Removes all rows.</summary>
    public void RecycleAll()
    {
        for (var i = _first; i < _end; i++)
            Free(i);
        _first = 0;
        _end = 0;
        _rows.Clear();
        _tops.Clear();
        Content.SetSizeKeepingAnchors(1, 0);
    }

    /// <summary>Fills the rows in sight again.</summary>
    public void Refresh()
    {
        for (var i = _first; i < _end; i++)
        {
            if (_rows[i] is { } row)
                Fill?.Invoke(i, row);
        }
    }

    /// <summary>The object of a row, while it is in sight.</summary>
    public SceneObject? RowAt(int index) => index >= 0 && index < _rows.Count ? _rows[index] : null;

    protected internal override void OnWake()
    {
        if (Exists(Row))
            Row.SetActive(false);
    }

    protected internal override void OnLateUpdate()
    {
        if (View.Content is null)
            return;
        ShowRows();
        CheckPull();
    }

    private void Add(int count)
    {
        for (var i = 0; i < count; i++)
        {
            _tops.Add(_rows.Count == 0 ? 0 : Bottom(_rows.Count - 1) + Spacing);
            _rows.Add(null);
        }
        Content.SetSizeKeepingAnchors(1, _rows.Count == 0 ? 0 : Bottom(_rows.Count - 1));
    }

    private float Bottom(int index) => _tops[index] + Height(index);

    private float Height(int index) => HeightOf?.Invoke(index) ?? (Exists(Row) ? Row.Rect.Size.y : 0);

    private void ShowRows()
    {
        var (top, bottom) = Window();
        int first = _first,
            end = _end;
        while (first < _rows.Count && Bottom(first) <= top)
            first++;
        while (first > 0 && Bottom(first - 1) > top)
            first--;
        end = Math.Clamp(end, first, _rows.Count);
        while (end < _rows.Count && _tops[end] < bottom)
            end++;
        while (end > first && _tops[end - 1] >= bottom)
            end--;

        for (var i = _first; i < _end; i++)
        {
            if (i < first || i >= end)
                Free(i);
        }
        _first = first;
        _end = end;
        for (var i = first; i < end; i++)
        {
            if (_rows[i] is null)
                Show(i);
        }
    }

    /// <summary>The visible part of the content, measured downwards from its top.</summary>
    private (float Top, float Bottom) Window()
    {
        var view = View.Viewport;
        var toContent = Content.ToLocal * view.ToWorld;
        var top = Content.Rect.yMax;
        return (top - toContent.MultiplyPoint(new Vec2(0, view.Rect.yMax)).y, top - toContent.MultiplyPoint(new Vec2(0, view.Rect.yMin)).y);
    }

    private void Show(int index)
    {
        if (!Exists(Row))
            return;
        var row = _free.Count > 0 ? _free.Pop() : Instantiate(Row, Content);
        _rows[index] = row;
        var rect = row.Rect;
        rect.AnchorMin = new Vec2(rect.AnchorMin.x, 1);
        rect.AnchorMax = new Vec2(rect.AnchorMax.x, 1);
        var height = Height(index);
        rect.SetSizeKeepingAnchors(1, height);
        rect.AnchoredPosition = new Vec2(rect.AnchoredPosition.x, -_tops[index] - height * (1 - rect.Pivot.y));
        row.SetActive(true);
        Fill?.Invoke(index, row);
    }

    private void Free(int index)
    {
        if (_rows[index] is not { } row)
            return;
        _rows[index] = null;
        if (!Exists(row))
            return;
        row.SetActive(false);
        _free.Push(row);
    }

    /// <summary>One call for each pull: the next needs the end to go back first.</summary>
    private void CheckPull()
    {
        var (top, bottom) = Window();
        var above = PullsAtTop && top < -PullDistance;
        var below = PullsAtBottom && bottom > MathF.Max(Content.Size.y, bottom - top) + PullDistance;
        var pulls = above || below;
        if (pulls && !_pulls)
            Safe.Run(Pulled, above ? ScrollEdge.Top : ScrollEdge.Bottom);
        _pulls = pulls;
    }
}
