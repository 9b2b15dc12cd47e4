/*
 * Sends sounds to the engine along two routes. Paths that start with play_spell_ are themselves
 * event names and go to PostEventWithBankLoad, whose coroutine waits for the bank without cooldown
 * or probability. Other paths lead to an AudioEvent, taken from the definition or loaded as an
 * asset, and Post applies its cooldown, probability and delay. The times in
 * m_audioEventLastPostedAt are kept by event name, so all targets share one cooldown.
 */
using System.Collections;
using AudioWrappers.Core;

/// <summary>Plays the sounds that definitions name, as their events' rules allow.</summary>
public sealed partial class AudioEventHandler : SingletonAudioScript<AudioEventHandler>
{
    private const float DEFAULT_SOUNDBANK_LOADING_TIMEOUT_SECONDS = 10;
    private const string SpellPrefix = "play_spell_",
        Unused = "Unused";

    /// <summary>A separate stream, so that sounds don't disturb a seeded battle's random numbers.</summary>
    private static readonly RandomStream s_chance = new(1);

    private readonly Dictionary<string, float> m_audioEventLastPostedAt = [];

    public void PostAudioEvent(AudioEvent? audioEvent, SceneObject? target) => Post(audioEvent, 0, target);

    /// <summary>The definition's name tells a reader of the call what sounds.</summary>
    public void PostAudioEvent(SoundDef def, string defName, SceneObject? target)
    {
        // Past this check the path is neither null nor empty, which the "!" below relies on.
        if (!ValidateSoundDefPath(def.Path, defName, target))
            return;
        if (def.Path!.StartsWith(SpellPrefix, StringComparison.Ordinal))
            PostEventWithBankLoad(def.Path, target, 0);
        else
            Post(ValidateAudioEventAssetPath(def, false, ""), def.Delay, target);
    }

    /// <summary>Whether enough time has passed since the last sound of this name; the clock starts again when it has.</summary>
    public bool CooldownCheck(AudioEvent audioEvent)
    {
        // Fast play shortens the cooldown, which is measured in unscaled time. A cooldown of 1 at
        // scale 2 waits 0.5 seconds: after a sound at 10.0, one at 10.4 is refused and one at 10.5
        // passes.
        var wait = audioEvent.Cooldown / GlobalAudioHandler.GetAudioTimeScale();
        // Without a cooldown no time is recorded, so such events don't enter the dictionary here.
        if (wait <= 0)
            return true;
        var now = Clock.UnscaledTime;
        // A refusal leaves the stored time alone, so repeated attempts don't prolong the wait.
        if (m_audioEventLastPostedAt.TryGetValue(audioEvent.Name, out var last) && now < last + wait)
            return false;
        m_audioEventLastPostedAt[audioEvent.Name] = now;
        return true;
    }

    /// <summary>
    /// At 100 percent no number is drawn, so sure sounds don't advance the random stream.
    /// </summary>
    public static bool ProbabilityCheck(AudioEvent audioEvent) =>
        audioEvent.Probability == 100 || s_chance.Range(1, 100) <= audioEvent.Probability;

    /// <summary>
    /// An empty path and the exact word "Unused" both mean silence. Whether an asset exists is not
    /// checked here.
    /// </summary>
    public static bool ValidateSoundDefPath(string? defPath, string defName, SceneObject? target) =>
        !string.IsNullOrEmpty(defPath) && defPath != Unused;

    public static AudioEvent? ValidateAudioEventAssetPath(SoundDef def, bool isGeneric, string genericEventName)
    {
        // An event attached to the definition wins over any path, generic or not.
        if (def.audioEvent is { } own)
            return own;
        var path = AudioEventPaths.Below(isGeneric ? genericEventName : def.Path ?? "");
        var found = Assets.BuiltIn<AudioEvent>(path);
        if (found is null)
            Log.Audio.Warning($"Failed to load audio event: \\{path}");
        // Null after a failed load is fine for callers that pass it on, since Post ignores a null
        // event.
        return found;
    }

    /// <summary>Sends a spell's event as soon as its bank is there.</summary>
    public void PostEventWithBankLoad(string eventName, SceneObject? target, float delay)
    {
        // A name that yields no bank is dropped without a sound or a log entry.
        if (GlobalAudioHandler.GetSoundbankName(eventName) is { } bank)
            Run(LoadBankAndPostEvent(eventName, bank, target, delay));
    }

    /// <summary>The sound that all characters of a size share, unless the definition brings one of its own.</summary>
    public void PlayGenericCharacterSound(
        SoundDef def,
        string soundType,
        CharacterDef.CharacterSize size,
        CharacterGo.UiOwnerTypes owner,
        SceneObject? target
    )
    {
        if (soundType.Length == 0)
            return;
        var name = AudioEventPaths.Generic(soundType, size, owner == CharacterGo.UiOwnerTypes.Hero);
        PostAudioEvent(ValidateAudioEventAssetPath(def, true, name), target);
    }

    private void Post(AudioEvent? audioEvent, float extraDelay, SceneObject? target)
    {
        // The order matters: the draw is made only after the cooldown has passed, so refused
        // repeats use up no random numbers.
        if (audioEvent is null || !CooldownCheck(audioEvent) || !ProbabilityCheck(audioEvent))
            return;
        var delay = audioEvent.Delay + extraDelay;
        // Delays are in game time, so they shrink with fast play: 0.6 from the event plus 0.4
        // extra at scale 2 is sent as 0.5 seconds.
        if (delay > 0)
            AudioWrapper.Instance?.PostEvent(audioEvent.Name, target, delay / GlobalAudioHandler.GetAudioTimeScale());
        else
            AudioWrapper.Instance?.PostEvent(audioEvent.Name, target);
    }

    private static IEnumerator LoadBankAndPostEvent(string eventName, string soundbankName, SceneObject? target, float delay)
    {
        var start = Clock.Time;
        while (Clock.Time < start + delay)
            yield return null;
        // A missing handler also counts as not loaded, so the loop then runs until the timeout.
        while (GlobalAudioHandler.Instance?.CheckLoadedIngameBank(soundbankName) != true)
        {
            // The limit counts from the end of the delay: with a delay of 2, waiting stops 12
            // seconds of game time after the start.
            if (Clock.Time >= start + delay + DEFAULT_SOUNDBANK_LOADING_TIMEOUT_SECONDS)
            {
                Log.Audio.Warning("Audio event timeout, bank loading failed for event: " + eventName);
                yield break;
            }
            yield return null;
        }
        AudioWrapper.Instance?.PostEvent(eventName, target);
    }
}
