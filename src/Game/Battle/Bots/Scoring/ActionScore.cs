/*
 * Holds the expected worth of an action in five separate parts, whose plain sum is the value for
 * comparison. Combine and Multiply change the struct in place, so call them on a local variable;
 * on the read-only Zero they would only change a temporary copy.
 */
namespace Bots;

/// <summary>What a bot expects of an action, in hit points or their equivalent. Scores are compared by their totals.</summary>
public struct ActionScore
{
    public static readonly ActionScore Zero = default;

    public float DamageScore;
    public float HealingScore;
    public float OffensiveSideEffectScore;
    public float DefensiveSideEffectScore;
    public float PositioningScore;

    public readonly float TotalScore => DamageScore + HealingScore + OffensiveSideEffectScore + DefensiveSideEffectScore + PositioningScore;

    public void Combine(ActionScore other)
    {
        DamageScore += other.DamageScore;
        HealingScore += other.HealingScore;
        OffensiveSideEffectScore += other.OffensiveSideEffectScore;
        DefensiveSideEffectScore += other.DefensiveSideEffectScore;
        PositioningScore += other.PositioningScore;
    }

    /// <summary>
    /// Scales each part alike, so the total scales too: 100 damage and 20 positioning times 0.5
    /// give a total of 60.
    /// </summary>
    public void Multiply(float m)
    {
        DamageScore *= m;
        HealingScore *= m;
        OffensiveSideEffectScore *= m;
        DefensiveSideEffectScore *= m;
        PositioningScore *= m;
    }

    public override readonly string ToString() =>
        $"{TotalScore} (Dmg:{DamageScore}, Heal:{HealingScore}, OSE:{OffensiveSideEffectScore}, DSE:{DefensiveSideEffectScore}, Pos:{PositioningScore})";
}
