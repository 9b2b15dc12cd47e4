/*
 * Keeps a character's position, facing and collision in step between server and client, and turns
 * world positions into path finder cells and back. The collision circle carries the server's
 * position and _localPosition the one a client shows; Position picks between them by side. State
 * reaches clients through PackPosition and UnpackPosition, after which SnapIfFarOff closes large
 * gaps, or at once through JumpToPosition and HandleSetPositionCommand. During setup the visual
 * offset has to be known before SetupBody places the character, and the position before PlaceStamp
 * blocks cells around it.
 */
using LevelData.Tiled;
using Network;
using Ticker;
using static CharacterGo;
using static CombatMaths;
using Path = CharacterGo.Path;

/// <summary>Where a character stands and faces, its collision, and how it finds its way.</summary>
public sealed class BodyComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private const float MinFriendlyRadius = 14.999999f;

    /// <summary>In place of an angle: keep facing the same direction.</summary>
    public const float KeepAngle = -1;

    /// <summary>A position error above this is not smoothed but jumped.</summary>
    private const float SnapDistance = 200;
    /// <summary>
    /// The side of one collision cell in world units, so a shape 100 wide spans about three cells.
    /// Stamps are traced at this size and handed to the path finder as cells, so the two grids have
    /// to agree.
    /// </summary>
    private const float CellSize = 33.333332f;

    /// <summary>A path that ends closer than this to its target ends exactly on it.</summary>
    private const float PathEndSnapDistance = 50;

    // Angles are in degrees.
    private readonly CollisionCircle _collision = new();
    /// <summary>
    /// On the server the Position setter leaves this alone, so there it holds the point of the last
    /// placement or jump and not the current one.
    /// </summary>
    private Vec2 _localPosition;
    private Vec2 _visualOffset;
    /// <summary>
    /// Forward is derived from this angle, while the sprite direction follows _targetAngle. On a
    /// client SetAngle does not touch it; it comes from UnpackPosition, ResetAngle and the turning
    /// step.
    /// </summary>
    private float _serverAngle;
    private float _targetAngle;
    private bool _enableFacingAngleInterpolation;
    /// <summary>
    /// One buffer for the same-cell answers of FindPathTo. Its raw path stays unassigned, so only
    /// the two optimized points mean anything.
    /// </summary>
    private readonly Path _sameCellPath = new() { raw = AStar.Path.CreateUnassignedPath(), optimized = new Vec2[2] };
    private float _turnSpeed = 8;
    /// <summary>
    /// Whether the circle is currently in the level's collision. It keeps adding and removing
    /// paired when EnableCollision is called twice with the same value.
    /// </summary>
    private bool _collisionAddedGuard;
    /// <summary>
    /// Kept after placing, because LiftStampOnDeath has to release the same cells that PlaceStamp
    /// blocked.
    /// </summary>
    private DistanceFieldStamp? _collisionStamp;
    /// <summary>
    /// The zero vector means that no target has been chosen yet; GetLevelTarget fills it on first
    /// use.
    /// </summary>
    private Vec2 _squadTarget;
    private string? _pathSearchReason;

    /// <summary>The simulated position on the server, the shown one on a client.</summary>
    public Vec2 Position
    {
        get => _character.IsServer ? _collision.Position : _localPosition;
        set
        {
            if (_character.IsServer)
                _collision.Position = value;
            else
                _localPosition = value;
        }
    }

    /// <summary>The server's position, as far as this side knows it.</summary>
    public Vec2 AuthPosition => _collision.Position;
    public Vec2 TransformPosition => _character.Transform.LocalPosition;
    public Vec2 Forward => MathTools.FromAngle(_serverAngle, 1);
    public float ServerAngle => _serverAngle;
    public float TargetFacingAngle => _targetAngle;
    public CollisionCircle CollisionObject => _collision;

    /// <summary>The map row, counted from the top.</summary>
    public int TiledTilePositionY => _character.LevelGo.Map.tileSize.y - (int)(Position.y / LevelData.Map.RenderTileSize);

    /// <summary>From the position to the sprite.</summary>
    public Vec2 VisualOffset => _visualOffset;

    /// <summary>Whether a client turns the sprite one direction at a time.</summary>
    public bool InterpolatesFacingAngle => _enableFacingAngleInterpolation;

    public AStar PathFinder => _character.LevelGo.PathFinder!;

    /// <summary>Turns at once on the server.</summary>
    public void SetAngle(float angleDeg)
    {
        // A client only changes what it aims for, since its server angle is meant to mirror what
        // the server sent.
        if (_character.IsServer)
            _serverAngle = angleDeg;
        _targetAngle = angleDeg;
    }

    /// <summary>Turns over the next steps.</summary>
    public void SetTargetAngle(float angleDeg) => _targetAngle = angleDeg;

    /// <summary>Snaps the sprite to the target angle.</summary>
    public void ForceUpdateAngle() =>
        _character.Renderer.SetDirection((int)FractionalDirection(Math.Max(1, _character.Renderer.NumAngles)));

    public void EnableFacingAngleInterpolation(bool enable) => _enableFacingAngleInterpolation = enable;

    public Vec2 GetVelocity() => _character.HasLocomotion() ? _character.MovementAct!.Velocity : Vec2.Zero;

    public Vec2 GetOverallDirectionAndSpeed()
    {
        // Without locomotion the result is the bare facing direction and carries no speed.
        if (!_character.HasLocomotion())
            return Forward;
        // A client uses the speed its movement act holds. The server works it out from the rail
        // direction, the walk multiplier and the stance's base speed.
        return _character.IsClient
            ? _character.MovementAct!.Speed
            : _character.MovementAct!.GetRailDirection()
                * (_character.CalculateWalkSpeedMultiplier() * _character.Stance.GetTargetBaseWalkSpeed());
    }

    /// <summary>
    /// Extends the current motion in a straight line: from x 100 at 50 units a second, two seconds
    /// ahead is x 200. Turns and obstacles are not considered.
    /// </summary>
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
        var body = _character.SizeComponent.Body;
        // The reference point lies far ahead, so the closest point of the rim is the one in front.
        // This holds as long as the body reaches less than 1000 units.
        return body.GetClosestPointOnRim(body.Position + Forward * 1000, distance);
    }

    public bool IsInWorld() => _character.LevelGo.Collision.IsPointInWorld(Position);

    /// <summary>Places a character that no client has seen yet.</summary>
    public void SetInitialPosition(Vec2 pos)
    {
        // Both positions start equal, so a client has no error to smooth. The transform includes
        // the visual offset, which is why SetupVisualOffset has to come first.
        _collision.Position = pos;
        _localPosition = pos;
        _character.Transform.LocalPosition = new Vec3(pos.x + _visualOffset.x, pos.y + _visualOffset.y, 0);
    }

    /// <summary>Moves at once, on clients too. An angle of -1 keeps the facing.</summary>
    public void JumpToPosition(Vec2 position, bool clearAiState, float angle = KeepAngle)
    {
        _character.AssertIsServer();
        _collision.Position = position;
        _localPosition = position;
        if (clearAiState)
        {
            // Bookings, impacts, target and running ability all refer to the old place, so they
            // are dropped before the default brain starts afresh as the last step.
            _character.ServerLevelScene.Combat.RemoveAllBookingsBy(_character);
            ClearImpactsAndRemoteControl();
            _character.TargetFinder.LoseCurrentTarget("JumpToPosition");
            (_character.CurrentBrain as BrainSpecialAbility)?.Cancel();
            _character.SideEffectComponent.CancelSideEffects(SideEffectId.RemoveOnRecall);
            _character.ActivateDefaultBrain("JumpToPosition", true);
        }
        if (angle != KeepAngle)
            SetAngle(angle);
        // The angle is sent even when it is -1, because the receiver makes the same test to keep
        // its facing.
        _character.BuildCommand(CmdSetPosition).WriteVector2(position).WriteFloat(angle).Send();
    }

    public void ClearImpactsAndRemoteControl()
    {
        _character.Impacts.Clear();
        _character.RemoteControl.Clear();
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
            // Both points are overwritten on the next same-cell call, so a caller that holds on to
            // the path will see it change.
            _sameCellPath.optimized[0] = Position;
            _sameCellPath.optimized[1] = target;
            return _sameCellPath;
        }

        // Built once and kept, so that frequent searches do not format a new string each time.
        _pathSearchReason ??= $"SID {_character.SyncedObjectId} is pathfinding";
        var raw = PathFinder.FindPath(from, to, _character.PathfinderPreferredDist, false, _pathSearchReason);
        // A search that fails returns its start twice.
        if (raw.IsUnassigned || raw.points.Length < 2 || raw.points is [var first, var second] && first.pos == second.pos)
            return null;

        // The two limits lie one cell either side of the preferred wall distance: a preference of
        // 3 passes 4 and 2.
        var cells = PathFinder.OptimizePath(raw.points, _character.PathfinderPreferredDist + 1, _character.PathfinderPreferredDist - 1);
        var points = new Vec2[cells.Length];
        for (var i = 0; i < cells.Length; i++)
            points[i] = LevelGo.FromPathFinderTile(cells[i].pos);
        // The cells only give grid positions. Starting from the exact position avoids a small step
        // back to the cell's own point.
        points[0] = Position;
        // Compared as squares: an end 40 units off gives 1600, below 2500, and moves onto the
        // target, while one 60 units off gives 3600 and stays on its cell.
        if (MathTools.DistanceSq(points[^1], target) < PathEndSnapDistance * PathEndSnapDistance)
            points[^1] = target;
        return new Path { raw = raw, optimized = points };
    }

    /// <summary>The distance to the nearest wall, in cells.</summary>
    public float SampleDistMap(Vec2 pos)
    {
        // A position outside the map reads the nearest edge cell instead of indexing past the
        // grid.
        var cell = PathFinder.ClampCoordinate(LevelGo.ToPathFinderTile(pos));
        return PathFinder.WallDist(cell.x, cell.y);
    }

    /// <summary>The point that the character's side advances to.</summary>
    public Vec2 GetLevelTarget()
    {
        // The first answer is kept, so a destination that the game mode changes later is not
        // picked up by itself.
        if (_squadTarget != Vec2.Zero)
            return _squadTarget;
        if (IsTeamInMask(_character.Team, TeamId.AllHeroes))
            return _squadTarget = _character.GameMode.GetTeamDestination(_character.Team);
        // Other teams head for the destination of their allied hero team, or for the mode's
        // default target if that team does not exist.
        var heroes = GetAlliedHeroTeam(_character.Team);
        return _squadTarget = _character.GameMode.DoesPlayerTeamExist(heroes)
            ? _character.GameMode.GetTeamDestination(heroes)
            : _character.GameMode.GetDefaultEnemyLevelTarget();
    }

    /// <summary>
    /// Replaces the kept target. Passing the zero vector clears it, and the next GetLevelTarget
    /// asks the game mode again.
    /// </summary>
    public void SetLevelTarget(Vec2 target) => _squadTarget = target;

    /// <summary>A character with a stamp blocks the path finder instead and never has a circle.</summary>
    public void EnableCollision(bool enable)
    {
        // The test looks at the shape in the definition, not at _collisionStamp, so a stamp that
        // came only from the map does not rule out a circle.
        if (_character.Def.DistanceFieldStamp is not null || enable == _collisionAddedGuard)
            return;
        // Removal is skipped when the level is already gone, as during teardown, but the guard is
        // cleared either way.
        if (enable)
            _character.LevelGo.Collision.AddCircle(_collision);
        else if (Exists(_character.LevelScene.LevelGo))
            _character.LevelGo.Collision.RemoveCircle(_collision);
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
        // Rounding up turns a radius of 16.6 into a diameter of 34 and any positive radius into at
        // least 1, so only a zero or negative radius ends in null.
        var diameters = new Vec2(MathF.Ceiling(2 * radii.x), MathF.Ceiling(2 * radii.y));
        if (diameters.x < 1 || diameters.y < 1)
            return null;

        // The offset is mirrored with the level before it is added, so the stamp lies on the same
        // side of the character as its mirrored shape.
        var offset = level.MirrorRelPos(new Vec2(shape.OffsetX, shape.OffsetY));
        var centre = new Vec2(MathF.Round(atPosition.x + offset.x), MathF.Round(atPosition.y + offset.y));
        Span<Vec2> outline = stackalloc Vec2[Sides + 1];
        // Corners lie 22.5 degrees apart. The 17th, at 382.5 degrees, falls on the first again and
        // closes the outline.
        for (var k = 1; k <= outline.Length; k++)
        {
            var angle = k * MathF.Tau / Sides;
            outline[k - 1] = centre + new Vec2(MathF.Cos(angle), MathF.Sin(angle)) * diameters / 2;
        }

        var grid = level.Map.tileSize * LevelData.Map.CollisionScale;
        var trace = Collision.TracePoly(outline, CellSize, grid.x, grid.y);
        // A negative offset or an empty trace cannot be written as a stamp, so the shape is logged
        // and dropped, and the caller gets null as for a shape without extent.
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
                // Cells that the outline only cuts are blocked as well, so the stamp covers the
                // whole shape. The trace is indexed by row first.
                if (trace.Map[y, x] != Collision.Mode.Outside)
                    stamp.Block(x, y);
            }
        }
        return stamp;
    }

    public void HandleSetPositionCommand(TypedBinaryReader buffer)
    {
        // Reads in the order that JumpToPosition writes: position, then angle. Setting both
        // positions leaves no gap to smooth, so the character does not slide to its new place.
        _localPosition = buffer.ReadVector2AbsPos();
        _collision.Position = _localPosition;
        var angle = buffer.ReadFloat();
        // Tested before mirroring, because 360 - -1 would give 361 and the marker would be lost.
        // On a mirrored client 30 degrees becomes 330.
        if (angle != KeepAngle)
        {
            SetAngle(_character.MirrorHeight == 0 ? angle : 360 - angle);
            ForceUpdateAngle();
        }
        _character.Renderer.Update();
        (_character.CurrentAct as TeleportAct)?.HandleCharacterSetPosition();
    }

    public void PlaceStamp(DistanceFieldStamp? fromMap, GameplayTags tags)
    {
        // A stamp from the map is used if none is held yet; otherwise the definition's shape is
        // traced at the current place. With neither, a stamp already held is kept and placed
        // again.
        if (fromMap is not null && _collisionStamp is null)
            _collisionStamp = fromMap;
        else if (_character.Def.DistanceFieldStamp is { } shape)
        {
            Log.Characters.Log(
                $"Generating collision stamp for character type id {_character.TypeId} with SID {_character.SyncedObjectId} and tags {tags.GetDebugCombinedTagsString()}",
                _character
            );
            _collisionStamp = BuildStampFromShapeDef(_character.LevelGo, shape, _localPosition);
        }
        // The owner is keyed by the synced object id, which therefore has to be final here;
        // LiftStampOnDeath releases the cells under the same key.
        if (_collisionStamp is not null)
            PathFinder.StampTiles(_collisionStamp, true, AStar.DfStampOwner.Character(_character.SyncedObjectId));
    }

    public void TurnTowardsTargetAngle()
    {
        // Picks the shorter way round: from 10 to 350 the difference is 340, which becomes -20, so
        // the turn crosses zero.
        var difference = MathTools.ModAngle(_targetAngle - _serverAngle);
        if (difference > 180)
            difference -= 360;
        // Each step covers a share of what is left, so the turn slows as it closes in. The clamp
        // stops a long step or a high turn speed from overshooting.
        _serverAngle += difference * Math.Clamp(Dt.Fixed * _turnSpeed, 0, 1);
    }

    /// <summary>
    /// Reads the definition, team and size, so those have to be set before this runs.
    /// </summary>
    public void SetupBody(Vec2 position)
    {
        SetInitialPosition(position);
        _character.PathfinderPreferredDist = SizeComponent.PathfinderSizeLookup[_character.Def.Size];
        _collision.Team = ExpandToTrueTeam(_character.Team);
        _collision.CollisionSort = _character.Def.CollisionCategory;
        _collision.Radius = _character.SizeComponent.Body.InscribedCircleRadius();
        // A negative fraction in the definition means that the archetype's default applies; zero
        // is a real value and gives the minimum radius.
        var fraction =
            _character.Def.FriendlyCollisionSizeFraction >= 0
                ? _character.Def.FriendlyCollisionSizeFraction
                : DefaultFriendlyCollisionSizeFraction[_character.Def.ArcheType];
        // Blends from the minimum to the full radius: with a radius of 55 and a fraction of 0.5 it
        // comes to about 35.
        _collision.FriendlyRadius = MinFriendlyRadius + (_collision.Radius - MinFriendlyRadius) * Math.Clamp(fraction, 0, 1);
    }

    /// <summary>The target angle, counted in sprite directions.</summary>
    public float FractionalDirection(int directions) => MathTools.ModAngle(_targetAngle - 90) / 360 * directions % directions;

    /// <summary>
    /// If the definition does not ask for removal, the cells stay blocked after death and the body
    /// remains an obstacle.
    /// </summary>
    public void LiftStampOnDeath()
    {
        if (_collisionStamp is not null && _character.Def.RemoveStampedTilesWhenDead)
            PathFinder.StampTiles(_collisionStamp, false, AStar.DfStampOwner.Character(_character.SyncedObjectId));
    }

    public void PackPosition(TypedBinaryWriter w)
    {
        // UnpackPosition has to read the same fields in the same order.
        w.WriteVector2(_collision.Position);
        w.WriteFloat(_serverAngle);
    }

    public void UnpackPosition(TypedBinaryReader r)
    {
        // Only the server's position changes here. The shown one stays behind so that the gap can
        // be smoothed, or closed by SnapIfFarOff.
        _collision.Position = r.ReadVector2AbsPos();
        _serverAngle = r.ReadFloatAbsAngle();
    }

    public void SnapIfFarOff()
    {
        // Remote control, pulls and impacts move the character in their own way, so a gap is
        // tolerated while one of them lasts. Otherwise a gap of exactly 200 is still left to
        // smoothing and 201 snaps.
        if (
            _character.RemoteControl.IsRemoteControlled
            || _character.Pulls.HasPullsLeft
            || _character.Impacts.HasImpacts
            || (_collision.Position - _localPosition).SqrLength <= SnapDistance * SnapDistance
        )
            return;
        EngineLog.Write(LogLevel.Warning, "Teleported character!");
        _localPosition = _collision.Position;
        _targetAngle = _serverAngle;
        _character.Renderer.SetAngle(_serverAngle);
    }

    /// <summary>Faces the angle at once, without a turn.</summary>
    public void ResetAngle(float angle)
    {
        // Unlike SetAngle, this sets both angles on a client too, so no turn is left over.
        _serverAngle = angle;
        _targetAngle = angle;
    }

    public void SetupFacing(float angle)
    {
        ResetAngle(angle);
        // The share turned per step is this speed times the step length, so the server finishes a
        // turn in one step from 0.0125 seconds up, while a client needs 0.1 and turns visibly.
        _turnSpeed = _character.IsServer ? 80 : 10;
        ForceUpdateAngle();
    }

    /// <summary>
    /// Mirrored levels add a further vertical offset. SetInitialPosition uses the result, so a
    /// later change does not move the transform by itself.
    /// </summary>
    public void SetupVisualOffset() =>
        _visualOffset = new Vec2(
            _character.Def.CenterOffsetX,
            _character.Def.CenterOffsetY + (_character.MirrorHeight != 0 ? _character.Def.MirrorOffsetY : 0)
        );

    public void RemoveCollision()
    {
        // Can be called repeatedly or for a character whose circle was not added; it then does
        // nothing.
        if (_collisionAddedGuard)
            EnableCollision(false);
    }
}
