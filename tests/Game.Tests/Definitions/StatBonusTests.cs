/// <summary>
/// Checks the arithmetic on StatBonusDef: scaling by level, adding, removing, comparing and testing
/// for emptiness. Adding and removing change the sum in place, whereas levelling leaves its source
/// untouched. The same _spark instance goes into the sum and out again.
/// </summary>
public class StatBonusTests
{
    private readonly PowerDef _spark = new();

    [Fact]
    public void Levels_multiply_the_numbers_but_not_the_powers_of_critical_hits()
    {
        var ring = new StatBonusDef
        {
            DamageAbs = 5,
            HitpointsPercent = 0.5f,
            OnCriticalHitPower = [_spark],
            RandomPowerTriggers = [new RandomPowerTriggerDef()],
        };

        var leveled = StatBonusDef.GenerateLeveledUpBonusDef(ring, 3);

        Assert.Same(ring, StatBonusDef.GenerateLeveledUpBonusDef(ring, 1));
        // At level 3 the numbers triple, 5 to 15 and 0.5 to 1.5, and the one trigger appears three
        // times, but the critical hit power stays single.
        Assert.Equal(
            (15, 1.5f, 1, 3),
            (leveled.DamageAbs, leveled.HitpointsPercent, leveled.OnCriticalHitPower.Length, leveled.RandomPowerTriggers.Length)
        );
        Assert.Equal(5, ring.DamageAbs);
    }

    [Fact]
    public void What_was_added_can_be_taken_away()
    {
        var bonus = new StatBonusDef { DefenseAbs = 2, OnCriticalHitPower = [_spark] };
        var sum = new StatBonusDef();

        sum.AddBonuses(new Proto.StatBonusDef { DefenseAbs = 1, CriticalRateAbs = 0.5f });
        sum.AddBonuses(bonus);
        Assert.Equal((3, 0.5f), (sum.DefenseAbs, sum.CriticalRateAbs));
        // The numbers match here; a different PowerDef instance alone makes the two unequal.
        Assert.False(
            sum.IsEquivalent(
                new StatBonusDef
                {
                    DefenseAbs = 3,
                    CriticalRateAbs = 0.5f,
                    OnCriticalHitPower = [new PowerDef()],
                }
            )
        );

        sum.RemoveBonuses(bonus);
        sum.RemoveBonuses(new StatBonusDef { DefenseAbs = 1, CriticalRateAbs = 0.5f });
        Assert.True(sum.IsEmpty());
    }
}
