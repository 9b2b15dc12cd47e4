/*
 * Holds an unchanging snapshot of a player's name, icon and frame, which is compared with newer
 * ones to find out what must be redrawn.
 */
using Proto;
using Proto.Plinx;

/// <summary>How a player appears in the chat. An icon or frame of 0 is unknown.</summary>
public sealed class ChatPlayerInfo(string id, string displayName, PlayerIconId iconId = 0, PlayerIconFrameId frameId = 0)
{
    public readonly string id = id;
    public readonly string displayName = displayName;
    public readonly PlayerIconId iconId = iconId;
    public readonly PlayerIconFrameId frameId = frameId;

    public ChatPlayerInfo(UserInfo user, ChatUserMessageData? data = null)
        : this(user.Id, user.Nickname, data?.PlayerIconId ?? 0, data?.PlayerIconFrameId ?? 0) { }

    /// <summary>
    /// An icon or frame of 0 in the argument is ignored: going from 5 to 0 is no change, from 0 to
    /// 5 is.
    /// </summary>
    public bool AnythingChanged(ChatPlayerInfo info) =>
        info.displayName != displayName || (info.iconId != 0 && info.iconId != iconId) || (info.frameId != 0 && info.frameId != frameId);
}
