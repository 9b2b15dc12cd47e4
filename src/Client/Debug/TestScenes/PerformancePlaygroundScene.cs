/*
 * Measures the cost of widgets by filling a box with copies of one of them. Build makes the box,
 * the counter and three hidden prototypes; OnUpdate then copies the prototype at _currentTest
 * while a button is held, and shows how many copies there are. Moving to the next prototype
 * empties the box, so the count is of one kind of widget.
 */
using Brightoak.UI;

/// <summary>Copies one of several widgets for as long as the pointer is held, ten at a time with both buttons, to see what they cost.</summary>
public sealed class PerformancePlaygroundScene : DevSceneRoot
{
    private const float BatchInterval = 0.1f;

    private SceneObject[] _prototypes = null!;
    private Label _debugText = null!;
    private UiRect _copies = null!;
    private int _currentTest;
    private float _timer;

    public void OnClickNextPool()
    {
        _currentTest = (_currentTest + 1) % _prototypes.Length;
        ResetPool();
    }

    public void ResetPool() => _copies.ClearChildren();

    public void OnClickBack() => Init.Instance.PopSceneStackAndLoad();

    protected override void Build(UiRect root, UiRect column)
    {
        _debugText = column.Number("");
        _copies = column.Box("Copies").Grow();
        // They hang under the root and not under _copies, so that ResetPool does not clear them
        // along with their copies.
        _prototypes =
        [
            root.Image("icon_star", 160, 160).Hidden().Object,
            root.Number("1234567890").Hidden().Object,
            root.Widget<DevRowButton>().Hidden().Object,
        ];
        var row = column.Row();
        row.DevButton("Back", OnClickBack);
        row.DevButton("Next pool", OnClickNextPool);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (_timer <= 0)
        {
            var count = (Pointer.IsHeld(PointerButton.Left), Pointer.IsHeld(PointerButton.Right)) switch
            {
                (true, true) => 10,
                (false, false) => 0,
                _ => 1,
            };
            for (var i = 0; i < count; i++)
                Instantiate(_prototypes[_currentTest], _copies).SetActive(true);
            // Added even when nothing was copied. If a frame of 0.35 s follows a timer of 0, it
            // ends at 0.1 - 0.35 = -0.25, and the next short frames each make a batch until it is
            // above zero.
            _timer += BatchInterval;
        }
        _timer -= Clock.Delta;
        _debugText.Text = $"Instances: {_copies.ChildCount}";
    }
}
