/*
 * Checks movement that is forced on a character from outside: impacts, pulls, hooks and tornadoes,
 * alone and overlapping. Each test changes the shared definitions first, then calls Begin, places
 * its fighters and lets them stand for half a second. After the forces have run out, the
 * characters involved must be settled again.
 */
using static CombatMaths;

public sealed class OutsideMotionTests : DuelTest
{
    /// <summary>
    /// The distance is multiplied by the scale, 0.5 * 200 = 100, and a negative one moves against
    /// the given direction. An immovable body stays put whatever its scale.
    /// </summary>
    [Theory]
    [InlineData(1, 200, 200)]
    [InlineData(0.5f, 200, 100)]
    [InlineData(1, -200, -200)]
    [InlineData(0, 200, 0)]
    [InlineData(1, 200, 0, CollisionCategory.Immovable)]
    public void AnImpactMovesByItsScaledDistance(
        float scale,
        float distance,
        float moved,
        CollisionCategory category = CollisionCategory.Normal
    )
    {
        Dummy.KnockBackScale = scale;
        Dummy.CollisionCategory = category;
        Begin();
        var dummy = Place(Dummy, Foes, 0, 0);
        Run(0.5f);
        var start = dummy.Position;

        dummy.Impacts.TriggerImpact(Vec2.Up, distance, 400);
        Run(2);

        Assert.Equal(moved, dummy.Position.y - start.y, 1f);
        AssertSettled(dummy);
    }

    [Fact]
    public void ImpactPullHookAndTornadoAtOnceAllLetGo()
    {
        Fighter.SpecialAbility = Hook();
        Spell.Tornado = new TornadoMagicDef { CatchArea = Circle(250), Duration = 1.5f };
        Begin();
        var fighter = Place(Fighter, Friends, 0, 0);
        var dummy = Place(Dummy, Foes, 300, 0);
        Run(0.5f);

        UseSpecial(fighter, dummy);
        Run(0.9f);
        // These join while the hook's ability is in progress, and the pull drags away from the
        // fighter, so the forces compete.
        dummy.Impacts.TriggerImpact(Vec2.Up, 100, 200);
        dummy.Pulls.TriggerPull(
            dummy.Position + new Vec2(200, 0),
            1.5f,
            100,
            PullComponent.DefaultCollisionParams,
            PullComponent.PullRequest.PullType.ConstantSpeed
        );
        Server.SpawnCharacterSpell(
            fighter,
            SpellId,
            null,
            AimResult.Create(dummy.Position, Vec2.Up, CatchArea.None),
            [],
            Combat.PowerTags.None,
            fighter.LevelStruct,
            FollowType.None
        );
        Run(0.5f);
        // Without this the final check could pass although nothing had taken hold of the dummy.
        Assert.True(dummy.RemoteControl.IsRemoteControlled);
        Run(4);

        AssertSettled(fighter, dummy);
        Assert.All(Twins(dummy), twin => Assert.InRange(Vec2.Distance(ServerSidePosition(twin), dummy.Position), 0, 11));
    }

    [Fact]
    public void ASecondHookCannotTakeAReservedTarget()
    {
        Fighter.SpecialAbility = Hook();
        Begin();
        var first = Place(Fighter, Friends, -300, 0);
        var second = Place(Fighter, Friends, 300, 0);
        var dummy = Place(Dummy, Foes, 0, 0);
        Run(0.5f);

        // Both stand 300 away, so the order of the calls decides who gets the target.
        UseSpecial(first, dummy);
        UseSpecial(second, dummy);
        Run(4);

        // The loser deals no damage and keeps its full charge.
        Assert.Equal((HitDamage, 1), (Lost(dummy), second.ChargeNormalised));
        Assert.True(Vec2.Distance(dummy.Position, first.Position) < 150);
        AssertSettled(first, second, dummy);
    }
}
