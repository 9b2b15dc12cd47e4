using Raylib_cs;

namespace Brightoak.Engine.Desktop;

/// <summary>Plays a short sound whose samples the device holds.</summary>
internal sealed class CopyVoice(Sound copy) : IVoice
{
    private readonly Sound _sound = Raylib.LoadSoundAlias(copy);
    private bool _isPaused;

    public unsafe bool IsOf(Sound other) => copy.Stream.Buffer == other.Stream.Buffer;

    public void Play() => Raylib.PlaySound(_sound);

    public void Change(float volume, float pitch, float pan)
    {
        Raylib.SetSoundVolume(_sound, volume);
        Raylib.SetSoundPitch(_sound, pitch);
        Raylib.SetSoundPan(_sound, StreamVoice.DevicePan(pan));
    }

    public void Pause(bool paused)
    {
        _isPaused = paused;
        if (paused)
            Raylib.PauseSound(_sound);
        else
            Raylib.ResumeSound(_sound);
    }

    public bool GoOn() => _isPaused || Raylib.IsSoundPlaying(_sound);

    public void Free() => Raylib.UnloadSoundAlias(_sound);
}
