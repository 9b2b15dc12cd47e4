/// <summary>What gear, passives and rules add to a character's values. Percentages are fractions: 0.1 adds a tenth.</summary>
public sealed class StatBonusDef
{
    /// <summary>
    /// A new number has to be added in three more places: the constructor from Proto, IsEquivalent
    /// and AddNumbers. Copying, levelling, adding and removing all go through AddNumbers, so a
    /// number absent there would be lost in each of them.
    /// </summary>
    public float DamagePercent;
    public float HealingPercent;
    public float DefensePercent;
    public float MagicalResistancePercent;
    public float HitpointsPercent;
    public float ChargeRatePercent;
    public float AbilityAreaSizePercent;
    public float CriticalDamagePercent;
    public float CriticalHealingPercent;
    public float CriticalRateAbs;
    public float CriticalResistancePercent;
    public int DamageAbs;
    public int HealingAbs;
    public int DefenseAbs;
    public int MagicalResistanceAbs;
    public int HitpointsAbs;
    public float CriticalDamageAbs;
    public float CriticalHealingAbs;

    /// <summary>Levels for whomever the character summons.</summary>
    public int SummonLevelAddAbs;

    public float CriticalRatePercent;

    /// <summary>Resolve when the character lands a critical hit.</summary>
    public PowerDef[] OnCriticalHitPower = [];

    /// <summary>
    /// The same trigger object may appear several times, since merging joins lists without looking
    /// for duplicates.
    /// </summary>
    public RandomPowerTriggerDef[] RandomPowerTriggers = [];

    public StatBonusDef() { }

    /// <summary>
    /// Copies by adding to a fresh object whose numbers are all 0. The lists become arrays of its
    /// own, but the powers and triggers in them are shared with the source.
    /// </summary>
    public StatBonusDef(StatBonusDef toCopy) => AddBonuses(toCopy);

    /// <summary>
    /// Takes over numbers only; the powers of critical hits and the random triggers stay empty.
    /// </summary>
    public StatBonusDef(Proto.StatBonusDef def)
    {
        DamagePercent = def.DamagePercent;
        HealingPercent = def.HealingPercent;
        DefensePercent = def.DefensePercent;
        MagicalResistancePercent = def.MagicalResistancePercent;
        HitpointsPercent = def.HitpointsPercent;
        ChargeRatePercent = def.ChargeRatePercent;
        AbilityAreaSizePercent = def.AbilityAreaSizePercent;
        CriticalDamagePercent = def.CriticalDamagePercent;
        CriticalHealingPercent = def.CriticalHealingPercent;
        CriticalRateAbs = def.CriticalRateAbs;
        CriticalResistancePercent = def.CriticalResistancePercent;
        DamageAbs = def.DamageAbs;
        HealingAbs = def.HealingAbs;
        DefenseAbs = def.DefenseAbs;
        MagicalResistanceAbs = def.MagicalResistanceAbs;
        HitpointsAbs = def.HitpointsAbs;
        CriticalDamageAbs = def.CriticalDamageAbs;
        CriticalHealingAbs = def.CriticalHealingAbs;
        SummonLevelAddAbs = def.SummonLevelAddAbs;
        CriticalRatePercent = def.CriticalRatePercent;
    }

    /// <summary>
    /// Makes a new object at each access, so a caller can add to it without changing what others
    /// get.
    /// </summary>
    public static StatBonusDef Empty => new();

    /// <summary>The numbers count once for each level, the powers of critical hits only once in all.</summary>
    public static StatBonusDef GenerateLeveledUpBonusDef(StatBonusDef toLevelUp, int level)
    {
        // Level 1, and also 0 or below, returns the very object passed in and not a copy. Adding
        // to the result would then change the source.
        if (level <= 1)
            return toLevelUp;
        // The powers are taken out of the copy so that the loop does not repeat them. The random
        // triggers stay in it and are joined once for each level.
        var single = new StatBonusDef(toLevelUp) { OnCriticalHitPower = [] };
        var result = new StatBonusDef();
        // Levels add up and do not compound: a DamagePercent of 0.1 at level 3 becomes about 0.3,
        // and a DamageAbs of 5 becomes 15.
        for (var i = 0; i < level; i++)
            result.AddBonuses(single);
        // Shares the array with the source. AddBonuses and RemoveBonuses keep to this by assigning
        // new arrays instead of writing into the old one.
        result.OnCriticalHitPower = toLevelUp.OnCriticalHitPower;
        return result;
    }

    /// <summary>
    /// Changes this object and leaves the other as it was. The other's lists go in front of the own
    /// ones, so the newest entries come first; RemoveBonuses counts on that order.
    /// </summary>
    public void AddBonuses(StatBonusDef otherDef)
    {
        AddNumbers(otherDef, 1);
        // The pattern fails for null as well as for an empty list, and then the own list stays the
        // same array.
        if (otherDef.OnCriticalHitPower is { Length: > 0 } powers)
            OnCriticalHitPower = [.. powers, .. OnCriticalHitPower ?? []];
        if (otherDef.RandomPowerTriggers is { Length: > 0 } triggers)
            RandomPowerTriggers = [.. triggers, .. RandomPowerTriggers ?? []];
    }

    /// <summary>
    /// The converted bonus has empty lists, so only the numbers change.
    /// </summary>
    public void AddBonuses(Proto.StatBonusDef otherDef) => AddBonuses(new StatBonusDef(otherDef));

    /// <summary>Takes away as many powers of critical hits as the other has, the oldest ones. The random triggers stay.</summary>
    public void RemoveBonuses(StatBonusDef otherDef)
    {
        // Nothing stops at 0: taking away more than was added leaves negative values.
        AddNumbers(otherDef, -1);
        // Goes by count and not by identity, and cuts from the end, where the oldest stand. With
        // own powers [B, C, A], removing a bonus with two powers leaves [B]. If the other has more
        // than are left, Math.Max makes the result empty instead of letting the range fail.
        if (otherDef.OnCriticalHitPower is { Length: > 0 } powers && OnCriticalHitPower is { } own)
            OnCriticalHitPower = own[..Math.Max(0, own.Length - powers.Length)];
    }

    /// <summary>Equal numbers and the very same powers and triggers.</summary>
    public bool IsEquivalent(StatBonusDef other) =>
        DamagePercent == other.DamagePercent
        && HealingPercent == other.HealingPercent
        && DefensePercent == other.DefensePercent
        && MagicalResistancePercent == other.MagicalResistancePercent
        && HitpointsPercent == other.HitpointsPercent
        && ChargeRatePercent == other.ChargeRatePercent
        && AbilityAreaSizePercent == other.AbilityAreaSizePercent
        && CriticalDamagePercent == other.CriticalDamagePercent
        && CriticalHealingPercent == other.CriticalHealingPercent
        && CriticalRateAbs == other.CriticalRateAbs
        && CriticalResistancePercent == other.CriticalResistancePercent
        && DamageAbs == other.DamageAbs
        && HealingAbs == other.HealingAbs
        && DefenseAbs == other.DefenseAbs
        && MagicalResistanceAbs == other.MagicalResistanceAbs
        && HitpointsAbs == other.HitpointsAbs
        && CriticalDamageAbs == other.CriticalDamageAbs
        && CriticalHealingAbs == other.CriticalHealingAbs
        && SummonLevelAddAbs == other.SummonLevelAddAbs
        && CriticalRatePercent == other.CriticalRatePercent
        && AreSame(OnCriticalHitPower, other.OnCriticalHitPower)
        && AreSame(RandomPowerTriggers, other.RandomPowerTriggers);

    /// <summary>
    /// Numbers are compared exactly, so even a tiny rounding remainder from adding and removing
    /// fractions counts as not empty. Lists must be empty or null.
    /// </summary>
    public bool IsEmpty() => IsEquivalent(Empty);

    /// <summary>
    /// The sign is 1 to add and -1 to take away, so both directions cover the same fields. The
    /// lists are left to the callers.
    /// </summary>
    private void AddNumbers(StatBonusDef other, int sign)
    {
        DamagePercent += sign * other.DamagePercent;
        HealingPercent += sign * other.HealingPercent;
        DefensePercent += sign * other.DefensePercent;
        MagicalResistancePercent += sign * other.MagicalResistancePercent;
        HitpointsPercent += sign * other.HitpointsPercent;
        ChargeRatePercent += sign * other.ChargeRatePercent;
        AbilityAreaSizePercent += sign * other.AbilityAreaSizePercent;
        CriticalDamagePercent += sign * other.CriticalDamagePercent;
        CriticalHealingPercent += sign * other.CriticalHealingPercent;
        CriticalRateAbs += sign * other.CriticalRateAbs;
        CriticalResistancePercent += sign * other.CriticalResistancePercent;
        DamageAbs += sign * other.DamageAbs;
        HealingAbs += sign * other.HealingAbs;
        DefenseAbs += sign * other.DefenseAbs;
        MagicalResistanceAbs += sign * other.MagicalResistanceAbs;
        HitpointsAbs += sign * other.HitpointsAbs;
        CriticalDamageAbs += sign * other.CriticalDamageAbs;
        CriticalHealingAbs += sign * other.CriticalHealingAbs;
        SummonLevelAddAbs += sign * other.SummonLevelAddAbs;
        CriticalRatePercent += sign * other.CriticalRatePercent;
    }

    // A missing list is like any other.
    private static bool AreSame<T>(T[]? a, T[]? b)
        where T : class =>
        a is null || b is null || a.AsSpan().SequenceEqual(b, ReferenceEqualityComparer.Instance as IEqualityComparer<T>);
}
