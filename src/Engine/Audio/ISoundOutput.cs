namespace Brightoak.Engine;

/// <summary>Plays buffers; all that decides what sounds when stands above it. A voice that has played to its end frees itself.</summary>
public interface ISoundOutput
{
    /// <summary>Starts a sound and returns the number of its voice; 0 when nothing can be heard. Pan runs from -1, left, to 1.</summary>
    int Start(SoundData data, bool looping, float volume, float pitch, float pan);

    void Change(int voice, float volume, float pitch, float pan);
    void Pause(int voice, bool paused);
    void Stop(int voice);

    /// <summary>Frees what belongs to samples that are gone.</summary>
    void Forget(SoundData data);

    /// <summary>Hears of every event that is posted, known or not.</summary>
    void Posted(string eventName, SceneObject? target) { }
}
