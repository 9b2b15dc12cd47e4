/*
 * Translates between a layer's name and its index in a fixed list, where a lower index lies
 * farther back, so reordering the names changes what covers what.
 */
namespace Brightoak.Engine;

/// <summary>The coarse order of drawing, from back to front.</summary>
public static class SortingLayers
{
    private static readonly string[] s_names =
    [
        "Default",
        "World UI Below Characters",
        "Dead Characters",
        "Characters",
        "Jump Characters",
        "Projectiles",
    ];

    public static string Name(int index) => s_names[index];

    /// <summary>
    /// The match is case-sensitive: "characters" throws.
    /// </summary>
    public static int Find(string name) =>
        Array.IndexOf(s_names, name) is >= 0 and var index
            ? index
            : throw new ArgumentException($"there is no sorting layer \"{name}\"; the layers are {string.Join(", ", s_names)}");
}
