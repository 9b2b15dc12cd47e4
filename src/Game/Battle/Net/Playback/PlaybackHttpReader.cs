/*
 * Fetches a recording over HTTP piece by piece and feeds the bytes to the base reader, which plays
 * them. Update drives it: Poll starts a request at the current offset or picks up a finished one,
 * with one in flight at a time. TakeAnswer and its helpers turn an answer into the seconds to wait
 * before the next request, or null to stop. On null the incoming data is closed and polling ends
 * for good.
 */
using System.Net;
using Network;

/// <summary>Reads a recording from the web and follows it while it grows.</summary>
public sealed class PlaybackHttpReader(string playbackUrl, ClientId clientToWatch) : PlaybackReaderBase(clientToWatch)
{
    private const int RequestTimeout = 90, GiveUpAfter = 30;
    private const int RetryMissing = 10, RetryEmpty = 5, RetryGrowing = 2;

    private long _playbackOffset;
    /// <summary>
    /// Starts at construction, so a recording that is missing from the outset also gets the full 30
    /// seconds.
    /// </summary>
    private long _lastDataTime = Now;
    private long _delayUntil;
    private HttpGet? _request;
    private bool _done;

    private static long Now => Init.ClientInterface.GetUnixTime();

    /// <summary>
    /// The base can run out of bytes while the file still grows, so its end counts only once
    /// polling has stopped.
    /// </summary>
    public override bool Eof() => _done && base.Eof();

    public override void Update()
    {
        if (!_done) Poll();
        base.Update();
    }

    private void Poll()
    {
        if (_request is null && Now >= _delayUntil) Ask();
        if (_request is not { IsDone: true } answer) return;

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
        // A cache that knows the shorter file must not answer.
        if (_playbackOffset > 0) url += $"{(url.Contains('?') ? '&' : '?')}cb={Now}";
        _request = new HttpGet(url, _playbackOffset, TimeSpan.FromSeconds(RequestTimeout));
        EngineLog.Write(LogLevel.Log, $"[playback] requesting {_playbackOffset}+ from {url}");
        _delayUntil = Now + RetryMissing;
    }

    /// <summary>The seconds until the next request, or none when this was the last.</summary>
    private int? TakeAnswer(HttpGet answer)
    {
        // A network failure, the 90-second timeout included, ends the reading without a retry.
        if (answer.NetworkError is { } error)
        {
            EngineLog.Write(LogLevel.Warning, $"[playback] request failed: {error}");
            return null;
        }
        switch (answer.Status)
        {
            case HttpStatusCode.OK or HttpStatusCode.PartialContent:
                EngineLog.Write(LogLevel.Log, $"[playback] headers: {answer.Headers}");
                return TakeBytes(answer);
            case HttpStatusCode.NotFound or HttpStatusCode.RequestedRangeNotSatisfiable or HttpStatusCode.Forbidden:
                EngineLog.Write(LogLevel.Log, $"[playback] request failed with {(int)answer.Status}");
                return RetryWithoutData(RetryMissing);
            default:
                EngineLog.Write(LogLevel.Warning, $"[playback] request failed with {(int)answer.Status}");
                return null;
        }
    }

    private int? TakeBytes(HttpGet answer)
    {
        // A server that does not know ranges sends the whole file again.
        var known = answer.Status == HttpStatusCode.OK ? (int)Math.Min(_playbackOffset, answer.Body.Length) : 0;
        // Skips what was already taken. With an offset of 1000, a 200 answer of 1500 bytes yields
        // the last 500, while a 206 answer is new from its first byte. A whole file no longer than
        // the offset yields nothing and counts as empty.
        var bytes = answer.Body.AsSpan(known);
        EngineLog.Write(LogLevel.Log, $"[playback] received {bytes.Length} bytes");
        if (bytes.Length == 0) return RetryWithoutData(RetryEmpty);

        AddIncomingBytes(bytes);
        _lastDataTime = Now;
        _playbackOffset += bytes.Length;
        if (!bytes.EndsWith(PlaybackWriter.EOFMarker)) return RetryGrowing;
        EngineLog.Write(LogLevel.Log, $"[playback] found EOFMarker @ {_playbackOffset - PlaybackWriter.EOFMarker.Length}");
        return null;
    }

    /// <summary>
    /// Measures from the last bytes received, not from the last request: with data at second 100,
    /// an empty answer at 129 is retried and one at 130 ends the reading.
    /// </summary>
    private int? RetryWithoutData(int wait)
    {
        var goOn = Now < _lastDataTime + GiveUpAfter;
        EngineLog.Write(LogLevel.Log, goOn ? "[playback] no data, will retry" : "[playback] no data for some time, aborting");
        return goOn ? wait : null;
    }
}
