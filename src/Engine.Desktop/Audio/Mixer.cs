namespace Brightoak.Engine.Desktop;

/// <summary>Mixes all voices into one stereo stream. The game changes voices on the main thread while the audio thread calls <see cref="Mix"/>.</summary>
internal sealed class Mixer
{
    public const int Rate = 48000;

    private const float Ceiling = 0.95f;

    /// <summary>Share of the distance to full gain that the limiter recovers per sample: about a quarter of a second in all.</summary>
    private const float Release = 4f / Rate;

    private readonly Lock _lock = new();
    private readonly Dictionary<int, Voice> _voices = [];
    private int _lastId;
    private float _limiterGain = 1;

    public int Start(SoundData data, bool looping, float volume, float pitch, float pan)
    {
        lock (_lock)
        {
            _voices.Add(++_lastId, new Voice(data, looping, volume, pitch, pan));
            return _lastId;
        }
    }

    public void Change(int id, float volume, float pitch, float pan)
    {
        lock (_lock)
            _voices.GetValueOrDefault(id)?.Change(volume, pitch, pan);
    }

    public void Pause(int id, bool paused)
    {
        lock (_lock)
            _voices.GetValueOrDefault(id)?.IsPaused = paused;
    }

    public void Stop(int id)
    {
        lock (_lock)
            _voices.GetValueOrDefault(id)?.IsStopped = true;
    }

    public void StopAll(SoundData data)
    {
        lock (_lock)
        {
            foreach (var voice in _voices.Values)
                voice.IsStopped |= voice.Data == data;
        }
    }

    /// <summary>Removes the stopped voices without a fade.</summary>
    public void DropStopped()
    {
        lock (_lock)
        {
            foreach (var (id, voice) in _voices)
            {
                if (voice.IsStopped)
                    _voices.Remove(id);
            }
        }
    }

    /// <summary>Fills a buffer of interleaved left and right samples.</summary>
    public void Mix(Span<float> output)
    {
        output.Clear();
        lock (_lock)
        {
            foreach (var (id, voice) in _voices)
            {
                if (!voice.AddTo(output))
                    _voices.Remove(id);
            }
        }
        Limit(output);
    }

    /// <summary>Turns the whole mix down at once when it would clip, and slowly back up.</summary>
    private void Limit(Span<float> output)
    {
        for (var i = 0; i < output.Length; i += 2)
        {
            _limiterGain += (1 - _limiterGain) * Release;
            var peak = Math.Max(Math.Abs(output[i]), Math.Abs(output[i + 1]));
            if (peak * _limiterGain > Ceiling)
                _limiterGain = Ceiling / peak;
            output[i] *= _limiterGain;
            output[i + 1] *= _limiterGain;
        }
    }
}
