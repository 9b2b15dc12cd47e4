/*
 * Builds the level config and frames the end of the level. Compile stores the JSON from
 * LevelConfig in the map, while AddShape passes the properties of each shape through WithLastZoom.
 */
using System.Text.Json;
using System.Text.Json.Nodes;

namespace Brightoak.Content.Maps;

// The level's own rules, with the mini-cuts that all levels share.
public sealed partial class MapCompiler
{
    private const string EndLevel = "EndLevel";

    /// <summary>Closes in on the heroes when the last enemy falls.</summary>
    private static readonly JsonElement s_lastZoom = JsonSerializer.SerializeToElement(
        new
        {
            EffectType = "SetZoomValue",
            TargetZoomValue = 1.25f,
            TimeToZoom = 0.5f,
        }
    );

    private string LevelConfig()
    {
        var rules = _source.Rules.ValueKind == JsonValueKind.Object ? JsonObject.Create(_source.Rules)! : [];
        var entrances = _source
            .Characters.Values.Where(static character => character.Name != "")
            .Select(static boss => LevelMiniCuts.Entrance(boss.Name, DefinitionFiles.NameOf(boss.Type)));
        // Overwrites a MiniCuts entry in the authored rules. Characters without a name get no
        // entrance.
        rules[nameof(LevelConfigDef.MiniCuts)] = JsonNode.Parse(Json.Write<MiniCutDef[]>([LevelMiniCuts.Victory(), .. entrances]));
        return rules.ToJsonString();
    }

    private static Dictionary<string, JsonElement> WithLastZoom(Dictionary<string, JsonElement> properties)
    {
        // Without an EndLevel effect the caller gets its own dictionary back; otherwise a copy, so
        // the source stays as it was.
        if (!properties.TryGetValue("effect", out var effects) || !effects.EnumerateArray().Any(IsEnd))
            return properties;
        // The zoom goes first, ahead of the effect that ends the level.
        return new(properties) { ["effect"] = JsonSerializer.SerializeToElement(effects.EnumerateArray().Prepend(s_lastZoom)) };
    }

    private static bool IsEnd(JsonElement effect) => effect.GetProperty("EffectType").GetString() == EndLevel;
}
