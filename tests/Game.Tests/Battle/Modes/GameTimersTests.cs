/*
 * Checks the clock of a game mode: when it ends the game, when a defeat comes too late to be
 * continued, and when the client shows it. StartWith splices a test's timer settings into a level
 * config and starts the battle. The tests then compare the server's timers with the client's
 * replica or with the phase reached.
 */
using static LevelPhase.Phase;

public sealed class GameTimersTests : BattleTest
{
    [Fact]
    public void ACountdownEndsTheGameAfterItsBonusAndItsPause()
    {
        StartWith(""" "StartTime": 4, "TargetTime": 0, "EnableTimesUp": true """);
        var timers = Battle.Mode.Timers;
        var client = Battle.AddClient();
        Battle.Run(1);
        // The countdown of 4 grows by 3 on each pass, to 7 and then 10. The short run lets the
        // bonus reach the client, whose value is then compared at every step for about a second.
        foreach (var length in (float[])[7, 10])
        {
            timers.ApplyBonusTime(3);
            Battle.Run(0.3f);
            for (var step = 0; step < 35; step++, Battle.Step())
                Assert.Equal(length - timers.GameModeRunningTime, client.GameMode.Timers.ClientGameModeTimer!.Value, 0.5f);
        }
        timers.PauseServerTimer("test");
        Battle.Run(2);
        timers.ResumeServerTimer("test");
        Until(() => Battle.Phase != Running);

        Assert.Equal(Completed, Battle.Phase);
        // The running time goes on during the pause, so the end comes at 4 + 3 + 3 + 2 = 12.
        Assert.Equal(12, timers.GameModeRunningTime, 0.1f);
    }

    [Theory]
    [InlineData(0, GameOver)]
    [InlineData(3, Completed)]
    public void ALateDefeatCannotBeContinued(float seconds, LevelPhase.Phase expected)
    {
        StartWith(""" "DisableGameoverContinueTime": 2 """);
        Battle.Run(seconds);
        Battle.Player.Squad.KillSquad("test");
        Battle.Step();
        Assert.Equal(expected, Battle.Phase);
    }

    /// <summary>
    /// A letter stands for the clock at 0, 30, 60 and 90. A time counts from the moment it is
    /// reached, so appearing at 30 and disappearing at 60 gives "-x--". With both at 30 the clock
    /// appears and stays. The last row counts down, so its values run backwards: 90 is still before
    /// the appearance at 60, and 0 is past the disappearance at 10.
    /// </summary>
    [Theory]
    [InlineData(""" "ShowTimer": false """, "----")]
    [InlineData(""" "ShowTimer": true """, "xxxx")]
    [InlineData(""" "AppearTimes": [30], "DisappearTimes": [60] """, "-x--")]
    [InlineData(""" "DisappearTimes": [30] """, "x---")]
    [InlineData(""" "AppearTimes": [30], "DisappearTimes": [30] """, "-xxx")]
    [InlineData(""" "StartTime": 100, "TargetTime": 0, "AppearTimes": [60], "DisappearTimes": [10] """, "-xx-")]
    public void TheClockShowsBetweenItsAppearAndDisappearTimes(string rules, string shownAt0To90)
    {
        StartWith(rules);
        var timers = Battle.AddClient().GameMode.Timers;
        Assert.Equal(
            shownAt0To90,
            string.Concat(
                ((int[])[0, 30, 60, 90]).Select(time =>
                {
                    timers.ClientGameModeTimer!.SkipTo(time);
                    return timers.CalculateShouldShowTimer() ? 'x' : '-';
                })
            )
        );
    }

    /// <summary>
    /// The rule marked for a local server has to be the one chosen, as the cloud rule lacks the
    /// test's settings. The fragment follows a comma, so it must hold at least one JSON member.
    /// </summary>
    private void StartWith(string rules) =>
        Start(
            new BattleSetup
            {
                LevelConfig =
                    $$"""{ "GameModeMods": { "TimerRules": [{ "AppliesForServerInCloud": true, "EnableTimesUp": true, "StartTime": 0, "TargetTime": 0 }, { "AppliesForLocalServer": true, {{rules}} }] } }""",
            }
        );
}
