// The patterns that the squad walks and fights in, and their positions in the world.
public sealed partial class HeroSquad
{
    public const float CellSize = 33.333332f;

    /// <summary>World units for each unit of a designed pattern's offsets.</summary>
    public static readonly Vec2 FormationSetupSpacing = new(CellSize, CellSize);

    // Wall distances in cells at which the squad forms a column, and up to which it stays one.
    private const int WallDistNear = 2;
    private const int WallDistFar = 4;
    private const int MaxAutoFrontRank = 3;
    private const float ColumnGap = 10;

    /// <summary>
    /// Across a rank and between ranks, about 267 by 133 world units.
    /// </summary>
    private static readonly Vec2 AutoPatternSpacing = new(8 * CellSize, 4 * CellSize);

    public Pattern GetCurrentFormationPattern(bool narrow) => narrow ? _columnPattern : _defaultPattern;

    /// <summary>
    /// Fills the list with one world position for each slot. A size other than zero centres the pattern and squeezes it into that
    /// size. With tracing, positions stop short of walls.
    /// </summary>
    public void CalculateFormationPositions(Vec2 center, Vec2 forward, Vec2 maxSize, Pattern pattern, bool trace, List<Vec2> worldPositions)
    {
        // Without a size the pattern's own origin lands on the centre, which the stand-off needs
        // because its offsets start at the opponent.
        var (middle, scale) = maxSize == Vec2.Zero ? (Vec2.Zero, Vec2.One) : Fit(pattern, maxSize);
        // The pattern's x runs to the right of forward and its y ahead. Forward should have unit
        // length, because it also scales the offsets.
        var right = MathTools.PerpCw(forward);
        // A trace needs a start on the grid, so a centre outside it turns tracing off for the
        // whole pattern.
        trace &= _levelGo.PathFinder!.IsValidCoordinate(LevelGo.ToPathFinderTile(center));
        worldPositions.Clear();
        // Positions come out in slot order. Callers rely on this when they index the list with
        // FormationSlotIdx.
        foreach (var slot in pattern.Slots)
        {
            var local = (slot.Offset - middle) * scale;
            var position = center + right * local.x + forward * local.y;
            worldPositions.Add(trace ? TraceValidPosition(center, position) : position);
        }
    }

    private static (Vec2 Middle, Vec2 Scale) Fit(Pattern pattern, Vec2 maxSize)
    {
        // Starting from zero keeps the origin inside the box: offsets from y -4 to -2 give a box
        // from -4 to 0 with its middle at -2.
        Vec2 min = Vec2.Zero,
            max = Vec2.Zero;
        foreach (var slot in pattern.Slots)
        {
            min = Vec2.Min(min, slot.Offset);
            max = Vec2.Max(max, slot.Offset);
        }
        var extent = max - min;
        // Each axis shrinks by itself and never grows. A width of 400 in a size of 300 gets the
        // scale 0.75, so slots at -200 and 200 move to -150 and 150. An extent of zero keeps the
        // scale 1, which also avoids a division by zero.
        return (
            (min + max) / 2,
            new Vec2(extent.x > maxSize.x ? maxSize.x / extent.x : 1, extent.y > maxSize.y ? maxSize.y / extent.y : 1)
        );
    }

    private Vec2 TraceValidPosition(Vec2 start, Vec2 end)
    {
        _levelGo.TraceCollision(start, end, false, ref end);
        return end;
    }

    /// <summary>Switches formation as heroes die and come back. The squad keeps its pattern when no designed one fits.</summary>
    private void UpdateFormationChanges()
    {
        // An unchanged configuration is skipped, so the slots are dealt out again only when the
        // mix of ranks calls for another pattern.
        if (FindMatchingPattern(false) is not { } setup || setup.Config == _defaultPattern.SourceConfiguration)
            return;
        _defaultPattern = CreateFromDesignedPattern(setup);
        _columnPattern = CreateColumnPattern(true);
    }

    private Formations.PatternSetup? FindMatchingPattern(bool includeOutOfFrameHeroes)
    {
        BuildRanks(includeOutOfFrameHeroes);
        return World.Formations.GetFormation(_ranksCache[0].Count, _ranksCache[1].Count, _ranksCache[2].Count);
    }

    /// <summary>
    /// Refills the shared rank lists, so an earlier result is gone after the next call. A hero
    /// without formation data counts as a front hero.
    /// </summary>
    private void BuildRanks(bool includeOutOfFrameHeroes)
    {
        foreach (var rank in _ranksCache)
            rank.Clear();
        foreach (var entry in _members)
        {
            if (includeOutOfFrameHeroes || IsWithSquad(entry))
                _ranksCache[(int)(entry.Hero.Def.HeroFormation?.SlotType ?? Formations.SlotType.Front)].Add(entry);
        }
    }

    // Front heroes are the first to slow down and the last to catch up; back heroes the reverse.
    private Pattern CreateFromDesignedPattern(Formations.PatternSetup setup)
    {
        // One slot for each member, the fallen included, so that every FormationSlotIdx stays a
        // valid index.
        var pattern = new Pattern(setup.Config, setup.Pattern, _members.Count);
        BuildRanks(false);
        foreach (var rank in Formations.AllSlotTypes)
        {
            // The toughest hero of a rank takes its first offset, and Zip stops at the shorter of
            // the two lists. The factors are pairs of Start and Keep in units of RubberBandScale:
            // rank 0 begins to catch up when 50 world units behind and goes on until about 8.
            foreach (var (entry, offset) in ToughestFirst(_ranksCache[(int)rank]).Zip(setup.Offsets[rank]))
                pattern.Slots[entry.FormationSlotIdx] = new Slot
                {
                    Offset = offset * FormationSetupSpacing,
                    CatchupFactor = (3 - (int)rank, 0.5f),
                    SlowDownFactor = ((int)rank + 1, 0.25f),
                };
        }
        return pattern;
    }

    /// <summary>
    /// Lines heroes up behind the toughest. Each next place lies one diameter of the hero before it
    /// plus the gap further back: radii of 30 and 40 give y offsets of 0, -70 and -160.
    /// UpdateFuturePos reads these as distances along the path.
    /// </summary>
    private Pattern CreateColumnPattern(bool excludeDeadHeroes)
    {
        var pattern = new Pattern("_column_", "_column_", _members.Count);
        float length = 0;
        foreach (var entry in ToughestFirst(_members.Where(entry => !excludeDeadHeroes || IsAlive(entry))))
        {
            pattern.Slots[entry.FormationSlotIdx] = new Slot
            {
                Offset = new Vec2(0, -length),
                CatchupFactor = (4, 1),
                SlowDownFactor = (4, 1),
            };
            length += 2 * entry.Hero.BodyShape.EnclosingCircleRadius() + ColumnGap;
        }
        return pattern;
    }

    /// <summary>The toughest melee heroes in front and everybody else behind them.</summary>
    private Pattern CreateAutoPattern()
    {
        var pattern = new Pattern("_auto_", "_auto_", _members.Count);
        var melee = ToughestFirst(_members.Where(IsMelee));
        // Melee heroes beyond the first three go to the end of the back rank. Without melee heroes
        // the front rank is empty and everybody stands in the second.
        List<Entry>[] ranks =
        [
            [.. melee.Take(MaxAutoFrontRank)],
            [.. _members.Except(melee), .. melee.Skip(MaxAutoFrontRank)],
        ];
        foreach (var (rank, entries) in ranks.Index())
        {
            foreach (var (place, entry) in entries.Index())
            {
                // Centres the rank on x = 0: three heroes stand at -267, 0 and 267, four at -400,
                // -133, 133 and 400.
                var offset = new Vec2(place - (entries.Count - 1) / 2f, -rank) * AutoPatternSpacing;
                pattern.Slots[entry.FormationSlotIdx] = new Slot
                {
                    Offset = offset,
                    CatchupFactor = (2 - rank, 0.5f),
                    SlowDownFactor = (1 + rank, 0.25f),
                };
            }
        }
        return pattern;
    }

    private void UpdateStandOffFormation()
    {
        // With no opponent left, the heroes keep the targets they already have.
        if (CurrentStateData.Character is not { } opponent || !Exists(opponent))
            return;
        var shape = opponent.BodyShape;
        CalculateFormationPositions(
            shape.Position,
            TeamDirection,
            Vec2.Zero,
            CreateFightPattern(shape.Shape),
            false,
            _formationTargetCache
        );
        // Has to come before the assignment, which copies the cache to the heroes.
        KeepOnOpenGround(_formationTargetCache);
        AssignFixedPositions("Staged Fight squad state set");
    }

    /// <summary>An opponent at the edge of the map, or with his back to a wall, leaves too little room for the pattern.</summary>
    private void KeepOnOpenGround(List<Vec2> positions)
    {
        var grid = _levelGo.PathFinder!;
        for (var i = 0; i < positions.Count; i++)
        {
            var wanted = LevelGo.ToPathFinderTile(positions[i]);
            var cell = grid.NearestCell(wanted);
            // A position on an open cell stays exactly as calculated; only the others are moved to
            // a cell's position.
            if (cell != wanted || grid.IsBlocked(cell))
                positions[i] = LevelGo.FromPathFinderTile(grid.NearestOpenCell(cell));
        }
    }

    /// <summary>The offsets are measured from the target's centre.</summary>
    private Pattern CreateFightPattern(ShapeBase targetShape)
    {
        var pattern = new Pattern("_fight_", "_fight_", _members.Count);
        // Melee heroes get the wider and closer arc, the others a narrower one further out.
        PlaceOnArc(pattern, targetShape, _members.Where(IsMelee), 160, 100);
        PlaceOnArc(pattern, targetShape, _members.Where(entry => !IsMelee(entry)), 120, 300);
        return pattern;
    }

    /// <summary>Spreads heroes over the near side of an opponent, each just inside its attack range.</summary>
    private static void PlaceOnArc(
        Pattern pattern,
        ShapeBase opponent,
        IEnumerable<Entry> members,
        float arcDegrees,
        float preferredDistance
    )
    {
        var group = ToughestFirst(members);
        foreach (var (place, entry) in group.Index())
        {
            var hero = entry.Hero;
            // Divides the arc into one part more than there are heroes, so its ends stay empty and
            // a single hero stands at 270 degrees, the middle of the near side. Three heroes on
            // 160 degrees get 230, 270 and 310.
            var towards = MathTools.FromAngle(270 - arcDegrees / 2 + (place + 1) * arcDegrees / (group.Count + 1), 1000);
            var idealRange = hero.Def.GetIdealAttackRange(hero.GetCurVariation());
            // A negative ideal range means that there is none.
            var range = idealRange < 0 ? hero.Def.GetMaxAttackRange(hero.GetCurVariation()) : idealRange;
            var reach =
                MathF.Min(preferredDistance, range * CombatMaths.SLACK_RANGES[CombatMaths.SlackType.Entering])
                + hero.BodyShape.InscribedCircleRadius();
            // Takes off 30 units or a tenth, whichever is more: a reach of 200 becomes 170, one of
            // 400 becomes 360. Only the offset is set, since rubber banding reads the default
            // pattern.
            pattern.Slots[entry.FormationSlotIdx].Offset = opponent.GetClosestPointOnRim(
                Vec2.Zero,
                towards,
                MathF.Min(reach * 0.9f, reach - 30)
            );
        }
    }

    private bool CalcNarrownessFromMarkup(Vec2 pos)
    {
        // The first area that contains the point decides, so the order of the list matters where
        // areas overlap.
        foreach (var area in _levelGo.LevelMarkup.NarrowMarkup)
        {
            if (area.Rectangle?.Contains(pos) == true)
                return area.Narrow == Bool3.True;
        }
        return false;
    }

    private bool CalcNarrownessFromDistanceField(bool currentValue, Vec2 pos)
    {
        var grid = _levelGo.PathFinder!;
        var cell = LevelGo.ToPathFinderTile(pos);
        // The two limits keep the squad from flickering between formations: at 3 cells from a wall
        // a column stays a column, but a wide formation stays wide. The grid check must come
        // before the lookup.
        return grid.IsValidCoordinate(cell) && grid.WallDist(cell.x, cell.y) <= (currentValue ? WallDistFar : WallDistNear);
    }

    /// <summary>
    /// Returns a new list. The sort is stable, so equally tough heroes stay in member order.
    /// </summary>
    private static List<Entry> ToughestFirst(IEnumerable<Entry> members) =>
        [.. members.OrderByDescending(entry => entry.Hero.CalculateSurvivability())];

    /// <summary>
    /// Depends on the hero's current variation, so it is asked anew for each pattern and not
    /// stored.
    /// </summary>
    private static bool IsMelee(Entry entry) =>
        entry.Hero.Def.GetAttackRangeType(entry.Hero.GetCurVariation()) == Proto.AttackRangeType.AttackMelee;
}
