/*
 * Reads typed properties out of a small map written as JSON, in which property sets refer to
 * pooled names and values by index. The tests look values up by set number and name, and cover
 * defaults, type mismatches and searches over several sets.
 */
using LevelData.Tiled;

public class TiledPropertyTests
{
    /// <summary>
    /// The name index lists the pool in ordinal order: Level, boss, speed, tags. It has to be kept
    /// sorted when names are added. Numbers are stored as raw bits: 1065353216 is the float 1, and
    /// 4294967301 is 2^32 + 5, read as 5.
    /// </summary>
    private readonly Proto.Tiled.Map _map = Proto.Tiled.Map.Parser.ParseJson(
        """
        {
          "propertyNamePool": ["speed", "Level", "tags", "boss"],
          "propertyNamePoolIndex": [1, 3, 0, 2],
          "propertyValuePool": ["unused", "Foe,Wave"],
          "propertyPool": [
            { "names": [0, 1, 2, 3], "types": ["FLOAT", "INT", "STRING", "BOOL"], "values": [0, 7, 0, 1], "color": 7 },
            { "names": [0, 1, 2], "types": ["FLOAT", "INT", "STRING"], "values": [1065353216, 4294967301, 1], "color": 4278255360 },
            { "names": [1, 3], "types": ["INT", "BOOL"], "values": [-3, 0] }
          ]
        }
        """
    );

    [Fact]
    public void ValuesAreReadByNameAndType()
    {
        Assert.Equal(1f, _map.GetFloat(1, "speed", 9));
        Assert.Equal(5, _map.GetInt(1, "Level", 9)); // only the low half counts
        Assert.Equal(-3, _map.GetInt(2, "Level", 9));
        Assert.Equal("Foe,Wave", _map.GetString(1, "tags", "None"));
        Assert.Equal("foe,wave", _map.GetString(1, "tags", "None", true));
        Assert.Equal(Bool3.False, _map.GetBool3(2, "boss", Bool3.None));
        Assert.True(_map.TryGetColor(1, out var color));
        Assert.Equal(new Color32(0, 255, 0, 255), color);
    }

    [Fact]
    public void WhatIsMissingGivesTheDefaultAsItIs()
    {
        Assert.Equal(9, _map.GetInt(0, "Level", 9)); // set 0 belongs to nobody
        Assert.Equal(9, _map.GetInt(1, "level", 9));
        Assert.Equal(9f, _map.GetFloat(1, "Level", 9)); // stored as another type
        // The lower-casing flag applies to stored text only, not to the default.
        Assert.Equal("None", _map.GetString(2, "tags", "None", true));
        Assert.Equal(Bool3.None, _map.GetBool3(1, "boss", Bool3.None));
        Assert.False(_map.TryGetColor(2, out _));
        Assert.Equal(9, new Proto.Tiled.Map().GetInt(1, "Level", 9));
    }

    [Fact]
    public void TheFirstSetWithTheNameWins()
    {
        // Sets are tried in the order given: 0 is passed over, and 2 holds Level, so the 5 in set
        // 1 is not reached.
        Assert.Equal(-3, _map.GetInt("Level", 9, 0, 2, 1));
        Assert.False(_map.TryGetRawProperty("boss", Proto.Tiled.Properties.Types.Type.Bool, out _, 0, 1));
    }
}
