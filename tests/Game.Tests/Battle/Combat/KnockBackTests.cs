/*
 * Resolves one knock-back power on a victim beside the line of the blow, and checks that it ends
 * up about 100 units away in the expected direction.
 */
using static CombatMaths;

public sealed class KnockBackTests : DuelTest
{
    // The blow goes straight up past the victim, from an attacker on the left.
    [Theory]
    [InlineData(DirectionType.Same, 50, 0, 1)]
    [InlineData(DirectionType.ClosestSide, 50, 1, 0)]
    [InlineData(DirectionType.ClosestSide, -50, -1, 0)]
    [InlineData(DirectionType.Angle, -50, -1, 0)]
    [InlineData(DirectionType.SourceCharacterAngle, -50, 1, 0)]
    public void ABlowThrowsItsVictimInThePowersDirection(DirectionType type, float offset, float x, float y)
    {
        Begin();
        var attacker = Place(Fighter, Friends, -300, 0);
        var victim = Place(Dummy, Foes, offset, 0);
        Run(0.3f);
        var start = victim.Position;
        var power = new PowerDef
        {
            KnockBackDistance = 100,
            KnockBackSpeed = 500,
            KnockBackDirection = type,
        };

        // The aim point lies on the line, level with the victim. At an offset of -50, Angle pushes
        // away from that point, to the left, while SourceCharacterAngle pushes away from the
        // attacker at -300, to the right.
        var aim = AimResult.Create(start - Vec2.Right * offset, Vec2.Up, CatchArea.None);
        Server.Combat.ResolvePower(attacker, 1, victim, aim, power, 0, Combat.PowerTags.None);
        Run(1);

        Assert.InRange(Vec2.Distance(victim.Position, start + new Vec2(x, y) * 100), 0, 15);
    }
}
