namespace Brightoak.Art;

/// <summary>A hash that stays the same on every machine and in every run, with small numbers drawn from it by topic.</summary>
internal readonly record struct StableHash(uint Value)
{
    public static StableHash Of(string text)
    {
        var hash = 2166136261u;
        foreach (var letter in text)
        {
            hash = (hash ^ letter) * 16777619u;
        }

        return new StableHash(hash);
    }

    /// <summary>Returns a number from 0 to count - 1; different topics give independent numbers.</summary>
    public int Pick(string topic, int count)
    {
        var x = (Value ^ Of(topic).Value) * 0x9E3779B1u;
        x = (x ^ (x >> 15)) * 0x85EBCA6Bu;
        x = (x ^ (x >> 13)) * 0xC2B2AE35u;
        return (int)((x ^ (x >> 16)) % (uint)count);
    }

    public T Pick<T>(string topic, params ReadOnlySpan<T> choices) => choices[Pick(topic, choices.Length)];

    public bool Chance(string topic, int percent) => Pick(topic, 100) < percent;
}
