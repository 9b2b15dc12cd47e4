/*
 * Books tower runs through Plays, going by the floor that the client reports. Start opens a play
 * under the shared cookie; End closes it, grants keys and raises the record. Opening a play of
 * another mode in between makes End refuse the run.
 */
namespace Brightoak.Server;

/// <summary>A run starts at the last checkpoint reached and goes on until the squad falls.</summary>
internal static class TowerCalls
{
    private const int FloorsPerCheckpoint = PlayerRules.MagicTowerFloorsPerCheckpoint;
    private const int KeysPerNewCheckpoint = 3;
    private const int MostFloorsPerRun = 50;

    /// <summary>The tower's calls carry no cookie, so every run has this one.</summary>
    private static readonly MagicTowerStartRequest s_cookie = new() { ModeId = GameModeType.MagicTower };

    public static MagicTowerStartResponse Start(PlayerRecord player, MagicTowerStartRequest request)
    {
        player.Require(FeatureId.SpecialEvent);
        Plays.Open(player, s_cookie);
        player.Note(PlayerInteraction.ActiveEventAnyModeStart);
        return new() { StartFloor = player.Rules.GetMagicTowerStartFloor() };
    }

    public static MagicTowerEndResponse End(PlayerRecord player, MagicTowerEndRequest request) =>
        Plays.End(
            player,
            s_cookie,
            () =>
            {
                var progress = player.Progress.MagicTower;
                var start = player.Rules.GetMagicTowerStartFloor();
                Plays.RequireTime(player, request.FloorReached > start, battle: null);
                // A floor below the start earns no keys, and one too high counts as 50 floors
                // gained.
                var reached = Math.Clamp(request.FloorReached, start, start + MostFloorsPerRun);
                // Divisions drop the remainder: if checkpoints came every 10 floors, a best of 19
                // and a run to 31 would give 3 * (3 - 1) = 6 keys for new ones.
                var reply = new MagicTowerEndResponse
                {
                    Progress = progress,
                    KeysFromFloorsPlayed = (reached - start) / FloorsPerCheckpoint,
                    KeysFromNewCheckpoints =
                        KeysPerNewCheckpoint
                        * Math.Max(0, reached / FloorsPerCheckpoint - progress.HighestReachedFloor / FloorsPerCheckpoint),
                };
                // Must follow the key count, which needs the old best. The reply holds this same
                // object and so shows the new one.
                progress.HighestReachedFloor = Math.Max(progress.HighestReachedFloor, reached);
                progress.LastPlayedTime = player.Now;
                player.Grant(new() { Keys = reply.KeysFromFloorsPlayed + reply.KeysFromNewCheckpoints }, ChestSource.Unknown);
                return reply;
            }
        );
}
