using LevelData.Tiled;
using static CombatMaths;

// Position, facing, collision and path finding.
public abstract partial class CharacterGo
{
    /// <summary>In place of an angle: keep facing the same direction.</summary>
    private const float KeepAngle = -1;
    private const float CellSize = 33.333332f;

    /// <summary>A path that ends closer than this to its target ends exactly on it.</summary>
    private const float PathEndSnapDistance = 50;

    /// <summary>The simulated position on the server, the shown one on a client.</summary>
    public Vec2 Position
    {
        get => IsServer ? _collision.Position : _localPosition;
        set
        {
            if (IsServer)
                _collision.Position = value;
            else
                _localPosition = value;
        }
    }

    /// <summary>The server's position, as far as this side knows it.</summary>
    public Vec2 AuthPosition => _collision.Position;
    public Vec2 TransformPosition => Transform.LocalPosition;
    public Vec2 Forward => MathTools.FromAngle(_serverAngle, 1);
    public float ServerAngle => _serverAngle;
    public float TargetFacingAngle => _targetAngle;
    public CollisionCircle CollisionObject => _collision;

    /// <summary>The map row, counted from the top.</summary>
    public int TiledTilePositionY => LevelGo.Map.tileSize.y - (int)(Position.y / LevelData.Map.RenderTileSize);

    private AStar PathFinder => LevelGo.PathFinder!;

    /// <summary>Turns at once on the server.</summary>
    public void SetAngle(float angleDeg)
    {
        if (IsServer)
            _serverAngle = angleDeg;
        _targetAngle = angleDeg;
    }

    /// <summary>Turns over the next steps.</summary>
    public void SetTargetAngle(float angleDeg) => _targetAngle = angleDeg;

    /// <summary>Snaps the sprite to the target angle.</summary>
    public void ForceUpdateAngle() => _charRender.SetDirection((int)FractionalDirection(Math.Max(1, _charRender.NumAngles)));

    public void EnableFacingAngleInterpolation(bool enable) => _enableFacingAngleInterpolation = enable;

    public Vec2 GetVelocity() => HasLocomotion() ? MovementAct!.Velocity : Vec2.Zero;

    public Vec2 GetOverallDirectionAndSpeed()
    {
        if (!HasLocomotion())
            return Forward;
        return IsClient ? MovementAct!.Speed : MovementAct!.GetRailDirection() * (CalculateWalkSpeedMultiplier() * _walkSpeedAnim.Target);
    }

    public Vec2 GetEstimatedFuturePosition(float inSecs) => Position + GetOverallDirectionAndSpeed() * inSecs;

    public Vec2 DirectionToOther(CharacterGo? other) => Exists(other) ? DirectionToOther(other.Position) : Forward;

    /// <summary>The facing direction when the point is the character's own position.</summary>
    public Vec2 DirectionToOther(Vec2 pos)
    {
        var direction = (pos - Position).Normalized;
        return direction == Vec2.Zero ? Forward : direction;
    }

    public Vec2 GetPointOnRimInFront(float distance)
    {
        var body = SizeComponent.Body;
        return body.GetClosestPointOnRim(body.Position + Forward * 1000, distance);
    }

    public bool IsInWorld() => LevelGo.Collision.IsPointInWorld(Position);

    /// <summary>Places a character that no client has seen yet.</summary>
    public void SetInitialPosition(Vec2 pos)
    {
        _collision.Position = pos;
        _localPosition = pos;
        Transform.LocalPosition = new Vec3(pos.x + _visualOffset.x, pos.y + _visualOffset.y, 0);
    }

    /// <summary>Moves at once, on clients too. An angle of -1 keeps the facing.</summary>
    public void JumpToPosition(Vec2 position, bool clearAiState, float angle = KeepAngle)
    {
        AssertIsServer();
        _collision.Position = position;
        _localPosition = position;
        if (clearAiState)
        {
            ServerLevelScene.Combat.RemoveAllBookingsBy(this);
            ClearImpactsAndRemoteControl();
            _targetFinder.LoseCurrentTarget("JumpToPosition");
            (_currentBrain as BrainSpecialAbility)?.Cancel();
            SideEffectComponent.CancelSideEffects(SideEffectId.RemoveOnRecall);
            ActivateDefaultBrain("JumpToPosition", true);
        }
        if (angle != KeepAngle)
            SetAngle(angle);
        BuildCommand(CmdSetPosition).WriteVector2(position).WriteFloat(angle).Send();
    }

    public void ClearImpactsAndRemoteControl()
    {
        Impacts.Clear();
        RemoteControl.Clear();
    }

    /// <summary>
    /// Returns null when there is no path. The path to a point in the character's own cell is reused by the next such call, because
    /// heroes in formation ask for one every step.
    /// </summary>
    public Path? FindPathTo(Vec2 target)
    {
        var from = LevelGo.ToPathFinderTile(Position);
        var to = LevelGo.ToPathFinderTile(target);
        if (from == to)
        {
            _sameCellPath.optimized[0] = Position;
            _sameCellPath.optimized[1] = target;
            return _sameCellPath;
        }

        _pathSearchReason ??= $"SID {SyncedObjectId} is pathfinding";
        var raw = PathFinder.FindPath(from, to, PathfinderPreferredDist, false, _pathSearchReason);
        // A search that fails returns its start twice.
        if (raw.IsUnassigned || raw.points.Length < 2 || raw.points is [var first, var second] && first.pos == second.pos)
            return null;

        var cells = PathFinder.OptimizePath(raw.points, PathfinderPreferredDist + 1, PathfinderPreferredDist - 1);
        var points = new Vec2[cells.Length];
        for (var i = 0; i < cells.Length; i++)
            points[i] = LevelGo.FromPathFinderTile(cells[i].pos);
        points[0] = Position;
        if (MathTools.DistanceSq(points[^1], target) < PathEndSnapDistance * PathEndSnapDistance)
            points[^1] = target;
        return new Path { raw = raw, optimized = points };
    }

    /// <summary>The distance to the nearest wall, in cells.</summary>
    public float SampleDistMap(Vec2 pos)
    {
        var cell = PathFinder.ClampCoordinate(LevelGo.ToPathFinderTile(pos));
        return PathFinder.WallDist(cell.x, cell.y);
    }

    /// <summary>The point that the character's side advances to.</summary>
    public Vec2 GetLevelTarget()
    {
        if (_squadTarget != Vec2.Zero)
            return _squadTarget;
        if (IsTeamInMask(_teamId, TeamId.AllHeroes))
            return _squadTarget = GameMode.GetTeamDestination(_teamId);
        var heroes = GetAlliedHeroTeam(_teamId);
        return _squadTarget = GameMode.DoesPlayerTeamExist(heroes)
            ? GameMode.GetTeamDestination(heroes)
            : GameMode.GetDefaultEnemyLevelTarget();
    }

    public void SetLevelTarget(Vec2 target) => _squadTarget = target;

    /// <summary>A character with a stamp blocks the path finder instead and never has a circle.</summary>
    public void EnableCollision(bool enable)
    {
        if (_def.DistanceFieldStamp is not null || enable == _collisionAddedGuard)
            return;
        if (enable)
            LevelGo.Collision.AddCircle(_collision);
        else if (Exists(LevelScene.LevelGo))
            LevelGo.Collision.RemoveCircle(_collision);
        _collisionAddedGuard = enable;
    }

    /// <summary>Returns the cells that a shape covers, or null when it has no extent.</summary>
    public static DistanceFieldStamp? BuildStampFromShapeDef(LevelGo level, ShapeDef shape, Vec2 atPosition)
    {
        const int Sides = 16;
        var radii = shape.Type switch
        {
            ShapeDef.ShapeType.Circle => new Vec2(shape.Radius, shape.Radius),
            ShapeDef.ShapeType.Ellipse => new Vec2(shape.RadiusX, shape.RadiusY),
            _ => throw new ArgumentOutOfRangeException(nameof(shape), shape.Type, "Unknown shape type"),
        };
        var diameters = new Vec2(MathF.Ceiling(2 * radii.x), MathF.Ceiling(2 * radii.y));
        if (diameters.x < 1 || diameters.y < 1)
            return null;

        var centre = new Vec2(MathF.Round(atPosition.x + shape.OffsetX), MathF.Round(atPosition.y + shape.OffsetY));
        Span<Vec2> outline = stackalloc Vec2[Sides + 1];
        for (var k = 1; k <= outline.Length; k++)
        {
            var angle = k * MathF.Tau / Sides;
            outline[k - 1] = centre + new Vec2(MathF.Cos(angle), MathF.Sin(angle)) * diameters / 2;
        }

        var grid = level.Map.tileSize * LevelData.Map.CollisionScale;
        var trace = Collision.TracePoly(outline, CellSize, grid.x, grid.y);
        if (trace.Offset.x < 0 || trace.Offset.y < 0 || trace.Width < 1 || trace.Height < 1)
        {
            Log.Characters.Error(
                $"Character trace poly invalid result offset {trace.Offset.x}, {trace.Offset.y} and size {trace.Width}x{trace.Height}"
            );
            return null;
        }

        var stamp = new DistanceFieldStamp(trace.Offset.x, trace.Offset.y, trace.Width, trace.Height);
        for (var y = 0; y < trace.Height; y++)
        {
            for (var x = 0; x < trace.Width; x++)
            {
                if (trace.Map[y, x] != Collision.Mode.Outside)
                    stamp.Block(x, y);
            }
        }
        return stamp;
    }

    /// <summary>The target angle, counted in sprite directions.</summary>
    protected float FractionalDirection(int directions) => MathTools.ModAngle(_targetAngle - 90) / 360 * directions % directions;

    private void LiftStampOnDeath()
    {
        if (_collisionStamp is not null && _def.RemoveStampedTilesWhenDead)
            PathFinder.StampTiles(_collisionStamp, false, AStar.DfStampOwner.Character(SyncedObjectId));
    }
}
