using Raylib_cs;

namespace Brightoak.Engine.Desktop;

/// <summary>The machine's loudspeakers. Without a device every call does nothing and the game goes on.</summary>
public sealed class SoundDevice : ISoundOutput, IDisposable
{
    /// <summary>Longer sounds are not copied as a whole, but streamed from their samples.</summary>
    private const float LongestCopy = 6;

    private readonly Dictionary<SoundData, Sound> _copies = [];
    private readonly Dictionary<int, IVoice> _voices = [];
    private readonly List<int> _ended = [];
    private int _last;

    public SoundDevice()
    {
        if (!MayHaveDevice())
            return;
        Raylib.InitAudioDevice();
        IsReady = Raylib.IsAudioDeviceReady();
        if (IsReady)
            Raylib.SetAudioStreamBufferSizeDefault(StreamVoice.BufferLength);
    }

    public bool IsReady { get; private set; }

    public int Start(SoundData data, bool looping, float volume, float pitch, float pan)
    {
        if (!IsReady || data.Samples.Length == 0)
            return 0;
        IVoice voice = looping || data.Seconds > LongestCopy ? new StreamVoice(data, looping) : new CopyVoice(Copy(data));
        voice.Change(volume, pitch, pan);
        voice.Play();
        _voices.Add(++_last, voice);
        return _last;
    }

    public void Change(int voice, float volume, float pitch, float pan)
    {
        if (_voices.TryGetValue(voice, out var playing))
            playing.Change(volume, pitch, pan);
    }

    public void Pause(int voice, bool paused)
    {
        if (_voices.TryGetValue(voice, out var playing))
            playing.Pause(paused);
    }

    public void Stop(int voice)
    {
        if (_voices.Remove(voice, out var playing))
            playing.Free();
    }

    public void Forget(SoundData data)
    {
        if (!_copies.Remove(data, out var copy))
            return;
        foreach (var (number, voice) in _voices)
        {
            if (voice is CopyVoice playing && playing.IsOf(copy))
                _ended.Add(number);
        }
        StopEnded();
        Raylib.UnloadSound(copy);
    }

    public void Step()
    {
        foreach (var (number, voice) in _voices)
        {
            if (!voice.GoOn())
                _ended.Add(number);
        }
        StopEnded();
    }

    public void Dispose()
    {
        if (!IsReady)
            return;
        foreach (var voice in _voices.Values)
            voice.Free();
        foreach (var copy in _copies.Values)
            Raylib.UnloadSound(copy);
        _voices.Clear();
        _copies.Clear();
        IsReady = false;
        Raylib.CloseAudioDevice();
    }

    /// <summary>Without sound hardware the system's library fills the error stream with complaints; so it isn't asked.</summary>
    private static bool MayHaveDevice() =>
        !OperatingSystem.IsLinux()
        || Directory.Exists("/dev/snd")
        || Environment.GetEnvironmentVariable("ALSA_CONFIG_PATH") is not null
        || Environment.GetEnvironmentVariable("PULSE_SERVER") is not null;

    private unsafe Sound Copy(SoundData data)
    {
        if (_copies.TryGetValue(data, out var known))
            return known;
        fixed (short* samples = data.Samples)
        {
            return _copies[data] = Raylib.LoadSoundFromWave(
                new Wave
                {
                    SampleCount = (uint)(data.Samples.Length / data.Channels),
                    SampleRate = (uint)data.Rate,
                    SampleSize = 16,
                    Channels = (uint)data.Channels,
                    Data = samples,
                }
            );
        }
    }

    private void StopEnded()
    {
        foreach (var number in _ended)
            Stop(number);
        _ended.Clear();
    }
}
