/*
 * Flips the sign of the positioning score when a blast spell is expected to hit an opposing hero
 * in a race, and leaves the other parts of the score alone.
 */
using Proto;
using static CombatMaths;

namespace Bots;

/// <summary>In a race, a blast pushes the opponent's heroes towards their goal.</summary>
public sealed class RaceModeBlastSpellScoring() : HardCodedCustomRuleBase("race_mode_blast_spell_scoring", minSkillLevel: 0.25f)
{
    public override void ModifyActionScoreForTarget(ActionSource source, PlayerGo player, CharacterGo target, ref ActionScore score)
    {
        // A PositioningScore of 30 becomes -30 and one of -30 becomes 30, while targets that are
        // not heroes keep theirs.
        if (
            IsRace(player)
            && source.Spell?.Def.Id is SpellTypeId.Blast or SpellTypeId.Iceblast or SpellTypeId.VampiricBlastSpell
            && IsTeamInMask(target.Team, TeamId.AllHeroes)
            && !IsTeamInMask(target.Team, ExpandToTrueTeam(player.Team))
        )
            score.PositioningScore = -score.PositioningScore;
    }
}
