/*
 * Chooses one spell for a bot to cast by scoring each affordable spell in the player's hand. Pick
 * works out a spell's worth once, keeps it in the bot's data, and sends the spell to attack or
 * support scoring by the team it targets. Candidates go through Offer, which keeps the best one in
 * the three fields that Pick reads at the end. Pick doesn't clear those fields, so a second call
 * on the same instance would have to beat the first call's score.
 */
using CharacterAssets;
using GameplayQuery;
using static CombatMaths;

namespace Bots;

/// <summary>One comparison of the spells in the hand by the old algorithm. The caster is any living hero and only gives the geometry.</summary>
internal sealed partial class OldSpellPicker(PlayerGo player, CharacterGo caster, Query validTargets)
{
    private const float Everywhere = 99999;
    private const float LookAheadTime = 1.5f;
    private const float AnySpellCooldown = 2;
    private const float SameSpellCooldown = 5;

    private readonly record struct Card(int Slot, SpellDef Def, BotData.SpellInfo Info)
    {
        /// <summary>
        /// A target cap of 1 makes a spell single-target even when its range filter names an area.
        /// </summary>
        public bool IsSingleTarget => Def.RangeFilter == AreaCategory.SingleTarget || Def.TargetCap == 1;
        public CatchArea Area => Targeting.GetCatchAreaForSpell(Def, null);
        public SideEffectId SideEffect => Def.GetPowerDef()?.SideEffectId ?? SideEffectId.None;
        public float SideEffectTime => Def.GetPowerDef()?.SideEffectTimer ?? 0;
    }

    private float _bestScore;
    private BotAction _bestAction;
    private BotData.SpellInfo? _bestInfo;

    public BotAction Pick(BotData data)
    {
        for (var slot = 0; slot < player.GetAssignedSpellsCount(); slot++)
        {
            if (player.GetAssignedSpell(slot) is not { } spell)
                continue;
            // Described once and then reused, so the level read from the inventory at that moment
            // stays with the entry.
            if (!data.SpellInfos.TryGetValue(spell, out var info))
                data.SpellInfos[spell] = info = Describe(spell.Def);
            // Mana must exceed the cost, not just equal it. FullyChargedAt holds the time when
            // that began, and 0 means that it isn't so now.
            var isCovered = player.ManaCharge > spell.Def.ManaCost;
            if (!isCovered)
                info.FullyChargedAt = 0;
            else if (info.FullyChargedAt == 0)
                info.FullyChargedAt = Clock.Time;
            if (!isCovered || Clock.Time < info.CoolDownTo)
                continue;
            if (spell.Def.TeamFilter == TargetTeam.OpponentTeam)
                ScoreAttack(new Card(slot, spell.Def, info));
            else if (spell.Def.TeamFilter == TargetTeam.SameTeam)
                ScoreSupport(new Card(slot, spell.Def, info));
        }
        if (_bestInfo is null)
            return BotAction.None;
        // Pick only writes this pause for all spells; the spell's own longer one is what the loop
        // above tests.
        data.SpellCoolDownTo = Clock.Time + AnySpellCooldown;
        _bestInfo.CoolDownTo = Clock.Time + SameSpellCooldown;
        return _bestAction;
    }

    private BotData.SpellInfo Describe(SpellDef spell)
    {
        var level = player.GetSpellLevelFromInventory(spell.Id);
        var info = new BotData.SpellInfo { Level = level };
        if (spell.GetPowerDef() is { } power)
        {
            info.DamagePerTarget = CalculateScaledDamage(power, level);
            info.HealPerTarget = CalculateScaledHealing(power, level);
            info.ChargeGainPerTarget = CalculateScaledChargeGain(power, level);
            info.ArmorPerTarget = CalculateScaledArmor(power, level);
        }
        // A summon's attack damage replaces whatever damage the power gave.
        if (
            spell.Summon is { } summon
            && ActionScorer.FindSummonDef(NewCharacterAssets.CharacterTypeIdConverter(summon.CharacterId)) is { } def
        )
        {
            var drain = CalculateScaledHitpointDrainPercent(def, level);
            info.DamagePerTarget = ActionScorer.AttackDamage(def, level) * summon.CharacterCount;
            info.TimeSummoned = ActionScorer.SummonLife(CalculateScaledHitpoints(def, level, null) / 100f, drain);
        }
        // For example, 100 damage with 6 triggers and a phase of 0.5 becomes 100 * 6 * 0.5 * 0.33
        // = 99. Healing, charge and armor are left as they are.
        if (spell.Periodic is { } periodic && info.DamagePerTarget > 0)
            info.DamagePerTarget *= periodic.GetTriggerCount(level) * periodic.Phase * 0.33f;
        return info;
    }

    /// <summary>Spells that only leave a side effect are for when there is mana to spare.</summary>
    private float ManaTerm(Card card) => player.ManaCharge >= card.Def.ManaCost + 2 || player.ManaCharge >= 8 ? 50 : -100;

    /// <summary>
    /// The score is value per mana: 300 at a cost of 3 gives 100, and a cost of 0 divides by 1. It
    /// must be above both the minimum and the best so far, so a tie keeps the earlier offer and a
    /// score of 0 is refused.
    /// </summary>
    private void Offer(Card card, float value, float minScore, Vec2 position, CharacterGo? target)
    {
        var score = value / Math.Max(card.Def.ManaCost, 1);
        if (score <= minScore || score <= _bestScore || !Targeting.DoesPositionFulfilSpellBinaryAimFilter(position, card.Def, player))
            return;
        _bestScore = score;
        _bestAction = BotAction.Spell(card.Slot, position, target);
        _bestInfo = card.Info;
    }

    private List<CharacterGo> CharactersAround(Vec2 center, float radius, TeamId teams) =>
        BotActionPicker.GetAllCharactersInArea(validTargets, center, radius, teams).Resolve();

    /// <summary>
    /// Needs at least one target, since the sum is divided by their count.
    /// </summary>
    private static Vec2 MeanFuturePosition(List<CharacterGo> targets) =>
        targets.Aggregate(Vec2.Zero, static (sum, target) => sum + target.GetEstimatedFuturePosition(LookAheadTime)) / targets.Count;
}
