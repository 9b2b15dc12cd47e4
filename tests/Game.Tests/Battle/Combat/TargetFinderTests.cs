/*
 * Checks which foe a TargetFinder picks when claims, memory, priority and booked damage compete.
 * The tests arrange a scene, search at once with InstantTargetSweep or let the finder react
 * through Tick, and read BestFoundTarget. Bookings live in Combat and are shared: one made for a
 * single attacker changes what the others choose, until it is handed in or expires.
 */
using LevelData;
using PriorityType = CharacterDef.PriorityType;

public sealed class TargetFinderTests : SkirmishTest
{
    /// <summary>
    /// More than a dummy's health, so a booking of this power alone counts the target as good as
    /// dead.
    /// </summary>
    private static readonly PowerDef s_fatal = new() { DirectDamage = 5000 };

    /// <summary>Each row gives the hero one claim and all that rank below it. The foes are named after their claims.</summary>
    [Theory]
    [InlineData("blind", null)]
    [InlineData("taunting", "taunting")]
    [InlineData("ordered", "ordered")]
    [InlineData("committed", "committed")]
    [InlineData("closest", "closest")]
    [InlineData("doomed", "doomed")]
    [InlineData("committed far away", "committed far away")]
    public void TheStrongestClaimWins(string strongest, string? expected)
    {
        // The hero stands in the middle because the offsets below reach far out: the most distant
        // foe spawns at y 2000 - 1500 = 500.
        Start(new BattleSetup { Spawn = Middle });
        var hero = Battle.Hero;
        var finder = hero.TargetFinder;
        (string Name, Vec2 Offset, Action<CharacterGo> Claim)[] claims =
        [
            ("committed far away", new(0, -1500), foe => finder.CommitToTarget(foe, "Test")),
            ("doomed", new(0, 70), foe => Combat.BookDamage((CharacterGo?)null, foe, s_fatal, Combat.PowerTags.None)),
            ("closest", new(0, -90), _ => { }),
            ("committed", new(110, 0), foe => finder.CommitToTarget(foe, "Test")),
            ("ordered", new(-400, 0), foe => Battle.Player.Squad.SetAttackOrderTarget(foe, 0)),
            ("taunting", new(0, 500), foe => Afflict(foe, hero, CombatMaths.SideEffectId.Taunted)),
            ("blind", new(400, 400), _ => hero.Blackboard.Blind = true),
        ];
        Dictionary<CharacterGo, string> names = [];
        // The claims are listed from weakest to strongest, and this takes them up to the one
        // named. For "closest", at index 2, that is the first three, so the doomed foe at 70 is
        // nearer than the closest one at 90 and must still lose.
        foreach (var (name, offset, claim) in claims[..(Array.FindIndex(claims, claim => claim.Name == strongest) + 1)])
        {
            var foe = Battle.Spawn(TestCharacters.Dummy, hero.Position.x + offset.x, hero.Position.y + offset.y, AiMode.Coma);
            names[foe] = name;
            claim(foe);
        }

        finder.InstantTargetSweep();

        // A blind hero finds nobody, although foes with every other claim are standing there.
        Assert.Equal(expected, finder.BestFoundTarget is { } best ? names[best] : null);
    }

    [Theory]
    [InlineData(1.8f, true)]
    [InlineData(2.2f, false)]
    public void AnAttackerOutOfSightIsRememberedForTwoSeconds(float seconds, bool remembered)
    {
        // Without speed the victim cannot walk towards its attacker, so the 1200 units between
        // them remain.
        Define(TestCharacters.Melee, """ "WalkSpeed": 0, "RunSpeed": 0 """);
        Start();
        var (victim, attacker) = (Ally(0, -400, TestCharacters.Melee, AiMode.Guard), Foe(0, 800));
        Hit(attacker, victim, new PowerDef { DirectDamage = 1 });
        Battle.Run(seconds);
        // Dropping the target forces the sweep to find the attacker anew, which at this distance
        // it can do from memory alone.
        victim.TargetFinder.LoseTarget(attacker, "Test");

        victim.TargetFinder.InstantTargetSweep();

        Assert.Equal(remembered ? attacker : null, victim.TargetFinder.BestFoundTarget);
    }

    /// <summary>
    /// The low target must be near and the normal one must not be. At 70 against 400 the low one is
    /// taken; a normal foe at 150 or a low one at 200 tips the choice, and so does aim assist.
    /// </summary>
    [Theory]
    [InlineData(70, 400, false, true)]
    [InlineData(70, 150, false, false)]
    [InlineData(200, 400, false, false)]
    [InlineData(70, 400, true, false)]
    public void ALowPriorityTargetIsTakenOnlyWhenItIsInTheWay(float lowAt, float normalAt, bool aimAssisted, bool takesLow)
    {
        var attack = Define(TestCharacters.Melee).RegularAttack!;
        attack.AimAssist = aimAssisted
            ? [new() { Selection = AimAssistDef.TargetSelectionType.BestSingleTarget, Prioritize = AimAssistDef.SortingType.Closest }]
            : null;
        Start();
        // The two foes stand on opposite sides of the attacker, so being in the way is here a
        // matter of distance, not of direction.
        var (low, normal, attacker) = (Foe(lowAt, 0), Foe(-normalAt, 0), Ally(0, 0, TestCharacters.Melee, AiMode.Guard));
        low.SetTargetingPriority(CharacterGo.PriorityChanger.LevelTriggers, PriorityType.Low);

        attacker.TargetFinder.InstantTargetSweep();

        Assert.Equal(takesLow ? low : normal, attacker.TargetFinder.BestFoundTarget);
    }

    [Fact]
    public void TheBookingThatDoomsATargetSendsTheOthersToTheNext()
    {
        Start();
        var (first, second) = (Foe(0, 300), Foe(0, 600));
        CharacterGo[] attackers = [.. new[] { -100, 0, 100 }.Select(x => Ally(x, 0, TestCharacters.Melee, AiMode.Guard))];
        foreach (var attacker in attackers)
            attacker.TargetFinder.InstantTargetSweep();

        var ticket = Combat.BookDamage(attackers[0], first, s_fatal, Combat.PowerTags.None);
        foreach (var attacker in attackers)
            attacker.TargetFinder.Tick();
        // The attacker that made the booking keeps its target, while the others move on to the foe
        // behind it.
        Assert.Equal([first, second, second], attackers.Select(attacker => attacker.TargetFinder.BestFoundTarget));

        // Passing the ticket hands in the booking along with the real blow. With the first foe
        // dead, the attacker that killed it turns to the second as well.
        Combat.ResolvePower(attackers[0], 1, first, AimResult.Create(first, CatchArea.None), s_fatal, ticket, Combat.PowerTags.None);
        Battle.Run(0.5f);
        Assert.All(attackers, attacker => Assert.Equal(second, attacker.CurrentTarget));
    }

    [Fact]
    public void ABookingThatNobodyHandsInExpires()
    {
        Start();
        var target = Foe(0, 0);
        Combat.BookDamage(Battle.Hero, target, s_fatal, Combat.PowerTags.None);
        Battle.Run(2);
        // The booking still counts after 2 seconds and is gone after 4.2, so a blow that never
        // lands cannot keep attackers off a target for good.
        Assert.True(Combat.IsBookedToDie(target));
        Battle.Run(2.2f);
        Assert.Equal(0, Combat.GetTotalBookedDamage(target));
    }
}
