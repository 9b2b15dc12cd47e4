using LiteNetLib;

namespace Network;

/// <summary>Takes the UDP library's messages off the console. Anybody can send damaged datagrams, so at most one line a second is logged.</summary>
internal sealed class UdpLibraryLog : INetLogger
{
    private const int IntervalMs = 1000;

    private long _nextLineAt;

    public static void Install()
    {
        if (NetDebug.Logger is not UdpLibraryLog)
            NetDebug.Logger = new UdpLibraryLog();
    }

    // Called on the library's threads.
    public void WriteNet(NetLogLevel level, string format, params object[] args)
    {
        var now = Environment.TickCount64;
        var due = Interlocked.Read(ref _nextLineAt);
        if (now < due || Interlocked.CompareExchange(ref _nextLineAt, now + IntervalMs, due) != due)
            return;
        var text = args.Length == 0 ? format : string.Format(format, args);
        MainThread.Post(() => Log.UdpTransportServer.Warning(text));
    }
}
