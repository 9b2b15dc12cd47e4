/// <summary>Changes the battle once, after it has run for a while.</summary>
public sealed class TimedEscalationSetupDef
{
    public enum Type
    {
        GlobalAttackModifier = 0,
        GlobalAttackModifierAdd = 1,
        ManaChargeModifier = 2,
        ManaChargeModifierAdd = 3,
        GiveMana = 4,
        HeroChargeTimed = 5,
        GiveHeroCharge = 6,
    }

    public int Seconds;
    public Type EffectType;
    public float Value;
}
