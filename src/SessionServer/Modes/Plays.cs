namespace Brightoak.Server;

/// <summary>
/// Solo battles run in the client, so their outcome is its word. What the server can hold it to is one end for each start:
/// the end must bring back the very cookie of the player's latest start, and a win takes some time.
/// </summary>
internal static class Plays
{
    /// <summary>Closes any earlier play.</summary>
    public static T Open<T>(PlayerRecord player, T cookie)
        where T : IMessage
    {
        player.Db.Execute($"INSERT OR REPLACE INTO plays VALUES ({player.Id}, {cookie.Descriptor.FullName}, {cookie}, NULL)");
        player.Realm.AfterCommit(() => player.Realm.BattleTimes.Start(player.Id));
        return cookie;
    }

    /// <summary>Refuses a win that comes sooner than a battle can be won. It can still be reported later.</summary>
    public static void RequireTime(PlayerRecord player, bool won, GameplayResult? battle)
    {
        if (won && player.Realm.Options.ChecksBattleTimes)
            Refusal.Unless(player.Realm.BattleTimes.CanBeWon(player.Id, battle?.SecondsToFinishLevel ?? 0), Error.TimerNotReady);
    }

    /// <summary>Books the end of a play. A second end gets the first one's reply and books nothing.</summary>
    public static TReply End<TReply>(PlayerRecord player, IMessage? cookie, Func<TReply> book)
        where TReply : IMessage, new()
    {
        Refusal.If(cookie is null, Error.NoRunningMatch);
        var stored = player.Db.Bytes($"SELECT cookie FROM plays WHERE player = {player.Id} AND kind = {cookie.Descriptor.FullName}");
        Refusal.Unless(stored is not null && Secrets.AreEqual(stored, cookie.ToByteArray()), Error.NoRunningMatch);

        if (player.Db.Bytes($"SELECT reply FROM plays WHERE player = {player.Id}") is { } earlier)
        {
            var repeat = new TReply();
            repeat.MergeFrom(earlier);
            return repeat;
        }
        var reply = book();
        player.Db.Execute($"UPDATE plays SET reply = {reply} WHERE player = {player.Id}");
        return reply;
    }

    public static GameResult Result(PlayerRecord player, GameModeType mode, string matchId, bool won, GameModeContext? context = null) =>
        new()
        {
            GameMode = mode,
            MatchId = matchId,
            DidWin = won,
            PlayerId = player.Id,
            Version = GameResult.Types.Version.CurrentVersion,
            GameModeContext = context ?? new(),
            Me = new()
            {
                PlayerLevel = player.Level,
                Trophies = player.Inventory.Player.Trophies,
                WasActive = true,
            },
            Reward = new(),
        };

    /// <summary>Turns a client's number, which may be anything, into a share from 0 to 1.</summary>
    public static float Share(float value, float whole) => float.IsFinite(value) ? Math.Clamp(value / whole, 0, 1) : 0;
}
