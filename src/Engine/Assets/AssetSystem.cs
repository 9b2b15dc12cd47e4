namespace Brightoak.Engine;

/// <summary>Unloads what nobody holds any more.</summary>
internal static class AssetSystem
{
    private static readonly List<CatalogueEntry> s_free = [];

    /// <summary>In real time data is made beside the frames; in stepped time at once, so that two runs are alike.</summary>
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
