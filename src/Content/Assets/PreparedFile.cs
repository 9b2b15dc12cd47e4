using System.Collections.Concurrent;
using System.IO.Compression;
using Brightoak.Art;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;
using Brightoak.Content.Validation;
using Proto;

namespace Brightoak.Content;

/// <summary>
/// What the build generates for the first minutes after installing: the maps, the first battle's characters, banners and sounds, and the art
/// and sounds of the title, the first story and lessons, the interface and the ground. It lies beside the program in one file, which the first
/// start unpacks into the caches.
/// </summary>
public static class PreparedFile
{
    public const string Name = "prepared.zip";

    private static readonly string[] s_banks = ["Global", "Meta", "sb_story_BackStory", "Game"];

    /// <summary>Composing it takes seconds, and the first battle plays it.</summary>
    private const string BattleMusic = "Music/humans";

    /// <summary>Otho explains the first battle, and at the first squad he stands beside his words.</summary>
    private static readonly string[] s_guides = ["TutorialPopups/otho", "TutorialPopups/otho_standing"];

    private static readonly Lazy<bool> s_unpacked = new(static () => Unpack(Installed, Caches)),
        s_charactersUnpacked = new(static () => Unpack(Installed, CharacterCache));

    /// <summary>
    /// The caches that it fills. A folder bears the version of what generated its files, so those of another build are never read.
    /// </summary>
    internal static (string Folder, string Version)[] Caches =>
        [("art", ArtCatalogue.Version), ("sound", SoundCatalogue.Version), ("maps", LevelMaps.Version), ("world", WorldCheck.Version)];

    internal static (string Folder, string Version)[] CharacterCache => [("characters", ArtCatalogue.CharacterVersion)];

    private static string Installed => Path.Combine(AppContext.BaseDirectory, Name);

    /// <summary>The sprites in it, by the names under which they are drawn.</summary>
    internal static IEnumerable<string> Sprites =>
        [
            .. SpriteArt.Names,
            .. from story in GuidanceTable.Stories()
            where story.Id == StoryId.BackStory
            from image in story.Steps.Select(static step => step.ImageName).Distinct()
            select $"{story.AddressableAddressPrefix}/{image}",
            .. s_guides,
            .. PreparedAddresses.LargeIcons,
            .. Globals.SideEffectIcons.Select(static address => Path.ChangeExtension(address, null)),
        ];

    /// <summary>Fills the caches, once after installing. Who calls it meanwhile waits. Without the file, all is generated on demand.</summary>
    public static void Unpack() => _ = s_unpacked.Value;

    /// <summary>Does the same for the characters, for which the title doesn't wait.</summary>
    public static void UnpackCharacters() => _ = s_charactersUnpacked.Value;

    /// <summary>Generates whatever isn't cached yet, and writes the file.</summary>
    public static void Write(string path)
    {
        var banks = SoundCatalogue.ReadProject().Banks;
        Action[] jobs =
        [
            static () => LevelMaps.BuildPack(),
            CheckWorld,
            Atlases.PrepareProjectiles,
            .. Preparation.FirstCharacters().Select(static character => (Action)(() => Preparation.PrepareCharacter(character))),
            .. Sprites.Select(static name => (Action)(() => ArtCatalogue.Drawing(name))),
            .. s_banks
                .SelectMany(bank => banks[bank])
                .Append(BattleMusic)
                .Select(static address => (Action)(() => SoundCatalogue.Read(address))),
        ];
        Parallel.ForEach(Partitioner.Create(jobs, true), static job => job());

        File.Delete(path);
        using var zip = ZipFile.Open(path, ZipArchiveMode.Create);
        foreach (var (folder, version) in Caches.Concat(CharacterCache))
        {
            foreach (var file in Directory.EnumerateFiles(Path.Combine(App.CacheFolder, folder, version)).Order(StringComparer.Ordinal))
                zip.CreateEntryFromFile(file, $"{folder}/{version}/{Path.GetFileName(file)}", CompressionLevel.NoCompression);
        }
    }

    /// <summary>Returns whether there was anything to do.</summary>
    internal static bool Unpack(string path, (string Folder, string Version)[] caches)
    {
        var stores = caches.ToDictionary(
            static cache => $"{cache.Folder}/{cache.Version}",
            static cache => new DiskStore(Path.Combine(App.CacheFolder, cache.Folder), cache.Version)
        );
        var (first, marker) = (stores.Values.First(), $"unpacked-{LevelMaps.Version}");
        if (first.Has(marker) || !File.Exists(path))
            return false;
        try
        {
            using var zip = ZipFile.OpenRead(path);
            foreach (var entry in zip.Entries)
            {
                if (stores.TryGetValue(entry.FullName[..^(entry.Name.Length + 1)], out var store) && !store.Has(entry.Name))
                    store.Write(entry.Name, entry.Open().CopyTo);
            }
            first.Mark(marker);
            return true;
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogLevel.Warning, $"{path} cannot be unpacked: {exception.Message}");
            return false;
        }
    }

    /// <summary>Spares the first start the check. A world that fails it is reported there, and no reason to build nothing.</summary>
    private static void CheckWorld()
    {
        try
        {
            WorldCheck.RequireAuthoredWorldPasses(TimeProvider.System.GetUtcNow().ToUnixTimeSeconds());
        }
        catch (InvalidDataException exception)
        {
            Console.WriteLine(exception.Message);
        }
    }
}
