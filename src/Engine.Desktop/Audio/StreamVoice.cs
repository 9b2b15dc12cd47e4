using Raylib_cs;

namespace Brightoak.Engine.Desktop;

/// <summary>Feeds a long or looping sound to the device piece by piece. Two pieces are always on their way, so that a slow frame leaves no gap.</summary>
internal sealed class StreamVoice : IVoice
{
    /// <summary>Moments in one piece.</summary>
    public const int BufferLength = 16384;

    private readonly SoundData _data;
    private readonly bool _looping;
    private readonly AudioStream _stream;
    private readonly short[] _piece;
    private int _next,
        _silentPieces;

    public StreamVoice(SoundData data, bool looping)
    {
        (_data, _looping, _piece) = (data, looping, new short[BufferLength * data.Channels]);
        _stream = Raylib.LoadAudioStream((uint)data.Rate, 16, (uint)data.Channels);
    }

    /// <summary>The device counts from 1, left, to 0.</summary>
    public static float DevicePan(float pan) => 0.5f - pan / 2;

    public void Play()
    {
        GoOn();
        Raylib.PlayAudioStream(_stream);
    }

    public void Change(float volume, float pitch, float pan)
    {
        Raylib.SetAudioStreamVolume(_stream, volume);
        Raylib.SetAudioStreamPitch(_stream, pitch);
        Raylib.SetAudioStreamPan(_stream, DevicePan(pan));
    }

    public void Pause(bool paused)
    {
        if (paused)
            Raylib.PauseAudioStream(_stream);
        else
            Raylib.ResumeAudioStream(_stream);
    }

    public unsafe bool GoOn()
    {
        while (_silentPieces < 3 && Raylib.IsAudioStreamProcessed(_stream))
        {
            if (!FillPiece())
                _silentPieces++;
            fixed (short* piece = _piece)
                Raylib.UpdateAudioStream(_stream, piece, BufferLength);
        }
        return _silentPieces < 3;
    }

    public void Free() => Raylib.UnloadAudioStream(_stream);

    /// <summary>False when nothing is left to play.</summary>
    private bool FillPiece()
    {
        var filled = 0;
        while (filled < _piece.Length)
        {
            if (_next >= _data.Samples.Length)
            {
                if (!_looping)
                    break;
                _next = 0;
            }
            var count = Math.Min(_piece.Length - filled, _data.Samples.Length - _next);
            Array.Copy(_data.Samples, _next, _piece, filled, count);
            (_next, filled) = (_next + count, filled + count);
        }
        Array.Clear(_piece, filled, _piece.Length - filled);
        return filled > 0;
    }
}
