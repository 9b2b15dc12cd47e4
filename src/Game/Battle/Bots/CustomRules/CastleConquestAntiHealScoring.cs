using static CombatMaths;

namespace Bots;

/// <summary>Towers and minions are never healed, so cursing them is a waste.</summary>
public sealed class CastleConquestAntiHealScoring() : HardCodedCustomRuleBase("castle_conquest_anti_heal_scoring", minSkillLevel: 0.25f)
{
    public override void ModifyActionScoreForTarget(ActionSource source, PlayerGo player, CharacterGo target, ref ActionScore score)
    {
        if (
            IsCastleConquest(player)
            && source.Spell?.Def.Id == Proto.SpellTypeId.HealingCurseSpell
            && !IsTeamInMask(target.Team, TeamId.AllHeroes)
        )
            score = ActionScore.Zero;
    }
}
