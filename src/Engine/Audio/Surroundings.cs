namespace Brightoak.Engine;

/// <summary>Plays single sounds at random moments while a loop lasts, such as birds over a forest. It keeps them loaded until then.</summary>
internal sealed class Surroundings
{
    private readonly (string Name, SoundEventDef Def)[] _events;
    private readonly float[] _waits;
    private readonly SoundHold[] _sounds;

    public Surroundings((string Name, SoundEventDef Def)[] events)
    {
        _events = events;
        _sounds = [.. events.SelectMany(static e => e.Def.Sounds).Select(SoundHold.Take)];
        _waits = Array.ConvertAll(events, static e => AudioSystem.Random.Range(0, e.Def.Every.y));
    }

    public void Step(float delta)
    {
        for (var i = 0; i < _events.Length; i++)
        {
            _waits[i] -= delta;
            if (_waits[i] > 0)
                continue;
            var (name, def) = _events[i];
            _waits[i] = MathF.Max(0.1f, AudioSystem.Random.Range(def.Every.x, def.Every.y));
            AudioSystem.Scatter(name, def);
        }
    }

    public void End()
    {
        foreach (var sound in _sounds)
            sound.Let();
    }
}
