/*
 * Values summoned characters by the damage they deal while they last and by the hit points they
 * can soak up. Two overloads translate a spell's or a side effect's summon into type, count, level
 * and drain for the third, which does the sum. The static helpers are shared with OldSpellPicker.
 */
using CharacterAssets;
using Proto;

namespace Bots;

public sealed partial class ActionScorer
{
    /// <summary>In seconds, for a summon that doesn't wear out. It would otherwise be worth infinitely much.</summary>
    private const float EndlessSummonLife = 30;

    public ActionScore CalculateSummonScore(SummonMagicDef summonMagic, int level) =>
        CalculateSummonScore(NewCharacterAssets.CharacterTypeIdConverter(summonMagic.CharacterId), summonMagic.CharacterCount, level, 1);

    /// <summary>
    /// A summon's own level, if at least 1, replaces the spell's. Only the first override is read,
    /// and a drain multiplier of 0 makes the summon endless.
    /// </summary>
    public ActionScore CalculateSummonScore(SummonDef summon, int level) =>
        CalculateSummonScore(
            summon.CharacterId,
            summon.Count,
            summon.LevelAdd + summon.LevelMultiply * (summon.Level >= 1 ? summon.Level : level),
            summon.Overrides is [{ HealthDrainMultiplier: >= 0 } first, ..] ? first.HealthDrainMultiplier : 1
        );

    public ActionScore CalculateSummonScore(CharacterTypeId summonChar, int count, int level, float hpDrainMultiplier)
    {
        if (FindSummonDef(summonChar) is not { } def)
            return ActionScore.Zero;
        // 120 damage every 1.5 seconds is 80 per second; 2 summons that last 20 seconds then score
        // 3200. Without a positive recovery time the damage counts as 0, which avoids dividing by
        // zero.
        var damagePerSecond = def.RegularAttack is { RecoveryTime: > 0 } attack ? AttackDamage(def, level) / attack.RecoveryTime : 0;
        var life = SummonLife(_calibration.SummonLifeMultiplier, def.HealthDrainPercent * hpDrainMultiplier);
        return new ActionScore
        {
            DamageScore = damagePerSecond * (life * count),
            HealingScore = count * CombatMaths.CalculateScaledHitpoints(def, level, null) * _calibration.SummonDamageSpongeMultiplier,
        };
    }

    internal static CharacterDef? FindSummonDef(CharacterTypeId type) =>
        type != 0 && NewCharacterAssets.Instance is { } assets && assets.GetCharacterAsset(type, logIfNotFound: false) is not null
            ? assets.GetCharacterDef(type, "")
            : null;

    internal static float AttackDamage(CharacterDef def, int level) =>
        def.RegularAttack?.GetPowerDef() is { } power ? CombatMaths.CalculateScaledDamage(power, level) : 0;

    internal static float SummonLife(float reserve, float drain) => drain > 0 ? reserve / drain : EndlessSummonLife;
}
