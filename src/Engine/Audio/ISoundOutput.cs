namespace Brightoak.Engine;

/// <summary>Plays sample buffers; what plays when is decided above it. A voice frees itself when it ends.</summary>
public interface ISoundOutput
{
    /// <summary>Starts a sound and returns its voice id; 0 if it is inaudible. Pan runs from -1 (left) to 1.</summary>
    int Start(SoundData data, bool looping, float volume, float pitch, float pan);

    void Change(int voice, float volume, float pitch, float pan);
    void Pause(int voice, bool paused);
    void Stop(int voice);

    /// <summary>Frees the resources of unloaded samples.</summary>
    void Forget(SoundData data);

    /// <summary>Called for every posted event, known or not.</summary>
    void Posted(string eventName, SceneObject? target) { }
}
