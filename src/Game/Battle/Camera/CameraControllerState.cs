using Network;

/// <summary>What the server's game logic asks of a player's camera. Both sides apply it to their own controller.</summary>
public sealed class CameraControllerState
{
    public const float NoZoom = -1;

    private float _zoomTimer;

    public bool IsLocked { get; private set; }
    public Vec2 LockedPosition { get; private set; }
    public float ZoomValue { get; private set; } = NoZoom;
    public float TimeToZoom { get; private set; }
    public float LeadingDistOffset { get; private set; }

    public void LockCamera(Vec2 position)
    {
        LockedPosition = position;
        IsLocked = true;
    }

    public void UnlockCamera() => IsLocked = false;

    public void SetZoom(float zoomValue, float time)
    {
        ZoomValue = zoomValue;
        TimeToZoom = _zoomTimer = time;
    }

    public void SetLeadingDist(float leadingDist) => LeadingDistOffset = leadingDist;

    /// <summary>Once the zoom is over, a client that joins later jumps straight to it.</summary>
    public void UpdateZoomTimer()
    {
        if (_zoomTimer <= 0)
            return;
        _zoomTimer -= Clock.Delta;
        if (_zoomTimer <= 0)
            TimeToZoom = 0;
    }

    public void PackUpdate(TypedBinaryWriter w)
    {
        w.WriteBool(IsLocked);
        w.WriteVector2(LockedPosition);
        w.WriteFloat(ZoomValue);
        w.WriteFloat(TimeToZoom);
        w.WriteFloat(LeadingDistOffset);
        UpdateZoomTimer();
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        IsLocked = r.ReadBool();
        LockedPosition = r.ReadVector2AbsPos();
        ZoomValue = r.ReadFloat();
        TimeToZoom = r.ReadFloat();
        LeadingDistOffset = r.ReadFloat();
    }
}
