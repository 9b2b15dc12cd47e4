using Brightoak.Art;
using Brightoak.Content;

internal static class EffectSetup
{
    /// <summary>Registers effects and floating texts. Their sprites are blank, because drawing them takes a while.</summary>
    public static void Register()
    {
        // Only names that the generator knows, so that a wrong one is found.
        var names = SpriteArt.Names.Select(static name => "Art/" + name).ToHashSet();
        Catalogue.RegisterOnDemand = key =>
        {
            if (!names.Contains(key))
                return false;
            Catalogue.Add(key, () => ArtCatalogue.ToSprite(new Bitmap(8, 8, new byte[256]), key));
            return true;
        };
        EffectTemplates.Register();
        FloatingTexts.Register();
    }
}
