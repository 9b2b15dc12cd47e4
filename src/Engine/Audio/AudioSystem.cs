namespace Brightoak.Engine;

/// <summary>Updates the playing events and raises their end callbacks.</summary>
internal static partial class AudioSystem
{
    private static readonly Dictionary<string, SoundBank> s_banks = [];
    private static readonly Dictionary<string, (uint Id, SoundEventDef? Def)> s_events = [];
    private static readonly HashSet<string> s_warned = [];
    private static readonly List<PlayingEvent> s_playing = [],
        s_over = [];
    private static readonly Dictionary<string[], int> s_lastChoice = [];
    private static SoundProject? s_project;
    private static uint s_lastId;

    /// <summary>A separate stream, so that sounds don't disturb a seeded battle's random numbers.</summary>
    public static RandomStream Random { get; } = new(1);

    public static IReadOnlyCollection<SoundBank> Banks => s_banks.Values;

    public static bool IsHeld { get; private set; }

    public static void Hold(bool held)
    {
        if (held == IsHeld)
            return;
        IsHeld = held;
        foreach (var playing in s_playing)
            playing.PauseVoice();
    }

    public static void Open(SoundProject project)
    {
        UnregisterAll();
        foreach (var bank in s_banks.Values)
            bank.Free();
        s_banks.Clear();
        s_buses.Clear();
        s_parameters.Clear();
        s_events.Clear();
        s_lastChoice.Clear();

        s_project = project;
        foreach (var (name, sounds) in project.Banks)
            s_banks.Add(name, new SoundBank(name, sounds));
        if (!s_banks.ContainsKey("Init"))
            s_banks.Add("Init", new SoundBank("Init", []));
        foreach (var (name, bus) in project.Buses)
            s_buses.Add(name, new Bus(bus));
        foreach (var (name, parameter) in project.Parameters)
            s_parameters.Add(name, parameter.Default);
        MixBuses(float.PositiveInfinity);
        s_banks["Init"].Load();
    }

    public static void Step(ISoundOutput output)
    {
        foreach (var bank in s_banks.Values)
            bank.Step();
        MixBuses(Clock.UnscaledDelta);
        if (s_statesChanged)
            FollowStates();
        if (IsHeld)
            return;

        foreach (var playing in s_playing)
            playing.Step(Clock.UnscaledDelta);
        for (int i = 0, count = s_playing.Count; i < count; i++)
            s_playing[i].StepSurroundings(Clock.UnscaledDelta);
        for (var i = s_playing.Count - 1; i >= 0; i--)
        {
            if (!s_playing[i].IsOver)
                continue;
            s_over.Add(s_playing[i]);
            s_playing.RemoveAt(i);
        }
        // Callbacks may post new events. They run oldest first.
        for (var i = s_over.Count - 1; i >= 0; i--)
            Notify(s_over[i]);
        s_over.Clear();
    }

    public static uint Post(string name, SceneObject? target, AudioCallback? callback, object? cookie)
    {
        EngineHost.Sound.Posted(name, target);
        if (s_project is null || name.Length == 0)
            return 0;
        var (eventId, def) = Find(name);
        if (def is null)
        {
            Warn(name, "event");
            return 0;
        }

        foreach (var stopped in def.Stops)
        {
            foreach (var playing in s_playing)
            {
                if (SoundProject.Fits(stopped, playing.Name))
                    playing.Act(AudioAction.Stop, def.Fade, FadeCurve.Sine);
            }
        }
        if (HasJustSounded(eventId, def.Gap))
            return Start(name, eventId, def, target, null, 0, callback, cookie).Id;
        MakeRoom(eventId, def.Limit);
        return Start(name, eventId, def, target, Choose(def, target), 0, callback, cookie).Id;
    }

    public static void Act(uint eventId, AudioAction action, SceneObject? target, float seconds, FadeCurve curve)
    {
        foreach (var playing in s_playing)
        {
            if (playing.EventId == eventId && (target is null || playing.Target == target))
                playing.Act(action, seconds, curve);
        }
    }

    public static int PlayingIds(SceneObject target, Span<uint> into)
    {
        var count = 0;
        foreach (var playing in s_playing)
        {
            if (playing.IsOver || playing.Id == 0 || playing.Target != target)
                continue;
            if (count < into.Length)
                into[count] = playing.Id;
            count++;
        }
        return count;
    }

    public static uint EventOf(uint playingId)
    {
        foreach (var playing in s_playing)
        {
            if (playing.Id == playingId && !playing.IsOver)
                return playing.EventId;
        }
        return 0;
    }

    public static void UnregisterAll()
    {
        foreach (var playing in s_playing)
            playing.End();
        s_switches.Clear();
    }

    public static void Reset()
    {
        UnregisterAll();
        s_banks.Clear();
        s_buses.Clear();
        s_states.Clear();
        s_parameters.Clear();
        s_events.Clear();
        s_lastChoice.Clear();
        s_warned.Clear();
        s_playing.Clear();
        s_over.Clear();
        s_project = null;
        s_lastId = 0;
        s_statesChanged = false;
        IsHeld = false;
        Random.Seed(1);
        SoundHold.Reset();
        AudioListener.Reset();
        Audio.Reset();
    }

    /// <summary>The events around a looping sound; null if there are none.</summary>
    public static Surroundings? Around(string address) =>
        s_project!.Around.TryGetValue(address, out var events)
            ? new Surroundings(Array.ConvertAll(events, static name => (name, Find(name).Def ?? new SoundEventDef())))
            : null;

    public static void Scatter(string name, SoundEventDef def) =>
        Start(name, Audio.EventId(name), def, null, Choose(def, null), 0, null, null);

    private static PlayingEvent Start(
        string name,
        uint eventId,
        SoundEventDef def,
        SceneObject? target,
        string? address,
        float fadeIn,
        AudioCallback? callback,
        object? cookie
    )
    {
        var playing = new PlayingEvent
        {
            Id = ++s_lastId,
            Name = name,
            EventId = eventId,
            Def = def,
            Target = target,
            Address = address,
            Callback = callback,
            Cookie = cookie,
        };
        s_playing.Add(playing);
        playing.Begin(fadeIn);
        return playing;
    }

    /// <summary>Looping events switch to the sound that their group now selects, and keep their playing id.</summary>
    private static void FollowStates()
    {
        s_statesChanged = false;
        var count = s_playing.Count;
        for (var i = 0; i < count; i++)
        {
            var old = s_playing[i];
            if (!old.Def.Loops || old.Def.Group.Length == 0 || old.IsStopping || old.IsOver || StillFits(old))
                continue;
            // What has only just begun was probably never meant, so it goes as fast as it came.
            var fade = MathF.Min(old.Def.Fade, old.Age);
            var id = old.Id;
            var next = Start(old.Name, old.EventId, old.Def, old.Target, Choose(old.Def, old.Target), fade, old.Callback, old.Cookie);
            next.Id = id;
            old.Id = 0;
            old.Callback = null;
            old.Act(AudioAction.Stop, fade, FadeCurve.Sine);
        }
    }

    private static bool StillFits(PlayingEvent playing)
    {
        var choices = Choices(playing.Def, playing.Target);
        return playing.Address is null ? choices.Length == 0 : Array.IndexOf(choices, playing.Address) >= 0;
    }

    private static string? Choose(SoundEventDef def, SceneObject? target)
    {
        var choices = Choices(def, target);
        if (choices.Length < 2)
            return choices.Length == 0 ? null : choices[0];
        // A sound that has just been heard isn't chosen again.
        var last = s_lastChoice.TryGetValue(choices, out var known) ? known : -1;
        var next = last < 0 ? Random.Range(0, choices.Length) : (last + Random.Range(1, choices.Length)) % choices.Length;
        s_lastChoice[choices] = next;
        return choices[next];
    }

    private static string[] Choices(SoundEventDef def, SceneObject? target)
    {
        if (def.Group.Length == 0)
            return def.Sounds;
        var state = GetState(def.Group, target);
        if (def.Detail.Length > 0 && def.Choices.TryGetValue($"{state}:{GetState(def.Detail, target)}", out var exact))
            return exact;
        return def.Choices.TryGetValue(state, out var chosen) ? chosen : def.Sounds;
    }

    private static (uint Id, SoundEventDef? Def) Find(string name)
    {
        if (!s_events.TryGetValue(name, out var known))
            s_events[name] = known = (Audio.EventId(name), s_project!.Find(name));
        return known;
    }

    private static bool HasJustSounded(uint eventId, float seconds)
    {
        foreach (var playing in s_playing)
        {
            if (playing.EventId == eventId && playing is { Address: not null, IsOver: false } && playing.Age < seconds)
                return true;
        }
        return false;
    }

    private static void MakeRoom(uint eventId, int limit)
    {
        PlayingEvent? oldest = null;
        var count = 0;
        foreach (var playing in s_playing)
        {
            if (playing.EventId != eventId || playing.IsOver || playing.IsStopping)
                continue;
            oldest ??= playing;
            count++;
        }
        if (count >= limit)
            oldest?.Act(AudioAction.Stop, 0.05f, FadeCurve.Linear);
    }

    private static void Notify(PlayingEvent playing)
    {
        if (playing.Callback is not { } callback)
            return;
        try
        {
            callback(playing.Cookie, AudioNotice.EndOfEvent, playing.Id);
        }
        catch (Exception exception)
        {
            EngineLog.Write(exception);
        }
    }

    private static void Warn(string name, string kind)
    {
        if (s_warned.Add(kind + name))
            EngineLog.Write(LogLevel.Warning, $"The sound project has no {kind} \"{name}\"");
    }
}
