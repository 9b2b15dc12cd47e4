namespace Brightoak.Content.Maps;

/// <summary>What a letter puts on a tile: one of several pictures, and how much of the way it blocks, in thirds of a tile.</summary>
internal sealed record Scenery(string[] Pictures, int BlockedWidth, int BlockedHeight = 1)
{
    public const char Nothing = '.', Wall = '#', Bridge = '=';

    public static readonly IReadOnlyDictionary<char, Scenery> ByLetter = new Dictionary<char, Scenery>
    {
        ['O'] = new(["oak_1", "oak_2", "oak_3", "oak_4"], 1),
        ['P'] = new(["pine_1", "pine_2", "pine_3", "pine_4"], 1),
        ['B'] = new(["bush_1", "bush_2", "bush_3", "bush_berries"], 3),
        ['F'] = new(["bush_flowers"], 3),
        ['R'] = new(["rock_1", "rock_2", "rock_3", "rock_4"], 3),
        ['I'] = new(["torch"], 1),
        ['C'] = new(["prop_chest"], 3),
        ['T'] = new(["prop_tower"], 3, 3),
    };
}
