/*
 * Moves the aim of three summon spells after they have been aimed and scored. The height comes
 * from the rear of the opposing squad plus a random offset, the lane from the player's side, and
 * the new point is used only if its path finder cell is valid and free. Whenever a step fails, the
 * method returns before it writes to action or score, so the earlier aim stands.
 */
using Proto;
using static CombatMaths;

namespace Bots;

/// <summary>In a race, summons do most harm in the opponent's lane, at the back of the squad.</summary>
public sealed class RaceModeSummonSpellAiming() : HardCodedCustomRuleBase("race_mode_summon_spell_aiming", minSkillLevel: 0.5f)
{
    // Fractions of the visible rectangle.
    private const float LeftLaneMinRectX = 0.2f;
    private const float LeftLaneMaxRectX = 0.3f;
    private const float RightLaneMinRectX = 0.7f;
    private const float RightLaneMaxRectX = 0.8f;
    private const float MinRectY = 0.2f;
    private const float MaxRectY = 1;

    private const float MinYPosRelativeToBackOfSquad = -100;
    private const float MaxYPosRelativeToBackOfSquad = 50;
    private const float TotalScorePositionScoreMultiplier = 2;

    protected override float HardCodedUseProbability => 0.8f;

    /// <summary>
    /// Finds a squad only on the server, through the first living opposing hero that has a
    /// HeroSquad. On false, pos is Vec2.Zero and must not be used as a position.
    /// </summary>
    public static bool TryGetBackOfEnemySquad(PlayerGo player, out Vec2 pos)
    {
        var scene = player.LevelScene;
        var squad = player.IsServer
            ? scene
                .Registry.QueryAllCharacters()
                .Living()
                .OnTeam(scene.GameMode.GetOpponentTeamMask(player.Team) & TeamId.AllHeroes)
                .Iterate()
                .Select(static hero => hero.GetSquad())
                .OfType<HeroSquad>()
                .FirstOrDefault()
            : null;
        pos = squad?.SquadRearPosition ?? Vec2.Zero;
        return squad is not null;
    }

    public override void ModifyActionResolution(
        ActionSource source,
        PlayerGo player,
        Rect visibleRect,
        ref BotAction action,
        ref ActionScore score
    )
    {
        if (
            !IsRace(player)
            || source.Spell?.Def.Id is not (SpellTypeId.Golems or SpellTypeId.Wargolem or SpellTypeId.SummonMyconidSpell)
            || !TryGetBackOfEnemySquad(player, out var back)
        )
            return;
        // The offset can reach past the visible rectangle, so the result is clamped: with yMin 0
        // and a height of 1000, y stays between 200 and 1000.
        var y = Math.Clamp(
            back.y + Rng.Range(MinYPosRelativeToBackOfSquad, MaxYPosRelativeToBackOfSquad),
            visibleRect.yMin + MinRectY * visibleRect.height,
            visibleRect.yMin + MaxRectY * visibleRect.height
        );
        float lane;
        if (IsTeamInMask(player.Team, TeamId.AllPlayerA))
            lane = Rng.Range(RightLaneMinRectX, RightLaneMaxRectX);
        else if (IsTeamInMask(player.Team, TeamId.AllPlayerB))
            lane = Rng.Range(LeftLaneMinRectX, LeftLaneMaxRectX);
        else
            return;
        var aim = new Vec2(visibleRect.xMin + lane * visibleRect.width, y);
        var cell = LevelGo.ToPathFinderTile(aim);
        var grid = player.LevelScene.Pathfinder;
        if (!grid.IsValidCoordinate(cell) || grid.IsCellStamped(cell) || grid.IsBlocked(cell))
            return;
        action = BotAction.Spell(action.SpellIndex, aim, action.TargetCharacter);
        // A TotalScore of 50 adds 100 here, which favours the moved summon over actions that
        // scored alike.
        score.PositioningScore += TotalScorePositionScoreMultiplier * score.TotalScore;
    }
}
