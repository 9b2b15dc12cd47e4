namespace Brightoak.Engine;

/// <summary>
/// Makes a scroll view wrap around: children that leave on one side come back on the other. It replaces the content's layout group and
/// repeats its arrangement.
/// </summary>
public sealed class EndlessScroll : Component
{
    private readonly List<(UiRect Part, Vec2 Place)> _parts = [];
    private readonly List<Component> _controllers = [];
    private ScrollView? _view;
    private Vec2 _length;

    /// <summary>Takes over the content of the scroll view on the same object. Called automatically on start, if not before.</summary>
    public void Init()
    {
        if (_view is not null)
            return;
        _view = Get<ScrollView>() ?? throw new InvalidOperationException($"{Object.Name} has no scroll view to make endless");
        _view.Movement = ScrollMovement.Free;
        _view.ValueChanged.Add(_ => Wrap());
        Refresh();
    }

    /// <summary>Lays out the content again, after children were added, removed or reordered.</summary>
    public void Refresh()
    {
        if (_view?.Content is not { } content)
            return;
        foreach (var controller in _controllers)
            controller.Enabled = true;
        Layout.RebuildNow(content);
        _controllers.Clear();
        foreach (var component in content.Object.Components)
        {
            if (component is ILayoutController && component.Enabled)
                _controllers.Add(component);
        }

        _parts.Clear();
        for (var i = 0; i < content.ChildCount; i++)
        {
            if (content.Child(i) is UiRect { Object.ActiveSelf: true } part)
                _parts.Add((part, part.LocalPosition));
        }
        // From here on the children move, and the layout must not reset them.
        foreach (var controller in _controllers)
            controller.Enabled = false;
        _length = Length();
        Wrap();
    }

    /// <summary>Moves each child by whole periods to where it is nearest to the middle of the view.</summary>
    public void Wrap()
    {
        if (_view?.Content is not { } content || _parts.Count < 2)
            return;
        Vec2 middle = content.ToLocal.MultiplyPoint(_view.Viewport.ToWorld.MultiplyPoint(_view.Viewport.Rect.Center));
        foreach (var (part, place) in _parts)
        {
            if (!Exists(part))
                continue;
            var to = place;
            var centre = place + part.Rect.Center;
            if (_view.Horizontal && _length.x > 0)
                to.x += MathF.Round((middle.x - centre.x) / _length.x) * _length.x;
            if (_view.Vertical && _length.y > 0)
                to.y += MathF.Round((middle.y - centre.y) / _length.y) * _length.y;
            part.LocalPosition = new Vec3(to.x, to.y, part.LocalPosition.z);
        }
    }

    protected internal override void OnStart() => Init();

    /// <summary>One period: from the first child to the last, plus one gap.</summary>
    private Vec2 Length()
    {
        if (_parts.Count < 2)
            return default;
        var (first, last) = (_parts[0], _parts[^1]);
        var (second, step) = (_parts[1], Vec2.Zero);
        for (var axis = 0; axis < 2; axis++)
        {
            var gap = MathF.Abs(Centre(second)[axis] - Centre(first)[axis]) - (first.Part.Size[axis] + second.Part.Size[axis]) / 2;
            step[axis] =
                MathF.Abs(Centre(last)[axis] - Centre(first)[axis])
                + (first.Part.Size[axis] + last.Part.Size[axis]) / 2
                + MathF.Max(gap, 0);
        }
        return step;
    }

    private static Vec2 Centre((UiRect Part, Vec2 Place) item) => item.Place + item.Part.Rect.Center;
}
