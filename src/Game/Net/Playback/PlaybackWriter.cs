using System.IO.Compression;
using Google.Protobuf;
using Network;
using Proto.Playback;

/// <summary>
/// Records a battle's packets into a file that others may read while it grows. An error ends the recording, never the battle.
/// </summary>
public sealed class PlaybackWriter
{
    public const byte PLAYBACK_FORMAT_VERSION = 2;

    private const int HeadSize = 3,
        MaxRecordSize = (1 << 24) - 1;

    private readonly float _playbackStartTime = Clock.Time;
    private readonly string _filename;

    /// <summary>A message, prefixed with its length as three big-endian bytes.</summary>
    private byte[] _record = new byte[4096];
    private int _recordSize;
    private FileStream? _playbackStream;
    private DeflateStream? _deflateStream;

    public PlaybackWriter(string filename, Meta meta)
    {
        _filename = filename;
        try
        {
            _playbackStream = new FileStream(filename, FileMode.Create, FileAccess.Write, FileShare.Read);
            _playbackStream.WriteByte(PLAYBACK_FORMAT_VERSION);
            _deflateStream = new DeflateStream(_playbackStream, PacketDeflater.Best, true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException or ArgumentException)
        {
            EngineLog.Write(LogLevel.Warning, $"Failed to create file {filename}: {exception.Message}");
            Abandon();
        }
        AppendRawToPlaybackRecording(new Header { Meta = WithoutCookies(meta) });
    }

    /// <summary>Follows the compressed stream of a recording that is complete.</summary>
    public static ReadOnlySpan<byte> EOFMarker => [0x28, 0xE2, 0x8C, 0x90, 0xE2, 0x96, 0xA0, 0x5F, 0xE2, 0x96, 0xA0, 0x29];

    /// <summary>Stamps a message with the time since the recording began and adds it.</summary>
    public void AppendToPlaybackRecording(Message msg)
    {
        msg.Timestamp = (uint)((Clock.Time - _playbackStartTime) * 1000);
        AppendRawToPlaybackRecording(msg);
    }

    public void AppendRawToPlaybackRecording(IMessage msg)
    {
        if (_deflateStream is null)
            return;
        var size = msg.CalculateSize();
        if (size > MaxRecordSize)
        {
            EngineLog.Write(LogLevel.Error, $"Failed to write to file {_filename}: a record of {size} bytes is too long");
            return;
        }
        if (HeadSize + size > _record.Length)
            _record = new byte[(HeadSize + size) * 2];
        msg.WriteTo(_record.AsSpan(HeadSize, size));
        _record[0] = (byte)(size >> 16);
        _record[1] = (byte)(size >> 8);
        _record[2] = (byte)size;
        _recordSize = HeadSize + size;
        Try(static writer => writer._deflateStream!.Write(writer._record, 0, writer._recordSize));
    }

    /// <summary>Brings everything so far into the file, in a form that can be read.</summary>
    public void Flush()
    {
        if (_deflateStream is not null)
            Try(static writer => writer._deflateStream!.Flush());
    }

    public void Close()
    {
        if (_deflateStream is null)
            return;
        Try(static writer =>
        {
            writer._deflateStream!.Dispose();
            writer._playbackStream!.Write(EOFMarker);
        });
        Abandon();
    }

    private void Try(Action<PlaybackWriter> write)
    {
        try
        {
            write(this);
        }
        catch (IOException exception)
        {
            EngineLog.Write(LogLevel.Error, $"Failed to write to file {_filename}: {exception.Message}");
            Abandon();
        }
    }

    private void Abandon()
    {
        try
        {
            _playbackStream?.Dispose();
        }
        catch (IOException)
        {
            // The disk is full, as the log says already.
        }
        _playbackStream = null;
        _deflateStream = null;
    }

    /// <summary>Anyone who reads the file while the match runs could otherwise log in with the players' cookies.</summary>
    private static Meta WithoutCookies(Meta meta)
    {
        var copy = meta.Clone();
        foreach (var player in copy.StartArgs?.Players ?? [])
            player.AuthCookie = ByteString.Empty;
        return copy;
    }
}
