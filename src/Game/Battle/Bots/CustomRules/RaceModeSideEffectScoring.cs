using static CombatMaths;

namespace Bots;

/// <summary>In a race, side effects alone are wasted on lane guards that are not fighting yet.</summary>
public sealed class RaceModeSideEffectScoring() : HardCodedCustomRuleBase("race_mode_side_effect_scoring", minSkillLevel: 0)
{
    private const float ScoreMultiplier = 0;

    public override void ModifyActionScoreForTarget(ActionSource source, PlayerGo player, CharacterGo target, ref ActionScore score)
    {
        if (!IsRace(player) || target.HasTarget || target.Team is not (TeamId.EnemiesC or TeamId.EnemiesD) || score.DamageScore > 0)
            return;
        score.OffensiveSideEffectScore *= ScoreMultiplier;
        score.DefensiveSideEffectScore *= ScoreMultiplier;
        score.PositioningScore *= ScoreMultiplier;
    }
}
