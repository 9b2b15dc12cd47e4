using System.Globalization;
using System.Net;

/// <summary>The last lines written in the clan chat, which a player can attach to a report.</summary>
public static class ChatLog
{
    public sealed class Message(Proto.Plinx.Message source)
    {
        public readonly string senderPlayerId = source.AuthorInfo?.Id ?? "";
        public readonly string senderDisplayName = source.AuthorInfo?.Nickname ?? "";
        public readonly long posixTimestamp = source.CreatedAt / 1000;
        public readonly string message = source.Text;
    }

    public const int MaxMessages = 100;

    private static readonly List<Message> _log = [];

    static ChatLog() => Init.OnSessionEnd(Clear);

    public static void Clear() => _log.Clear();

    public static void AddMessage(Message message)
    {
        if (_log.Count >= MaxMessages)
            _log.RemoveAt(0);
        _log.Add(message);
    }

    /// <summary>Oldest first.</summary>
    public static IReadOnlyList<Message> LastMessages() => _log;

    /// <summary>HTML, one line for each message.</summary>
    public static string FormattedForSupportDesk() => _log.Count == 0 ? "no chat messages" : string.Concat(_log.Select(Format));

    private static string Format(Message entry) =>
        string.Format(
            CultureInfo.InvariantCulture,
            "[{0:yyyy/MM/dd HH:mm:ss zzz}] {1} ({2}) : {3}<br>\n",
            DateTimeOffset.FromUnixTimeSeconds(entry.posixTimestamp),
            Encode(entry.senderDisplayName),
            Encode(entry.senderPlayerId),
            Encode(entry.message)
        );

    // A line break would let a player forge somebody else's line.
    private static string Encode(string text) => WebUtility.HtmlEncode(text.ReplaceLineEndings(" "));
}
