/*
 * Lists finished matches, hands out links to their recordings, sends the recordings and prunes old
 * ones. A row in matches holds a token and a serialized summary, match_results ties players to
 * matches, and the recording is a file named by the token. Find checks a match through
 * RequirePlayable and answers with a URL ending in that token, and Send turns such a token back
 * into bytes. ForgetOld deletes the rows first and the files after the commit, so Send has to cope
 * with a file that has just gone.
 */
using Microsoft.AspNetCore.Http;

namespace Brightoak.Server;

/// <summary>Finished matches and their recordings.</summary>
internal static class Playbacks
{
    public const string UrlPrefix = "/playbacks/";

    /// <summary>
    /// Counted in rows of match_results, the newest by rowid. A player with 23 rows loses the 3
    /// oldest in ForgetOld.
    /// </summary>
    private const int KeptPerPlayer = 20;

    /// <summary>
    /// Doesn't test that the file exists. The callers here pass only tokens that the database
    /// returned, a rule to keep because the token becomes part of a path.
    /// </summary>
    public static string FileOf(Realm realm, string token) => Path.Combine(realm.Options.DataFolder, "playbacks", token);

    /// <summary>Whether the game of the reader's version can show the match. Its maps come from this server.</summary>
    public static bool CanShow(Realm realm, Session reader, MatchViewResult match) =>
        match.ServerTag == reader.ServerTag && match.ServerTag == realm.Options.ServerTag;

    public static PlayerArenaHistoryResponse History(PlayerRecord player, PlayerArenaHistoryRequest request)
    {
        // An empty id asks for the player's own history.
        var playerId = request.PlayerId == "" ? player.Id : request.PlayerId;
        var matches = player
            .Db.Query(
                $"SELECT token, summary FROM match_results JOIN matches ON id = match WHERE player = {playerId} ORDER BY match_results.rowid DESC",
                Read
            )
            .FindAll(match =>
                match.Summary.GameMode != GameModeType.CoopCampaign
                && (!request.ServerTagMustMatch || CanShow(player.Realm, player.Session!, match.Summary))
            );
        // Both lists come from the same filtered list, so entry i of one belongs to entry i of the
        // other. A file that is gone gives false but keeps its match in the history.
        return new()
        {
            Matches = { matches.Select(match => match.Summary) },
            // Whoever tries to watch a replay of another version reads why that can't be.
            PlayableMatches = { matches.Select(match => File.Exists(FileOf(player.Realm, match.Token))) },
        };
    }

    public static GetPlaybackResponse Find(PlayerRecord player, GetPlaybackRequest request)
    {
        var match = RequirePlayable(player, request.MatchId);
        var summary = match.Summary;
        return new()
        {
            Playback = new()
            {
                PlaybackStreamUrl = player.Session!.Origin + match.UrlPath,
                GameMode = summary.GameMode,
                StartTime = summary.Timestamp,
                Players =
                {
                    summary.Players.Zip(
                        summary.PlayResults,
                        (info, outcome) =>
                            new PlaybackMeta.Types.Player
                            {
                                DisplayName = info.DisplayName,
                                Level = info.Level,
                                IsBot = NameRules.LooksComputerRun(info.DisplayName),
                                Won = outcome.DidWin,
                            }
                    ),
                },
            },
        };
    }

    /// <summary>
    /// An unknown id and a missing file give the same error. The version is compared last because
    /// that needs a match that was found.
    /// </summary>
    public static StoredMatch RequirePlayable(PlayerRecord player, string matchId)
    {
        var match = player.Db.Query($"SELECT token, summary FROM matches WHERE id = {matchId}", Read).FirstOrDefault();
        Refusal.Unless(match is not null && File.Exists(FileOf(player.Realm, match.Token)), Error.PlaybackNotFound);
        Refusal.Unless(CanShow(player.Realm, player.Session!, match.Summary), Error.ServerTagMismatch);
        return match;
    }

    /// <summary>Clients send no cookie here. What they ask for is looked up, and never becomes part of a path.</summary>
    public static async Task Send(Realm realm, HttpContext http, string token)
    {
        var known = realm.Transact(() => realm.Db.Text($"SELECT token FROM matches WHERE token = {token}"));
        byte[] recording;
        try
        {
            // The file is read outside the transaction, so slow disk work doesn't hold it open. An
            // unknown token touches no file.
            recording = known is null ? [] : await File.ReadAllBytesAsync(FileOf(realm, known), http.RequestAborted);
        }
        catch (Exception failure) when (failure is FileNotFoundException or DirectoryNotFoundException)
        {
            recording = [];
        }
        // An unknown token, a missing file and an empty one all end here as 404.
        if (recording.Length == 0)
            throw new HttpStatusException(StatusCodes.Status404NotFound);
        await Downloads.Send(http, recording);
    }

    /// <summary>A match goes once it is among the latest of none of its players.</summary>
    public static void ForgetOld(PlayerRecord player)
    {
        // SQLite takes an OFFSET only after a LIMIT, and -1 means no limit. The statement returns
        // the match ids of the rows it deleted.
        var old = player.Db.Query(
            $"DELETE FROM match_results WHERE rowid IN (SELECT rowid FROM match_results WHERE player = {player.Id} ORDER BY rowid DESC LIMIT -1 OFFSET {KeptPerPlayer}) RETURNING match",
            row => row.GetString(0)
        );
        // The matches row stays while another player's result still refers to it, and then no
        // token comes back and the file stays too. The file is deleted only after the commit, so
        // that a rollback can't leave a row without its recording.
        foreach (var id in old)
            if (
                player.Db.Text($"DELETE FROM matches WHERE id = {id} AND id NOT IN (SELECT match FROM match_results) RETURNING token")
                    is { } token
                && FileOf(player.Realm, token) is var file
                && File.Exists(file)
            )
                player.Realm.AfterCommit(() => File.Delete(file));
    }

    /// <summary>
    /// Reads by position: a query that uses it must select token first and summary second.
    /// </summary>
    private static StoredMatch Read(Microsoft.Data.Sqlite.SqliteDataReader row) =>
        new(row.GetString(0), MatchViewResult.Parser.ParseFrom(row.GetFieldValue<byte[]>(1)));

    public sealed record StoredMatch(string Token, MatchViewResult Summary)
    {
        public string UrlPath => UrlPrefix + Token;
    }
}
