using System.Text.Json;
using Brightoak.Art;

namespace Brightoak.Content.Maps;

/// <summary>A map as it is authored. Positions are in tiles from the upper left corner, as the rows of letters show them.</summary>
public sealed class MapSource
{
    /// <summary>A character that a letter stands for.</summary>
    public sealed class Character
    {
        public string Type = "";

        /// <summary>By which a staged fight finds it.</summary>
        public string Name = "";
        public Dictionary<string, JsonElement> Properties = [];
    }

    /// <summary>Where a team enters the level and where it has to go.</summary>
    public sealed class Team
    {
        public string Crew = "PlayerCrew1";
        public Rect Spawn;
        public Rect Victory;

        /// <summary>Such as "mirrorworld" and "squadbehaviour".</summary>
        public Dictionary<string, JsonElement> Properties = [];
    }

    /// <summary>An area, or a line when it has points.</summary>
    public sealed class Shape
    {
        public string Type = "";
        public string Name = "";
        public Rect Area;
        public Vec2[] Line = [];

        /// <summary>Makes the shape a rule of the segment in which it lies.</summary>
        public JsonElement SegmentRule;
        public Dictionary<string, JsonElement> Properties = [];

        /// <summary>Of an encounter: the enemies who follow those that stand in it.</summary>
        public Wave[] Waves = [];

        /// <summary>Of an encounter with waves: where the squad holds until the last is beaten. All waves must be in sight of it.</summary>
        public Vec2 Stand;
    }

    /// <summary>Enemies who appear when all before them are dead.</summary>
    public sealed class Wave
    {
        /// <summary>Unless 0, they wait no longer than so many seconds after the wave before them was first hurt.</summary>
        public float Delay;

        /// <summary>Shown when they appear.</summary>
        public string Title = "";

        /// <summary>The row of the map, from 0, on which the first of their rows lies.</summary>
        public int Row;
        public string[] Things = [];

        /// <summary>
        /// Where they come from, such as a side street beyond the edge of the map: each walks from the nearest to its place, straight over
        /// whatever stands between. Without any, they appear on their places.
        /// </summary>
        public Vec2[] Entrances = [];
    }

    /// <summary>Something that moves or glows, by the name of its template.</summary>
    public sealed class Effect
    {
        public string Type = "";
        public Vec2 Place;

        /// <summary>Such as "emitter", the name of a shape of that type which the effect fills.</summary>
        public Dictionary<string, JsonElement> Properties = [];
    }

    /// <summary>What is heard of the surroundings from a row on, on the way up.</summary>
    public sealed class Sound
    {
        /// <summary>Such as "st_env_rain".</summary>
        public string Environment = "";

        /// <summary>From 0 at the top; without it, the sound is heard from the start.</summary>
        public int? Row;

        /// <summary>In a segmented map: only battles that ask for one of these tags have the sound.</summary>
        public string Tags = "";
    }

    public Landscape Landscape;

    /// <summary>Such as "title", "level" and "music".</summary>
    public Dictionary<string, JsonElement> Properties = [];

    /// <summary>What the level changes in the rules of the game mode.</summary>
    public JsonElement Rules;

    /// <summary>What covers the corners of the tiles, so one more row and letter than there are tiles.</summary>
    public string[] Ground = [];

    /// <summary>What stands on the tiles. In a map with the property "segmented", rows of dashes part the segments.</summary>
    public string[] Things = [];
    public Dictionary<char, Character> Characters = [];
    public Team[] Teams = [];
    public Shape[] Shapes = [];
    public Effect[] Effects = [];

    /// <summary>Of several on one row, the first is heard.</summary>
    public Sound[] Ambience = [];

    public int Width => Things.Length == 0 ? 0 : Things[0].Length;
    public int Height => Things.Length;

    public static MapSource Read(string text, string name)
    {
        var source = Json.Read<MapSource>(text, name);
        CheckRows(source.Things, source.Width, source.Height, $"{name}, Things");
        CheckRows(source.Ground, source.Width + 1, source.Height + 1, $"{name}, Ground");
        foreach (var encounter in source.Shapes)
        {
            foreach (var (wave, characters) in encounter.Waves.Index())
                CheckRows(characters.Things, source.Width, characters.Things.Length, $"{name}, {encounter.Name}, wave {wave + 1}");
        }
        return source;
    }

    private static void CheckRows(string[] rows, int width, int height, string where)
    {
        if (height == 0 || rows.Length != height)
            throw new FormatException($"{where}: {rows.Length} rows instead of {height}");
        for (var i = 0; i < height; i++)
        {
            if (rows[i].Length != width)
                throw new FormatException($"{where}, row {i + 1}: {rows[i].Length} letters instead of {width}");
        }
    }
}
