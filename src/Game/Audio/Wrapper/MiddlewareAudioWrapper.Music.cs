using System.Collections;
using AudioWrappers.Core;

// What sounds in the background.
public sealed partial class MiddlewareAudioWrapper
{
    /// <summary>A separate stream, so that sounds don't disturb a seeded battle's random numbers.</summary>
    private readonly RandomStream _random = new(1);

    public void PlayAmbience(string? ambienceEventName)
    {
        if (!isInitiated || string.IsNullOrEmpty(ambienceEventName) || ambienceEventName == currentAmbienceEventName)
            return;
        StopAmbience();
        PostEvent(ambienceEventName);
        currentAmbienceEventName = ambienceEventName;
    }

    public void StopAmbience()
    {
        if (string.IsNullOrEmpty(currentAmbienceEventName))
            return;
        shouldPlayOneShot = false;
        Audio.Act(currentAmbienceEventName, AudioAction.Stop);
        currentAmbienceEventName = null;
    }

    public IEnumerator PlayAmbienceOneShot(string? eventName, float minTime, float maxTime, bool shouldPlay)
    {
        shouldPlayOneShot = shouldPlay;
        while (shouldPlayOneShot)
        {
            PostEvent(eventName);
            yield return Wait.Seconds(_random.Range(minTime, maxTime));
        }
    }

    public IEnumerator PlayAmbienceOneShot(
        string? eventName,
        float minTime,
        float maxTime,
        bool shouldPlay,
        string parameterName,
        float minParameterValue,
        float maxParameterValue
    )
    {
        shouldPlayOneShot = shouldPlay;
        while (shouldPlayOneShot)
        {
            SetParameter(parameterName, _random.Range(minParameterValue, maxParameterValue));
            PostEvent(eventName);
            yield return Wait.Seconds(_random.Range(minTime, maxTime));
        }
    }

    public void PlayMusic(string? musicEventName)
    {
        if (!isInitiated)
            return;
        if (musicEventName == currentMusicEventName)
        {
            ResumeMusic();
            return;
        }
        StopMusic(0);
        currentMusicEventName = musicEventName;
    }

    public void StopMusic() => throw new NotImplementedException("music stops with a fade");

    public void StopMusic(float fadeOutTime)
    {
        if (!isInitiated || string.IsNullOrEmpty(currentMusicEventName))
            return;
        StopEvent(currentMusicEventName, null, (int)fadeOutTime);
        currentMusicEventName = null;
    }

    public void PauseMusic() => PostEvent(currentMusicEventName, EventAction.Pause);

    public void ResumeMusic() => ActById(currentMusicEventName, null, AudioAction.Resume, 0, FadeCurve.Linear);
}
