namespace Brightoak.Engine;

/// <summary>
/// Plays sounds by event name, with states and parameters. Without an audio device everything runs silently with the same timing. Unknown
/// names log one warning and are then ignored.
/// </summary>
public static class Audio
{
    /// <summary>All banks of the project.</summary>
    public static IReadOnlyCollection<SoundBank> Banks => AudioSystem.Banks;

    /// <summary>While this is set, all sounds stand still. Then they go on where they were.</summary>
    public static bool IsHeld
    {
        get => AudioSystem.IsHeld;
        set => AudioSystem.Hold(value);
    }

    /// <summary>Diagnostic messages that were sent to <see cref="Monitor"/>.</summary>
    public static event Action<string, MonitorLevel>? Monitored;

    /// <summary>Sets the sound project and loads the bank "Init".</summary>
    public static void Open(SoundProject project) => AudioSystem.Open(project);

    /// <summary>Returns the id of an event's name; 0 for an empty name.</summary>
    public static uint EventId(string name)
    {
        if (name.Length == 0)
            return 0;
        var id = 2166136261;
        foreach (var c in name)
            id = (id ^ c) * 16777619;
        return Math.Max(id, 1);
    }

    /// <summary>Starts an event on an object and returns its playing id; 0 if there is no such event.</summary>
    public static uint Post(
        string eventName,
        SceneObject? target = null,
        AudioNotice wanted = AudioNotice.None,
        AudioCallback? callback = null,
        object? cookie = null
    ) => AudioSystem.Post(eventName, target, (wanted & AudioNotice.EndOfEvent) != 0 ? callback : null, cookie);

    /// <summary>Stops, pauses or resumes all instances of an event, on one object or on all.</summary>
    public static void Act(string eventName, AudioAction action, SceneObject? target = null) => Act(EventId(eventName), action, target);

    /// <inheritdoc cref="Act(string, AudioAction, SceneObject?)"/>
    public static void Act(
        uint eventId,
        AudioAction action,
        SceneObject? target = null,
        int milliseconds = 0,
        FadeCurve curve = FadeCurve.Linear
    ) => AudioSystem.Act(eventId, action, target, milliseconds / 1000f, curve);

    /// <summary>Sets a group's global state; "None" clears it.</summary>
    public static void SetState(string group, string state) => AudioSystem.SetState(group, state);

    public static string GetState(string group) => AudioSystem.GetState(group, null);

    /// <summary>Sets the state of a group for the sounds of one object.</summary>
    public static void SetSwitch(string group, string state, SceneObject target) => AudioSystem.SetSwitch(group, state, target);

    public static AudioResult SetParameter(string name, float value) => AudioSystem.SetParameter(name, value);

    /// <summary>Writes as many of an object's playing ids as fit, and returns their number.</summary>
    public static int PlayingIds(SceneObject target, Span<uint> into) => AudioSystem.PlayingIds(target, into);

    /// <summary>Returns the event id of a playing id; 0 once it has ended.</summary>
    public static uint EventOf(uint playingId) => AudioSystem.EventOf(playingId);

    /// <summary>Registers an object, so that it can have switches of its own. <see cref="SetSwitch"/> does it too.</summary>
    public static void Register(SceneObject target) => AudioSystem.Register(target);

    /// <summary>Unregisters all objects and stops their sounds.</summary>
    public static void UnregisterAll() => AudioSystem.UnregisterAll();

    public static void Load(SoundBank bank) => bank.Load();

    public static void Unload(SoundBank bank) => bank.Free();

    public static AudioResult ClearBanks()
    {
        foreach (var bank in Banks)
            bank.Free();
        return AudioResult.Success;
    }

    public static void Monitor(string text, MonitorLevel level = MonitorLevel.Message) => Safe.Run(Monitored, text, level);

    internal static void Reset() => Monitored = null;
}
