/// <summary>
/// Where a character looks. Directions are numbered from the one that looks up, counter-clockwise; those to the right are usually drawn
/// as mirrored ones to the left.
/// </summary>
internal sealed class CharacterFacing
{
    private float _angle;

    /// <summary>Zero until the sprites have arrived.</summary>
    public int NumAngles { get; set; }

    /// <summary>-1 while the character follows its angle.</summary>
    public int RequestedDirection { get; private set; } = -1;

    /// <summary>The direction whose sprites are shown, mirrored or not.</summary>
    public int DirectionIndex { get; private set; }

    public bool IsTowardsRight { get; private set; }

    public float Angle =>
        RequestedDirection < 0 ? _angle
        : NumAngles == 0 ? 90
        : CalcAngleFromDirection(RequestedDirection) + 90;

    public void SetAngle(float angle)
    {
        _angle = angle;
        RequestedDirection = -1;
    }

    /// <summary>A direction overrides the angle; -1 returns to the angle.</summary>
    public void SetDirection(int dir) => RequestedDirection = dir == -1 || NumAngles == 0 ? -1 : (NumAngles + dir % NumAngles) % NumAngles;

    public int CalcDirectionFromAngle(float angle)
    {
        if (NumAngles == 0)
            return 0;
        var turned = MathTools.ModAngle(angle - 90 + 360f / NumAngles * 0.5f);
        return (int)(turned * NumAngles / 360) % NumAngles;
    }

    /// <summary>Counted from the first direction, not from the right.</summary>
    public float CalcAngleFromDirection(int direction) => NumAngles == 0 ? 0 : direction * 360f / NumAngles;

    /// <summary>Turns the character and returns the direction that it looks in.</summary>
    public int Turn(bool mirrors)
    {
        var direction = RequestedDirection >= 0 ? RequestedDirection : CalcDirectionFromAngle(_angle);
        IsTowardsRight = direction > NumAngles / 2;
        DirectionIndex = mirrors && IsTowardsRight ? NumAngles - direction : direction;
        return direction;
    }
}
