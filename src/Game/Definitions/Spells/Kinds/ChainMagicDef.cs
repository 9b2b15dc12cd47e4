/// <summary>Leaps from one character to the next.</summary>
public sealed class ChainMagicDef : ISpellDefSpecialisation
{
    public enum JumpingType
    {
        Instant = 0,
        Projectile = 1,
    }

    public enum ChainEffectType
    {
        None = 0,
        FirstTargetOnly = 1,
        JumpsOnly = 2,
        FirstTargetAndJumps = 3,
    }

    public PowerDef? Power;

    /// <summary>For every target after the first; without it the first power, changed by the factor below.</summary>
    public PowerDef? JumpPower;

    public CombatMaths.RangeCategory JumpRange = CombatMaths.RangeCategory.Medium;

    /// <summary>World units; replaces the category when above 0.</summary>
    public float JumpRangePrecise = -1;

    public CombatMaths.RangeCategory JumpRangeFromStart;
    public CombatMaths.TargetFilter JumpTargetSelection = CombatMaths.TargetFilter.Random;

    /// <summary>Seconds.</summary>
    public float JumpDelay;

    public int MinJumps = 3;

    /// <summary>There is always one jump less than this.</summary>
    public int MaxJumps = 5;

    public JumpingType JumpType;
    public float DamageModification = 1;
    public VfxRefDef ChainEffectName;
    public ChainEffectType ShowChainEffectOn = ChainEffectType.FirstTargetAndJumps;
    public int CharacterProjectileIndex = -1;
    public int SpellProjectileIndex = -1;

    public PowerDef? GetPowerDef() => Power;

    public IEnumerable<PowerDef?> GetAllPowerDefs() => [Power];

    public CatchArea GetCatchArea() => CatchArea.None;
}
