/*
 * Steers the squad along a path by giving each hero a target some way ahead of the squad's own
 * progress. ConfigureSquad places the heroes and plans the path, which the other steps need before
 * they can run. UpdateFormation then moves the squad's trolley forward, UpdateFuturePos turns the
 * trolley into targets in a wide formation or a column, and TickRubberBanding speeds up or slows
 * down heroes who are out of place. Rubber banding reads the direction and the narrowness that
 * UpdateFuturePos stores in _futurePos. The target cache is shared scratch space: each calculation
 * overwrites it, so its content must be used before the next one.
 */
using Ticker;
using Behaviour = Blackboard.FormationBehaviourMode;
using Trolley = PathSequence.Trolley;

// The squad's path from its spawn to its destination, and how the formation moves along it.
public sealed partial class HeroSquad
{
    private const float PathWidth = 800;
    private const int PreferredWallDistance = 10;
    private const float LookAhead = 400;
    private const float ColumnLookAhead = 700;
    private const float SmoothingBreadth = 200;
    /// <summary>
    /// World units for one unit of a slot's catch-up and slow-down factors: a factor of 3 means 50
    /// units.
    /// </summary>
    private const float RubberBandScale = 16.666666f;

    // The middle and the two ends of the box around the members. They keep their values while nobody is alive.
    public Vec2 SquadCenterPosition { get; private set; }
    public Vec2 SquadRearPosition { get; private set; }
    public Vec2 SquadFrontPosition { get; private set; }
    public float SquadBackY => SquadRearPosition.y;
    public float SquadFrontY => SquadFrontPosition.y;

    /// <summary>Places the heroes at their spawn and plans the path. Custom positions are used if there is one for each member.</summary>
    public void ConfigureSquad(RectangleTrs spawnTrs, List<Vec2>? customSpawnPos, Vec2 destAreaPos, Vec2 destForward, Vec2 destAreaSize)
    {
        _playerGo.AssertIsServer();
        _spawnCenter = spawnTrs.CalcCenter();
        _destCenter = destAreaPos;
        _destForward = destForward;
        _destSize = destAreaSize;

        CalculateFormationPositions(
            _spawnCenter,
            MirrorRelPos(spawnTrs.CalcUp()),
            spawnTrs.size,
            _defaultPattern,
            true,
            _formationTargetCache
        );
        // Custom positions are indexed by slot like the calculated ones, so they must be in slot
        // order. A missing list or a different count falls back on the pattern.
        var positions = customSpawnPos?.Count == _members.Count ? customSpawnPos : _formationTargetCache;
        foreach (var entry in _members)
        {
            var position = positions[entry.FormationSlotIdx];
            entry.Trolley = default;
            entry.Hero.SetInitialPosition(position);
            entry.Hero.Blackboard.DesiredFormationOffsetNormalized = OffsetOf(entry).Normalized;
            entry.Hero.Blackboard.FormationTarget = position;
            if (DebugGlobals.ShowSpawnAndVictory)
                DebugTools.AddCircle(20, position, 30, DebugTools.brightGreen);
        }
        // Must come last: it looks up each hero's place on the path from the position set above,
        // and it overwrites the cache that the loop may be reading.
        RecalcSquadPath();
    }

    /// <summary>
    /// Gives a point between the character and the middle of the living heroes, at most maxOffset
    /// away and short of walls. It fails when nobody is alive, or when several are and the
    /// character is not a member. With one living hero, the result is the character's own position.
    /// </summary>
    public bool CalcPositionRelativeToSquad(CharacterGo character, float maxOffset, ref Vec2 formationPos)
    {
        var (center, count) = AverageOf(IsAlive);
        if (count == 0 || (count > 1 && !Members.Contains(character)))
        {
            formationPos = Vec2.Zero;
            return false;
        }
        formationPos =
            count == 1
                ? character.Position
                : TraceValidPosition(character.Position, MathTools.CapAtDistFromSource(center, character.Position, maxOffset));
        return true;
    }

    private void RecalcSquadPath()
    {
        Log.Squad.Log($"Recalculating Squad Path for team {Team}");
        _squadPath = CalculateSquadPath(_spawnCenter, _destCenter);
        // Must be compared before the field is overwritten. The first path is not a change of map.
        var isNextMap = _lastPathfinder is not null && _lastPathfinder != _levelGo.PathFinder;
        _lastPathfinder = _levelGo.PathFinder;
        // After the search, which brings the distance field up to date.
        _lastPathfinderGeneration = _levelGo.PathFinder!.DistanceMapGeneration;
        // The old trolley refers to segments of the old path. None lets UpdateFormation choose a
        // new one without comparing distances.
        _squadTrolley = Trolley.None;
        CalculateFormationPositions(_destCenter, _destForward, _destSize, _defaultPattern, true, _formationTargetCache);
        foreach (var entry in _members)
        {
            entry.Hero.SetLevelTarget(_formationTargetCache[entry.FormationSlotIdx]);
            // The new path numbers its segments differently, and a trolley never moves back. The fallen still have their places on
            // the map before.
            if (isNextMap && entry.Hero.IsDead())
                entry.Trolley = _squadPath.CreateStartTrolley();
            else
                _squadPath.FindClosestPoint(entry.Hero.Position, float.MaxValue, 0, ref entry.Trolley);
        }
        UpdateFormation();
        UpdateSquadCoords();
    }

    /// <summary>Falls back on a straight line where there is no path.</summary>
    private PathSequence CalculateSquadPath(Vec2 source, Vec2 dest)
    {
        var from = LevelGo.ToPathFinderTile(source);
        var to = LevelGo.ToPathFinderTile(dest);
        var path = _levelGo.PathFinder!.FindPath(
            from,
            to,
            PreferredWallDistance,
            false,
            $"Generating squad path of player SID {_playerGo.SyncedObjectId}"
        );
        // A cell that comes up again anywhere in the path is dropped, not just one that directly
        // repeats its neighbour.
        var cells = path.points.Select(point => point.pos).Distinct().ToList();
        // A path needs two different points. If source and destination share cell (5, 5), the line
        // runs from there to (5, 6).
        if (cells.Count < 2)
            cells = [from, to == from ? to + new Vec2i(0, 1) : to];
        return new PathSequence(cells.ConvertAll(cell => LevelGo.FromPathFinderTile(cell)), PathWidth);
    }

    /// <summary>Moves the squad's trolley up to the hero who has walked furthest. It never moves back.</summary>
    private void UpdateFormation()
    {
        var path = _squadPath!;
        // The lowest value lets any hero's distance win while there is no trolley yet.
        var best = _squadTrolley.IsNone ? float.MinValue : path.DistanceFromStart(_squadTrolley);
        var front = float.MinValue;
        _frontMostHero = null;
        foreach (var entry in _members)
        {
            if (!IsWithSquad(entry))
                continue;
            // Heroes who are not with the squad are skipped above, so their trolleys stay where
            // they were.
            path.UpdateTrolleyProgress(entry.Hero.Position, 0, entry.Trolley, ref entry.Trolley);
            var distance = path.DistanceFromStart(entry.Trolley);
            // On equal distances the earlier member stays the front-most hero.
            if (distance <= front)
                continue;
            front = distance;
            _frontMostHero = entry;
        }
        // If the leader falls at 900 and the next hero is at 700, the squad's trolley waits at 900
        // until somebody passes it.
        if (front > best)
            _squadTrolley = _frontMostHero!.Trolley;
        else if (_squadTrolley.IsNone)
            _squadTrolley = path.CreateStartTrolley();
    }

    private void TickRubberBanding()
    {
        var (center, count) = AverageOf(IsWithSquad);
        // A single hero has nobody to be compared with, and count - 1 below would be zero.
        if (count < 2 || _futurePos.NarrowFromMarkup || _futurePos.NarrowFromDistanceField)
        {
            SetNoRubberBanding();
            return;
        }

        // Averages the offsets over the same heroes as the centre, so that gaps left by the fallen
        // do not shift the comparison.
        var meanOffset = Vec2.Zero;
        foreach (var entry in _members)
        {
            if (IsWithSquad(entry))
                meanOffset += OffsetOf(entry) / count;
        }
        foreach (var entry in _members)
        {
            if (!IsWithSquad(entry))
            {
                SetCatchup(entry, 0, Behaviour.None);
                continue;
            }
            // How far the hero is ahead of the position that each of the others implies for it, on average.
            var offset = OffsetOf(entry) - meanOffset;
            // The centre includes the hero itself, which makes its lead look smaller; count /
            // (count - 1) undoes that. With equal offsets, a hero 60 ahead of two others is 40
            // ahead of the centre, and 40 * 3 / 2 gives 60 again. Only the forward part counts,
            // not sideways drift.
            var lead = (Vec2.Dot(entry.Hero.Position - center, _futurePos.Direction) - offset.y) * count / (count - 1);
            SetCatchup(
                entry,
                NextCatchup(entry.Catchup, lead, _defaultPattern.Slots[entry.FormationSlotIdx]),
                _anyoneHasSpottedTarget ? Behaviour.Catchup : Behaviour.WaitAndCatchup
            );
        }
    }

    /// <summary>
    /// Returns a value from -1, slow down fully, to 1, catch up fully. Start is the limit for
    /// beginning a correction and the smaller Keep the limit for going on with it, so a hero near
    /// the limit does not switch back and forth.
    /// </summary>
    private static float NextCatchup(float catchup, float lead, Slot slot)
    {
        // Fades by one step towards zero without crossing it. The steps of two below therefore
        // make a net gain of one for each tick while the correction lasts.
        catchup = MathF.Sign(catchup) * MathF.Max(MathF.Abs(catchup) - Dt.Fixed, 0);
        if (lead < -RubberBandScale * (catchup > 0 ? slot.CatchupFactor.Keep : slot.CatchupFactor.Start))
            return MathF.Min(catchup + 2 * Dt.Fixed, 1);
        if (lead > RubberBandScale * (catchup < 0 ? slot.SlowDownFactor.Keep : slot.SlowDownFactor.Start))
            return MathF.Max(catchup - 2 * Dt.Fixed, -1);
        return catchup;
    }

    private void SetNoRubberBanding()
    {
        foreach (var entry in _members)
            SetCatchup(entry, 0, Behaviour.None);
    }

    /// <summary>
    /// The entry remembers the value for the next tick's NextCatchup, and the blackboard passes it
    /// to the hero's behaviour.
    /// </summary>
    private static void SetCatchup(Entry entry, float catchup, Behaviour behaviour)
    {
        entry.Catchup = catchup;
        entry.Hero.Blackboard.SetCurrentFormationDeviance(catchup, behaviour);
    }

    private void UpdateFuturePos()
    {
        var path = _squadPath!;
        var ahead = Trolley.None;
        Vec2 point = default,
            direction = default;
        path.AdvanceTrolleyOnSegment(_squadTrolley, LookAhead, false, ref ahead);
        path.CalcWorldPosFromTrolley(ahead, ref point, ref direction);
        // With a last segment of 10, this holds from segment 7 on. There the squad stays wide and
        // its targets are not traced.
        var nearEnd = ahead.Segment >= path.LastSegmentIdx - 3;
        _futurePos.NarrowFromMarkup = !nearEnd && CalcNarrownessFromMarkup(point);
        // Passes in its own last value, which selects the wall distance limit. Near the end it is
        // reset to false.
        _futurePos.NarrowFromDistanceField = !nearEnd && CalcNarrownessFromDistanceField(_futurePos.NarrowFromDistanceField, point);

        // Only the distance field selects the column here; the flag from the markup just switches
        // rubber banding off.
        if (_futurePos.NarrowFromDistanceField)
        {
            // A column follows the bends of the path.
            path.CalcWorldPosFromTrolley(_squadTrolley, ColumnLookAhead, ref _futurePos.Position, ref _futurePos.Direction);
            _formationTargetCache.Clear();
            foreach (var slot in _columnPattern.Slots)
            {
                // Column offsets are zero or negative: one of -160 puts its hero 540 ahead of the
                // trolley, while the first hero is 700 ahead.
                path.CalcWorldPosFromTrolley(_squadTrolley, ColumnLookAhead + slot.Offset.y, ref point, ref direction);
                _formationTargetCache.Add(point);
            }
        }
        else
        {
            path.CalcSmoothedPoint(_squadTrolley, LookAhead, SmoothingBreadth, ref _futurePos.Position, ref _futurePos.Direction);
            CalculateFormationPositions(
                _futurePos.Position,
                _futurePos.Direction,
                Vec2.Zero,
                _defaultPattern,
                !nearEnd,
                _formationTargetCache
            );
        }
        AssignFormationTargets();
    }

    /// <summary>
    /// Expects the cache to hold a position for every slot, just calculated for the formation
    /// wanted now.
    /// </summary>
    private void AssignFormationTargets()
    {
        foreach (var entry in _members)
        {
            entry.FutureFormationPosition = _formationTargetCache[entry.FormationSlotIdx];
            entry.Hero.Blackboard.FormationTarget = entry.FutureFormationPosition;
        }
    }

    private void UpdateSquadCoords()
    {
        if (BoundsOfSquad() is not { } box)
            return;
        // The team's direction is the server's, also on a client that sees the map upside down.
        var walksDown = TeamDirection.y < 0 != (_playerGo.MirrorHeight != 0);
        SquadCenterPosition = box.Center;
        // For a box from y 100 to 300 and a squad that walks down, the rear is at 300 and the
        // front at 100.
        SquadRearPosition = new Vec2(box.Center.x, walksDown ? box.yMax : box.yMin);
        SquadFrontPosition = new Vec2(box.Center.x, walksDown ? box.yMin : box.yMax);
    }

    private Rect? BoundsOfSquad()
    {
        // Starts as null and not as an empty box, which would pull the bounds towards the world's
        // origin.
        Rect? box = null;
        foreach (var entry in _members)
        {
            if (!IsWithSquad(entry))
                continue;
            var position = entry.Hero.Position;
            box = Rect.FromCorners(Vec2.Min(box?.Min ?? position, position), Vec2.Max(box?.Max ?? position, position));
        }
        return box;
    }

    /// <summary>
    /// With nobody to count, the centre is zero and means nothing, so callers must check the count.
    /// </summary>
    private (Vec2 Center, int Count) AverageOf(Predicate<Entry> counts)
    {
        var sum = Vec2.Zero;
        var count = 0;
        foreach (var entry in _members)
        {
            if (!counts(entry))
                continue;
            sum += entry.Hero.Position;
            count++;
        }
        return (sum / Math.Max(count, 1), count);
    }

    /// <summary>
    /// Reads the default pattern, also while the squad walks in a column.
    /// </summary>
    private Vec2 OffsetOf(Entry entry) => _defaultPattern.Slots[entry.FormationSlotIdx].Offset;

    private Vec2 MirrorRelPos(Vec2 dir) => _mirroredDirections ? new Vec2(dir.x, -dir.y) : dir;
}
