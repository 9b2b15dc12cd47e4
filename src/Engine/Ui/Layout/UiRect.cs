namespace Brightoak.Engine;

/// <summary>A UI transform: a rectangle positioned by anchors, which are fractions of its parent's rectangle.</summary>
public sealed class UiRect : Transform
{
    private Vec2 _anchorMin = new(0.5f, 0.5f),
        _anchorMax = new(0.5f, 0.5f),
        _pivot = new(0.5f, 0.5f);
    private Vec2 _anchoredPosition,
        _sizeDelta = new(100, 100);
    private Vec2 _size;
    private Vec2 _sizeBefore;
    private bool _hasSize,
        _hasPlace;

    internal UiRect(SceneObject owner)
        : base(owner) { }

    public Vec2 AnchorMin
    {
        get => _anchorMin;
        set => Change(ref _anchorMin, value);
    }

    public Vec2 AnchorMax
    {
        get => _anchorMax;
        set => Change(ref _anchorMax, value);
    }

    /// <summary>The point, as fractions of the rectangle, that is placed and about which the rectangle rotates and scales.</summary>
    public Vec2 Pivot
    {
        get => _pivot;
        set => Change(ref _pivot, value);
    }

    /// <summary>How much larger the rectangle is than the space between its anchors.</summary>
    public Vec2 SizeDelta
    {
        get => _sizeDelta;
        set => Change(ref _sizeDelta, value);
    }

    /// <summary>The pivot's offset from its reference point between the anchors.</summary>
    public Vec2 AnchoredPosition
    {
        get => _anchoredPosition;
        set
        {
            if (_anchoredPosition.Equals(value))
                return;
            _anchoredPosition = value;
            _hasPlace = false;
            Invalidate();
        }
    }

    /// <summary>The lower left corner's distance from the lower left anchor.</summary>
    public Vec2 LowerLeft
    {
        get => _anchoredPosition - _sizeDelta * _pivot;
        set
        {
            var moved = value - LowerLeft;
            SizeDelta -= moved;
            AnchoredPosition += moved * (Vec2.One - _pivot);
        }
    }

    /// <summary>The upper right corner's distance from the upper right anchor.</summary>
    public Vec2 UpperRight
    {
        get => _anchoredPosition + _sizeDelta * (Vec2.One - _pivot);
        set
        {
            var moved = value - UpperRight;
            SizeDelta += moved;
            AnchoredPosition += moved * _pivot;
        }
    }

    /// <summary>The rectangle in its own units; the pivot is the origin.</summary>
    public Rect Rect
    {
        get
        {
            if (!_hasSize)
            {
                _size = (Parent is UiRect parent ? parent.Rect.Size : Vec2.Zero) * (_anchorMax - _anchorMin) + _sizeDelta;
                _hasSize = true;
            }
            return new Rect(_size * -_pivot, _size);
        }
    }

    public Vec2 Size => Rect.Size;

    /// <summary>The rectangle's bounding box in the world.</summary>
    public Rect WorldBounds
    {
        get
        {
            Span<Vec3> corners = stackalloc Vec3[4];
            WorldCorners(corners);
            Vec3 min = corners[0],
                max = corners[0];
            foreach (var corner in corners[1..])
            {
                min = Vec3.Min(min, corner);
                max = Vec3.Max(max, corner);
            }
            return Brightoak.Engine.Rect.FromCorners(min, max);
        }
    }

    /// <summary>The size at which the object's layout components last did their work.</summary>
    internal Vec2 LaidOutSize;

    /// <summary>The last layout pass in which the rectangle was a layout root.</summary>
    internal int LaidOutIn { get; set; }
    internal bool WaitsForLayout { get; set; }
    internal bool WaitsForSizeCheck { get; private set; }

    /// <summary>Whether code outside the layout changed the size since the last check.</summary>
    internal bool WasResizedByHand { get; private set; }

    /// <summary>Lower left, upper left, upper right, lower right.</summary>
    public void WorldCorners(Span<Vec3> four)
    {
        LocalCorners(four);
        for (var i = 0; i < 4; i++)
            four[i] = ToWorld.MultiplyPoint(four[i]);
    }

    /// <summary>The corners in the rectangle's own units, in the order of <see cref="WorldCorners"/>.</summary>
    public void LocalCorners(Span<Vec3> four)
    {
        var rect = Rect;
        four[0] = new Vec3(rect.xMin, rect.yMin);
        four[1] = new Vec3(rect.xMin, rect.yMax);
        four[2] = new Vec3(rect.xMax, rect.yMax);
        four[3] = new Vec3(rect.xMax, rect.yMin);
    }

    /// <summary>Whether a point of the screen lies in the rectangle. Without a camera one unit is one pixel.</summary>
    public bool Contains(Vec2 screenPoint, Camera? camera) => ScreenToLocal(screenPoint, camera, out var local) && Rect.Contains(local);

    /// <summary>Converts a screen point to the rectangle's local units; false if the rectangle is seen edge-on or has no size.</summary>
    public bool ScreenToLocal(Vec2 screenPoint, Camera? camera, out Vec2 local)
    {
        var world = Exists(camera) ? camera.ScreenToWorld(screenPoint) : (Vec3)screenPoint;
        return WorldToLocal(world with { z = ToWorld.m23 }, out local);
    }

    /// <summary>Like <see cref="ScreenToLocal"/>, for a point of the canvas's plane.</summary>
    public bool WorldToLocal(Vec3 worldPoint, out Vec2 local)
    {
        var map = ToLocal;
        local = map.MultiplyPoint(worldPoint);
        // A scale of zero has no inverse: every point would seem to lie in the rectangle's pivot.
        return map.m00 * map.m11 - map.m01 * map.m10 != 0;
    }

    /// <summary>Gives one axis a size without moving the anchors.</summary>
    public void SetSizeKeepingAnchors(int axis, float size)
    {
        var space = Parent is UiRect parent ? parent.Rect.Size[axis] * (_anchorMax[axis] - _anchorMin[axis]) : 0;
        var delta = _sizeDelta;
        delta[axis] = size - space;
        SizeDelta = delta;
    }

    /// <summary>Lets the rectangle fill its parent, with the same distance on all sides.</summary>
    public UiRect Fill(float margin = 0)
    {
        AnchorMin = Vec2.Zero;
        AnchorMax = Vec2.One;
        AnchoredPosition = Vec2.Zero;
        SizeDelta = new Vec2(-2 * margin, -2 * margin);
        return this;
    }

    /// <summary>Anchors the rectangle at one point, with a fixed size.</summary>
    public UiRect Place(Vec2 anchor, Vec2 position, Vec2 size)
    {
        AnchorMin = anchor;
        AnchorMax = anchor;
        AnchoredPosition = position;
        SizeDelta = size;
        return this;
    }

    protected override void Settle()
    {
        if (_hasPlace)
            return;
        _hasPlace = true;
        var origin = AnchorPoint() + _anchoredPosition;
        RawPosition = RawPosition with { x = origin.x, y = origin.y };
    }

    protected override bool OnPositionSet(ref Vec3 position)
    {
        _anchoredPosition = (Vec2)position - AnchorPoint();
        _hasPlace = true;
        return false;
    }

    protected override void OnParentChanged() => ForgetSize();

    protected override void OnOrderChanged() => UiSystem.NeedsLayout(this);

    protected internal override void OnActivityChanged() => UiSystem.NeedsLayout(this);

    /// <summary>A component of the object was enabled or disabled.</summary>
    internal void ComponentChanged(Component component)
    {
        if (component is ILayoutElement or ILayoutController)
            UiSystem.NeedsLayout(this);

        // A change can only be detected once the size has been read.
        if (component.Hooks.Has(Hook.RectChanged))
            _ = Size;
    }

    /// <summary>Returns whether the size has changed since the last check.</summary>
    internal bool FinishSizeCheck()
    {
        WaitsForSizeCheck = false;
        return !Size.Equals(_sizeBefore);
    }

    protected override void CopyPlace(Transform source)
    {
        base.CopyPlace(source);
        if (source is not UiRect rect)
            return;
        _anchorMin = rect._anchorMin;
        _anchorMax = rect._anchorMax;
        _pivot = rect._pivot;
        _anchoredPosition = rect._anchoredPosition;
        _sizeDelta = rect._sizeDelta;
        ForgetSize();
    }

    /// <summary>The point between the anchors that the pivot is measured from, in the parent's units.</summary>
    private Vec2 AnchorPoint()
    {
        if (Parent is not UiRect parent)
            return default;
        var outer = parent.Rect;
        return outer.Min + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * outer.Size;
    }

    private void Change(ref Vec2 field, Vec2 value)
    {
        if (field.Equals(value))
            return;
        field = value;
        Invalidate();
        ForgetSize();
    }

    private void ForgetSize()
    {
        _hasPlace = false;
        if (!_hasSize)
            return;
        _hasSize = false;
        if (!WaitsForSizeCheck)
        {
            _sizeBefore = _size;
            WaitsForSizeCheck = true;
            WasResizedByHand = false;
            UiSystem.CheckSizeOf(this);
        }
        WasResizedByHand |= !UiSystem.IsLayingOut;
        foreach (var child in Children)
            (child as UiRect)?.ForgetSize();
    }
}
