using System.Collections;

namespace AudioWrappers.Core;

/// <summary>
/// Plays what the sound project knows by name. Events without a target come from the wrapper's own object. Delays are in
/// real seconds; fades are in milliseconds unless stated otherwise.
/// </summary>
public interface IAudioWrapper
{
    void PostEvent(string? eventName);
    void PostEvent(string? eventName, float delay);
    void PostEvent(string? eventName, SceneObject? target);
    void PostEvent(string? eventName, SceneObject? target, float delay);
    void PostEvent(string? eventName, AudioCallBackTypes cb, Action<AudioCallBackTypes, string> callback);
    void PostEvent(string? eventName, SceneObject? target, AudioCallBackTypes cb, Action<AudioCallBackTypes, string> callback);
    void PostEvent(string? eventName, EventAction eventAction);
    void PostEvent(string? eventName, SceneObject? target, EventAction eventAction);
    void PostEventArgs<T>(string? eventName, T args, float delay)
        where T : EventArgs;

    void StopEvent(string? eventName, SceneObject? target);
    void StopEvent(string? eventName, SceneObject? target, int fadeOutTime);

    /// <summary>Stops the event after a number of seconds, without a fade.</summary>
    void StopEvent(string? eventName, string? optionalParam, SceneObject? target, int fadeOutTime);

    void PauseEvent(string? eventName, int fadeOutTime);
    void PauseEvent(string? eventName, int fadeOutTime, float delay);
    void ResumeEvent(string? eventName, int fadeInTime);

    void PlayAmbience(string? ambienceEventName);
    void StopAmbience();

    /// <summary>A routine for the caller to run: the event sounds again and again, with a random pause of game time between.</summary>
    IEnumerator PlayAmbienceOneShot(string? eventName, float minTime, float maxTime, bool shouldPlay);

    /// <inheritdoc cref="PlayAmbienceOneShot(string?, float, float, bool)"/>
    IEnumerator PlayAmbienceOneShot(
        string? eventName,
        float minTime,
        float maxTime,
        bool shouldPlay,
        string parameterName,
        float minParameterValue,
        float maxParameterValue
    );

    /// <summary>Records which music plays; setting the music state starts it.</summary>
    void PlayMusic(string? musicEventName);
    void StopMusic();
    void StopMusic(float fadeOutTime);
    void PauseMusic();
    void ResumeMusic();

    void SetState(string stateGroup, float duration);

    /// <summary>A duration above 0 clears the group after that many real seconds.</summary>
    void SetState(string stateGroup, string stateName, float duration);
    void RemoveState(string stateNameGroup);

    bool IsBankLoaded(string bankName);
    void LoadBank(string bankName);
    void UnLoadBank(string bankName);
    void ClearBanks();

    void SetSwitch(string eventNameGroupName, string componentNameSwitchState, SceneObject? target);
    void SetParameter(string gameParameter, float value);
    void SetParameter(string eventName, string parameterName, float value);
    void SetParameter(string eventName, string parameterName, float value, SceneObject? target);

    void RefreshAudioListener();
    SceneObject? GetActiveListener();

    /// <summary>Whether just these events play on the object, each once.</summary>
    bool IsEventPlayingOnSceneObject(string[] eventNames, SceneObject? target);
}
