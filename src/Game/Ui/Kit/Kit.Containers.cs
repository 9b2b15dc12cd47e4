namespace Brightoak.UI;

/// <summary>
/// The widgets from which all screens are built; docs/screens.md is the guide. Each method adds a child to a rectangle. In a row or column
/// the child takes its place in line; anywhere else containers and labels fill the parent, and other widgets sit in its centre.
/// </summary>
public static partial class Kit
{
    /// <summary>Makes a rectangle the root of a user interface.</summary>
    public static UiCanvas MakeCanvas(this UiRect root, int layer = Layers.Ui)
    {
        root.Object.Layer = layer;
        var canvas = root.Object.Add<UiCanvas>();
        root.Object.Add<UiScaler>();
        root.Object.Add<UiRaycaster>();
        return canvas;
    }

    /// <summary>Builds a component's template as a child. It can be copied with <c>Instantiate(widget, parent)</c>.</summary>
    public static T Widget<T>(this UiRect parent, string? name = null)
        where T : Component, ITemplate, new() => parent.Widget<T>(static (widget, root) => widget.Build(root), name);

    /// <summary>The same with another builder. It runs again for each copy, so it must set nothing but the widget's own fields.</summary>
    public static T Widget<T>(this UiRect parent, Action<T, UiRect> build, string? name = null)
        where T : Component, new() => Objects.Build(name ?? typeof(T).Name, parent, root => build(root.Add<T>(), root.Rect)).Get<T>()!;

    /// <summary>A rectangle without layout, whose children lie on top of each other. In a row or column it needs a size.</summary>
    public static UiRect Box(this UiRect parent, string name = "Box") => Child(parent, name).FillsAcross();

    public static UiRect Column(this UiRect parent, float gap = Theme.Gap, Anchor align = Anchor.Top) =>
        parent.Box("Column").AsColumn(gap, align);

    public static UiRect Row(this UiRect parent, float gap = Theme.Gap, Anchor align = Anchor.Center) =>
        parent.Box("Row").AsRow(gap, align);

    /// <summary>Cells of one size, in centred rows.</summary>
    /// <param name="columns">0 for as many as fit.</param>
    public static UiRect Grid(this UiRect parent, float cellWidth, float cellHeight, int columns = 0, float gap = Theme.Gap) =>
        parent.Box("Grid").AsGrid(cellWidth, cellHeight, columns, gap);

    /// <summary>A padded column on a background.</summary>
    public static UiRect Panel(this UiRect parent, PanelStyle style = PanelStyle.Paper, float gap = Theme.Gap) =>
        parent.Box("Panel").AsColumn(gap, Anchor.Center).Backed(style);

    /// <summary>A padded row on a background.</summary>
    public static UiRect PanelRow(this UiRect parent, PanelStyle style = PanelStyle.Paper, float gap = Theme.Gap) =>
        parent.Box("Panel").AsRow(gap, Anchor.Left).Backed(style);

    /// <summary>Makes an existing rectangle, such as a template's root, a column.</summary>
    public static UiRect AsColumn(this UiRect rect, float gap = Theme.Gap, Anchor align = Anchor.Top) =>
        Line<VerticalLayout>(rect, gap, align);

    public static UiRect AsRow(this UiRect rect, float gap = Theme.Gap, Anchor align = Anchor.Center) =>
        Line<HorizontalLayout>(rect, gap, align);

    public static UiRect AsGrid(this UiRect rect, float cellWidth, float cellHeight, int columns = 0, float gap = Theme.Gap)
    {
        var grid = rect.Object.Add<GridLayout>();
        grid.CellSize = new Vec2(cellWidth, cellHeight);
        grid.Spacing = new Vec2(gap, gap);
        grid.Columns = columns;
        grid.Align = ChildAlign.UpperCenter;
        return rect;
    }

    /// <summary>Gives a rectangle a background. A row or column also gets the padding that goes with it, and the full width.</summary>
    public static UiRect Backed(this UiRect rect, PanelStyle style)
    {
        if (style == PanelStyle.None)
            return rect;
        var art = style switch
        {
            PanelStyle.Framed => "panel",
            PanelStyle.Shade => "shade",
            PanelStyle.Bubble => "bubble",
            _ => "panel_" + style.ToString().ToLowerInvariant(),
        };
        rect.Object.Add<UiImage>().SetArt(art).CatchesPointer = false;
        rect.Object.Add<Surface>().IsLight = style is not (PanelStyle.Violet or PanelStyle.Dark or PanelStyle.Shade);
        if (rect.Object.Get<LayoutGroup>() is null)
            return rect;
        rect.Values().FlexibleWidth = rect.Values().PreferredWidth < 0 ? 1 : rect.Values().FlexibleWidth;
        return style == PanelStyle.Framed ? rect.Padding(36) : rect.Padding(20, 16, 20, 16);
    }

    /// <summary>Empty space in a row or column: of a fixed length, or without one all that is left.</summary>
    public static UiRect Spacer(this UiRect parent, float length = 0)
    {
        var spacer = Child(parent, "Spacer");
        return length <= 0 ? spacer.Grow()
            : IsColumn(parent) ? spacer.Height(length)
            : spacer.Width(length);
    }

    /// <summary>A vertical list that scrolls. It takes the free height unless it is given one, or <see cref="FitContent"/>.</summary>
    /// <param name="content">The column that takes the rows.</param>
    public static RoutingScrollRect ScrollList(
        this UiRect parent,
        out UiRect content,
        float gap = Theme.Gap,
        PanelStyle style = PanelStyle.None
    )
    {
        var view = Scroller(parent, true, style, out content);
        content.AsColumn(gap).Padding(Theme.Gap);
        return view;
    }

    public static RoutingScrollRect ScrollGrid(
        this UiRect parent,
        out UiRect content,
        float cellWidth,
        float cellHeight,
        int columns = 0,
        float gap = Theme.Gap,
        PanelStyle style = PanelStyle.None
    )
    {
        var view = Scroller(parent, true, style, out content);
        content.AsGrid(cellWidth, cellHeight, columns, gap).Padding(Theme.Gap);
        return view;
    }

    public static RoutingScrollRect ScrollRow(
        this UiRect parent,
        out UiRect content,
        float height,
        float gap = Theme.Gap,
        PanelStyle style = PanelStyle.None
    )
    {
        var view = Scroller(parent, false, style, out content).Height(height);
        content.AsRow(gap, Anchor.Left).Padding(Theme.GapSmall);
        return view;
    }

    /// <summary>Makes a vertical list as high as its content, up to a limit.</summary>
    public static RoutingScrollRect FitContent(this RoutingScrollRect list, float maxHeight)
    {
        list.Get<ScrollExtras>()!.MaxHeight = maxHeight;
        list.Object.Rect.Values().FlexibleHeight = 0;
        return list;
    }

    /// <summary>For a map, which is dragged rather than read from top to bottom.</summary>
    public static RoutingScrollRect WithoutThumb(this RoutingScrollRect list)
    {
        list.Get<ScrollExtras>()!.Enabled = false;
        return list;
    }

    /// <summary>Keeps the pointer from everything behind it.</summary>
    public static HitBox Blocker(this UiRect parent) => Child(parent, "HitBox").Stretch().Object.Add<HitBox>();

    /// <summary>The group that fades a rectangle with all that is in it.</summary>
    public static UiGroup Group(this UiRect rect) => rect.Object.Get<UiGroup>() ?? rect.Object.Add<UiGroup>();

    /// <summary>Destroys a list's rows. They leave the layout at once.</summary>
    public static void ClearChildren(this Transform parent)
    {
        for (var i = parent.ChildCount - 1; i >= 0; i--)
        {
            parent.Child(i).Object.SetActive(false);
            Destroy(parent.Child(i).Object);
        }
    }

    // Copies match their parts by name, so siblings get distinct ones.
    private static UiRect Child(UiRect parent, string name) =>
        New(parent.Object.Find(name) is null ? name : $"{name} {parent.ChildCount}", parent).Rect;

    private static bool IsColumn(Transform? rect) => rect?.Object.Get<VerticalLayout>() is not null;

    private static UiRect FillsAcross(this UiRect rect)
    {
        if (IsColumn(rect.Parent))
            rect.Values().FlexibleWidth = 1;
        return rect.Fill(0);
    }

    private static UiRect Line<T>(UiRect rect, float gap, Anchor align)
        where T : LinearLayout, new()
    {
        var layout = rect.Object.Add<T>();
        layout.Spacing = gap;
        layout.Align = (ChildAlign)align;
        layout.SetsWidth = true;
        layout.SetsHeight = true;
        return rect;
    }

    private static RoutingScrollRect Scroller(UiRect parent, bool vertical, PanelStyle style, out UiRect content)
    {
        var root = parent.Box("Scroll").Backed(style);
        root.Values().FlexibleWidth = 1;
        root.Values().FlexibleHeight = 1;
        var viewport = Child(root, "Viewport").Fill(style == PanelStyle.None ? 0 : 5);
        viewport.Object.Add<ClipRect>();
        viewport.Object.Add<HitBox>();

        content = Child(viewport, "Content").Fill(0);
        content.AnchorMin = vertical ? new Vec2(0, 1) : Vec2.Zero;
        content.AnchorMax = vertical ? Vec2.One : new Vec2(0, 1);
        content.Pivot = vertical ? new Vec2(0.5f, 1) : new Vec2(0, 0.5f);
        var fitter = content.Object.Add<SizeFitter>();
        fitter.Vertical = vertical ? FitMode.Preferred : FitMode.Keep;
        fitter.Horizontal = vertical ? FitMode.Keep : FitMode.Preferred;

        var view = root.Object.Add<RoutingScrollRect>();
        view.Viewport = viewport;
        view.Content = content;
        view.Vertical = vertical;
        view.Horizontal = !vertical;
        if (vertical)
            AddThumb(view);
        return view;
    }

    private static void AddThumb(ScrollView view)
    {
        var extras = view.Object.Add<ScrollExtras>();
        extras.View = view;
        extras.Thumb = view.Object.Rect.Image("scroll_thumb");
        extras.Thumb.Enabled = false;
        extras.Thumb.Object.Rect.Place(Vec2.One, new Vec2(-9, 0), new Vec2(13, -16));
    }
}
