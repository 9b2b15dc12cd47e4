/// <summary>
/// Checks how rectangles get their sizes and places from canvas scaling, anchors, layout groups and
/// the wishes of their children. Most tests build a small tree, set its groups, run a frame so that
/// the layout is done, and compare the places of the children as text. Some rebuild a group
/// directly instead of waiting for a frame. Places are given from the upper left corner of the
/// parent, although the rectangles themselves count upwards.
/// </summary>
public sealed class LayoutTests : UiTest
{
    /// <summary>
    /// Notes the width at each change it is told of, so that both missing and needless notices
    /// show.
    /// </summary>
    private sealed class SizeProbe : Component
    {
        public readonly List<float> Widths = [];

        protected internal override void OnRectChanged() => Widths.Add(Object.Rect.Size.x);
    }

    /// <summary>
    /// Adds a child that wants the given size but can do with half the width. Its own size is set
    /// as well, for groups that place children without resizing them.
    /// </summary>
    private static UiRect Part(UiRect parent, float width, float height, float flexible = -1)
    {
        var part = New($"part{parent.ChildCount}", parent).Rect;
        part.SizeDelta = new Vec2(width, height);
        var values = part.Object.Add<LayoutValues>();
        values.MinWidth = width / 2;
        values.PreferredWidth = width;
        values.PreferredHeight = height;
        values.FlexibleWidth = flexible;
        return part;
    }

    /// <summary>Left edge, top edge downwards, width and height of all children.</summary>
    private static string Places(UiRect parent)
    {
        var places = new List<string>();
        for (var i = 0; i < parent.ChildCount; i++)
        {
            var child = (UiRect)parent.Child(i);
            // Inactive children are left out of the text, as they are expected to take no place.
            if (!child.Object.ActiveSelf)
                continue;
            // The position is that of the pivot, and the minimum of the rectangle counts from the
            // pivot, so their sum is the lower left corner in the space of the parent.
            var corner = (Vec2)child.LocalPosition + child.Rect.Min;
            // Turns the height around: the distance from the top of the parent to the top of the
            // child. With a parent of 100, a corner at 35 and a height of 20 this gives 45.
            var (left, top) = (corner.x - parent.Rect.xMin, parent.Rect.yMax - corner.y - child.Size.y);
            places.Add($"{left:0.#},{top:0.#} {child.Size.x:0.#}x{child.Size.y:0.#}");
        }
        return string.Join(" | ", places);
    }

    [Theory]
    [InlineData(540, 960, 0.703125f, 768)]
    [InlineData(1080, 2400, 1.40625f, 768)]
    [InlineData(1536, 2048, 2, 768)]
    public void A_canvas_is_768_units_wide_whatever_the_screen(int width, int height, float scale, float units)
    {
        ((NoRenderDevice)EngineHost.Device).ScreenSize = new Vec2i(width, height);
        // Half the height, with the camera in the middle of the screen, makes world units equal
        // pixels and puts the lower left corner at zero. The bounds below can then be compared
        // with the screen size.
        Camera.OrthoSize = height / 2f;
        Camera.Transform.LocalPosition = new Vec3(width / 2f, height / 2f);
        Canvas.Object.Get<UiScaler>()!.Mode = ScaleMode.WithScreen;
        Frames();

        // The scale is the screen width divided by 768, such as 1536 / 768 = 2. The height in
        // units follows from it.
        Assert.Equal(scale, Canvas.ScaleFactor, 5);
        Assert.Equal(scale, Canvas.Transform.LocalScale.x, 5);
        Assert.Equal(new Vec2(units, height / scale), Canvas.Object.Rect.Size);
        Assert.Equal(new Rect(0, 0, width, height).Max, Canvas.Object.Rect.WorldBounds.Max);
    }

    [Theory]
    [InlineData(ScreenMatch.WidthOrHeight, 0, 0.5f)]
    [InlineData(ScreenMatch.WidthOrHeight, 1, 2)]
    [InlineData(ScreenMatch.WidthOrHeight, 0.5f, 1)]
    [InlineData(ScreenMatch.Expand, 0, 0.5f)]
    [InlineData(ScreenMatch.Shrink, 0, 2)]
    public void A_scaler_can_follow_width_height_or_both(ScreenMatch match, float widthOrHeight, float scale)
    {
        var scaler = Canvas.Object.Get<UiScaler>()!;
        scaler.Mode = ScaleMode.WithScreen;
        // On a screen of 540 by 960 the width asks for a scale of 540 / 1080 = 0.5 and the height
        // for 960 / 480 = 2. Halfway between them is 1, the root of their product and not the mean
        // of 1.25. Expand takes the smaller scale and Shrink the larger.
        scaler.Reference = new Vec2(1080, 480);
        scaler.Match = match;
        scaler.WidthOrHeight = widthOrHeight;
        Frames();
        Assert.Equal(scale, Canvas.ScaleFactor, 5);
    }

    [Fact]
    public void Edges_keep_their_distances_from_the_anchors()
    {
        var safe = New("safe", Canvas.Transform).Rect.Fill();
        // The offsets count from the corners of the canvas of 540 by 960: the right edge is at 540
        // - 20 = 520 and the top at 860, which leaves a height of 780.
        safe.LowerLeft = new Vec2(0, 80);
        safe.UpperRight = new Vec2(-20, -100);
        Assert.Equal(new Rect(0, 80, 520, 780), safe.WorldBounds);
        Assert.Equal((new Vec2(0, 80), new Vec2(-20, -100)), (safe.LowerLeft, safe.UpperRight));
        // With the pivot in the lower left corner the anchored position is that corner, so it
        // moves to (5, 5).
        safe.Pivot = Vec2.Zero;
        safe.AnchoredPosition = new Vec2(5, 5);
        Assert.Equal(new Vec2(5, 5), safe.WorldBounds.Min);

        Assert.True(safe.Contains(new Vec2(6, 6), Camera));
        Assert.False(safe.Contains(new Vec2(4, 6), Camera));
        // Local points count from the pivot: (15, 25) less (5, 5).
        Assert.True(safe.ScreenToLocal(new Vec2(15, 25), Camera, out var local));
        Assert.Equal(new Vec2(10, 20), local);
    }

    [Fact]
    public void Groups_place_their_children()
    {
        var row = Area("row", Canvas.Transform, 0, 0, 300, 100);
        Part(row, 40, 20);
        Part(row, 80, 30, 1);
        // Inactive, so it must use up neither width nor spacing.
        Part(row, 60, 40).Object.SetActive(false);
        var group = row.Object.Add<HorizontalLayout>();
        group.Padding = new Border(10, 5, 20, 15);
        group.Spacing = 8;
        group.Align = ChildAlign.MiddleCenter;
        Frames();
        // Nothing is stretched: 40 + 8 + 80 stand in the middle of the 270 that the padding leaves.
        Assert.Equal("81,45 40x20 | 129,40 80x30", Places(row));

        // The parts need 128 of the 270, and the 142 left over go to the one that is flexible: 80
        // + 142 = 222. Its neighbour keeps the 40 it prefers.
        group.SetsWidth = true;
        group.SetsHeight = true;
        Layout.RebuildNow(row);
        Assert.Equal("10,45 40x20 | 58,40 222x30", Places(row));

        // Halfway between what they need and what they want.
        row.SetSizeKeepingAnchors(0, 10 + 20 + 8 + 90);
        // Of the 128 across, 90 are left for the parts, which need 20 + 40 and prefer 40 + 80.
        // Half of the missing 60 is there, so each stands midway: 30 and 60.
        Frames();
        Assert.Equal("10,45 30x20 | 48,40 60x30", Places(row));

        var column = Area("column", Canvas.Transform, 0, 0, 100, 400);
        Part(column, 40, 20);
        Part(column, 60, 30);
        var list = column.Object.Add<VerticalLayout>();
        // The 350 that the parts leave free are shared out as 175 each, without stretching them,
        // since the group does not set heights. Reversed puts the second part on top in a slot of
        // 30 + 175, so the first begins at 205.
        list.SpreadsHeight = true;
        list.SpreadsWidth = true;
        list.SetsWidth = true;
        list.Reversed = true;
        Frames();
        Assert.Equal("0,205 100x20 | 0,0 100x30", Places(column));
    }

    [Fact]
    public void A_grid_breaks_its_rows()
    {
        var grid = Area("grid", Canvas.Transform, 0, 0, 230, 300);
        for (var i = 0; i < 3; i++)
            Part(grid, 1, 1);
        var group = grid.Object.Add<GridLayout>();
        // The padding leaves 210 across, which is exactly two cells and their spacing, so the
        // third cell breaks into a new row. Two rows need 10 + 50 + 20 + 50 + 10 = 140.
        group.CellSize = new Vec2(100, 50);
        group.Spacing = new Vec2(10, 20);
        group.Padding = new Border(10);
        Frames();
        Assert.Equal("10,10 100x50 | 120,10 100x50 | 10,80 100x50", Places(grid));
        Assert.Equal(140, Layout.Preferred(grid, 1));

        group.Columns = 1;
        // A single column held to the right starts at 230 - 10 - 100 = 120.
        group.Align = ChildAlign.UpperRight;
        Layout.RebuildNow(grid);
        Assert.Equal("120,10 100x50 | 120,80 100x50 | 120,150 100x50", Places(grid));

        group.Columns = 2;
        group.Align = ChildAlign.UpperLeft;
        // The second child now goes under the first, and the third opens the next column.
        group.FillsColumnsFirst = true;
        Layout.RebuildNow(grid);
        Assert.Equal("10,10 100x50 | 10,80 100x50 | 120,10 100x50", Places(grid));
    }

    /// <summary>
    /// Throws while the layout measures it, to stand for a broken component.
    /// </summary>
    private sealed class Faulty : Component, ILayoutElement
    {
        public void MeasureWidth() => throw new InvalidOperationException("no width");
    }

    [Fact]
    public void A_faulty_element_spoils_only_its_own_group()
    {
        UiRect bad = Area("bad", Canvas.Transform, 0, 0, 100, 100),
            good = Area("good", Canvas.Transform, 0, 0, 100, 100);
        bad.Object.Add<VerticalLayout>();
        good.Object.Add<VerticalLayout>();
        New("faulty", bad).Add<Faulty>();
        Part(good, 20, 20);
        // The error must not leave the frame. The other group is still laid out, and a single
        // error is noted under the name of the group that failed.
        Frames();
        Assert.Equal("0,0 20x20", Places(good));
        Assert.Equal("InvalidOperationException: no width (bad)", Assert.Single(ClaimErrors()));
    }

    [Fact]
    public void Content_grows_through_nested_groups_in_the_same_frame()
    {
        var list = Area("list", Canvas.Transform, 0, 0, 300, 10);
        list.Object.Add<VerticalLayout>().SetsHeight = true;
        // The fitter takes its height from the group on the same object, which in turn asks the
        // inner group. Heights therefore have to be gathered from the inside out, or the list
        // would lag a frame behind.
        list.Object.Add<SizeFitter>().Vertical = FitMode.Preferred;
        var inner = Area("inner", list, 0, 0, 300, 10);
        inner.Object.Add<VerticalLayout>();
        Part(inner, 10, 30);
        Frames();
        Assert.Equal(30, list.Size.y);

        var late = Part(inner, 10, 50);
        Frames();
        Assert.Equal((80, 80), (inner.Size.y, list.Size.y));
        late.Object.SetActive(false);
        Frames();
        Assert.Equal(30, list.Size.y);
        late.Object.SetActive(true);
        // The part leaves the inner group and joins the list, so both have to be laid out anew: 30
        // inside, and 30 + 50 outside.
        late.SetParent(list, false);
        Frames();
        Assert.Equal((30, 80), (inner.Size.y, list.Size.y));
        DestroyNow(late.Object);
        Frames();
        Assert.Equal(30, list.Size.y);
    }

    [Fact]
    public void A_column_of_labels_follows_their_broken_lines()
    {
        var column = Area("column", Canvas.Transform, 0, 0, 100, 10);
        column.Object.Add<VerticalLayout>().SetsHeight = true;
        column.Object.Add<SizeFitter>().Vertical = FitMode.Preferred;
        for (var i = 0; i < 2; i++)
        {
            var label = New("line", column).Add<Label>();
            label.Text = "one";
            label.FontSize = 20;
        }
        Frames();
        // Two labels of one line each, 24 high at this font size.
        Assert.Equal(48, column.Size.y, 2);

        // Ten letters fit on a line.
        column.Object.GetInChildren<Label>()!.Text = "one two three";
        // The thirteen characters break into "one two" and "three". The first label doubles to 48
        // and pushes the second down, which makes 72 in all.
        Frames();
        Assert.Equal("0,0 100x48 | 0,48 100x24", Places(column));
        Assert.Equal(72, column.Size.y, 2);
    }

    [Fact]
    public void Rectangles_hear_of_a_new_size_once_and_only_when_it_is_new()
    {
        var outer = Area("outer", Canvas.Transform, 0, 0, 100, 100);
        var probe = New("inner", outer).Add<SizeProbe>();
        probe.Object.Rect.Fill(10);
        Frames();
        // Drops the notices from building the tree, so that only the changes below count.
        probe.Widths.Clear();

        // The width of 500 is replaced before the frame and never reported. The second pair ends
        // where it began, so it reports nothing. The one notice is 200 less the margin of 10 on
        // both sides.
        outer.SizeDelta = new Vec2(500, 100);
        outer.SizeDelta = new Vec2(200, 100);
        Frames();
        outer.SizeDelta = new Vec2(300, 100);
        outer.SizeDelta = new Vec2(200, 100);
        Frames();
        Assert.Equal([180], probe.Widths);
    }

    [Fact]
    public void The_element_of_the_highest_priority_decides()
    {
        var part = Area("part", Canvas.Transform, 0, 0, 10, 10);
        part.Object.Add<UiImage>().Sprite = Sprite.Of(new Texture(64, 32));
        Assert.Equal((64, 32), (Layout.Preferred(part, 0), Layout.Preferred(part, 1)));
        // Only the width is given here. It wins over the 64 of the sprite, while the height still
        // comes from the image.
        part.Object.Add<LayoutValues>().PreferredWidth = 20;
        Assert.Equal((20, 32), (Layout.Preferred(part, 0), Layout.Preferred(part, 1)));
    }

    [Fact]
    public void A_steady_screen_lays_out_without_allocating()
    {
        var list = Area("list", Canvas.Transform, 0, 0, 300, 10);
        list.Object.Add<VerticalLayout>();
        for (var i = 0; i < 50; i++)
            Part(list, 10, 10);
        New("pointer").Add<PointerModule>();
        var part = (UiRect)list.Child(0);
        var size = 0;
        // The height switches between 10 and 11, so that each frame has a real change to lay out.
        void Change() => part.SizeDelta = new Vec2(10, 10 + size++ % 2);
        // Runs the same work beforehand, so that buffers have grown and code is compiled before
        // the measuring starts.
        for (var i = 0; i < 100; i++)
        {
            Change();
            Frames();
        }

        // Counts what this thread allocates, so work on other threads does not disturb the result.
        var before = GC.GetAllocatedBytesForCurrentThread();
        for (var i = 0; i < 100; i++)
        {
            Change();
            Frames();
        }
        Assert.Equal(0, GC.GetAllocatedBytesForCurrentThread() - before);
    }
}
