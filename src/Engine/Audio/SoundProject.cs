namespace Brightoak.Engine;

/// <summary>
/// Everything that can be heard, by the names that the game uses. Sounds are addresses of the catalogue that give
/// <see cref="SoundData"/>.
/// </summary>
public sealed class SoundProject : Asset
{
    /// <summary>The sounds of each bank. "Init" is loaded from the start.</summary>
    public Dictionary<string, string[]> Banks { get; init; } = [];
    public Dictionary<string, BusDef> Buses { get; init; } = [];

    /// <summary>A name that ends in "*" stands for all that begin like it and are not named themselves; the longest fits best.</summary>
    public Dictionary<string, SoundEventDef> Events { get; init; } = [];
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
