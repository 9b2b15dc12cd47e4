// TODO: the last messages of the clan chat.
public static partial class ChatLog
{
    public static string FormattedForSupportDesk() => "";
}
