namespace Brightoak.Engine;

public partial class PointerModule
{
    private readonly ControlEvent _plain = new();
    private readonly MoveEvent _move = new();
    private float _lastMoveTime;
    private Vec2 _lastMove;
    private int _moves;

    /// <summary>The keys that are read, by the names that <see cref="Keys.Axis"/> knows.</summary>
    public string HorizontalAxis { get; set; } = "Horizontal";
    public string VerticalAxis { get; set; } = "Vertical";
    public string SubmitButton { get; set; } = "Submit";
    public string CancelButton { get; set; } = "Cancel";

    /// <summary>The repeat rate of a held navigation key.</summary>
    public float InputActionsPerSecond { get; set; } = 10;

    /// <summary>Seconds until a held key begins to repeat.</summary>
    public float RepeatDelay { get; set; } = 0.5f;

    private void Navigate()
    {
        var selected = Ui.Selected;
        if (Exists(selected))
        {
            _plain.Reuse();
            EventRouter.Send(selected, EventKind.UpdateSelected, _plain);
            if (_plain.Used)
                return;
        }
        if (!Ui.SendsNavigation || Move() || !Exists(Ui.Selected))
            return;

        _plain.Reuse();
        if (Keys.AxisDown(SubmitButton))
            EventRouter.Send(Ui.Selected, EventKind.Submit, _plain);
        if (Keys.AxisDown(CancelButton))
            EventRouter.Send(Ui.Selected, EventKind.Cancel, _plain);
    }

    /// <summary>Sends a step in the direction of the held keys; true when it was used.</summary>
    private bool Move()
    {
        var move = new Vec2(Keys.Axis(HorizontalAxis), Keys.Axis(VerticalAxis));
        if (move.SqrLength < 1e-10f)
        {
            _moves = 0;
            return false;
        }

        var now = Clock.UnscaledTime;
        var isSameDirection = Vec2.Dot(move, _lastMove) > 0;
        var wait = isSameDirection && _moves == 1 ? RepeatDelay : 1 / InputActionsPerSecond;
        if (!Keys.AxisDown(HorizontalAxis) && !Keys.AxisDown(VerticalAxis) && now <= _lastMoveTime + wait)
            return false;

        _move.Reuse();
        _move.Move = move;
        _move.Direction =
            MathF.Abs(move.x) > MathF.Abs(move.y)
                ? move.x > 0
                    ? MoveDirection.Right
                    : MoveDirection.Left
                : move.y > 0
                    ? MoveDirection.Up
                    : MoveDirection.Down;
        EventRouter.Send(Ui.Selected, EventKind.Move, _move);
        _moves = isSameDirection ? _moves + 1 : 1;
        _lastMoveTime = now;
        _lastMove = move;
        return _move.Used;
    }
}
