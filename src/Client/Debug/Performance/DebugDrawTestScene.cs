/*
 * Tries out the overlay drawer by hand. Open builds a camera, pointer input and the controls. A
 * button only stores an Action; the next OnUpdate performs it, then feeds the graph, the random
 * lines and the memory text. The drawer exists from Create until one of the two dispose actions,
 * and the rows of buttons swap to match. OnDestroyed disposes a drawer that is still there.
 */
using Brightoak.UI;
using Morrowen.DebugDraw;
using Drawer = Morrowen.DebugDraw.Drawer;

/// <summary>Exercises the screen overlay: a graph of the pointer, lines, a text, and disposal done well and badly.</summary>
public sealed class DebugDrawTestScene : Component
{
    public enum Action
    {
        None,
        CreateGraph,
        RemoveGraph,
        Dispose,
        Create,
        CreateText,
        BadDispose,
    }

    private FontParameters _font = null!;
    private Camera _debugDrawCamera = null!;
    private Label _memory = null!;
    private UiRect _withoutDrawer = null!;
    private UiRect _withDrawer = null!;
    private Toggle _addLines = null!;
    private Drawer? _debugDraw;
    private uint _graph;
    /// <summary>
    /// Holds one pending action, so a second press before the next update replaces the first.
    /// </summary>
    private Action _action;

    public static void Open()
    {
        var camera = New("Camera").Add<Camera>();
        camera.Clear = Color.FromHex("3A2C5E");
        New("Input").Add<PointerModule>();
        var scene = New("Overlay test").Add<DebugDrawTestScene>();
        var root = NewUi("Controls", null).Rect;
        root.MakeCanvas().Camera = camera;
        // Build creates the rows, the toggle and the label that OnUpdate uses without a null
        // check, so it has to run before the first update.
        scene.Build(root.Column().Padding(24));
    }

    protected override void OnWake() => _font = OverlayFont.Create();

    protected override void OnStart() => _debugDrawCamera = Helpers.CreateScreenCamera(Transform, 4);

    protected override void OnUpdate()
    {
        Perform(_action);
        // Cleared at once so that one press performs its action once.
        _action = Action.None;
        // The buttons that need a drawer sit in the row shown only while there is one. Perform
        // relies on this where it uses the drawer without a null check.
        _withoutDrawer.Object.SetActive(_debugDraw is null);
        _withDrawer.Object.SetActive(_debugDraw is not null);
        if (_addLines.IsOn)
            _debugDraw?.AddLine(2, Colors.CheckerBlackWhite, Rng.PointInCircle() * 100, Rng.PointInCircle() * 100);
        _debugDraw?.AddSampleToGraph(_graph, Pointer.Position.x, Pointer.Position.y);
        // Shifting right by 20 bits divides by 1,048,576, so 52,428,800 bytes show as 50. Passing
        // false reads the heap size without forcing a collection, so garbage that is not yet
        // collected counts too.
        _memory.Text =
            $"Heap {GC.GetTotalMemory(false) >> 20} / {GC.GetGCMemoryInfo().TotalCommittedBytes >> 20} MB, process {Environment.WorkingSet >> 20} MB";
    }

    protected override void OnDestroyed()
    {
        // The drawer goes before the font texture, because its text renderer was made with that
        // font.
        Perform(Action.Dispose);
        Destroy(_font.FontTex);
    }

    private void Build(UiRect column)
    {
        _memory = column.Literal(TextRole.Caption, "");
        _withoutDrawer = column.Row();
        AddButton(_withoutDrawer, "Create", Action.Create);
        _withDrawer = column.Grid(340, 68, 2);
        AddButton(_withDrawer, "Dispose", Action.Dispose);
        AddButton(_withDrawer, "Dispose (forget)", Action.BadDispose);
        AddButton(_withDrawer, "Create Graph", Action.CreateGraph);
        AddButton(_withDrawer, "Remove Graph", Action.RemoveGraph);
        AddButton(_withDrawer, "Add Text", Action.CreateText);
        _addLines = column.Toggle(DevText.Of("Add lines"), null);
        column.Spacer();
    }

    private void AddButton(UiRect parent, string caption, Action action) =>
        parent.Button(ButtonRole.Neutral, DevText.Of(caption), () => _action = action, ButtonSize.Small);

    private void Perform(Action action)
    {
        switch (action)
        {
            case Action.Create:
                _debugDraw = new Drawer(new TextRenderer(_font, 1));
                _debugDraw.SetTextStyle(new TextStyling { BackgroundColor = new Color32(0, 0, 0, 180) });
                Helpers.AttachDrawerToCamera(_debugDraw, _debugDrawCamera);
                break;
            // Allows one graph at a time: while an id is held, the guard fails, no case matches
            // and the press does nothing. RemoveGraph sets the id back to 0 and so allows a new
            // one.
            case Action.CreateGraph when _graph == 0:
                _graph = _debugDraw!.AddGraph(Drawer.GraphType.Value, 200, 200, 500, 100, Colors.Pink, 200, 10, 1, 0, false);
                break;
            case Action.RemoveGraph:
                _debugDraw!.RemoveGraph(_graph);
                _graph = 0;
                break;
            case Action.CreateText:
                _debugDraw!.AddText(2, ReadOnlyString.CreateRef("Hello World"), true, 50, 500);
                break;
            case Action.Dispose or Action.BadDispose:
                Helpers.RemoveDrawerFromCamera(_debugDrawCamera);
                // BadDispose differs only here: it drops the reference without calling Dispose, to
                // show what a forgotten drawer does. The rest of the clean-up is shared.
                if (action == Action.Dispose)
                    _debugDraw?.Dispose();
                _debugDraw = null;
                _graph = 0;
                // Switched off so that the next drawer starts without random lines.
                _addLines.SetSilently(false);
                break;
        }
    }
}
