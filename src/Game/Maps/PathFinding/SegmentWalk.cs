/// <summary>The cells that a line between two points crosses, on request with one diagonal step where it all but meets a corner.</summary>
internal struct SegmentWalk
{
    private const float SameCorner = 0.01f;

    private readonly bool _cutsCorners;
    private readonly float _cellX;
    private readonly float _cellY;
    private readonly int _stepX;
    private readonly int _stepY;
    private float _toBorderX;
    private float _toBorderY;
    private int _left;
    private bool _started;

    public SegmentWalk(Vec2 p0, Vec2 p1, bool cutsCorners)
    {
        _cutsCorners = cutsCorners;
        var span = p1 - p0;
        var length = span.Length;
        // The casts cut toward zero, which is the cell's lower corner only for coordinates of at
        // least 0, so callers check the frame first.
        X = (int)p0.x;
        Y = (int)p0.y;
        _stepX = Math.Sign(span.x);
        _stepY = Math.Sign(span.y);
        // How far the line runs from one border to the next.
        _cellX = length / MathF.Abs(span.x);
        _cellY = length / MathF.Abs(span.y);
        // Measured along the line, not the axis: from (0.5, 0.5) to (2.5, 1.5) this is 0.5 * 1.118
        // = 0.559. Infinity on an axis without movement leaves the steps to the other one.
        _toBorderX = span.x == 0 ? float.PositiveInfinity : (span.x > 0 ? X + 1 - p0.x : p0.x - X) * _cellX;
        _toBorderY = span.y == 0 ? float.PositiveInfinity : (span.y > 0 ? Y + 1 - p0.y : p0.y - Y) * _cellY;
        // The first cell plus one for each border to cross: 2 + 1 + 1 = 4 cells for that line. A
        // line within one cell gets 1 and ends before its distances are compared.
        _left = Math.Abs((int)p1.x - X) + Math.Abs((int)p1.y - Y) + 1;
    }

    public int X { get; private set; }
    public int Y { get; private set; }

    public bool MoveNext()
    {
        if (!_started)
            return _started = true;
        if (_left <= 1)
            return false;
        var difference = _toBorderX - _toBorderY;
        // Moving along both axes uses up two of the count; without it, a tie goes to y.
        var throughCorner = _cutsCorners && MathF.Abs(difference) <= SameCorner;
        if (throughCorner || difference < 0)
        {
            X += _stepX;
            _toBorderX += _cellX;
            _left--;
        }
        if (throughCorner || difference >= 0)
        {
            Y += _stepY;
            _toBorderY += _cellY;
            _left--;
        }
        return _left > 0;
    }
}
