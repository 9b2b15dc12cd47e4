namespace Brightoak.Engine;

/// <summary>Unloads assets that are no longer referenced.</summary>
internal static class AssetSystem
{
    private static readonly List<CatalogueEntry> s_free = [];

    /// <summary>In real time assets are created on worker threads; in stepped time synchronously, so that runs are reproducible.</summary>
    public static bool MakesInBackground => Clock.Source is not SteppedClock;

    public static void MayUnload(CatalogueEntry entry) => s_free.Add(entry);

    public static void ReleaseUnused()
    {
        foreach (var entry in s_free)
            entry.UnloadIfFree();
        s_free.Clear();
    }

    public static void Reset()
    {
        s_free.Clear();
        Catalogue.Reset();
        Assets.Reset();
    }
}
