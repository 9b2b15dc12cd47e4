/*
 * Fires projectiles from one ranged character and follows them by ticket through flight,
 * cancellation and the loss of both ends. Shoot books the damage and spawns the projectile in one
 * call; a shot spawned as not ready is held back until ReadyProjectile. The constructor starts the
 * battle, and xUnit builds a new instance for each test case, so no shooter or booking carries
 * over.
 */
using CharacterAssets;
using State = Projectiles.ProjectileState;

public sealed class ProjectilesTests : SkirmishTest
{
    private static readonly PowerDef s_power = new() { DirectDamage = 10 };

    private readonly CharacterGo _shooter;

    public ProjectilesTests()
    {
        Start();
        _shooter = Foe(0, 0, TestCharacters.Ranged);
    }

    private Projectiles Projectiles => Battle.Level.Projectiles;

    [Fact]
    public void AShotHitsThoseOnItsWayOnceAndItsTargetAfterItsFlightTime()
    {
        // All three belong to the team the shot is meant for; the one 200 to the side is clear of
        // its path.
        var (onTheWay, aside, target) = (Foe(0, 250), Foe(200, 250), Foe(0, 500));
        var clients = new[] { Battle.AddClient(), Battle.AddClient(mirrored: true) };

        var ticket = Shoot(target, true);
        Battle.Step(21);
        // The hit has to fall exactly on step 22, so after 21 steps the shot is still under way.
        Assert.Equal((0, State.Active), (target.HealthMissing, Projectiles.GetProjectileState(ticket)));
        Battle.Step();

        // Those passed on the way take the power of 1. The target takes its 10 without that extra
        // 1.
        Assert.Equal((1, 0, 10), (onTheWay.HealthMissing, aside.HealthMissing, target.HealthMissing));
        Assert.Equal(0, Combat.GetTotalBookedDamage(target));
        Battle.Run(0.3f);
        Assert.All(clients, client => Assert.Equal(State.Complete, client.LevelGo!.Projectiles.GetProjectileState(ticket)));

        // So does the next shot, which reuses the projectile.
        Shoot(target, true);
        Battle.Run(1);
        Assert.Equal((2, 20), (onTheWay.HealthMissing, target.HealthMissing));
    }

    [Fact]
    public void ACancelledShotNeverFliesAndGivesUpItsBooking()
    {
        var target = Foe(0, 200);
        var ticket = Shoot(target, false);
        Battle.Run(0.5f);

        // The shot was still waiting to be made ready, and doing so after the cancel must have no
        // effect.
        Projectiles.CancelProjectile(ticket, true);
        Projectiles.ReadyProjectile(ticket);
        Battle.Run(0.5f);

        Assert.Equal((0, 0), (target.HealthMissing, Combat.GetTotalBookedDamage(target)));
    }

    [Fact]
    public void AShotOutlivesItsShooterAndItsTarget()
    {
        var target = Foe(0, 500);
        var ticket = Shoot(target, true);
        // The flight over 500 units takes 22 steps, so after five the shot is in mid-air.
        Battle.Step(5);

        Battle.Server.DestroyCharacter(_shooter);
        Battle.Server.DestroyCharacter(target);
        Battle.Run(1);

        Assert.Equal(State.Complete, Projectiles.GetProjectileState(ticket));
    }

    private uint Shoot(CharacterGo target, bool ready) =>
        Projectiles.Spawn(
            _shooter,
            Vec2.Zero,
            target,
            _shooter,
            NewCharacterAssets.GenerateProjectileId(_shooter.Def.CharTypeId, 0),
            s_power,
            null,
            new PowerDef { DirectDamage = 1 },
            40,
            Combat.BookDamage(_shooter, target, s_power, Combat.PowerTags.None),
            Combat.PowerTags.None,
            target.Team,
            0,
            ready
        );
}
