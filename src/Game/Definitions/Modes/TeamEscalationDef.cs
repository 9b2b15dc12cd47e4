/// <summary>Rewards a team for every <see cref="TargetCount"/> deaths among the opposing heroes.</summary>
public sealed class TeamEscalationDef
{
    public enum Type
    {
        ManaChargeModifier = 0,
        ManaChargeModifierAdd = 1,
        GiveMana = 2,
        SpawnCharacter = 3,
        HeroChargeTimed = 4,
        GiveHeroCharge = 5,
    }

    public CombatMaths.TeamId TeamMask = CombatMaths.TeamId.Everyone;
    public Type EffectType;
    public float Value;
    public string SpawnedCharacter = "Sceletor";
    public int SpawnedLevel = 1;
    public int SpawnedCount = 1;
    public int TargetCount = 5;
}
