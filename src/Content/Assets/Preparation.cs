using Brightoak.Content.Art;

namespace Brightoak.Content;

/// <summary>Draws the game's pictures ahead, so that nothing pops up late when they are first shown. Does nothing when that was done.</summary>
public static class Preparation
{
    public static void Run(TextWriter report)
    {
        var store = ArtCatalogue.Store;
        if (store.IsFilled) return;
        report.WriteLine("Drawing the game's pictures. This happens once and takes up to a minute.");

        var characters = DefinitionFiles.ReadCharacters();
        var portraits = characters.Select(static c => c.typeId.ToString());
        Parallel.ForEach(Pictures.Names.Concat(portraits), name => store.Picture(name, () => Pictures.Draw(name)));
        foreach (var character in characters) store.Figure(FigureAssets.FigureName(character.typeId, character.atlasName), Quality.High);
        store.MarkFilled();
    }
}
