public sealed partial class CharacterRenderer
{
    private float _angle;
    private int _numAngles,
        _requestedDirection = -1;

    /// <summary>The direction whose sprites are shown, mirrored or not.</summary>
    private int _directionIndex;

    private bool _directionIsTowardsRight;

    public int NumAngles => _numAngles;
    public int DirectionIndex => _directionIndex;
    public int LastRequestedDirection => _requestedDirection;
    public bool IsMirrored => _charRender is { FlipX: true };

    public float Angle =>
        _requestedDirection < 0 ? _angle
        : _numAngles == 0 ? 90
        : CalcAngleFromDirection(_requestedDirection) + 90;

    public void SetAngle(float angle)
    {
        _angle = angle;
        _requestedDirection = -1;
    }

    /// <summary>A direction overrides the angle; -1 returns to the angle.</summary>
    public void SetDirection(int dir) =>
        _requestedDirection = dir == -1 || _numAngles == 0 ? -1 : (_numAngles + dir % _numAngles) % _numAngles;

    public int CalcDirectionFromAngle(float angle)
    {
        if (_numAngles == 0)
            return 0;
        var turned = MathTools.ModAngle(angle - 90 + 360f / _numAngles * 0.5f);
        return (int)(turned * _numAngles / 360) % _numAngles;
    }

    /// <summary>Counted from the first direction, not from the right.</summary>
    public float CalcAngleFromDirection(int direction) => _numAngles == 0 ? 0 : direction * 360f / _numAngles;

    /// <summary>Turns the character and returns the direction that it looks in.</summary>
    private int UpdateDirection()
    {
        var direction = _requestedDirection >= 0 ? _requestedDirection : CalcDirectionFromAngle(_angle);
        _directionIsTowardsRight = direction > _numAngles / 2;
        var mirrored = _animDef.Mirror && _directionIsTowardsRight;
        _directionIndex = mirrored ? _numAngles - direction : direction;
        if (_animDef.Mirror && _charRender is not null)
            _charRender.FlipX = mirrored;
        return direction;
    }
}
