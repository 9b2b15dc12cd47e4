using Brightoak.Content.Sound;

namespace Brightoak.Content;

/// <summary>
/// Resolves sound addresses: "Sounds/" and an event's name, "Music/" and a song, "Ambience/" and a place, "AudioEvents/" and the path of
/// an event that definitions name.
/// </summary>
public static class SoundCatalogue
{
    internal const string MusicPrefix = "st_mus_";

    private const string Effect = "Sounds/",
        Music = "Music/",
        Ambience = "Ambience/",
        BossEnding = "_boss";

    private static readonly Lazy<SoundStore> s_store = new(static () =>
    {
        PreparedFile.Unpack();
        return new SoundStore(Path.Combine(App.CacheFolder, "sound"), Version!);
    });

    /// <summary>Changes with the generator's code and the songs.</summary>
    internal static string Version { get; } = ArtCatalogue.BuildStamp("SoundVersion");

    public static IEnumerable<string> Songs =>
        typeof(SoundCatalogue)
            .Assembly.GetManifestResourceNames()
            .Where(static name => name.StartsWith("Sound/") && name.EndsWith(".song"))
            .Select(static name => name["Sound/".Length..^".song".Length]);

    public static void Register()
    {
        var others = Catalogue.RegisterOnDemand;
        Catalogue.RegisterOnDemand = key => RegisterMade(key) || others?.Invoke(key) == true;
        Audio.Open(ReadProject());
    }

    /// <summary>Returns whether a song goes by the name that maps and screens use. A tag may follow it, as in "st_mus_orcs:boss".</summary>
    public static bool IsMusic(string name) =>
        name.StartsWith(MusicPrefix, StringComparison.Ordinal) && Songs.Contains(name[MusicPrefix.Length..].Split(':')[0]);

    /// <summary>The authored project, with a bank for each spell, boss and story.</summary>
    public static SoundProject ReadProject()
    {
        var project = SoundProject.Read(Text("sounds.json"), "sounds.json");
        FurtherBanks.AddTo(project);
        return project;
    }

    public static SoundStore Store => s_store.Value;

    /// <summary>Returns a cached sound, synthesising it if it is missing.</summary>
    public static SoundData Read(string address) => Store.Sound(address, () => Make(address)!);

    /// <summary>Synthesises a sound, bypassing the cache; null if the address is not a sound's.</summary>
    internal static SoundData? Make(string address) =>
        address.StartsWith(Effect) ? EventSounds.Make(address[Effect.Length..])
        : address.StartsWith(Ambience) ? AmbienceSounds.Make(address[Ambience.Length..])
        : address.StartsWith(Music) ? SongPlayer.Play(ReadSong(address[Music.Length..]))
        : null;

    internal static Song ReadSong(string name) =>
        name.EndsWith(BossEnding) && !Songs.Contains(name)
            ? ReadSong(name[..^BossEnding.Length]).ForBoss()
            : Song.Read(name, Text(name + ".song"));

    private static bool RegisterMade(string key)
    {
        if (key.StartsWith(AudioEventPaths.Root))
        {
            Catalogue.Add(key, () => AudioEvents.Make(key));
            return true;
        }
        if (!key.StartsWith(Effect) && !key.StartsWith(Music) && !key.StartsWith(Ambience))
            return false;
        Catalogue.Add(key, () => Read(key));
        return true;
    }

    private static string Text(string name)
    {
        using var stream =
            typeof(SoundCatalogue).Assembly.GetManifestResourceStream("Sound/" + name)
            ?? throw new FileNotFoundException($"There is no \"{name}\" among the sounds");
        return new StreamReader(stream).ReadToEnd();
    }
}
