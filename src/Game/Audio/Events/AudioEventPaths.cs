/// <summary>The addresses of audio events. Each text is built once, since every hit needs one.</summary>
public static class AudioEventPaths
{
    public const string Root = "AudioEvents/";
    public const string GenericAwake = "Cha/Gen/play_char_enemy_shared_awake";
    public const string CriticalHit = "Cha/Gen/play_char_shared_critical";

    private static readonly Dictionary<string, string> s_below = [];
    /// <summary>
    /// Keyed by the size word rather than the size itself, so Medium and Large share one entry.
    /// </summary>
    private static readonly Dictionary<(string Type, string Size), string> s_generic = [];

    /// <summary>
    /// Turns CriticalHit, for example, into "AudioEvents/Cha/Gen/play_char_shared_critical". The
    /// cache has no limit and grows with each new path.
    /// </summary>
    public static string Below(string path)
    {
        if (!s_below.TryGetValue(path, out var full))
            s_below[path] = full = Root + path;
        return full;
    }

    public static string Generic(string soundType, CharacterDef.CharacterSize size, bool isHero)
    {
        // A hero's size is ignored; "hero" takes its place in the key and keeps it apart from the
        // enemies' entries.
        var key = (soundType, isHero ? "hero" : SizeWord(size));
        if (!s_generic.TryGetValue(key, out var path))
        {
            // For "awake" and a Large enemy this gives
            // "Cha/Enm/Shared/play_char_enemy_shared_awake_sfx_medium".
            s_generic[key] = path = isHero
                ? $"Cha/Gen/play_char_player_shared_{soundType}_sfx"
                : $"Cha/Enm/Shared/play_char_enemy_shared_{soundType}_sfx_{key.Item2}";
        }
        return path;
    }

    /// <summary>
    /// Folds five sizes into three words; any other value gives an empty word, and the path then
    /// ends in an underscore.
    /// </summary>
    private static string SizeWord(CharacterDef.CharacterSize size) =>
        size switch
        {
            CharacterDef.CharacterSize.Small => "small",
            CharacterDef.CharacterSize.Medium or CharacterDef.CharacterSize.Large => "medium",
            CharacterDef.CharacterSize.ExtraLarge or CharacterDef.CharacterSize.Huge => "large",
            _ => "",
        };
}
