using System.Text.Json;
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>For the developer tools that start levels.</summary>
public static class LevelLoaderHelpers
{
    /// <summary>The configuration as JSON, or null if it cannot be written.</summary>
    public static string? DumpLevelConfig(LevelConfigDef config)
    {
        try
        {
            return Json.Write(config);
        }
        catch (Exception error) when (error is JsonException or NotSupportedException or ArgumentException)
        {
            Log.LevelLoader.Error("Invalid level config");
            return null;
        }
    }

    /// <summary>Null if the text is not a level configuration.</summary>
    public static LevelConfigDef? UnDumpLevelConfig(string json)
    {
        try
        {
            return Json.Read<LevelConfigDef>(json, "a level config");
        }
        catch (Exception error) when (error is JsonException or InvalidDataException)
        {
            return null;
        }
    }

    /// <summary>Replaces the level's elements by those chosen in the level browser, in the modes that have any.</summary>
    public static void ApplyElementalEnhancementForDev(ref GameplayConfig config)
    {
        if (config.Mode is not (GameModeType.Campaign or GameModeType.ElementalDungeon or GameModeType.EventsModeLevel))
            return;
        config.ElementalEnhancement = new ElementalEnhancement();
        if (SaveGame.Load().Dev?.LevelBrowser is not { } browser)
            return;
        if (browser.StrongElementOverride != 0)
            config.ElementalEnhancement.StrongPresence.Add(browser.StrongElementOverride);
        if (browser.SuperiorElementOverride != 0)
            config.ElementalEnhancement.SuperiorPresence.Add(browser.SuperiorElementOverride);
    }
}
