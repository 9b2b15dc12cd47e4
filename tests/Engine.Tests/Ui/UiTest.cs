/// <summary>A canvas of 540 by 960 units, one for each pixel, and a player whose fingers and mouse are scripted.</summary>
public abstract class UiTest : EngineTest
{
    private readonly List<InputState.TouchPoint> _touches = [];
    private Vec2 _mouse,
        _wheel;
    private int _buttons;
    private string _typed = "";
    private Key[] _keys = [];

    protected Camera Camera { get; }
    protected UiCanvas Canvas { get; }

    protected UiTest()
    {
        EngineHost.StartHeadless(input: new NoInput { State = Play });
        Camera = New("camera").Add<Camera>();
        Camera.OrthoSize = 480;
        Camera.Transform.LocalPosition = new Vec3(270, 480);
        Canvas = UiCanvas.Make("canvas", null, Camera);
        Canvas.Object.Get<UiScaler>()!.Mode = ScaleMode.Fixed;
        EventProbe.Log.Clear();
    }

    /// <summary>An object that covers a rectangle given in pixels of the screen.</summary>
    protected static UiRect Area(string name, Transform parent, float x, float y, float width, float height)
    {
        var rect = New(name, parent).Rect;
        rect.Pivot = Vec2.Zero;
        rect.Place(Vec2.Zero, Vec2.Zero, new Vec2(width, height));
        rect.Position = new Vec3(x, y, rect.Position.z);
        return rect;
    }

    /// <summary>Such an area that can be hit.</summary>
    protected static UiRect Plate(string name, Transform parent, float x, float y, float width, float height)
    {
        var rect = Area(name, parent, x, y, width, height);
        rect.Object.Add<UiImage>();
        return rect;
    }

    protected void Mouse(float x, float y, bool down, float wheel = 0)
    {
        _mouse = new Vec2(x, y);
        _buttons = down ? 1 : 0;
        _wheel = new Vec2(0, wheel);
        Frames();
        _wheel = default;
    }

    protected void Click(float x, float y)
    {
        Mouse(x, y, true);
        Mouse(x, y, false);
    }

    /// <summary>A press and a release of any button.</summary>
    protected void Press(PointerButton button, float x, float y)
    {
        _mouse = new Vec2(x, y);
        _buttons = 1 << (int)button;
        Frames();
        _buttons = 0;
        Frames();
    }

    protected void Touch(params InputState.TouchPoint[] touches)
    {
        _touches.AddRange(touches);
        Frames();
        _touches.Clear();
    }

    protected static InputState.TouchPoint Down(int id, float x, float y) => new(id, new Vec2(x, y), true, false);

    protected static InputState.TouchPoint Move(int id, float x, float y) => new(id, new Vec2(x, y), false, false);

    protected static InputState.TouchPoint Up(int id, float x, float y) => new(id, new Vec2(x, y), false, true);

    protected void Type(string text, params Key[] keys)
    {
        _typed = text;
        _keys = keys;
        Frames();
        _typed = "";
        _keys = [];
        Frames();
    }

    protected void Hold(Key key, int frames)
    {
        _keys = [key];
        Frames(frames);
        _keys = [];
        Frames();
    }

    protected void Play(InputState state)
    {
        state.MousePosition = _mouse;
        state.Buttons = _buttons;
        state.Wheel = _wheel;
        state.Touches.Clear();
        state.Touches.AddRange(_touches);
        state.Typed.Clear();
        foreach (var c in _typed)
            state.Typed.Add(c);
        state.Keys.Clear();
        foreach (var key in _keys)
            state.Keys.Add(key);
    }
}
