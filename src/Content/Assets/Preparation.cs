using Brightoak.Art;
using Brightoak.Content.Configuration;
using Proto;

namespace Brightoak.Content;

/// <summary>
/// Fills the art and sound caches ahead of time. Everything can also be generated on demand, and each item is cached on its own, so
/// preparation may be interrupted at any point and resumes where it stopped.
/// </summary>
public static class Preparation
{
    private const string Essentials = "essentials";
    private const string Everything = "everything";

    private static readonly string[] s_essentialBanks = ["Global", "Meta"];

    private static readonly CharacterTypeId[] s_firstHeroes =
    [
        CharacterTypeId.Otho,
        CharacterTypeId.Raebert,
        CharacterTypeId.Dagmyr,
        CharacterTypeId.Adaline,
        CharacterTypeId.Raol,
    ];

    /// <summary>Whether the sprites and sounds of the first screens are cached.</summary>
    public static bool HasEssentials => Markers.Has(Essentials);

    public static bool HasEverything => Markers.Has(Everything);

    // New characters and spells come without a new generator version, so their number is part of the key.
    private static DiskStore Markers =>
        field ??= new DiskStore(
            Path.Combine(App.CacheFolder, "prepared"),
            $"{ArtCatalogue.Version}-{SoundCatalogue.Version}-{DefinitionFiles.Count}"
        );

    /// <summary>Generates the interface, the ground and the menu's sounds, and reports the progress from 0 to 1 on worker threads.</summary>
    public static void PrepareEssentials(Action<float> progress, CancellationToken cancel)
    {
        var banks = SoundCatalogue.ReadProject().Banks;
        Action[] jobs =
        [
            .. s_essentialBanks.SelectMany(bank => banks[bank]).Select(SoundJob),
            .. SpriteArt.Names.Select(static name => (Action)(() => ArtCatalogue.Store.Bitmap(name, () => SpriteArt.Draw(name)))),
        ];
        var done = 0;
        var options = new ParallelOptions { CancellationToken = cancel, MaxDegreeOfParallelism = Environment.ProcessorCount };
        Parallel.ForEach(
            jobs,
            options,
            job =>
            {
                job();
                progress((float)Interlocked.Increment(ref done) / jobs.Length);
            }
        );
        Markers.Mark(Essentials);
    }

    /// <summary>Generates all the rest, roughly in the order in which a new player meets it. One item at a time keeps the memory low.</summary>
    public static void PrepareEverything()
    {
        if (!HasEssentials)
            PrepareEssentials(static _ => { }, CancellationToken.None);
        var characters = DefinitionFiles.ReadCharacters();
        var early = characters
            .Where(static c => s_firstHeroes.Contains(c.typeId))
            .Concat(characters.Where(static c => c.typeId.ToString().StartsWith("Goblin")))
            .ToList();
        // The menu builds the shop with its other pages, whether or not the player goes there.
        foreach (var address in SpriteArt.ShopAddresses.Concat(PreparedAddresses.ChestPreviews()))
            ArtCatalogue.Prepare(address);
        Atlases.PrepareCards([
            .. characters.Select(static c => c.typeId.ToString()),
            .. DefinitionFiles.ReadSpells().Select(static s => s.Def.Id.ToString()),
            .. HeroExtras.Skins().HeroSkins_.Select(static skin => $"skin_{skin.Id}"),
        ]);
        early.ForEach(PrepareCharacter);
        foreach (
            var address in PreparedAddresses.ModeScreens().Concat(PreparedAddresses.Collection()).Concat(PreparedAddresses.OpeningChests())
        )
            ArtCatalogue.Prepare(address);
        foreach (var address in SoundCatalogue.ReadProject().Banks.Values.SelectMany(static bank => bank).Distinct())
            SoundCatalogue.Read(address);
        foreach (var character in characters.Except(early))
            PrepareCharacter(character);
        foreach (var address in PreparedAddresses.LiveScreens())
            ArtCatalogue.Prepare(address);
        Markers.Mark(Everything);
    }

    private static Action SoundJob(string address) => () => SoundCatalogue.Read(address);

    private static void PrepareCharacter(CharacterAssets.CharacterAsset character) =>
        ArtCatalogue.CharacterStore.Character(CharacterArtAssets.CharacterName(character.typeId, character.atlasName), Quality.High);
}
