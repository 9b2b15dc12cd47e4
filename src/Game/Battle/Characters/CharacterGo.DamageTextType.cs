public abstract partial class CharacterGo
{
    /// <summary>What a number over a character tells.</summary>
    public enum DamageTextType
    {
        Damage = 0,
        Healing = 1,
        CritDamage = 2,
        CritHeal = 3,
        PassiveBonusHealing = 4,
    }
}
