namespace Brightoak.Engine;

/// <summary>All audio events, banks and buses by name. Sounds are catalogue addresses of <see cref="SoundData"/>.</summary>
public sealed class SoundProject : Asset
{
    /// <summary>The sounds of each bank. "Init" is loaded from the start.</summary>
    public Dictionary<string, string[]> Banks { get; init; } = [];
    public Dictionary<string, BusDef> Buses { get; init; } = [];

    /// <summary>A name that ends in "*" matches by prefix; an exact name wins, then the longest prefix.</summary>
    public Dictionary<string, SoundEventDef> Events { get; init; } = [];

    /// <summary>The events that are heard now and then while a looping sound plays, by its address: birds over a forest.</summary>
    public Dictionary<string, string[]> Around { get; init; } = [];
    public Dictionary<string, SoundParameterDef> Parameters { get; init; } = [];

    public static SoundProject Read(string text, string source) => Json.Read<SoundProject>(text, source);

    internal SoundEventDef? Find(string name)
    {
        if (Events.TryGetValue(name, out var found))
            return found.For(name);
        var best = -1;
        foreach (var (pattern, def) in Events)
        {
            if (pattern.Length > best && Fits(pattern, name))
            {
                best = pattern.Length;
                found = def;
            }
        }
        return found?.For(name);
    }

    internal static bool Fits(string pattern, string name) =>
        pattern.EndsWith('*') ? name.AsSpan().StartsWith(pattern.AsSpan(0, pattern.Length - 1)) : pattern == name;
}
