namespace Brightoak.Content.Maps;

/// <summary>What a letter puts on a tile: one of several pictures, perhaps an effect, and how many thirds of the tile it blocks.</summary>
internal sealed record Scenery(string[] Pictures, int BlockedWidth, int BlockedHeight = 1, string Effect = "")
{
    public const char Nothing = '.', Wall = '#';

    /// <summary>Ways over water. They are two tiles wide and reach from one bank to the other.</summary>
    public static readonly IReadOnlyDictionary<char, string> Crossings = new Dictionary<char, string> { ['='] = "bridge", ['~'] = "ford" };

    public static readonly IReadOnlyDictionary<char, Scenery> ByLetter = new Dictionary<char, Scenery>
    {
        ['O'] = new(["oak_1", "oak_2", "oak_3", "oak_4"], 1),
        ['P'] = new(["pine_1", "pine_2", "pine_3", "pine_4"], 1),
        ['B'] = new(["bush_1", "bush_2", "bush_3", "bush_berries"], 3),
        ['F'] = new(["bush_flowers"], 3),
        ['R'] = new(["rock_1", "rock_2", "rock_3", "rock_4"], 3),
        ['I'] = new(["torch"], 1, Effect: "torch_fire"),
        ['C'] = new(["prop_chest"], 3),
        ['T'] = new(["prop_tower"], 3, 3),
    };
}
