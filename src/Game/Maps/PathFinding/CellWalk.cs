/// <summary>The cells from one to another, with a diagonal step where the line runs exactly through a corner.</summary>
internal struct CellWalk(Vec2i from, Vec2i to)
{
    private readonly int _nx = Math.Abs(to.x - from.x);
    private readonly int _ny = Math.Abs(to.y - from.y);
    private readonly int _stepX = Math.Sign(to.x - from.x);
    private readonly int _stepY = Math.Sign(to.y - from.y);
    private int _error = Math.Abs(to.x - from.x) - Math.Abs(to.y - from.y);
    private int _left = Math.Abs(to.x - from.x) + Math.Abs(to.y - from.y) + 1;
    private bool _started;

    public int X { get; private set; } = from.x;
    public int Y { get; private set; } = from.y;

    public bool MoveNext()
    {
        if (!_started)
            return _started = true;
        var error = _error;
        if (error >= 0)
        {
            X += _stepX;
            _error -= 2 * _ny;
            _left--;
        }
        if (error <= 0)
        {
            Y += _stepY;
            _error += 2 * _nx;
            _left--;
        }
        return _left > 0;
    }
}
