/// <summary>Battle-wide multipliers for the enemies' damage, defence and healing.</summary>
public sealed class EnemyStatsModifier
{
    public float DamageMultiplier = 1;
    public float DefenseMultiplier = 1;
    public TimersComponent.TimerType HealingTimerType;
    public float[]? HealingTimeStamps;
    public float[]? HealingMultipliers;

    public EnemyStatsModifier Clone() => (EnemyStatsModifier)MemberwiseClone();
}
