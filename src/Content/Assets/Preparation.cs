using Brightoak.Art;

namespace Brightoak.Content;

/// <summary>Draws the game's sprites and makes its sounds ahead, so that nothing comes late the first time. Does nothing when that was done.</summary>
public static class Preparation
{
    public static void Run(TextWriter report)
    {
        if (!ArtCatalogue.Store.IsFilled)
        {
            report.WriteLine("Drawing the game's pictures. This happens once and takes up to a minute.");
            Draw(ArtCatalogue.Store);
        }
        if (!SoundCatalogue.Store.IsFilled)
        {
            report.WriteLine("Playing the game's music and sounds to disk. This happens once, too.");
            Parallel.ForEach(
                SoundCatalogue.ReadProject().Banks.Values.SelectMany(static bank => bank).Distinct(),
                static address => SoundCatalogue.Read(address)
            );
            SoundCatalogue.Store.IsFilled = true;
        }
    }

    private static void Draw(ArtStore store)
    {
        var characters = DefinitionFiles.ReadCharacters();
        var portraits = characters.Select(static c => c.typeId.ToString());
        Parallel.ForEach(Pictures.Names.Concat(portraits), name => store.Picture(name, () => Pictures.Draw(name)));
        foreach (var character in characters)
            store.Figure(FigureAssets.FigureName(character.typeId, character.atlasName), Quality.High);
        store.IsFilled = true;
    }
}
