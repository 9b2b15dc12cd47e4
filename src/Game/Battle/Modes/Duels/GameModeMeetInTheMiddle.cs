/*
 * Pits two players' squads against each other, using the standard two-player affiliations set up
 * in the constructor. Update keeps the local player's caption current with the time, the deaths on
 * both sides and the resurrections left. CheckGameOver ends the battle as soon as one squad is
 * dead.
 */
using Proto;
using static CombatMaths;

/// <summary>Two squads march at each other; the one that is wiped out loses.</summary>
public sealed class GameModeMeetInTheMiddle : Brightoak.TwoSidedGameMode
{
    /// <summary>
    /// The values behind the current caption. Null never equals a score, so the first pass always
    /// writes one.
    /// </summary>
    private (int Seconds, int OpponentDeaths, int OwnDeaths)? _shown;

    public GameModeMeetInTheMiddle(
        LevelGo levelGo,
        GameplayConfig gameplayConfig,
        MeetInTheMiddleModeDescriptor descriptor,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, flow)
    {
        EnableColoringOpponentCharacters = true;
        LevelPhase.SetPreparePhaseTime(3);
        CreateTwoPlayerTeamAffiliations();
    }

    public override void Update(LevelGo.PauseMode pauseMode)
    {
        base.Update(pauseMode);
        // The score is told from the local player's view, so nothing can be shown until that
        // player exists.
        if (_levelGo.LevelScene is not ClientLevelScene { LocalPlayer: { } player } scene)
            return;
        ShowOutcome();
        if (Timers.ClientGameModeTimer is not { } timer)
            return;
        var score = (
            Seconds: (int)timer.Value,
            OpponentDeaths: KillCounter.GetDeathCount(GetOtherSide(player.Team)),
            OwnDeaths: KillCounter.GetDeathCount(player.Team)
        );
        // A death refreshes the caption at once, even within the same second. With three opposing
        // deaths and one of the player's own it reads 3-1, the own number in yellow.
        if (score == _shown)
            return;
        _shown = score;
        scene.SetLevelCaption(
            $"{MathTools.TimeSpanToString(timer.Value)}\n{score.OpponentDeaths}-<color=yellow>{score.OwnDeaths}</color>{DescribeResurrectionsLeft()}"
        );
    }

    /// <summary>A tie goes to player B.</summary>
    public override void CheckGameOver()
    {
        base.CheckGameOver();
        // HeroesB is only a candidate here: if neither squad is dead, the test below fails and the
        // battle goes on. If both are dead, HeroesA is picked as loser.
        var loser = IsTeamDead(TeamId.HeroesA) ? TeamId.HeroesA : TeamId.HeroesB;
        if (IsTeamDead(loser))
            EndGame(GetOtherSide(loser), "Hero squad died", false, GameOverProperties.ReasonType.Completed);
    }

    /// <summary>The result only says who won.</summary>
    public override void AddModeSpecifics(ref GameResult result, TeamId team) { }
}
