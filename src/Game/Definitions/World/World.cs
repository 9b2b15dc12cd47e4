/// <summary>
/// The game's static definitions: rules, gear and formations from the JSON resources, each loaded at its first use, and lookups into the
/// game configuration.
/// </summary>
public static partial class World
{
    private static AllGameModesDef? s_allGameModes;
    private static AllGameModesDef? _originalAllGameModesDef;

    static World()
    {
        EngineLog.Write(LogLevel.Log, "[world] Static ctor");
        EngineHost.OnReset(static () =>
        {
            s_allGameModes = _originalAllGameModesDef = null;
            s_gear = null;
            StandAloneConfiguration = null;
            s_formations = null;
        });
    }

    /// <summary>The rules in force.</summary>
    public static AllGameModesDef AllGameModes => s_allGameModes ?? OriginalGameModes;

    /// <summary>No resource defines battle boosts.</summary>
    public static BattleBoostsDef? BattleBoostsDef => null;

    public static Dictionary<string, BattleBoostDef> BattleBoostIdDefMap { get; } = [];

    private static AllGameModesDef OriginalGameModes => _originalAllGameModesDef ??= Load<AllGameModesDef>("World/gamemodes");

    public static BattleBoostDef? GetBattleBoostDef(string id) => BattleBoostIdDefMap.GetValueOrDefault(id);

    public static PassiveDef? GetPassiveDef(Proto.PassiveId id) =>
        CharacterAssets.NewCharacterAssets.Instance?.PassiveIdToDefMap.GetValueOrDefault(id);

    public static void LoadJsonTextResource<T>(string name, out T result) => result = Load<T>(name);

    /// <summary>Replaces the rules of all modes. A faulty text leaves them as they are.</summary>
    public static void ForceUpdateGameModeDef(string jsonBlob)
    {
        try
        {
            s_allGameModes = JsonTools.DeserializeWithErrorParsing<AllGameModesDef>(jsonBlob, "<unknown>");
            EngineLog.Write(LogLevel.Log, $"[world] Updating game mode tweaks to:\n{jsonBlob}");
        }
        catch (Exception)
        {
            EngineLog.Write(LogLevel.Error, $"[world] Invalid game mode definition JSON blob received: {jsonBlob}");
        }
    }

    public static void RestoreGameModeDef()
    {
        s_allGameModes = null;
        EngineLog.Write(LogLevel.Log, "[world] Restoring original game mode tweaks");
    }

    /// <summary>The rules as they were loaded, not those in force.</summary>
    public static string? DumpGameModes()
    {
        try
        {
            return Json.Write(OriginalGameModes);
        }
        catch (Exception)
        {
            EngineLog.Write(LogLevel.Error, "[world] Invalid game mode definition");
            return null;
        }
    }

    private static T Load<T>(string name)
    {
        var text = Assets.BuiltIn<string>(name) ?? throw new InvalidOperationException($"Unable to load {name}. Is the bundle missing?");
        if (text.Trim() is "" or "null")
            throw new InvalidOperationException("Failed to deserialize " + name);
        return JsonTools.DeserializeWithErrorParsing<T>(text, name);
    }
}
