using Brightoak.Art;

namespace Brightoak.Content.Sound;

/// <summary>A random generator seeded by a name, identical on every machine.</summary>
internal struct Dice(string seed)
{
    private uint _state = StableHash.Of(seed).Value | 1;

    /// <summary>From -1 to 1.</summary>
    public float Noise()
    {
        _state ^= _state << 13;
        _state ^= _state >> 17;
        _state ^= _state << 5;
        return (int)_state * (1f / int.MaxValue);
    }

    public float Range(float from, float to) => from + (to - from) * (Noise() * 0.5f + 0.5f);
}
