namespace Brightoak.Engine;

/// <summary>Unloads what nobody holds any more.</summary>
internal static class AssetSystem
{
    public static void ReleaseUnused()
    {
    }

    public static void Reset()
    {
    }
}
