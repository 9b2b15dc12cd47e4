/*
 * Checks how an ability picks its target or place: by sort order, filters, selection rules, areas
 * and manual aim. The constructor builds one scene for all tests and names its characters, and
 * NameOf turns an aim back into such a name to compare with a row's expected text. Most tests go
 * through Aim, which runs the rules from an empty result, while some call the area, manual or
 * processing methods directly. Where an area is aimed, the tests may run the catch itself
 * afterwards, since what counts is who gets hit.
 */
using static AimAssistDef;
using static AimFilterDef;

/// <summary>
/// The source stands in the middle. A wall across the map, 300 units above it, cuts off one foe; three more stand close together to its
/// right and one alone to its left.
/// </summary>
public sealed class AimAssistTests : SkirmishTest
{
    private readonly Dictionary<string, CharacterGo> _named;

    public AimAssistTests()
    {
        // With 90 damage this foe leads the order by damage output, though it stands behind the
        // wall. That makes it the pick that the path and collision filters have to pass over.
        Define(
            Proto.CharacterTypeId.GoblinKnight,
            """ "Health": 400, "RegularAttack": { "RecoveryTime": 1, "CloseCombat": { "Power": { "BaseDamage": 90 } } } """
        );
        Define(Proto.CharacterTypeId.GoblinShaman, """ "Health": 50 """);
        // The wall is as wide as the map, so there is no way round it. It covers 300 to 400 above
        // the middle, and the foe behind it stands at 600.
        Start(new BattleSetup { EditMap = map => AddWall(map, new Rect(0, Middle.y + 300, 1200, 100)) });
        _named = new()
        {
            ["self"] = Ally(0, 0, TestCharacters.Melee, LevelData.AiMode.Guard),
            ["hero"] = Battle.Hero,
            ["near"] = Foe(-200, 0, TestCharacters.Melee),
            ["giant"] = Foe(400, 0),
            ["frail"] = Foe(400, 100, Proto.CharacterTypeId.GoblinShaman),
            ["wounded"] = Foe(400, -100, TestCharacters.Melee),
            ["beyond"] = Foe(0, 600, Proto.CharacterTypeId.GoblinKnight),
        };
        // The fractions separate orders that would otherwise agree. The frail one has the lowest
        // maximum, yet with 50 * 0.9 = 45 health it must still have more left than the wounded
        // one.
        foreach (var (name, health) in new[] { ("giant", 0.7f), ("frail", 0.9f), ("wounded", 0.1f), ("beyond", 0.95f) })
            _named[name].SetHitpointsFraction(health, "Test");
        // An angle of 90 faces up, towards the wall, which the rule for a place in front of the
        // source relies on.
        Source.SetAngle(90);
    }

    private CharacterGo Source => _named["self"];

    /// <summary>
    /// A range of 800 takes in all the foes, the farthest being 600 away. No collision or path
    /// filter is set, so the one behind the wall can be chosen.
    /// </summary>
    [Theory]
    [InlineData(SortingType.None, "near")]
    [InlineData(SortingType.Closest, "near")]
    [InlineData(SortingType.Furthest, "beyond")]
    [InlineData(SortingType.LeastHealthFraction, "wounded")]
    [InlineData(SortingType.MostHealthFraction, "near")]
    [InlineData(SortingType.LeastHealthAbs, "wounded")]
    [InlineData(SortingType.MostHealthAbs, "giant")]
    [InlineData(SortingType.LowestMaxHealth, "frail")]
    [InlineData(SortingType.HighestMaxHealth, "giant")]
    [InlineData(SortingType.HighestDamageOutput, "beyond")]
    [InlineData(SortingType.LowestDamageOutput, "giant")]
    [InlineData(SortingType.MostHealthLostFraction, "wounded")]
    [InlineData(SortingType.MostHealthLostAbs, "giant")]
    public void TheBestSingleTargetFollowsTheOrder(SortingType order, string expected) =>
        Assert.Equal(expected, NameOf(Aim(new() { AutoAimRange = 800 }, CatchArea.AimTarget, Best(order))));

    /// <summary>
    /// Each row pairs a restriction with an order that would choose someone else without it. The
    /// foe at 200 is the closest, so a minimum range of 250 or a low priority hands the choice to
    /// the giant. The wall takes away the strongest attacker, both by path and by line.
    /// </summary>
    [Theory]
    [InlineData("short range", SortingType.Furthest, "near")]
    [InlineData("minimum range", SortingType.Closest, "giant")]
    [InlineData("same island", SortingType.HighestDamageOutput, "near")]
    [InlineData("clear line", SortingType.HighestDamageOutput, "near")]
    [InlineData("below half health", SortingType.Closest, "wounded")]
    [InlineData("low priority", SortingType.Closest, "giant")]
    [InlineData("no range", SortingType.Closest, null)]
    public void FiltersPassOverTheBestTarget(string restriction, SortingType order, string? expected)
    {
        var filter = new AimFilterDef { AutoAimRange = 800 };
        switch (restriction)
        {
            case "short range":
                filter.AutoAimRange = 200;
                break;
            case "minimum range":
                filter.MinTargetRange = 250;
                break;
            case "same island":
                filter.PathRestrictions = AimPathRestrictions.OnSamePathfinder;
                break;
            // The collision filter comes with the demand for a target, so that the row is about
            // who is chosen and not about an aim without a character.
            case "clear line":
                (filter.LevelCollisionFilter, filter.TargetRestrictions) = (
                    LevelCollisionRestrictions.All,
                    AimTargetRestrictions.MustHaveTarget
                );
                break;
            case "below half health":
                filter.BelowHealthFraction = 0.5f;
                break;
            case "low priority":
                _named["near"].SetTargetingPriority(CharacterGo.PriorityChanger.LevelTriggers, CharacterDef.PriorityType.Low);
                break;
            case "no range":
                filter.AutoAimRange = 0;
                break;
        }
        Assert.Equal(expected, NameOf(Aim(filter, CatchArea.AimTarget, Best(order))));
    }

    /// <summary>
    /// A selection yields nobody when its candidate is on the wrong side for the filter: the source
    /// cannot choose itself as an opponent. The squad selections must name the hero and not the
    /// source, although both are on the same side.
    /// </summary>
    [Theory]
    [InlineData(TargetSelectionType.None, false, null)]
    [InlineData(TargetSelectionType.CurrentTarget, false, "near")]
    [InlineData(TargetSelectionType.Self, false, null)]
    [InlineData(TargetSelectionType.Self, true, "self")]
    [InlineData(TargetSelectionType.MiddleOfSquad, false, null)]
    [InlineData(TargetSelectionType.MiddleOfSquad, true, "hero")]
    [InlineData(TargetSelectionType.FrontOfSquad, true, "hero")]
    [InlineData(TargetSelectionType.BackOfSquad, true, "hero")]
    [InlineData(TargetSelectionType.RandomInSquad, true, "hero")]
    public void SelectionsKeepToTheFiltersTeam(TargetSelectionType selection, bool friendly, string? expected)
    {
        // The source needs a current target before that selection can return one, so the search is
        // run by hand here instead of stepping the battle.
        Source.TargetFinder.InstantTargetSweep();
        Source.TargetFinder.SelectBestTarget("Test");
        var filter = new AimFilterDef
        {
            AutoAimRange = 2000,
            TeamFilter = friendly ? CombatMaths.TargetTeam.SameTeam : CombatMaths.TargetTeam.OpponentTeam,
        };
        Assert.Equal(expected, NameOf(Aim(filter, CatchArea.AimTarget, new AimAssistDef { Selection = selection })));
    }

    [Fact]
    public void TheNextRuleIsTriedWhenOneFindsNothing()
    {
        // The first rule finds nobody with the filter left at its defaults. The second gives a
        // place rather than a character: the rim of the source's own body, straight ahead.
        var aim = Aim(new(), CatchArea.AimTarget, Best(SortingType.Closest), new() { Selection = TargetSelectionType.InFrontOfMyself });
        AssertNear(Middle + Vec2.Up * Source.BodyShape.EnclosingCircleRadius(), aim.Position, 1);
    }

    /// <summary>
    /// The circle is put down at a place and needs range to get there. The cone and the line start
    /// at the source, so their own length of 700 gives the reach and the range may be 0.
    /// </summary>
    [Theory]
    [InlineData(CatchArea.Shape.Circle, AimUsageModifier.AsAimPosition, 800)]
    [InlineData(CatchArea.Shape.Cone, AimUsageModifier.AsAimDirection, 0)]
    [InlineData(CatchArea.Shape.Line, AimUsageModifier.AsAimDirection, 0)]
    public void AnAreaIsPlacedOverTheCrowd(CatchArea.Shape shape, AimUsageModifier usage, float range)
    {
        var area = new CatchArea
        {
            AreaShape = shape,
            CircleRadius = 200,
            ConeAngle = 40,
            ConeLength = 700,
            LineWidth = 200,
            LineLength = 700,
        };
        var aim = Aim(
            new() { AimUsage = usage, AutoAimRange = range },
            area,
            new AimAssistDef { Selection = TargetSelectionType.MaximizeTargetCount }
        );

        // Running the catch shows that the aim works, whatever exact place or direction was
        // chosen. Three is the most that can be had, as the fourth foe on this side of the wall
        // stands alone on the left.
        List<CharacterGo> caught = [];
        Targeting.GetCharactersInCatchArea(Source, TargetFilterDef.Default, aim, area, true, ref caught);
        Assert.Equal([_named["giant"], _named["frail"], _named["wounded"]], caught);
    }

    [Fact]
    public void AConeThatReachesOnlyWithItsCornersKeepsItsTarget()
    {
        // The length ends 5 units short of the foe's rim, so the middle of the cone cannot touch
        // him. The aim must still be one under which the catch finds him.
        var cone = new CatchArea
        {
            AreaShape = CatchArea.Shape.Cone,
            ConeAngle = 70,
            ConeLength = _named["near"].BodyShape.GetDistanceToRim(Source.Position) - 5,
        };
        var aim = Aim(
            new() { AimUsage = AimUsageModifier.AsAimDirection },
            cone,
            new AimAssistDef { Selection = TargetSelectionType.MaximizeTargetCount }
        );

        List<CharacterGo> caught = [];
        Targeting.GetCharactersInCatchArea(Source, TargetFilterDef.Default, aim, cone, true, ref caught);
        Assert.Equal([_named["near"]], caught);
    }

    [Theory]
    [InlineData(false, 2)]
    [InlineData(true, 0)]
    public void AnAreaThatHasToBeReachedCatchesNobodyBehindTheWall(bool mustBeReached, int hits)
    {
        // Stands 60 units from the foe already there, so one area with a radius of 150 covers
        // both.
        Foe(60, 600);
        var (place, result) = (Vec2.Zero, new TargetingMathTools.TargetEvalResult());
        // Only those behind the wall are candidates, so the foes on the open side cannot add to
        // the count.
        var behind = Battle
            .Server.Registry.QueryAllCharacters()
            .AddSpatialFilter(new GameplayQuery.CircleFilter(Middle + new Vec2(0, 600), 100));

        TargetingMathTools.CalcBestAoeDamageTargetPos(
            Source,
            ref place,
            range: 900,
            aoeRadius: 150,
            lookAheadSpeed: 0,
            lookAheadDelay: 0,
            CombatMaths.TeamId.AllEnemies,
            mustBeReached,
            ref result,
            behind
        );

        Assert.Equal(hits, result.TargetsHit);
    }

    /// <summary>
    /// One ally who lacks 80 percent outweighs three close together who lack 10 percent each, 30 in
    /// all. An area that merely covered the most patients would go to the right instead.
    /// </summary>
    [Fact]
    public void AHealingAreaCoversWhoeverMissesMostHealth()
    {
        var (place, result) = (Vec2.Zero, new TargetingMathTools.TargetEvalResult());
        var patients = ((float X, float Health)[])[(-300, 0.2f), (250, 0.9f), (300, 0.9f), (350, 0.9f)];
        var allies = patients.Select(patient => Ally(patient.X, -500)).ToList();
        for (var i = 0; i < allies.Count; i++)
            allies[i].SetHitpointsFraction(patients[i].Health, "Test");

        TargetingMathTools.CalcBestAoeHealingTargetPos(
            Source,
            ref place,
            range: 900,
            aoeRadius: 150,
            Source.Team,
            canTargetSelf: true,
            shouldRemoveCharactersWithFullHealth: true,
            ref result,
            Battle.Server.Registry.QueryAllCharacters()
        );

        // The radius of 150 plus a little slack: the place may be off the patient's centre as long
        // as he is about covered.
        Assert.InRange(Vec2.Distance(place, allies[0].Position), 0, 160);
    }

    [Fact]
    public void AWallCutsADirectedAreaShort()
    {
        var line = new CatchArea
        {
            AreaShape = CatchArea.Shape.Line,
            LineWidth = 50,
            LineLength = 700,
        };
        // The aim goes up at the foe 600 away, and the line of 700 would pass through the wall,
        // which begins at 300.
        var aim = Aim(
            new() { AimUsage = AimUsageModifier.AsAimDirection, LevelCollisionFilter = LevelCollisionRestrictions.All },
            line,
            Best(SortingType.Furthest)
        );

        Assert.Equal((AimResult.ModeType.Position, Source.Position, Vec2.Up), (aim.Mode, aim.Position, aim.Direction));
        // The shortened length is in the aim result, not in the ability's area, so whoever uses
        // the aim must read it from there.
        Assert.InRange(aim.CustomCatchArea.LineLength, 260, 300);
    }

    /// <summary>
    /// A point 1000 away is drawn back along its direction to the manual range of 450, where there
    /// is nobody to snap to. The other point is about 14 units from a foe and moves onto him.
    /// </summary>
    [Theory]
    [InlineData(0, -1000, 0, -450, null)]
    [InlineData(-210, 10, -200, 0, "near")]
    public void AManualAimIsCappedAndSnaps(float x, float y, float aimX, float aimY, string? target)
    {
        var ability = new AbilityDef
        {
            CloseCombat = new(),
            AimFilters = new() { ManualAimRange = 450, ManualAimSnap = ManualAimSnapType.Always },
        };
        var aim = AimResult.NoneResults;
        Targeting.GetManualAim(Source, ability, Middle + new Vec2(x, y), ref aim, false);

        AssertNear(Middle + new Vec2(aimX, aimY), aim.Position);
        Assert.Equal(target, NameOf(aim));
    }

    [Fact]
    public void AnAimOfAnUnknownModeIsReportedAndDropped()
    {
        var aim = AimResult.Create((AimResult.ModeType)9, null, Middle, Vec2.Up, CatchArea.None);
        // Starts out the same as the input, so an empty result shows that the method overwrote it.
        var processed = aim;
        // The error is announced before the call that reports it.
        ExpectError("Invalid aim result for character SID");

        Targeting.ProcessAimResult(Source, null, aim, ref processed);

        Assert.True(processed.IsNone());
    }

    private static AimAssistDef Best(SortingType order) => new() { Selection = TargetSelectionType.BestSingleTarget, Prioritize = order };

    private AimResult Aim(AimFilterDef filter, CatchArea area, params AimAssistDef[] rules)
    {
        // Starting from an empty aim means that rules which find nothing leave no character in it.
        var aim = AimResult.NoneResults;
        Targeting.DoAimAssist(Source, rules, filter, area, 0, ref aim, null, null, false);
        return aim;
    }

    /// <summary>
    /// Without a match, FirstOrDefault gives an empty entry whose key is null. An aim at nobody and
    /// an aim at an unnamed character therefore both come out as null.
    /// </summary>
    private string? NameOf(AimResult aim) => _named.FirstOrDefault(entry => entry.Value == aim.Character).Key;
}
