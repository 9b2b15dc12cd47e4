namespace Brightoak.Content.Sound;

/// <summary>
/// Renders a song to samples. A looping song is rendered into a ring buffer, so that its tail sounds over its start and the loop is
/// seamless.
/// </summary>
internal sealed partial class SongPlayer
{
    private const float TailSeconds = 2.5f,
        Loudest = -19;

    private readonly Song _song;
    private readonly float _barSeconds;
    private readonly float[] _left,
        _right,
        _roomLeft,
        _roomRight;
    private Dice _dice;

    private SongPlayer(Song song)
    {
        _song = song;
        _dice = new Dice(song.Name);
        _barSeconds = song.Beats * 60 / song.Tempo;
        var length = (int)((song.Parts.Sum(static p => p.Bars) * _barSeconds + (song.Once ? TailSeconds : 0)) * Foley.Rate);
        _left = new float[length];
        _right = new float[length];
        _roomLeft = new float[length];
        _roomRight = new float[length];
    }

    public static SoundData Play(Song song)
    {
        var player = new SongPlayer(song);
        var bar = 0;
        foreach (var part in song.Parts)
        {
            foreach (var (name, level, notes) in part.Lines)
            {
                if (Band.Find(name) is { } instrument)
                    player.Play(part, bar, instrument, level, notes);
                else
                    player.Beat(bar, name, level, notes);
            }
            bar += part.Bars;
        }
        return player.Mix();
    }

    private void Lay(ReadOnlySpan<float> sound, float start, float level, float pan, float room)
    {
        var (right, left) = MathF.SinCos((pan + 1) * MathF.PI / 4);
        left = left * level;
        right = right * level;
        var at = (int)(start * Foley.Rate) % _left.Length;
        foreach (var sample in sound)
        {
            _left[at] += sample * left;
            _right[at] += sample * right;
            _roomLeft[at] += sample * left * room;
            _roomRight[at] += sample * right * room;
            if (++at < _left.Length)
                continue;
            if (_song.Once)
                return;
            at = 0;
        }
    }

    private SoundData Mix()
    {
        var room = new Reverb(0.75f);
        Brightness brightLeft = new(),
            brightRight = new();
        var mixed = new float[_left.Length * 2];
        // A looping song starts with the reverb tail of its end.
        var warmUp = _song.Once ? 0 : Math.Min(_left.Length, 3 * Foley.Rate);
        for (var i = -warmUp; i < _left.Length; i++)
        {
            var at = i < 0 ? i + _left.Length : i;
            var (left, right) = room.Next(_roomLeft[at], _roomRight[at]);
            mixed[at * 2] = brightLeft.Next(_left[at] + left);
            mixed[at * 2 + 1] = brightRight.Next(_right[at] + right);
        }
        if (_song.Once)
        {
            var fade = Foley.Rate / 2;
            for (var i = 0; i < fade * 2; i++)
                mixed[^(i + 1)] *= i / (fade * 2f);
        }
        Loudness.Set(mixed, Loudest, 2, 1.5f);
        return new SoundData(Foley.Rate, 2, Foley.ToSamples(mixed));
    }
}
