public sealed class ScrollTests : UiTest
{
    /// <summary>Hands drags across its own direction to the view around it, as lists inside lists do.</summary>
    private sealed class InnerView : ScrollView
    {
        public ScrollView Outer = null!;
        private bool _passesOn;

        public override void OnBeginDrag(PointerEvent e)
        {
            _passesOn = Horizontal ? MathF.Abs(e.Delta.y) > MathF.Abs(e.Delta.x) : MathF.Abs(e.Delta.x) > MathF.Abs(e.Delta.y);
            if (_passesOn)
                Outer.OnBeginDrag(e);
            else
                base.OnBeginDrag(e);
        }

        public override void OnDrag(PointerEvent e)
        {
            if (_passesOn)
                Outer.OnDrag(e);
            else
                base.OnDrag(e);
        }

        public override void OnEndDrag(PointerEvent e)
        {
            if (_passesOn)
                Outer.OnEndDrag(e);
            else
                base.OnEndDrag(e);
        }
    }

    private readonly ScrollView _view;
    private readonly UiRect _content;

    /// <summary>A window of 200 by 200 at (100, 100) on content of 200 by 1000, at its top.</summary>
    public ScrollTests()
    {
        New("pointer").Add<PointerModule>();
        var window = Plate("window", Canvas.Transform, 100, 100, 200, 200);
        window.Object.Add<ClipRect>();
        _content = New("content", window).Rect;
        _content.AnchorMin = new Vec2(0, 1);
        _content.AnchorMax = Vec2.One;
        _content.Pivot = new Vec2(0.5f, 1);
        _content.SizeDelta = new Vec2(0, 1000);
        _content.AnchoredPosition = Vec2.Zero;
        _view = window.Object.Add<ScrollView>();
        _view.Content = _content;
        _view.Horizontal = false;
        Frames();
    }

    [Fact]
    public void Content_follows_the_finger_and_coasts_after_it()
    {
        Assert.Equal(1, _view.VerticalPosition);
        Touch(Down(0, 150, 110));
        for (var y = 110; y <= 210; y += 20)
            Touch(Move(0, 150, y));
        Assert.Equal(100, _content.AnchoredPosition.y, 2);
        Assert.Equal(0, _content.AnchoredPosition.x);
        Assert.InRange(_view.Velocity.y, 300, 700);

        Touch(Up(0, 150, 210));
        Frames(5);
        Assert.InRange(_content.AnchoredPosition.y, 110, 220);
        _view.Stop();
        var place = _content.AnchoredPosition.y;
        Frames(5);
        Assert.Equal(place, _content.AnchoredPosition.y);

        _view.VerticalPosition = 0;
        Assert.Equal(800, _content.AnchoredPosition.y, 2);
        _view.VerticalPosition = 1.25f;
        Assert.Equal((1.25f, -200), (_view.VerticalPosition, _content.AnchoredPosition.y));
    }

    [Fact]
    public void A_jump_ends_the_coasting()
    {
        Touch(Down(0, 150, 110));
        Touch(Move(0, 150, 160));
        Touch(Move(0, 150, 210));
        Touch(Up(0, 150, 210));
        Assert.NotEqual(0, _view.Velocity.y);
        _view.VerticalPosition = 0.5f;
        Frames(5);
        Assert.Equal(400, _content.AnchoredPosition.y, 2);
    }

    [Fact]
    public void Jumping_to_the_end_counts_rows_that_came_in_the_same_frame()
    {
        _content.Object.Add<VerticalLayout>();
        _content.Object.Add<SizeFitter>().Vertical = FitMode.Preferred;
        for (var i = 0; i < 6; i++)
            New("row", _content);
        _view.VerticalPosition = 0;
        Assert.Equal((600, 400), (_content.Size.y, _content.AnchoredPosition.y));
    }

    [Fact]
    public void A_drag_keeps_the_camera_that_it_began_under()
    {
        // Twice as large on the screen, and moved.
        Camera.OrthoSize = 240;
        Camera.Transform.LocalPosition = new Vec3(1000, 1000);
        Frames();
        Touch(Down(0, 150, 110));
        Touch(Move(0, 150, 130));
        Touch(Move(0, 150, 500));
        Assert.Equal(390, _content.AnchoredPosition.y, 2);
    }

    [Fact]
    public void Elastic_content_gives_way_and_springs_back()
    {
        Touch(Down(0, 150, 290));
        Touch(Move(0, 150, 275));
        Touch(Move(0, 150, 125));
        Assert.InRange(_content.AnchoredPosition.y, -100, -30);
        Touch(Up(0, 150, 125));
        Frames(60);
        Assert.Equal(0, _content.AnchoredPosition.y, 2);

        _view.Movement = ScrollMovement.Clamped;
        Touch(Down(0, 150, 290));
        Touch(Move(0, 150, 275));
        Touch(Move(0, 150, 125));
        Assert.Equal(0, _content.AnchoredPosition.y, 2);
        Touch(Up(0, 150, 125));

        // A list that is opened again stands still.
        _view.Velocity = new Vec2(0, 500);
        _view.Object.SetActive(false);
        _view.Object.SetActive(true);
        Frames(5);
        Assert.Equal(0, _content.AnchoredPosition.y, 2);
    }

    [Fact]
    public void Scroll_events_move_by_their_units_and_stop_at_the_ends_when_clamped()
    {
        var moves = 0;
        _view.ValueChanged.Add(_ => moves++);
        Mouse(150, 150, false, -1);
        Assert.Equal((60, 1), (_content.AnchoredPosition.y, moves));

        _view.Movement = ScrollMovement.Clamped;
        _view.OnScroll(new PointerEvent { Scroll = new Vec2(0, -100) });
        Assert.Equal(160, _content.AnchoredPosition.y, 2);
        _view.OnScroll(new PointerEvent { Scroll = new Vec2(0, 5000) });
        Assert.Equal(0, _content.AnchoredPosition.y, 2);

        // Across, the wheel turned down shows what comes later, while code may ask for a direction.
        _view.Horizontal = true;
        _view.Vertical = false;
        _view.Movement = ScrollMovement.Free;
        var start = _content.AnchoredPosition.x;
        _view.OnScroll(new PointerEvent { Scroll = new Vec2(0, -30) });
        Assert.Equal(start - 30, _content.AnchoredPosition.x, 2);
        _view.OnScroll(new PointerEvent { Scroll = new Vec2(50, 0) });
        Assert.Equal(start + 20, _content.AnchoredPosition.x, 2);
    }

    [Fact]
    public void A_view_inside_another_passes_on_drags_across_its_direction()
    {
        var strip = Plate("strip", _content, 100, 150, 200, 100);
        var inner = strip.Object.Add<InnerView>();
        inner.Outer = _view;
        inner.Vertical = false;
        inner.Content = Area("wide", strip, 100, 150, 600, 100);
        _view.Inertia = inner.Inertia = false;
        void Drag(float x, float y)
        {
            Touch(Down(0, 200, 230));
            Touch(Move(0, 200 + x * 0.2f, 230 + y * 0.2f));
            Touch(Move(0, 200 + x, 230 + y));
            Touch(Up(0, 200 + x, 230 + y));
        }

        Drag(10, 60);
        Assert.Equal((0, 60), (inner.Content.AnchoredPosition.x, MathF.Round(_content.AnchoredPosition.y)));
        Drag(-80, 10);
        Assert.Equal((-80, 60), (MathF.Round(inner.Content.AnchoredPosition.x), MathF.Round(_content.AnchoredPosition.y)));
    }

    [Fact]
    public void Endless_content_goes_round()
    {
        var window = Plate("carousel", Canvas.Transform, 0, 500, 270, 100);
        var content = Area("slides", window, 0, 500, 870, 100);
        content.Object.Add<HorizontalLayout>().Spacing = 30;
        for (var i = 0; i < 3; i++)
            Area($"slide{i}", content, 0, 0, 270, 100);
        var view = window.Object.Add<ScrollView>();
        view.Content = content;
        view.Vertical = false;
        var endless = window.Object.Add<EndlessScroll>();
        Frames();

        int Shown()
        {
            Frames();
            for (var i = 0; i < content.ChildCount; i++)
            {
                if (Vec2.Distance(((UiRect)content.Child(i)).WorldBounds.Center, window.WorldBounds.Center) < 1)
                    return i;
            }
            return -1;
        }

        // Slide k of 3 stands at k / 2, also in later rounds and backwards.
        foreach (var (position, slide) in ((float, int)[])[(0, 0), (0.5f, 1), (1, 2), (1.5f, 0), (5, 1), (-0.5f, 2)])
        {
            view.HorizontalPosition = position;
            Assert.Equal((position, slide), (position, Shown()));
            Assert.Equal(position, view.HorizontalPosition, 4);
        }

        Area("slide3", content, 0, 0, 270, 100);
        endless.Refresh();
        foreach (var (position, slide) in ((float, int)[])[(0.5f, 1), (1.5f, 3), (2, 0)])
        {
            view.HorizontalPosition = position;
            Assert.Equal((position, slide), (position, Shown()));
        }
    }

    [Fact]
    public void A_recycling_list_keeps_objects_only_for_the_rows_in_sight()
    {
        var list = _view.Object.Add<RecyclingList>();
        list.Row = _content.Object.Row("row", static row => row.Rect.SizeDelta = new Vec2(200, 50));
        list.HeightOf = static index => index == 0 ? 120 : 50;
        var filled = new List<int>();
        var pulls = new List<ScrollEdge>();
        list.Fill = (index, _) => filled.Add(index);
        list.Pulled = pulls.Add;
        list.PullsAtBottom = true;

        list.Init(15);
        Frames();
        Assert.Equal([0, 1, 2], filled);
        Assert.Equal(120 + 14 * 50, _content.Size.y);
        Assert.Equal(-120, list.RowAt(1)!.Rect.LocalPosition.y + list.RowAt(1)!.Rect.Rect.yMax, 2);

        _view.VerticalPosition = 0;
        Frames();
        Assert.Equal([0, 1, 2, 11, 12, 13, 14], filled);
        Assert.Null(list.RowAt(0));
        Assert.InRange(_content.ChildCount, 4, 8);

        _view.Movement = ScrollMovement.Free;
        _content.AnchoredPosition += new Vec2(0, 70);
        Frames(3);
        Assert.Equal([ScrollEdge.Bottom], pulls);
        list.Extend(5);
        Frames();
        Assert.Equal([0, 1, 2, 11, 12, 13, 14, 15, 16], filled);

        list.RecycleAll();
        Frames();
        Assert.Equal((0, 0), (list.Count, _content.Size.y));
    }
}
