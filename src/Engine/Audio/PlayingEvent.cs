namespace Brightoak.Engine;

/// <summary>One playing instance of an event. Its time advances even without an audio device.</summary>
internal sealed class PlayingEvent
{
    private SoundHold? _sound;
    private Surroundings? _around;
    private int _voice;
    private bool _isPaused,
        _hasStarted,
        _isCounting;
    private float _fadeFrom = 1,
        _fadeTo = 1,
        _fadeAge,
        _fadeLength,
        _pitch,
        _pan,
        _nearness = 1,
        _age;
    private (float Volume, float Pitch, float Pan) _applied;
    private FadeCurve _curve;
    private AudioAction _afterFade = AudioAction.Resume;
    private Vec2 _place;

    public required uint Id { get; set; }
    public required string Name { get; init; }
    public required uint EventId { get; init; }
    public required SoundEventDef Def { get; init; }
    public required SceneObject? Target { get; init; }

    /// <summary>The sound's address; null for an event that is silent or only ends others.</summary>
    public required string? Address { get; init; }
    public AudioCallback? Callback { get; set; }
    public object? Cookie { get; set; }

    /// <summary>Seconds of the sound that have been played.</summary>
    public float Age => _age;

    /// <summary>The sound is audible, and more of it is left than its end: two seconds, or half of a short one.</summary>
    public bool IsProminent => _applied.Volume > 0 && _sound?.Data is { } data && data.Seconds - _age > MathF.Min(2, data.Seconds / 2);
    public bool IsOver { get; private set; }
    public bool IsStopping => _afterFade == AudioAction.Stop;

    public void Begin(float fadeIn)
    {
        if (Exists(Target))
            _place = Target.Transform.Position;
        _pitch = MathF.Max(0.01f, AudioSystem.Random.Range(Def.Pitch.x, Def.Pitch.y));
        if (Def.Spread > 0)
            _pan = AudioSystem.Random.Range(-Def.Spread, Def.Spread);
        if (Def.Depth > 0)
            _nearness = 1 - AudioSystem.Random.Range(0, Def.Depth);
        if (fadeIn > 0)
            Fade(0, 1, fadeIn, FadeCurve.Sine, AudioAction.Resume);
        if (Address is null)
            return;
        _sound = SoundHold.Take(Address);
        StartWhenReady();
    }

    public void Act(AudioAction action, float seconds, FadeCurve curve)
    {
        if (IsOver || IsStopping)
            return;
        if (action == AudioAction.Resume)
        {
            if (!_isPaused && _afterFade != AudioAction.Pause)
                return;
            SetPaused(false);
            Fade(Loudness, 1, seconds, curve, action);
            return;
        }
        Fade(Loudness, 0, seconds, curve, action);
        if (IsStopping)
            LeaveSurroundings();
        if (seconds <= 0 || _isPaused)
            FinishFade();
    }

    public void Step(float delta)
    {
        if (IsOver)
            return;
        // A loop on a destroyed object would never end.
        if (Def.Loops && Target is not null && !Exists(Target))
            Act(AudioAction.Stop, 0.2f, FadeCurve.Sine);

        _fadeAge += delta;
        if (_fadeAge >= _fadeLength)
            FinishFade();
        if (_isPaused || IsOver)
            return;

        if (_sound is null)
        {
            // A loop may get a sound when its group changes.
            _age += delta;
            if (!Def.Loops && _age >= Def.Fade)
                End();
            return;
        }
        if (!_hasStarted && !StartWhenReady())
            return;
        Hear();

        // The frame in which the sound began may have spent its time before that; counting it would cut a short sound off.
        if (_isCounting)
            _age += delta * _applied.Pitch;
        _isCounting = true;
        if (!Def.Loops && _age >= _sound.Data!.Seconds)
            End();
    }

    /// <summary>Starts what is heard around it, which may add events.</summary>
    public void StepSurroundings(float delta)
    {
        if (!_isPaused)
            _around?.Step(delta);
    }

    public void End()
    {
        if (IsOver)
            return;
        IsOver = true;
        LeaveSurroundings();
        if (_voice != 0)
            EngineHost.Sound.Stop(_voice);
        _sound?.Let();
        _voice = 0;
        _sound = null;
    }

    /// <summary>Pauses the voice or lets it go on, whichever it should do now.</summary>
    public void PauseVoice()
    {
        if (_voice != 0)
            EngineHost.Sound.Pause(_voice, _isPaused || AudioSystem.IsHeld);
    }

    private void LeaveSurroundings()
    {
        _around?.End();
        _around = null;
    }

    private float Loudness
    {
        get
        {
            var share = _fadeLength > 0 ? MathF.Min(1, _fadeAge / _fadeLength) : 1;
            if (_curve == FadeCurve.Sine)
                share = _fadeTo > _fadeFrom ? MathF.Sin(share * MathF.PI / 2) : 1 - MathF.Cos(share * MathF.PI / 2);
            return _fadeFrom + (_fadeTo - _fadeFrom) * share;
        }
    }

    private void Fade(float from, float to, float seconds, FadeCurve curve, AudioAction after)
    {
        _fadeFrom = from;
        _fadeTo = to;
        _fadeLength = seconds;
        _fadeAge = 0;
        _curve = curve;
        _afterFade = after;
    }

    private void FinishFade()
    {
        if (_afterFade == AudioAction.Stop)
            End();
        else if (_afterFade == AudioAction.Pause)
            SetPaused(true);
    }

    private void SetPaused(bool paused)
    {
        if (_isPaused == paused)
            return;
        _isPaused = paused;
        PauseVoice();
    }

    private bool StartWhenReady()
    {
        if (!_sound!.IsDone)
            return false;
        if (_sound.Data is not { } data)
        {
            if (!Def.Loops)
                End();
            return false;
        }
        _hasStarted = true;
        _applied = Mix();
        _voice = EngineHost.Sound.Start(data, Def.Loops, _applied.Volume, _applied.Pitch, _applied.Pan);
        if (_isPaused || AudioSystem.IsHeld)
            PauseVoice();
        if (Def.Loops && !IsStopping)
            _around = AudioSystem.Around(Address!);
        return true;
    }

    private void Hear()
    {
        var now = Mix();
        if (now == _applied)
            return;
        _applied = now;
        if (_voice != 0)
            EngineHost.Sound.Change(_voice, now.Volume, now.Pitch, now.Pan);
    }

    private (float Volume, float Pitch, float Pan) Mix()
    {
        var (volume, pitch) = AudioSystem.BusLevel(Def.Bus);
        volume *= Def.Volume * _nearness * Loudness;
        if (Def.Range <= 0 || AudioListener.Active is not { } listener)
            return (volume, pitch * _pitch, _pan);

        if (Exists(Target))
            _place = Target.Transform.Position;
        var way = _place - (Vec2)listener.Transform.Position;
        return (volume * MathF.Max(0, 1 - way.Length / Def.Range), pitch * _pitch, Math.Clamp(way.x / Def.Range, -1, 1));
    }
}
