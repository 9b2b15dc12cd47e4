namespace Brightoak.Engine.Desktop;

/// <summary>One playing of a sound on the device.</summary>
internal interface IVoice
{
    void Play();
    void Change(float volume, float pitch, float pan);
    void Pause(bool paused);

    /// <summary>Called once a frame; false when the sound has ended.</summary>
    bool GoOn();

    void Free();
}
