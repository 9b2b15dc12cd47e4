/// <summary>One step of the camera: find the target, move towards it, zoom, and publish what is visible.</summary>
public sealed partial class CameraController
{
    private const float JumpDistance = 2000;
    private const float SquadCameraSetBack = 200;
    private const float SecondsPerUnit = 0.01f;

    /// <summary>
    /// Zoom 2 gives 450 units. A zoom of 0 or less falls back to the full width.
    /// </summary>
    private float VisibleWidth => CurrentCameraZoom > 0 ? ViewWidth / CurrentCameraZoom : ViewWidth;

    public void Tick()
    {
        // Must come first, because CameraFocalPos is computed from this offset and the steps below
        // read and write it.
        _currentCameraFocalPosOffset = CalculateFogOffset();
        if (CurrentMode == Mode.None)
            return;
        var oldTarget = _targetPos;
        _targetPos = FindTarget();
        if (_snap)
            Snap();
        else if (CurrentMode is Mode.FollowPath or Mode.Locked)
            Glide();
        else
            Chase(oldTarget);
        UpdateZoom();
        var size = new Vec2(VisibleWidth, VisibleWidth * ViewHeightPerWidth);
        var center = new Vec2(KeepInside(CameraFocalPos.x, size.x, _mapExtents.x), KeepInside(CameraFocalPos.y, size.y, _mapExtents.y));
        CurrentCameraRect = new Rect(center - size * 0.5f, size);
    }

    /// <summary>
    /// Shifts the focal point by half the height that fog covers. At zoom 1 and 9:16 the view is
    /// 1600 high, so a covered fraction of 0.2 gives -160.
    /// </summary>
    private Vec2 CalculateFogOffset()
    {
        if (_fogOfWarSettings is not { Enabled: true } fog || !fog.ShouldEnable())
            return Vec2.Zero;
        var aspect = Exists(_screenCamera) ? _screenCamera.Aspect : 1 / ViewHeightPerWidth;
        return new Vec2(0, -0.5f * fog.CalcScreenHeightFractionCoveredByFow() * VisibleWidth / aspect);
    }

    private Vec2 FindTarget()
    {
        // Null in the modes that follow no squad, which is harmless as long as their arms don't
        // touch it. Arms that return _targetPos rely on a zero _leadingDir, or Chase would push
        // the target further with each step.
        var squad = _targetSquad!;
        return CurrentMode switch
        {
            Mode.Fixed or Mode.Locked => _targetPos,
            Mode.FollowCharacter => FindCharacterTarget(),
            Mode.FollowSquadFixedX => new Vec2(CurrentCameraZoom == 1 ? 0 : squad.SquadCenterPosition.x, squad.SquadBackY),
            Mode.FollowSquad => squad.SquadCenterPosition,
            Mode.FollowSquadFront => new Vec2(squad.SquadCenterPosition.x, squad.SquadFrontY),
            Mode.FollowSquadBack => new Vec2(squad.SquadCenterPosition.x, squad.SquadBackY),
            Mode.FollowSquadBackAndTargets => new Vec2(
                squad.SquadCenterPosition.x,
                (squad.GetFurthestBackTargetPos().y + squad.SquadBackY) / 2
            ),
            Mode.FollowPath => FindPathTarget(),
            Mode.SquadCamera => squad.SquadCameraPos - _leadingDir * SquadCameraSetBack,
            Mode.FollowGroup => FindGroupCenter(),
            _ => throw new ArgumentOutOfRangeException(nameof(CurrentMode), CurrentMode, null),
        };
    }

    private Vec2 FindCharacterTarget()
    {
        // When the character is gone, the camera stays where it is by turning into a fixed one.
        if (!Exists(_targetCharacter))
        {
            SetFixedMode(CameraFocalPos);
            return _targetPos;
        }
        // A character that stands still keeps its last direction, so the camera doesn't swing back
        // at each stop.
        if (_targetCharacter.IsMoving() && _targetCharacter.GetVelocity() != Vec2.Zero)
            _leadingDir = _targetCharacter.GetVelocity().Normalized;
        return _targetCharacter.Position;
    }

    private Vec2 FindGroupCenter()
    {
        var min = Vec2.One * float.MaxValue;
        var max = -min;
        foreach (var character in _targetCharacters)
        {
            if (!Exists(character) || !character.IsActiveAndNotDead())
                continue;

            character.SizeComponent.HitArea.GetAABB(out var topLeft, out var bottomRight);
            min = Vec2.Min(min, Vec2.Min(topLeft, bottomRight));
            max = Vec2.Max(max, Vec2.Max(topLeft, bottomRight));
        }
        // The bounds start inverted, so min.x stays above max.x when nobody in the group is alive,
        // and the old target is kept.
        return min.x <= max.x ? (min + max) * 0.5f : _targetPos;
    }

    private void Snap()
    {
        CameraFocalPos = _targetPos;
        // Glide takes the camera position from the interpolators, so they must follow the jump or
        // the next glide would start from an old place.
        SetInterpolators(_targetPos);
        _snap = false;
    }

    private void Glide()
    {
        // The time is worked out anew each step, as the target may move. A distance of 500 takes 5
        // seconds when locked, but is cut to 2 on a path.
        var time = Vec2.Distance(_targetPos, CameraFocalPos) * SecondsPerUnit;
        if (CurrentMode == Mode.FollowPath)
            time = MathF.Min(2, time);
        _xInterpolator.SetDestinationWithSpeedAndTime(_targetPos.x, 0, time);
        _yInterpolator.SetDestinationWithSpeedAndTime(_targetPos.y, 0, time);
        _xInterpolator.Update(Ticker.Dt.Fixed);
        _yInterpolator.Update(Ticker.Dt.Fixed);
        CameraFocalPos = new Vec2(_xInterpolator.GetCurrentValue(), _yInterpolator.GetCurrentValue());
    }

    private void Chase(Vec2 oldTarget)
    {
        _targetPos += _leadingDir * LeadingDist;
        // oldTarget already contains the lead of the previous step, so the lead must be added
        // before comparing. On a jump the camera is moved by the same vector as the target and
        // keeps its distance to it: 100 behind stays 100 behind.
        if ((oldTarget - _targetPos).SqrLength > JumpDistance * JumpDistance)
        {
            var from = CameraFocalPos;
            CameraFocalPos = from - oldTarget + _targetPos;
            EngineLog.Write(LogLevel.Log, $"Jumped camera from {from} to {CameraFocalPos} (target: {oldTarget}->{_targetPos})");
        }
        // Capped at 1 so that a long frame lands on the target instead of overshooting it. With a
        // factor of 1.5 and 0.02 seconds, 3% of the way is covered.
        CameraFocalPos += (_targetPos - CameraFocalPos) * MathF.Min(1, _smoothFactor * GameTimeManager.Instance.Smoothed);
    }

    private void UpdateZoom()
    {
        if (!_isZooming)
            return;
        if (!_zoomInterpolator.Arrived())
            _zoomInterpolator.Update(Ticker.Dt.Fixed);
        // Read before the flag is cleared, so the final value still arrives.
        CurrentCameraZoom = _zoomInterpolator.GetCurrentValue();
        _isZooming = !_zoomInterpolator.Arrived();
    }

    private void SetInterpolators(Vec2 position)
    {
        _xInterpolator.SetPosition(position.x);
        _yInterpolator.SetPosition(position.y);
    }

    /// <summary>
    /// With a size of 900 and an extent of 2000 the centre stays within 450 and 1550. A view larger
    /// than the map is centred on it.
    /// </summary>
    private static float KeepInside(float center, float size, float extent) =>
        size <= extent ? MathTools.Clamp(center, size / 2, extent - size / 2) : extent / 2;
}
