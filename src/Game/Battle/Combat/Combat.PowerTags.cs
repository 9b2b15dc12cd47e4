public partial class Combat
{
    /// <summary>Where a power comes from. Whatever the power causes carries these on.</summary>
    [Flags]
    public enum PowerTags : uint
    {
        None = 0,
        Melee = 1,
        Projectile = 2,
        RegularAttack = 4,
        SpecialAbility = 8,
        StatBonus = 16,
        CriticalAttack = 32,
        Passive = 64,
        PlayerSpell = 128,
        CharacterSpell = 256,
        Reflected = 512,
        Harvested = 1024,
        ProjectileFlightPath = 2048,
        RandomPowerTrigger = 4096,
        CriticalHeal = 8192,
        CustomPowerTagA = 16384,
        CustomPowerTagB = 32768,
        CustomPowerTagC = 65536,
        CustomPowerTagD = 131072,

        /// <summary>The tags that follow a power into what it spawns.</summary>
        RecursivePowerTagMask = RegularAttack | SpecialAbility | StatBonus | CriticalAttack | Passive | CriticalHeal,
        CriticalHit = CriticalAttack | CriticalHeal,
    }
}
