using Google.Protobuf;
using Network;
using Proto.Playback;

/// <summary>
/// Hands out the packets of a recording when their time has come. The bytes may come all at once or bit by bit, while the battle
/// is still being fought.
/// </summary>
public abstract class PlaybackReaderBase(ClientId clientToWatch)
{
    private const int PieceSize = 4096,
        RecordHeadSize = 3;

    private readonly byte[] _inflateOutBuffer = new byte[PieceSize];
    private readonly ByteQueue _decompressedQueue = new();
    private float _startTime = Clock.Time;

    /// <summary>Null once the stream has ended, failed or was closed.</summary>
    private ByteQueue? _compressedQueue = new();
    private bool _decompressedQueueClosed;
    private bool _versionVerified;
    private RawInflater? _inflateStream;
    private Header? _header;
    private Message? _nextMessage;

    /// <summary>Whose view of the battle is shown: the first player's unless another was chosen.</summary>
    public ClientId ClientToWatch { get; } = clientToWatch == ClientId.Nobody ? 0 : clientToWatch;

    /// <summary>Opens a recording on the web or, where that is allowed, in a file; null for an address that must not be followed.</summary>
    public static PlaybackReaderBase? Open(Init.PlaybackStartArgs args)
    {
        if (args.Uri.StartsWith("http://", StringComparison.Ordinal) || args.Uri.StartsWith("https://", StringComparison.Ordinal))
            return new PlaybackHttpReader(args.Uri, args.ClientIndexToWatch);
        if (args.MayBeFile)
            return new PlaybackFileReader(args.Uri, args.ClientIndexToWatch);
        EngineLog.Write(LogLevel.Warning, $"[playback] not opening {args.Uri}: it is no web address");
        return null;
    }

    public void AddIncomingBytes(ReadOnlySpan<byte> data) => _compressedQueue?.Append(data);

    /// <summary>No more bytes will come.</summary>
    public void CloseIncoming() => _decompressedQueueClosed = true;

    /// <summary>Once a frame, while a replay is prepared and while it runs.</summary>
    public virtual void Update()
    {
        if (!_versionVerified && _compressedQueue is { Length: > 0 })
        {
            var version = _compressedQueue.Take(1)[0];
            if (version != PlaybackWriter.PLAYBACK_FORMAT_VERSION)
            {
                EngineLog.Write(LogLevel.Error, $"PlaybackReaderBase: stream had unexpected version: {version}");
                _compressedQueue = null;
                return;
            }
            _versionVerified = true;
            _inflateStream = new RawInflater();
        }
        if (_header is null && HasNextMessage())
            _header = ReadNextMessage<Header>();
    }

    /// <summary>How the battle was started; null until the beginning of the recording is here.</summary>
    public Meta? GetMeta() => _header?.Meta;

    /// <summary>The next message whose time has come, if any.</summary>
    public Message? GetNextMessage()
    {
        if (_nextMessage is null)
        {
            if (!HasNextMessage())
                return null;
            _nextMessage = ReadNextMessage<Message>();
        }
        if ((Clock.Time - _startTime) * 1000 <= _nextMessage.Timestamp)
            return null;
        var due = _nextMessage;
        _nextMessage = null;
        return due;
    }

    /// <summary>Goes on to the next message and the time after it. Does nothing while no message waits for its time.</summary>
    public void SkipAhead(float seconds)
    {
        if (_nextMessage is { } next)
            _startTime = MathF.Min(_startTime, Clock.Time - next.Timestamp / 1000f - seconds);
    }

    /// <summary>The recording is complete and all of it was handed out.</summary>
    public virtual bool Eof() => _compressedQueue is null && _nextMessage is null && !HasNextMessage();

    public bool HasNextMessage()
    {
        while (!HoldsRecord())
        {
            if (_compressedQueue is null)
                return false;
            if (_compressedQueue.Length == 0 || _inflateStream is null)
            {
                if (_decompressedQueueClosed)
                    _compressedQueue = null;
                return false;
            }
            InflatePiece(_inflateStream, _compressedQueue.Take(PieceSize));
        }
        return true;
    }

    public T ReadNextMessage<T>()
        where T : IMessage<T>, new()
    {
        if (!HoldsRecord())
            throw new EndOfStreamException("not enough data");
        var size = SizeOf(_decompressedQueue.Take(RecordHeadSize));
        var message = new T();
        message.MergeFrom(_decompressedQueue.Take(size).AsSpan());
        return message;
    }

    private bool HoldsRecord() =>
        _decompressedQueue.Length >= RecordHeadSize && _decompressedQueue.Length >= RecordHeadSize + SizeOf(_decompressedQueue.Content);

    private static int SizeOf(ArraySegment<byte> head) => head[0] << 16 | head[1] << 8 | head[2];

    private void InflatePiece(RawInflater inflater, ArraySegment<byte> piece)
    {
        inflater.Add(piece);
        try
        {
            for (int read; (read = inflater.Read(_inflateOutBuffer)) > 0; )
                _decompressedQueue.Append(_inflateOutBuffer.AsSpan(0, read));
        }
        catch (NetworkStreamException)
        {
            _compressedQueue = null;
            throw;
        }
        // Only the mark of a complete recording follows.
        if (inflater.IsFinished)
            _compressedQueue = null;
    }
}
