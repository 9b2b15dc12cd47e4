/*
 * Holds the alphabet of scenery: ByLetter leads from a character in the rows of a map to the
 * images, blocked area and effect that belong to it. Bridges have a table of their own, Crossings,
 * since they need only a name, and the characters that stand for no image are constants. The three
 * groups share no character, and none of them uses a lower-case Latin letter.
 */
namespace Brightoak.Content.Maps;

/// <summary>What a letter puts on a tile: one of several images, perhaps an effect, and how many thirds of the tile it blocks.</summary>
/// <param name="Grows">Plants have different sizes and don't stand in rows.</param>
internal sealed record Scenery(string[] Sprites, int BlockedWidth, int BlockedHeight = 1, string Effect = "", bool Grows = false)
{
    /// <summary>
    /// Neither table has an entry for these three, so whoever reads a row has to test for them
    /// apart from the lookups. Gap is the dash of which the rows between the segments of a map
    /// consist; a piece of scenery with that letter would be confused with such a row.
    /// </summary>
    public const char Nothing = '.',
        Wall = '#',
        Gap = '-';

    /// <summary>Bridges. They are two tiles wide and reach from one bank to the other.</summary>
    public static readonly IReadOnlyDictionary<char, string> Crossings = new Dictionary<char, string> { ['='] = "bridge", ['~'] = "ford" };

    /// <summary>
    /// Letters are set through the indexer, so one that is listed twice doesn't throw: the later
    /// entry silently replaces the earlier. The two numbers are thirds of a tile: 'O' blocks one by
    /// one, 'B' the full width but one third of the height, 'A' the whole tile. What blocks
    /// nothing, such as ',', must give 0 twice, because the height is 1 by default.
    /// </summary>
    public static readonly IReadOnlyDictionary<char, Scenery> ByLetter = new Dictionary<char, Scenery>
    {
        ['O'] = new(["oak_1", "oak_2", "oak_3", "oak_4"], 1, Grows: true),
        ['P'] = new(["pine_1", "pine_2", "pine_3", "pine_4"], 1, Grows: true),
        ['Y'] = new(["birch_1", "birch_2", "birch_3", "birch_4"], 1, Grows: true),
        ['B'] = new(["bush_1", "bush_2", "bush_3", "bush_berries"], 3, Grows: true),
        ['F'] = new(["bush_flowers"], 3, Grows: true),
        ['R'] = new(["rock_1", "rock_2", "rock_3", "rock_4"], 3, Grows: true),
        ['S'] = new(["stump"], 1, Grows: true),
        ['L'] = new(["log"], 3),
        ['U'] = new(["pillar"], 3),
        ['E'] = new(["fence"], 3),
        ['G'] = new(["signpost"], 1),
        ['I'] = new(["torch"], 1, Effect: "torch_fire"),
        ['K'] = new(["fireplace"], 3, Effect: "camp_fire"),
        ['A'] = new(["tent_red"], 3, 3),
        ['H'] = new(["tent_blue"], 3, 3),
        ['N'] = new(["banner_red"], 1),
        ['D'] = new(["barrels"], 3),
        ['X'] = new(["crates"], 3),
        ['C'] = new(["prop_chest"], 3),
        ['M'] = new(["house_red", "house_blue", "house_straw"], 3, 3),
        ['W'] = new(["well"], 3),
        ['J'] = new(["haystack"], 3),
        ['V'] = new(["snag_1", "snag_2", "snag_3", "snag_4"], 1, Grows: true),
        ['Q'] = new(["toadstool_red", "toadstool_teal"], 1, Grows: true),
        ['Z'] = new(["crystal_blue", "crystal_pink"], 3, Grows: true),
        ['%'] = new(["crag_red_1", "crag_red_2", "crag_red_3", "crag_red_4"], 3, 3, Grows: true),
        ['@'] = new(["crag_dark_1", "crag_dark_2", "crag_dark_3", "crag_dark_4"], 3, 3, Grows: true),
        ['+'] = new(["gravestone"], 1),
        ['!'] = new(["banner_blue"], 1),
        ['T'] = new(["prop_tower"], 3, 3),
        ['['] = new(["house_tall_red", "house_tall_blue", "house_tall_teal", "house_tall_brown"], 3, 3),
        ['/'] = new(["prop_windmill"], 3, 3),
        ['$'] = new(["prop_stall_red", "prop_stall_blue", "prop_stall_green"], 3),
        ['&'] = new(["prop_cart"], 3),
        ['>'] = new(["prop_ore_cart"], 3),
        ['|'] = new(["prop_lamp"], 1),
        ['}'] = new(["prop_statue"], 3),
        [')'] = new(["prop_target"], 1),
        ['<'] = new(["prop_bookshelf"], 3),
        [']'] = new(["hedge"], 3),
        [','] = new(["prop_cabbages"], 0, 0),
        [';'] = new(["prop_wheat"], 0, 0),
        ['^'] = new(["prop_palisade"], 3),
        [':'] = new(["prop_totem"], 1),
        ['('] = new(["prop_carcass"], 3),
        ['*'] = new(["prop_cactus_1", "prop_cactus_2"], 1, Grows: true),
        ['0'] = new(["prop_cocoons"], 1, Grows: true),
        ['`'] = new(["pine_snow_1", "pine_snow_2", "pine_snow_3", "pine_snow_4"], 1, Grows: true),
        ['_'] = new(["prop_sarcophagus"], 3),
        ['9'] = new(["prop_brazier"], 1, Effect: "ghost_fire"),
        ['{'] = new(["prop_railing"], 3),
        ['\''] = new(["prop_vigil"], 1, Effect: "candle_light"),
        ['?'] = new(["prop_den"], 3),
        ['Ψ'] = new(["prop_palm_1", "prop_palm_2", "prop_palm_3", "prop_palm_4"], 1, Grows: true),
        ['Φ'] = new(["prop_cherry_1", "prop_cherry_2", "prop_cherry_3", "prop_cherry_4"], 1, Grows: true),
        ['Ω'] = new(["prop_stone_lantern"], 1, Effect: "candle_light"),
        ['Δ'] = new(["prop_boat"], 3),
    };
}
