/*
 * Multiplies the whole score of a sprint by 0 outside the race modes, for each target it is
 * expected to hit, and changes nothing in a race.
 */
namespace Bots;

/// <summary>A sprint is only of use in a race.</summary>
public sealed class RaceModeSpeedScoring() : HardCodedCustomRuleBase("race_mode_speed_scoring", minSkillLevel: 0)
{
    private const float NonRaceModeScoreMultiplier = 0;

    public override void ModifyActionScoreForTarget(ActionSource source, PlayerGo player, CharacterGo target, ref ActionScore score)
    {
        if (source.Spell?.Def.Id == Proto.SpellTypeId.SprintSpell && !IsRace(player))
            score.Multiply(NonRaceModeScoreMultiplier);
    }
}
