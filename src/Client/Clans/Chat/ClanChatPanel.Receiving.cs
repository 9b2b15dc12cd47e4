/*
 * Turns frames from the chat service into boxes and keeps the unread count. OnRecv parses a frame,
 * skips messages it has already had, lets CreateBox choose a box for each of the rest and passes
 * that to AddMessage with its time and id. While boxes are made, LogPlayerInfo collects changed
 * names and icons. These are applied to all boxes once the frame's messages are done.
 */
using Brightoak.UI;
using Proto.Plinx;
using static ClanScreens;

public partial class ClanChatPanel
{
    private readonly HashSet<long> _receivedMessageIds = [];
    private readonly Dictionary<string, ChatPlayerInfo> _playerInfos = [];
    /// <summary>
    /// Changes found in the current frame only; OnRecv empties it at the end.
    /// </summary>
    private readonly Dictionary<string, ChatPlayerInfo> _newPlayerInfos = [];
    private ChatMessageBoxFactory _chatMessageBoxFactory = null!;
    /// <summary>
    /// The time up to which messages count as read, in the same unit as their timestamps.
    /// </summary>
    private long _unreadMessageMarker;
    private int _unreadMessages;

    public int UnreadMessagesCount => _unreadMessages;

    public void OnRecv(ArraySegment<byte> segment)
    {
        PlinxClientMessages frame;
        try
        {
            frame = PlinxClientMessages.Parser.ParseFrom(segment.AsSpan());
        }
        catch (Google.Protobuf.InvalidProtocolBufferException exception)
        {
            // A frame that can't be parsed is dropped whole, before any state has changed.
            Log.Plinx.Warning($"Dropped an unreadable chat frame: {exception.Message}");
            return;
        }

        // The marker only moves forward, so an older or missing one can't bring the count back to
        // zero.
        if (frame.ReadMarker > _unreadMessageMarker)
        {
            _unreadMessages = 0;
            _unreadMessageMarker = frame.ReadMarker;
        }
        // Oldest first, so that boxes can mostly be appended, and so that the latest name of a
        // player who was renamed within the frame wins.
        foreach (var message in frame.Messages.OrderBy(static message => message.TimeStamp))
        {
            if (message.Error is { } error)
            {
                Log.Plinx.Error(error.DevError);
                // An error ends the frame: later messages in it are not looked at.
                CleanUp();
                break;
            }
            // Add returns false for an id already in the set. Exempt messages skip the set
            // altogether, because a deletion, for example, would otherwise be dropped as a repeat
            // of the message it deletes.
            if (ShouldFilterMessageOnReceievedIds(message) && !_receivedMessageIds.Add(message.MsgId))
                continue;
            // With a marker at 100, messages at 90, 110 and 120 add 2. A later frame with a marker
            // of 120 sets the count to 0.
            if (message.TimeStamp > _unreadMessageMarker)
                _unreadMessages++;
            // Time and id are set before AddMessage, which uses the time to decide on sorting and
            // on what is oldest.
            if (CreateBox(message) is { } box)
                AddMessage(box.SetTimestamp(message.TimeStamp).SetMsgId(message.MsgId));
        }

        // Done after the loop, so that boxes added by this same frame are patched too.
        foreach (var info in _newPlayerInfos.Values)
            PatchPlayerInfo(info);
        _newPlayerInfos.Clear();
    }

    // System messages have no id of their own, and a deletion carries the id of what it deletes.
    private static bool ShouldFilterMessageOnReceievedIds(PlinxClientMessage message) =>
        message.SystemMessage is null && message.PlinxNotification?.MessageDeleted is null;

    private ChatMessage? CreateBox(PlinxClientMessage message) =>
        message switch
        {
            { SpecialMsg: { } special } => CreateSpecialBox(special, message),
            { SystemMessage: { } system } => Box<ChatSystemMessage>().Setup(system),
            { PlinxNotification: { } notification } => HandleNotification(notification, message.MessageData),
            _ => null,
        };

    private ChatMessage? CreateSpecialBox(PlinxSpecialMessage special, PlinxClientMessage message)
    {
        // Each pattern checks what its Setup needs before Box is called. Box takes a box and
        // leaves it shown, so calling it for a message that isn't then added would keep that box
        // from being reused.
        switch (special)
        {
            case { UserJoined.UserInfo: { } user }:
                LogPlayerInfo(user, message.MessageData);
                return Box<ChatJoinLeaveMessage>().SetupJoinMessage(user);
            case { UserLeft.UserInfo: { } user }:
                LogPlayerInfo(user, message.MessageData);
                return Box<ChatJoinLeaveMessage>().SetupLeaveMessage(user);
            case { UserKicked.UserInfo: { } user }:
                LogPlayerInfo(user, message.MessageData);

                // The next poll tells the player model that the clan is gone.
                if (user.Id.EndsWith("_" + LocalPlayer.PlayerId, StringComparison.Ordinal))
                    LocalPlayer.SetPendingNotifications();
                return Box<ChatJoinLeaveMessage>().SetupKickMessage(user);
            case { InfoMessage: { } info }:
                // The message has no icon data, so the icon counts as unknown and only the name
                // can differ.
                LogPlayerInfo(new() { Id = info.PlayerId, Nickname = info.PlayerName }, null);
                return Box<ChatInfoMessageBox>().Setup(info);
            // Needs two players or more and a recording from the server this client plays on;
            // other playbacks get no box.
            case { Playback: { Result.Players.Count: >= 2 } playback } when playback.Result.ServerTag == LocalPlayer.GetServerTag():
                return Box<ChatPlaybackMessage>().Setup(playback);
            case { Loadout: { SharedLoadout: not null } loadout }:
                LogPlayerInfo(new() { Id = loadout.SharingPlayerId, Nickname = loadout.SharingPlayerName }, null);
                return Box<ChatLoadoutMessage>().Setup(loadout);
            // Invitations that have already lapsed get no box, for example when old messages are
            // loaded. The checks on Cookie and PlayerInfo let the box read both without testing
            // them.
            case { FriendlyMatch: { MatchData: { Cookie: not null, PlayerInfo: { } host } } invitation }
                when LocalPlayer.ServerTimeRaw < invitation.HideTimestamp:
                LogPlayerInfo(new() { Id = host.PlayerId, Nickname = host.DisplayName }, null);
                return Box<ChatFriendlyMatchMessage>().Setup(invitation, message.MsgId);
            default:
                return null;
        }
    }

    private ChatSpeechBubble? HandleNotification(Proto.Plinx.Notification notification, ChatUserMessageData? data)
    {
        if (notification.MessageCreated?.Message is { AuthorInfo: { } author } line)
        {
            LogPlayerInfo(author, data);
            // Only lines written by members go into the log that can be attached to a report.
            ChatLog.AddMessage(new ChatLog.Message(line));
            return Box<ChatSpeechBubble>().Setup(line, data);
        }
        // A deletion makes no box of its own. It looks for the box with the deleted id and does
        // nothing if that is no longer in the column; a friendly match box reacts by showing its
        // "deleted" line.
        if (notification.MessageDeleted is { } deletion)
            _messages.Find(box => box.MsgId == deletion.MessageId)?.OnMessageDeleted();
        else
            Log.Plinx.Warning($"Received unused notification type {notification.PayloadCase}");
        return null;
    }

    private T Box<T>()
        where T : ChatMessage, ITemplate, new() => _chatMessageBoxFactory.GetMessageBox<T>();

    /// <summary>Notes a player whose name or icon differs from what was seen first, to patch their boxes after this frame.</summary>
    private void LogPlayerInfo(UserInfo user, ChatUserMessageData? data)
    {
        var info = new ChatPlayerInfo(user, data);
        // TryAdd succeeds for a player seen for the first time, and then there is nothing older to
        // patch.
        if (user.Id == "" || _playerInfos.TryAdd(user.Id, info))
            return;
        // The second test covers a change back within one frame: seen first as A, then B, then A
        // again. A equals the first entry but differs from the pending B, so it replaces B.
        if (_playerInfos[user.Id].AnythingChanged(info) || _newPlayerInfos.GetValueOrDefault(user.Id)?.AnythingChanged(info) == true)
            _newPlayerInfos[user.Id] = info;
    }

    /// <summary>
    /// Goes to every box; each one decides in PatchPlayer whether it shows this player and whether
    /// anything differs.
    /// </summary>
    private void PatchPlayerInfo(ChatPlayerInfo info) => _messages.ForEach(box => box.PatchPlayer(info));
}
