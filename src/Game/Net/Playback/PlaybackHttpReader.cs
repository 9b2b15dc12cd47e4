/*
 * Fetches a recording with one web request at a time. Each Update polls: Ask starts a request at
 * the current offset once the wait is over, and TakeAnswer later passes new bytes to the base
 * class and returns the wait before the next request. A null wait closes the stream, be it after
 * the end marker, a failure or too long without data; what has arrived by then can still be
 * played.
 */
using System.Net;

/// <summary>Reads a recording from the web and follows it while it grows.</summary>
public sealed class PlaybackHttpReader(string playbackUrl, ClientId clientToWatch) : PlaybackReaderBase(clientToWatch)
{
    /// <summary>
    /// In seconds, like the waits below.
    /// </summary>
    private const int GiveUpAfter = 30;
    private const int RetryMissing = 10,
        RetryEmpty = 5,
        RetryGrowing = 2;

    private static readonly TimeSpan s_requestTimeout = TimeSpan.FromSeconds(90);

    private long _playbackOffset;
    private long _lastDataTime = Now;
    private long _delayUntil;
    private WebGet? _request;
    private bool _done;

    private static long Now => Init.ClientInterface.GetUnixTime();

    /// <summary>
    /// The unpacked stream can end before the polling has stopped, so both must be over.
    /// </summary>
    public override bool Eof() => _done && base.Eof();

    public override void Update()
    {
        if (!_done)
            Poll();
        base.Update();
    }

    private void Poll()
    {
        // The delay starts at 0, so the first request goes out at once.
        if (_request is null && Now >= _delayUntil)
            Ask();
        if (_request is not { Done: true } answer)
            return;

        // Makes room for the next request; the answer itself is disposed of on both ways out of
        // the block.
        _request = null;
        using (answer)
        {
            if (TakeAnswer(answer) is { } wait)
            {
                _delayUntil = Now + wait;
                return;
            }
        }
        CloseIncoming();
        _done = true;
    }

    private void Ask()
    {
        var url = playbackUrl;
        if (_playbackOffset == 0)
            _request = new WebGet(url, s_requestTimeout);
        else
        {
            // A cache that knows the shorter file must not answer.
            url += $"{(url.Contains('?') ? '&' : '?')}cb={Now}";
            // With 5000 bytes taken, this asks for byte 5000 and onwards, as counting starts at 0.
            _request = new WebGet(url, s_requestTimeout, ("Range", $"bytes={_playbackOffset}-"));
        }
        EngineLog.Write(LogLevel.Log, $"[playback] requesting {_playbackOffset}+ from {url}");
        _delayUntil = Now + RetryMissing;
    }

    /// <summary>The seconds until the next request, or null when this was the last.</summary>
    private int? TakeAnswer(WebGet answer)
    {
        if (answer.NetworkError is { } error)
        {
            EngineLog.Write(LogLevel.Warning, $"[playback] request failed: {error}");
            return null;
        }
        switch ((HttpStatusCode)answer.Status)
        {
            case HttpStatusCode.OK or HttpStatusCode.PartialContent:
                EngineLog.Write(LogLevel.Log, $"[playback] headers: {Describe(answer)}");
                return TakeBytes(answer);
            // May only mean that the file or its next bytes are not there yet.
            case HttpStatusCode.NotFound or HttpStatusCode.RequestedRangeNotSatisfiable or HttpStatusCode.Forbidden:
                EngineLog.Write(LogLevel.Log, $"[playback] request failed with {answer.Status}");
                return RetryWithoutData(RetryMissing);
            default:
                EngineLog.Write(LogLevel.Warning, $"[playback] request failed with {answer.Status}");
                return null;
        }
    }

    private int? TakeBytes(WebGet answer)
    {
        // A server that does not know ranges sends the whole file again.
        var known = answer.Status == (int)HttpStatusCode.OK ? (int)Math.Min(_playbackOffset, answer.Body.Length) : 0;
        // After 5000 bytes, a full answer of 6000 leaves 1000 new ones, and one of 4000 leaves
        // none. A partial answer counts as new throughout.
        var bytes = answer.Body.AsSpan(known);
        EngineLog.Write(LogLevel.Log, $"[playback] received {bytes.Length} bytes");
        if (bytes.Length == 0)
            return RetryWithoutData(RetryEmpty);

        AddIncomingBytes(bytes);
        _lastDataTime = Now;
        _playbackOffset += bytes.Length;
        if (!bytes.EndsWith(PlaybackWriter.EOFMarker))
            return RetryGrowing;
        EngineLog.Write(LogLevel.Log, $"[playback] found EOFMarker @ {_playbackOffset - PlaybackWriter.EOFMarker.Length}");
        return null;
    }

    private static string Describe(WebGet answer) =>
        string.Join(",", answer.Headers!.Select(header => $"{header.Key}=\"{string.Join(", ", header.Value)}\""));

    private int? RetryWithoutData(int wait)
    {
        // The window starts at construction and again whenever new bytes come: with data last seen
        // at 100, a check at 129 goes on and one at 130 gives up.
        var goOn = Now < _lastDataTime + GiveUpAfter;
        EngineLog.Write(LogLevel.Log, goOn ? "[playback] no data, will retry" : "[playback] no data for some time, aborting");
        return goOn ? wait : null;
    }
}
