using Brightoak.Art;
using Brightoak.Content.Configuration;
using Brightoak.Content.Maps;
using Brightoak.Rules;
using Proto;

namespace Brightoak.Content;

/// <summary>
/// Fills the art and sound caches with what the build hasn't prepared. Everything can also be generated on demand, and each item is
/// cached on its own, so preparation may be interrupted at any point and resumes where it stopped.
/// </summary>
public static class Preparation
{
    private static readonly CharacterTypeId[] s_firstHeroes =
    [
        CharacterTypeId.Otho,
        CharacterTypeId.Raebert,
        CharacterTypeId.Dagmyr,
        CharacterTypeId.Adaline,
        CharacterTypeId.Raol,
    ];

    public static bool HasEverything => Markers.Has(Everything);
    public static bool HasMenus => Markers.Has(Menus);

    // The server's data names other art each week, of which PreparedAddresses knows the next four.
    private static string Period => $"{TimeProvider.System.GetUtcNow().ToUnixTimeSeconds() / (3 * GameCalendar.Week)}";
    private static string Menus => $"menus-{Period}";
    private static string Everything => $"everything-{Period}";

    // New characters and spells come without a new generator version, so their number is part of the key.
    private static DiskStore Markers =>
        field ??= new DiskStore(
            Path.Combine(App.CacheFolder, "prepared"),
            $"{ArtCatalogue.Version}-{SoundCatalogue.Version}-{DefinitionFiles.Count}"
        );

    /// <summary>
    /// Draws on all cores what the menus may show and nobody has drawn yet. Returns null if that is nothing, as always after the first
    /// minutes.
    /// </summary>
    public static Handle? FinishMenus()
    {
        if (!EngineHost.Device.IsVisible || HasMenus)
            return null;
        // The background worker is at the same list, so start with what it would reach last.
        var drawing = new Drawing([.. MenuArt().Reverse()]);
        drawing.Begin();
        return drawing;
    }

    /// <summary>Generates all that is missing, roughly in the order in which a new player meets it.</summary>
    public static void PrepareEverything()
    {
        var characters = DefinitionFiles.ReadCharacters();
        var early = FirstCharacters().ToList();
        // A battle that comes too early draws its characters itself, and would only do the same work twice.
        Parallel.ForEach(MenuArt(), static draw => draw());
        Markers.Mark(Menus);
        // One at a time keeps the memory low, and each is drawn on all cores.
        early.ForEach(PrepareCharacter);
        foreach (var address in SoundCatalogue.ReadProject().Banks.Values.SelectMany(static bank => bank).Distinct())
            SoundCatalogue.Read(address);
        foreach (
            var character in characters
                .Where(other => !early.Exists(known => known.typeId == other.typeId))
                .OrderBy(static other => !$"{other.typeId}".StartsWith("Goblin"))
        )
            PrepareCharacter(character);
        foreach (var address in PreparedAddresses.Stories())
            ArtCatalogue.Prepare(address);
        Markers.Mark(Everything);
    }

    /// <summary>Returns a new player's heroes, which every battle loads, and the enemies on the school level.</summary>
    internal static IEnumerable<CharacterAssets.CharacterAsset> FirstCharacters()
    {
        var enemies = MapSource.Read(LevelMaps.Text(MapIds.School), MapIds.School).Characters.Values.Select(static enemy => enemy.Type);
        return DefinitionFiles
            .ReadCharacters()
            .Where(character => s_firstHeroes.Contains(character.typeId) || enemies.Contains($"{character.typeId}"));
    }

    private static IEnumerable<Action> MenuArt() =>
        Atlases
            .DrawCards([
                .. DefinitionFiles.ReadCharacters().Select(static character => character.typeId.ToString()),
                .. DefinitionFiles.ReadSpells().Select(static spell => spell.Def.Id.ToString()),
                .. HeroExtras.Skins().HeroSkins_.Select(static skin => $"skin_{skin.Id}"),
            ])
            .Concat(PreparedAddresses.Menus().Select(static address => (Action)(() => ArtCatalogue.Prepare(address))));

    internal static void PrepareCharacter(CharacterAssets.CharacterAsset character) =>
        ArtCatalogue.CharacterStore.Character(CharacterArtAssets.CharacterName(character.typeId, character.atlasName), Quality.High);

    private sealed class Drawing(Action[] jobs) : Handle
    {
        private Task _work = Task.CompletedTask;
        private int _done;

        public override float Progress => (float)_done / jobs.Length;

        public void Begin()
        {
            _work = Task.Run(() =>
                Parallel.ForEach(
                    jobs,
                    job =>
                    {
                        job();
                        Interlocked.Increment(ref _done);
                    }
                )
            );
            Start();
        }

        protected override bool Advance(bool wait)
        {
            if (!wait && !_work.IsCompleted)
                return false;
            _work.GetAwaiter().GetResult();
            Markers.Mark(Menus);
            Finish();
            return true;
        }
    }
}
