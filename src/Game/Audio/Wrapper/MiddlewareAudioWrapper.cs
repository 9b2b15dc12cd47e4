using System.Collections;
using System.Globalization;
using AudioWrappers.Core;

/// <summary>Passes the game's sounds on to the engine. The start-up scene holds the one instance.</summary>
public sealed partial class MiddlewareAudioWrapper : Component, IAudioWrapper
{
    private const int MostPlayingIds = 30;

    private static bool isInitiated;

    private uint eventId;
    private Camera? mainCamera;
    private AudioListener? middlewareListener;
    private AudioResult middlewareResult;
    private bool shouldPlayOneShot;
    private bool isListenerPositioned;

    public bool Is2DListener { get; set; }

    /// <summary>How far the listener stands from the camera, in units of the world.</summary>
    public float smoothPan { get; set; } = 25;

    private readonly Dictionary<string, SoundBank> m_includedSoundBanksByName = [];
    private string? currentAmbienceEventName;
    private string? currentMusicEventName;

    public void PostEvent(string? eventName) => PostEvent(eventName, null, 0f);

    public void PostEvent(string? eventName, float delay) => PostEvent(eventName, null, delay);

    public void PostEvent(string? eventName, SceneObject? target) => PostEvent(eventName, target, 0f);

    public void PostEvent(string? eventName, SceneObject? target, float delay) => ProcessPostedEvent(eventName, target, delay, null);

    public void PostEvent(string? eventName, EventAction eventAction) => PostEvent(eventName, null, eventAction);

    public void PostEvent(string? eventName, SceneObject? target, EventAction eventAction) =>
        ProcessPostedEvent(eventName, target, 0, ConvertGenericEventAction(eventAction));

    public void PostEvent(string? eventName, AudioCallBackTypes cb, Action<AudioCallBackTypes, string> callback) =>
        PostEvent(eventName, null, cb, callback);

    public void PostEvent(string? eventName, SceneObject? target, AudioCallBackTypes cb, Action<AudioCallBackTypes, string> callback)
    {
        if (!isInitiated || string.IsNullOrEmpty(eventName))
            return;
        Audio.Post(eventName, OrOwn(target), (AudioNotice)cb, OnMiddlewareCallback, callback);
    }

    public void PostEventArgs<T>(string? eventName, T args, float delay)
        where T : EventArgs
    {
        if (!isInitiated || string.IsNullOrEmpty(eventName))
            return;
        var source = args as AudioEventArgs;
        source?.MappedEventName = eventName;
        Run(PostFromSource(eventName, source?.SourceSceneObject, delay));
    }

    public void StopEvent(string? eventName, SceneObject? target) => PostEvent(eventName, target, EventAction.Stop);

    public void StopEvent(string? eventName, SceneObject? target, int fadeOutTime) =>
        ActById(eventName, target, AudioAction.Stop, fadeOutTime, FadeCurve.Sine);

    public void StopEvent(string? eventName, string? optionalParam, SceneObject? target, int fadeOutTime) =>
        ProcessPostedEvent(eventName, target, fadeOutTime, AudioAction.Stop);

    public void PauseEvent(string? eventName, int fadeOutTime) => ActById(eventName, null, AudioAction.Pause, fadeOutTime, FadeCurve.Sine);

    public void PauseEvent(string? eventName, int fadeOutTime, float delay) =>
        throw new NotImplementedException("an event cannot be paused later");

    public void ResumeEvent(string? eventName, int fadeInTime) => ActById(eventName, null, AudioAction.Resume, fadeInTime, FadeCurve.Sine);

    public bool IsEventPlayingOnSceneObject(string[] eventNames, SceneObject? target)
    {
        Span<uint> playing = stackalloc uint[MostPlayingIds];
        var count = Math.Min(Audio.PlayingIds(OrOwn(target), playing), MostPlayingIds);
        if (count != eventNames.Length)
            return false;
        for (var i = 0; i < count; i++)
            playing[i] = Audio.EventOf(playing[i]);
        foreach (var name in eventNames)
        {
            if (!playing[..count].Contains(Audio.EventId(name)))
                return false;
        }
        return true;
    }

    public void RegisterSceneObject(SceneObject target) => Audio.Register(target);

    public void LogMiddleware(string text)
    {
        EngineLog.Write(LogLevel.Log, text);
        Audio.Monitor(text);
    }

    public void LogMiddlewareError(string text)
    {
        EngineLog.Write(LogLevel.Warning, $"{nameof(MiddlewareAudioWrapper)} error: {text}");
        Audio.Monitor(text, MonitorLevel.Error);
    }

    protected override void OnWake()
    {
        AudioWrapper.Instance = this;
        InitAudioListener();
        isInitiated = true;
        foreach (var bank in Audio.Banks)
            m_includedSoundBanksByName[bank.Name] = bank;
    }

    protected override void OnLateUpdate() => PlaceListener();

    protected override void OnDestroyed()
    {
        if (AudioWrapper.Instance != this)
            return;
        Audio.UnregisterAll();
        isInitiated = false;
    }

    private static AudioAction ConvertGenericEventAction(EventAction action) =>
        action switch
        {
            EventAction.Stop => AudioAction.Stop,
            EventAction.Pause => AudioAction.Pause,
            _ => AudioAction.Resume,
        };

    private static void OnMiddlewareCallback(object? cookie, AudioNotice kind, uint playingId)
    {
        if (cookie is Action<AudioCallBackTypes, string> callback)
            callback((AudioCallBackTypes)kind, playingId.ToString(CultureInfo.InvariantCulture));
    }

    private SceneObject OrOwn(SceneObject? target) => Exists(target) ? target : Object;

    private void ProcessPostedEvent(string? eventName, SceneObject? target, float delay, AudioAction? action)
    {
        if (!isInitiated || string.IsNullOrEmpty(eventName))
            return;
        if (delay > 0)
            Run(PostLater(eventName, target, delay, action));
        else
            PostNow(eventName, target, action);
    }

    private IEnumerator PostLater(string eventName, SceneObject? target, float delay, AudioAction? action)
    {
        yield return Wait.RealSeconds(delay);
        PostNow(eventName, target, action);
    }

    private void PostNow(string eventName, SceneObject? target, AudioAction? action)
    {
        if (action is { } act)
            Audio.Act(eventName, act, OrOwn(target));
        else
            Audio.Post(eventName, OrOwn(target));
    }

    private IEnumerator PostFromSource(string eventName, SceneObject? source, float delay)
    {
        if (delay > 0)
            yield return Wait.RealSeconds(delay);
        if (Exists(source))
            Audio.Post(eventName, source);
        else
            EngineLog.Write(LogLevel.Warning, "No mapped method found for custom audio event" + eventName);
    }

    private void ActById(string? eventName, SceneObject? target, AudioAction action, int milliseconds, FadeCurve curve)
    {
        if (!isInitiated || string.IsNullOrEmpty(eventName))
            return;
        eventId = Audio.EventId(eventName);
        Audio.Act(eventId, action, OrOwn(target), milliseconds, curve);
    }
}
