namespace Brightoak.Engine;

/// <summary>A silent output that records its calls, for tests.</summary>
public sealed class RecordingOutput : SilentOutput
{
    private readonly Dictionary<int, (SoundData Data, float Volume)> _voices = [];
    private int _last;

    /// <summary>The names of all posted events, in order.</summary>
    public List<string> Posts { get; } = [];

    /// <summary>The voices that are playing, with their current volume.</summary>
    public IEnumerable<(string Sound, float Volume)> Voices => _voices.Values.Select(static v => (v.Data.Name, v.Volume));

    public override int Start(SoundData data, bool looping, float volume, float pitch, float pan)
    {
        _voices[++_last] = (data, volume);
        return _last;
    }

    public override void Change(int voice, float volume, float pitch, float pan) => _voices[voice] = (_voices[voice].Data, volume);

    public override void Stop(int voice) => _voices.Remove(voice);

    public override void Posted(string eventName, SceneObject? target) => Posts.Add(eventName);
}
