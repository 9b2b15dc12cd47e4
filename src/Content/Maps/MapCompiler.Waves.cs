using System.Text.Json;
using Proto.Tiled;

namespace Brightoak.Content.Maps;

// An encounter's waves become inactive characters and the triggers that bring them in.
public sealed partial class MapCompiler
{
    private const string AppearEffect = "GlobalFX/CharacterAppear";

    /// <summary>The share of its health below which the first of a wave counts as attacked.</summary>
    private const float Attacked = 0.99f;

    /// <summary>Guards fight only what comes within their reach. So long after the first blow, the others join in. In seconds.</summary>
    private const float GuardsPatience = 3;

    /// <summary>Those who come from beyond the edge of the map walk in file, so many tiles apart. Out of a cave they spread.</summary>
    private const float FileGap = 0.9f;

    /// <summary>The tag of an encounter's wave; those who stand on the map from the start are wave 0.</summary>
    private static string WaveTag(MapSource.Shape encounter, int wave) => $"{encounter.Name}_wave_{wave}".ToLowerInvariant();

    /// <summary>Puts a character on a tile, with the tag of the first wave if others are to follow it there.</summary>
    private void AddStandingCharacter(ObjectGroup logic, uint gid, string name, int x, int y)
    {
        var placed = AddTile(logic, gid, new Rect(x, y, 1, 1));
        placed.Name = name;
        var middle = new Vec2(x + 0.5f, y + 0.5f);
        if (Array.Find(_source.Shapes, shape => shape.Waves.Length > 0 && shape.Area.Contains(middle)) is { } encounter)
            placed.Properties = _properties.Add("tags", WaveTag(encounter, 0));
    }

    private void AddWaves(ObjectGroup logic, MapSource.Shape encounter, Dictionary<char, uint> characters)
    {
        // Without an order to stay, the squad would march on in the pauses and leave the later waves behind.
        var stand = new Rect(encounter.Stand.x - 0.5f, encounter.Stand.y - 0.5f, 1, 1);
        AddTrigger(logic, stand, [IsAttacked(WaveTag(encounter, 0))], [new { EffectType = "HoldPosition" }]);
        AddTrigger(
            logic,
            stand,
            [IsAttacked(WaveTag(encounter, 0))],
            [
                new
                {
                    EffectType = "SetMode",
                    TargetTag = WaveTag(encounter, 0),
                    Parameter = "Seek",
                    Delay = GuardsPatience,
                },
            ]
        );
        var tags = Enumerable.Range(0, encounter.Waves.Length + 1).Select(wave => WaveTag(encounter, wave)).ToArray();
        AddTrigger(logic, stand, [.. tags.Select(IsDead)], [new { EffectType = "CancelHoldPosition" }]);

        for (var i = 0; i < encounter.Waves.Length; i++)
        {
            var wave = encounter.Waves[i];
            AddWaveCharacters(logic, encounter, wave, tags[i + 1], characters);
            var call = new { EffectType = "RaiseFlag", Variable = tags[i + 1] };
            AddTrigger(logic, stand, [.. tags[..(i + 1)].Select(IsDead)], [call]);
            if (wave.Delay > 0)
                AddTrigger(
                    logic,
                    stand,
                    [IsAttacked(tags[i])],
                    [
                        new
                        {
                            call.EffectType,
                            call.Variable,
                            wave.Delay,
                        },
                    ]
                );
            AddTrigger(
                logic,
                stand,
                [new { ConditionType = "FlagRaised", call.Variable }],
                [new { EffectType = "Activate", TargetTag = tags[i + 1] }, .. Announce(wave.Title)]
            );
        }
    }

    private void AddWaveCharacters(
        ObjectGroup logic,
        MapSource.Shape encounter,
        MapSource.Wave wave,
        string tag,
        Dictionary<char, uint> characters
    )
    {
        var properties = _properties.Add(("tags", tag), ("active", false), ("mode", "seek"), ("appeareffect", AppearEffect));
        var files = new int[wave.Entrances.Length];
        foreach (var (row, letters) in wave.Things.Index())
        {
            foreach (var (x, letter) in letters.Index().Where(static place => place.Item != Scenery.Nothing))
            {
                var tile = new Rect(x, wave.Row + row, 1, 1);
                if (!characters.TryGetValue(letter, out var gid))
                    throw new FormatException($"{_name}, {tag}: the letter {letter} is no character");
                if (!encounter.Area.Contains(tile.Center))
                    throw new FormatException($"{_name}, {tag}: the letter {letter} stands outside of its encounter");
                if (wave.Entrances.Length == 0)
                {
                    AddTile(logic, gid, tile).Properties = properties;
                    continue;
                }
                var start = NextInFile(wave.Entrances, files, tile.Center);
                if (!encounter.Area.Contains(start))
                    throw new FormatException($"{_name}, {tag}: the letter {letter} comes from {start}, outside of its encounter");
                AddArrival(logic, tag, gid, start, tile.Center);
            }
        }
    }

    /// <summary>Returns where a character starts: at the entrance nearest to its place, behind those who come through it already.</summary>
    /// <param name="files">How many come through each entrance.</param>
    private Vec2 NextInFile(Vec2[] entrances, int[] files, Vec2 place)
    {
        var nearest = Enumerable.Range(0, entrances.Length).MinBy(i => (entrances[i] - place).SqrLength);
        var entrance = entrances[nearest];
        var isOutside = entrance.x < 0 || entrance.x > _source.Width;
        return entrance + (entrance - place).Normalized * (isOutside ? FileGap * files[nearest]++ : 0);
    }

    private void AddArrival(ObjectGroup logic, string tag, uint gid, Vec2 start, Vec2 place)
    {
        var path = FormattableString.Invariant($"{tag}_to_{place.x}_{place.y}");
        // Walking, they don't collide, so nothing may stop them among trees and houses.
        AddShape(
            logic,
            new MapSource.Shape
            {
                Type = "enemypath",
                Name = path,
                Line = [start, place],
                Properties = { ["pathai"] = JsonSerializer.SerializeToElement("Ignore") },
            }
        );
        AddTile(logic, gid, new Rect(start.x - 0.5f, start.y - 0.5f, 1, 1)).Properties = _properties.Add(
            ("tags", tag),
            ("active", false),
            ("mode", "seek"),
            ("arrivalpath", path)
        );
    }

    private void AddTrigger(ObjectGroup logic, Rect area, object[] conditions, object[] effects)
    {
        var placed = AreaOf(area);
        placed.Type = "trigger";
        placed.Properties = _properties.Add(("condition", conditions), ("effect", effects));
        Add(logic, placed);
    }

    private static object IsAttacked(string tag) =>
        new
        {
            ConditionType = "AnyWithTagTakesDamage",
            TargetTag = tag,
            Threshold = Attacked,
        };

    private static object IsDead(string tag) => new { ConditionType = "AllDeadWithTag", TargetTag = tag };

    private static object[] Announce(string title) =>
        title == ""
            ? []
            :
            [
                new
                {
                    EffectType = "Title",
                    Text = title,
                    FontSize = 56,
                    DisplayTime = 1.6f,
                    TransitionInTime = 0.2f,
                    TransitionOutTime = 0.4f,
                },
            ];
}
