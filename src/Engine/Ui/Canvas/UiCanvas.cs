namespace Brightoak.Engine;

/// <summary>
/// The root of a user interface. It lies in front of its camera and fills the view; one unit is <see cref="ScaleFactor"/> screen pixels. A
/// nested canvas is part of the outer one, but can have its own sorting order.
/// </summary>
public sealed partial class UiCanvas : DrawEntry
{
    private Camera? _camera;
    private int? _sortingOrder;
    private float _planeDistance = 100,
        _scaleFactor = 1;

    /// <summary>The camera that shows the canvas. A root canvas without one is not drawn.</summary>
    public Camera? Camera
    {
        get => Exists(_camera) ? _camera : Outer?.Camera;
        set
        {
            _camera = value;
            Fit();
        }
    }

    /// <summary>Higher orders are drawn above lower ones. On a nested canvas this overrides its position in the outer one.</summary>
    public int SortingOrder
    {
        get => _sortingOrder ?? Outer?.SortingOrder ?? 0;
        set => _sortingOrder = value;
    }

    /// <summary>The canvas's distance from the camera.</summary>
    public float PlaneDistance
    {
        get => _planeDistance;
        set
        {
            _planeDistance = value;
            Fit();
        }
    }

    /// <summary>Pixels of the screen for one unit of the canvas.</summary>
    public float ScaleFactor
    {
        get => Outer?.ScaleFactor ?? _scaleFactor;
        set
        {
            if (!(value > 0))
                throw new ArgumentOutOfRangeException(nameof(value), value, "a canvas needs a scale above 0");
            _scaleFactor = value;
        }
    }

    /// <summary>The part of the screen that the canvas fills, in pixels.</summary>
    public Rect PixelRect
    {
        get
        {
            if (Camera is not { } camera)
                return new Rect(0, 0, Screen.Width, Screen.Height);
            var (x, y, width, height) = camera.PixelRect;
            return new Rect(x, y, width, height);
        }
    }

    /// <summary>The outermost canvas above this one, or this one.</summary>
    public UiCanvas Root => Outer?.Root ?? this;

    /// <summary>The next canvas further up.</summary>
    internal UiCanvas? Outer => Transform.Parent?.Object.GetInParents<UiCanvas>();

    /// <summary>Whether the canvas has its own sorting order.</summary>
    internal bool StandsAlone => _sortingOrder.HasValue || Outer is null;

    /// <summary>Creates an object with a canvas, the usual scaler and a raycaster.</summary>
    public static UiCanvas Make(string name, Transform? parent = null, Camera? camera = null)
    {
        var made = NewUi(name, parent);
        var canvas = made.Add<UiCanvas>();
        canvas.Camera = camera;
        made.Add<UiScaler>();
        made.Add<UiRaycaster>();
        return canvas;
    }

    /// <summary>Sizes and positions a root canvas to match its camera and scaler.</summary>
    internal void Fit()
    {
        if (Outer is not null)
            return;
        if (Object.Get<UiScaler>() is { ActiveAndEnabled: true } scaler)
            scaler.Scale();

        var camera = Exists(_camera) ? _camera : null;
        var pixels = PixelRect.Size;
        var rect = Object.Rect;
        rect.AnchorMin = Vec2.Zero;
        rect.AnchorMax = Vec2.Zero;
        rect.Pivot = new Vec2(0.5f, 0.5f);
        rect.SizeDelta = pixels / _scaleFactor;

        var scale = _scaleFactor * (camera is null ? 1 : 2 * camera.OrthoSize / pixels.y);
        rect.LocalScale = new Vec3(scale, scale, scale);
        var turn = camera?.Transform.Rotation ?? Rotation.None;
        var place = camera is null ? (Vec3)(pixels / 2) : camera.Transform.Position + turn * new Vec3(0, 0, _planeDistance);
        if (rect.Position != place)
            rect.Position = place;
        if (!rect.Rotation.Equals(turn))
            rect.Rotation = turn;
    }

    protected internal override void OnEnabled()
    {
        Fit();
        UiSystem.Canvases.Add(this);
        DrawSystem.Add(this);
    }

    protected internal override void OnDisabled() => UiSystem.Canvases.Remove(this);

    protected internal override void TakeStateFrom(Component source)
    {
        var other = (UiCanvas)source;
        _camera = other._camera;
        _sortingOrder = other._sortingOrder;
        _planeDistance = other._planeDistance;
        _scaleFactor = other._scaleFactor;
    }
}
