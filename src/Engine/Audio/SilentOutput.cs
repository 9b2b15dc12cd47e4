namespace Brightoak.Engine;

/// <summary>The output for runs without an audio device.</summary>
public class SilentOutput : ISoundOutput
{
    public virtual int Start(SoundData data, bool looping, float volume, float pitch, float pan) => 0;

    public virtual void Change(int voice, float volume, float pitch, float pan) { }

    public virtual void Pause(int voice, bool paused) { }

    public virtual void Stop(int voice) { }

    public virtual void Forget(SoundData data) { }

    public virtual void Posted(string eventName, SceneObject? target) { }
}
