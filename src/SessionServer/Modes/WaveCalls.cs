/*
 * Charges for a floor of waves at the start and pays for the cleared ones at the end. Start puts
 * the event context and the time into the cookie, and End finds the event area again from these
 * instead of asking the client. Each wave's prize depends on the record as it was before the
 * battle, so End raises the record and posts the score only after the prizes are granted.
 */
namespace Brightoak.Server;

/// <summary>A battle is one floor of waves. The record counts the waves cleared over all floors.</summary>
internal static class WaveCalls
{
    public static WaveChallengeModeStartResponse Start(PlayerRecord player, WaveChallengeModeStartRequest request)
    {
        var area = EventArea.Open(player, request.GameModeContext, GameModeType.WaveChallenge);
        var place = area.Context.SpecialEventParams;
        // A negative cost counts as zero, so a start can't add energy.
        player.SpendEnergy(Math.Max(0, player.Rules.GetWaveChallengeEnergyCost(place.EventId, (int)place.AreaId)));
        player.Note(PlayerInteraction.ActiveEventAnyModeStart);
        return new()
        {
            LevelId = area.Play.LevelId,
            Cookie = Plays.Open(
                player,
                new WaveChallengeModeCookie
                {
                    SignedData = new()
                    {
                        Timestamp = player.Now,
                        LevelRef = area.Play.LevelId,
                        GameModeContext = area.Context,
                        MatchId = Secrets.NewId(),
                    },
                    Signature = Secrets.NewSignature(),
                }
            ),
        };
    }

    public static WaveChallengeModeEndResponse End(PlayerRecord player, WaveChallengeModeEndRequest request) =>
        Plays.End(
            player,
            request.Cookie,
            () =>
            {
                // One cleared wave is enough to need the battle time, though the result counts as
                // won only when the whole floor is cleared.
                Plays.RequireTime(player, request.LastCleanedWave > 0, request.GameplayResult);
                var play = request.Cookie.SignedData;
                var area = EventArea.Resume(player, play.GameModeContext, play.Timestamp);
                var mode = area.Play.WaveChallengeMode;
                var record = area.Record.WaveChallenge;
                var cleared = Math.Clamp(request.LastCleanedWave, 0, mode.WavesPerFloor);
                // Rounds down to the start of the floor in progress. With 5 waves per floor and a
                // record of 7, the battle covers waves 5 to 9, counted from zero. Clearing 4 of
                // them pays 5 and 6 as replays, 7 and 8 as first plays, and lifts the record to 9.
                var firstWave = record.HighestReachedWave / mode.WavesPerFloor * mode.WavesPerFloor;

                var result = Plays.Result(player, GameModeType.WaveChallenge, play.MatchId, cleared == mode.WavesPerFloor, area.Context);
                result.WaveChallengeParams = new() { LastCleanedWave = cleared };
                result.Reward.WaveChallengeRewards = new();
                for (var wave = firstWave; wave < firstWave + cleared; wave++)
                {
                    var rewards = mode.Reward.OrLast(wave)!;
                    var prize = wave < record.HighestReachedWave ? rewards.ReplayWaveReward : rewards.FirstPlayWaveReward;
                    player.Grant(prize, ChestSource.WaveChallenge);
                    result.Reward.WaveChallengeRewards.PrizesWon.Add(prize);
                }
                // Falling early on a half-cleared floor leaves the record as it was.
                record.HighestReachedWave = Math.Max(record.HighestReachedWave, firstWave + cleared);
                area.PostScore(record.HighestReachedWave);
                player.CountBattle(QuestMode.WaveChallenge, result.DidWin, request.GameplayResult);
                return new WaveChallengeModeEndResponse
                {
                    GameResult = result,
                    WaveChallengeProgress = record,
                    SpecialEventProgress = area.EventRecord,
                };
            }
        );
}
