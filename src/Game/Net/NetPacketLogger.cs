/*
 * Writes packets as hex dumps and notes connection statistics that exceed their levels. LogPackage
 * drives it: WriteFrameHead puts a heading before the first packet of a frame and checks the
 * connections that are due, then WriteLine fills one shared character row for every 16 bytes.
 * Connections enter through AddConnection and keep the counters of their last check, from which
 * the next check works out rates. The row, the list and the stream are static, so calls must not
 * overlap.
 */
using System.Globalization;
using Network;

/// <summary>Writes every network packet to "net.log" while it is enabled. Login cookies are redacted.</summary>
public static class NetPacketLogger
{
    public enum Direction
    {
        Server2Client = 0,
        Client2Server = 1,
    }

    public sealed class Connection
    {
        public string title = "";
        public int hostId,
            connectionId;
        public float lastStatTime;
        public int lastInPck,
            lastInPckLost,
            lastOutBytesCount;
        public required IPacketStatistics Statistics { get; init; }
    }

    public const float CNX_PACKAGE_COUNT_WARNING_LEVEL = 1;
    public const float CNX_PACKAGE_LOST_COUNT_WARNING_LEVEL = 0;
    public const float CNX_BYTES_OUTGOING_WARNING_LEVEL = 1024;

    private const int BytesPerLine = 16,
        RttWarningMs = 100;
    /// <summary>
    /// Template of a row. The three positions below index into it and must change together with it:
    /// offset digits start at 2, the first hex pair at 9, the first character at 60.
    /// </summary>
    private const string EmptyLine = "? 0000 : 00 00 00 00 00 00 00 00  00 00 00 00 00 00 00 00 : ........ ........";
    private const string Hex = "0123456789abcdef";
    private const int OffsetAt = 2,
        HexAt = 9,
        CharsAt = 60;

    public static bool enabled;

    private static readonly char[] s_hexLine = EmptyLine.ToCharArray();
    private static readonly List<Connection> s_connections = [];
    private static int s_lastFrameCount = -1;
    private static TextWriter? s_logStream;

    /// <summary>
    /// Opens on first use and replaces an existing log; other programs may read it meanwhile.
    /// </summary>
    public static TextWriter LogStream =>
        s_logStream ??= new StreamWriter(new FileStream("net.log", FileMode.Create, FileAccess.Write, FileShare.Read));

    public static void AddConnection(string title, int hostId, int connectionId, IPacketStatistics statistics)
    {
        RemoveConnection(hostId, connectionId);
        s_connections.Add(
            new Connection
            {
                title = title,
                hostId = hostId,
                connectionId = connectionId,
                Statistics = statistics,
            }
        );
    }

    public static void RemoveHost(int hostId) => s_connections.RemoveAll(c => c.hostId == hostId);

    public static void RemoveConnection(int hostId, int connectionId) =>
        s_connections.RemoveAll(c => c.hostId == hostId && c.connectionId == connectionId);

    public static void LogPackage(Direction direction, ArraySegment<byte> data, string title)
    {
        if (!enabled)
            return;
        WriteFrameHead();
        // The mark stays in the shared row, so the lines of this packet's dump carry it too.
        var mark = s_hexLine[0] = direction == Direction.Server2Client ? ' ' : 'c';
        LogStream.Write($"{mark} {title}\n");
        // The pattern needs two bytes, so a shorter packet does not match. Of a login only these
        // two bytes are shown; asterisks still reveal its length.
        var isLogin = direction == Direction.Client2Server && data is [(byte)TypedBinary.Type.UInt, ProjConnectionConfig.SysCmdLogin, ..];
        for (var at = 0; at < data.Count; at += BytesPerLine)
            WriteLine(data, at, isLogin ? 2 : data.Count);
        LogStream.Write('\n');
        LogStream.Flush();
    }

    /// <summary>Writes what is out of the ordinary about a connection since the last time.</summary>
    public static void LogConnectionWarnings(Connection connection, float now)
    {
        var elapsed = now - connection.lastStatTime;
        // Zero at the first check, as there is no earlier one to compare with: rates come out as 0
        // and only the baselines are set. Later, 2 elapsed seconds give 0.5, so a count going from
        // 100 to 300 makes 100 per second.
        var factor = connection.lastStatTime > 0 && elapsed > 0 ? 1 / elapsed : 0;
        connection.lastStatTime = now;

        var statistics = connection.Statistics;
        Warn("AckBufferCount", statistics.AckBufferCount, 0);
        Warn("RTT", statistics.RoundTripTime, RttWarningMs);
        Warn("IncomingPacketCount/s", Rate(statistics.IncomingPacketCount, ref connection.lastInPck), CNX_PACKAGE_COUNT_WARNING_LEVEL);
        Warn(
            "IncomingPacketLossCount/s",
            Rate(statistics.IncomingPacketLossCount, ref connection.lastInPckLost),
            CNX_PACKAGE_LOST_COUNT_WARNING_LEVEL
        );
        Warn(
            "OutgoingFullBytesCountForConnection/s",
            Rate(statistics.OutgoingBytesCount, ref connection.lastOutBytesCount),
            CNX_BYTES_OUTGOING_WARNING_LEVEL
        );

        float Rate(int count, ref int last)
        {
            var rate = (count - last) * factor;
            last = count;
            return rate;
        }

        void Warn(string what, float value, float level)
        {
            if (value > level)
                LogStream.Write(string.Create(CultureInfo.InvariantCulture, $"  {connection.title}: {what}: {value}\n"));
        }
    }

    /// <summary>Once a frame; with it, once a second, what there is to say about the connections.</summary>
    private static void WriteFrameHead()
    {
        if (s_lastFrameCount == Clock.Frame)
            return;
        s_lastFrameCount = Clock.Frame;
        LogStream.Write(
            string.Create(
                CultureInfo.InvariantCulture,
                $"[{Clock.Time, 6:##.00} {Clock.Frame, 6}] ############################################################\n\n"
            )
        );
        var now = (float)Clock.RealTime;
        foreach (var connection in s_connections)
        {
            // Runs only when a packet is logged, so the interval may be longer than a second; the
            // rates divide by the real one.
            if (now >= connection.lastStatTime + 1)
                LogConnectionWarnings(connection, now);
        }
    }

    private static void WriteLine(ArraySegment<byte> data, int start, int shown)
    {
        // Takes four bits at a time from the top: 0x01a0 gives 0, 1, a, 0. Higher bits are
        // dropped, so offsets start over after 65535.
        for (var digit = 0; digit < 4; digit++)
            s_hexLine[OffsetAt + digit] = Hex[start >> 12 - 4 * digit & 15];
        for (var i = 0; i < BytesPerLine; i++)
        {
            // One extra column after the eighth byte: byte 8 has its hex pair at 9 + 24 + 1 = 34
            // and its character at 60 + 8 + 1 = 69.
            var gap = i / 8;
            var hexAt = HexAt + i * 3 + gap;
            var charAt = CharsAt + i + gap;
            var at = start + i;
            // Hidden and missing bytes are not read. As the row is reused, places past the end
            // must be blanked or they would show the previous line's bytes.
            var value = at < shown && at < data.Count ? data[at] : 0;
            (s_hexLine[hexAt], s_hexLine[hexAt + 1], s_hexLine[charAt]) =
                at >= data.Count ? (' ', ' ', ' ')
                : at >= shown ? ('*', '*', '*')
                : (Hex[value >> 4], Hex[value & 15], value is >= 32 and <= 126 ? (char)value : '.');
        }
        LogStream.Write(s_hexLine);
        LogStream.Write('\n');
    }
}
