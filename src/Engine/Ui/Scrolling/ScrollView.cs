namespace Brightoak.Engine;

/// <summary>Moves its content behind a viewport by dragging, the wheel or from code.</summary>
public partial class ScrollView : Component, IPotentialDrag, IBeginDrag, IDrag, IEndDrag, IScroll
{
    /// <summary>A tap on slower content, in units a second, is a click.</summary>
    private const float MinSpeedToCatch = 100;

    private Vec2 _pointerStart,
        _contentStart,
        _placeBefore,
        _shownPosition;
    private Rect _boundsBefore;
    private bool _isDragged;

    public bool Horizontal { get; set; } = true;
    public bool Vertical { get; set; } = true;

    /// <summary>The rectangle that scrolls: a descendant of the viewport.</summary>
    public UiRect? Content { get; set; }

    /// <summary>The window on the content; the object itself until another is set.</summary>
    public UiRect Viewport
    {
        get => Exists(field) ? field : Object.Rect;
        set;
    } = null!;

    public ScrollMovement Movement { get; set; } = ScrollMovement.Elastic;

    /// <summary>Roughly the seconds that content takes to spring back.</summary>
    public float Elasticity { get; set; } = 0.1f;

    /// <summary>Whether the content goes on moving when the pointer lets go.</summary>
    public bool Inertia { get; set; } = true;

    /// <summary>The part of its speed that free content keeps after a second.</summary>
    public float SpeedKept { get; set; } = 0.135f;

    /// <summary>Units that the content moves for each unit of a scroll event.</summary>
    public float ScrollSensitivity { get; set; } = 1;

    /// <summary>In units a second.</summary>
    public Vec2 Velocity { get; set; }

    /// <summary>Raised with <see cref="NormalizedPosition"/> whenever the content has moved.</summary>
    public Signal<Vec2> ValueChanged { get; } = new();

    /// <summary>0 shows the left or lower end, 1 the right or upper one. Beyond the ends it goes on.</summary>
    public Vec2 NormalizedPosition
    {
        get => new(NormalizedAlong(0), NormalizedAlong(1));
        set
        {
            SetNormalized(0, value.x);
            SetNormalized(1, value.y);
        }
    }

    public float HorizontalPosition
    {
        get => NormalizedAlong(0);
        set => SetNormalized(0, value);
    }

    public float VerticalPosition
    {
        get => NormalizedAlong(1);
        set => SetNormalized(1, value);
    }

    /// <summary>Ends all motion.</summary>
    public void Stop() => Velocity = Vec2.Zero;

    public virtual void OnPotentialDrag(PointerEvent e)
    {
        // Whoever stops a moving list doesn't mean what happens to lie under the finger.
        e.MayClick &= Velocity.SqrLength < MinSpeedToCatch * MinSpeedToCatch;
        Velocity = Vec2.Zero;
    }

    public virtual void OnBeginDrag(PointerEvent e)
    {
        if (!ActiveAndEnabled || !Exists(Content))
            return;

        // From where it was pressed, so that a fast swipe doesn't lose its first part.
        Viewport.ScreenToLocal(e.PressPosition, e.Camera, out _pointerStart);
        _contentStart = Content.AnchoredPosition;
        _isDragged = true;
    }

    public virtual void OnDrag(PointerEvent e)
    {
        if (!_isDragged || !Exists(Content))
            return;
        if (!Viewport.ScreenToLocal(e.Position, e.Camera, out var pointer))
            return;

        var place = _contentStart + pointer - _pointerStart;
        var beyond = Beyond(place - Content.AnchoredPosition);
        place += beyond;
        if (Movement == ScrollMovement.Elastic)
        {
            var view = Viewport.Size;
            place -= new Vec2(Stretch(beyond.x, view.x), Stretch(beyond.y, view.y));
        }
        MoveContent(place);
    }

    public virtual void OnEndDrag(PointerEvent e) => _isDragged = false;

    public virtual void OnScroll(PointerEvent e)
    {
        if (!ActiveAndEnabled || !Exists(Content))
            return;
        var delta = new Vec2(e.Scroll.x, -e.Scroll.y);
        // A wheel has one axis, whichever direction the view scrolls in; turning it down shows later content.
        if (!Horizontal)
            delta = new Vec2(0, MathF.Abs(delta.x) > MathF.Abs(delta.y) ? delta.x : delta.y);
        else if (!Vertical)
            delta = new Vec2(MathF.Abs(delta.y) > MathF.Abs(delta.x) ? -delta.y : delta.x, 0);

        var place = Content.AnchoredPosition + delta * ScrollSensitivity;
        if (Movement == ScrollMovement.Clamped)
            place += Beyond(place - Content.AnchoredPosition);
        MoveContent(place);
    }

    protected internal override void OnDisabled()
    {
        _isDragged = false;
        Velocity = Vec2.Zero;
    }

    protected internal override void TakeStateFrom(Component source)
    {
        var other = (ScrollView)source;
        Horizontal = other.Horizontal;
        Vertical = other.Vertical;
        Movement = other.Movement;
        Inertia = other.Inertia;
    }
}
