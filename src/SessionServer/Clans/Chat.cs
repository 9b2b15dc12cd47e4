using Proto.Plinx;

namespace Brightoak.Server;

/// <summary>A clan's chat entries. An entry never gets an error record, which would make clients drop the whole chat.</summary>
internal static class Chat
{
    private const int KeptEntries = 50;
    private const int MaxLineLength = 200;

    public static UserInfo User(PlayerRecord player) => new() { Id = Login.ChatId(player.Id), Nickname = player.Name };

    public static void Say(PlayerRecord author, string clanId, string text)
    {
        if (string.IsNullOrWhiteSpace(text) || text.Length > MaxLineLength || text.Any(char.IsControl))
            return;
        Post(
            author,
            clanId,
            new PlinxClientMessage
            {
                PlinxNotification = new()
                {
                    ChannelId = clanId,
                    MessageCreated = new()
                    {
                        Message = new()
                        {
                            ChannelId = clanId,
                            Text = text,
                            AuthorInfo = User(author),
                        },
                    },
                },
            }
        );
    }

    /// <summary>Tells the player's clan, if there is one, of something that they have achieved.</summary>
    public static void Announce(PlayerRecord player, ChatInfoMessage news)
    {
        if (ClanStore.ClanIdOf(player.Db, player.Id) is not { } clanId || !player.Realm.Limits.ChatLines.TryTake(player.Id))
            return;
        news.PlayerId = player.Id;
        news.PlayerName = player.Name;
        Post(player, clanId, new PlinxSpecialMessage { InfoMessage = news });
    }

    /// <summary>Returns the entry's id.</summary>
    public static long Post(PlayerRecord subject, string clanId, PlinxSpecialMessage special) =>
        Post(subject, clanId, new PlinxClientMessage { SpecialMsg = special });

    public static void Withdraw(Realm realm, long id)
    {
        if (realm.Db.Text($"SELECT clan FROM chat WHERE id = {id}") is not { } clanId)
            return;
        // Without a time stamp, so that clients don't count it as a new entry.
        var notice = new PlinxClientMessage
        {
            MsgId = id,
            PlinxNotification = new()
            {
                ChannelId = clanId,
                MessageDeleted = new() { ChannelId = clanId, MessageId = id },
            },
        };
        realm.Db.Execute($"DELETE FROM chat WHERE id = {id}");
        realm.AfterCommit(() => realm.ChatRooms.Broadcast(clanId, notice));
    }

    /// <summary>The first frame of every connection: a client keeps no entries between two.</summary>
    public static PlinxClientMessages History(Realm realm, Session reader, string clanId) =>
        new()
        {
            ReadMarker = realm.Db.Number($"SELECT chat_read FROM accounts WHERE id = {reader.PlayerId}"),
            Messages =
            {
                realm.Db.Query(
                    $"SELECT entry FROM chat WHERE clan = {clanId} ORDER BY id",
                    row => AsSeenBy(realm, reader, PlinxClientMessage.Parser.ParseFrom(row.GetFieldValue<byte[]>(0)))
                ),
            },
        };

    /// <summary>Completes a shared playback's address for one reader, or clears it: under another server tag, or once the recording is gone.</summary>
    public static PlinxClientMessage AsSeenBy(Realm realm, Session reader, PlinxClientMessage entry)
    {
        if (entry.SpecialMsg?.Playback is not { } playback)
            return entry;
        var copy = entry.Clone();
        var canWatch =
            Playbacks.CanShow(realm, reader, playback.Result)
            && File.Exists(Playbacks.FileOf(realm, Path.GetFileName(playback.PlaybackUrl)));
        copy.SpecialMsg.Playback.PlaybackUrl = canWatch ? reader.Origin + playback.PlaybackUrl : "";
        return copy;
    }

    /// <summary>Marks the entries up to an id as read, and returns the new marker.</summary>
    public static long MarkRead(PlayerRecord player, string clanId, long lastId) =>
        player.Db.Number(
            $"""
            UPDATE accounts SET chat_read = max(chat_read, (SELECT coalesce(max(stamp), 0) FROM chat WHERE clan = {clanId} AND chat.id <= {lastId}))
            WHERE id = {player.Id} RETURNING chat_read
            """
        );

    private static long Post(PlayerRecord subject, string clanId, PlinxClientMessage entry)
    {
        var realm = subject.Realm;
        entry.MessageData = new()
        {
            PlayerIconId = subject.Inventory.Player.CurrentIcon,
            PlayerIconFrameId = subject.Inventory.Player.CurrentIconFrame,
        };
        entry.TimeStamp = NextStamp(realm, clanId);
        entry.MsgId = realm.Db.Number($"INSERT INTO chat (clan, stamp, entry) VALUES ({clanId}, {entry.TimeStamp}, x'') RETURNING id");
        if (entry.PlinxNotification?.MessageCreated?.Message is { } line)
        {
            line.Id = entry.MsgId;
            line.CreatedAt = entry.TimeStamp;
        }
        realm.Db.Execute($"UPDATE chat SET entry = {entry} WHERE id = {entry.MsgId}");
        realm.Db.Execute(
            $"DELETE FROM chat WHERE id IN (SELECT id FROM chat WHERE clan = {clanId} ORDER BY id DESC LIMIT -1 OFFSET {KeptEntries})"
        );
        var ownMarker = ReadOwn(subject, clanId, entry);
        realm.AfterCommit(() => realm.ChatRooms.Broadcast(clanId, entry, subject.Id, ownMarker));
        return entry.MsgId;
    }

    /// <summary>To somebody who has read all others, their own entry is nothing new. Returns their new marker, or 0 if it stays.</summary>
    private static long ReadOwn(PlayerRecord subject, string clanId, PlinxClientMessage entry) =>
        subject.Db.Number(
            $"""
            UPDATE accounts SET chat_read = {entry.TimeStamp}
            WHERE id = {subject.Id} AND chat_read >= (SELECT coalesce(max(stamp), 0) FROM chat WHERE clan = {clanId} AND chat.id < {entry.MsgId})
            RETURNING chat_read
            """
        );

    /// <summary>Unix milliseconds, rising strictly within a clan.</summary>
    private static long NextStamp(Realm realm, string clanId) =>
        Math.Max(realm.Now * 1000, realm.Db.Number($"SELECT max(stamp) FROM chat WHERE clan = {clanId}") + 1);
}
