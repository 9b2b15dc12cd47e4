/*
 * Builds one descriptor per mode and routes calls to it by mode id. Each public lookup goes
 * through Find, which logs an unknown id and returns null, and the callers turn that null into
 * false, null or no action. The table is filled in the constructor and only read afterwards.
 */
using Proto;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>The table from a mode's id to its descriptor. Unknown ids are logged and give a neutral answer.</summary>
public sealed partial class GameModeList
{
    private readonly Dictionary<GameModeType, GameModeDescriptor> _descriptors;

    public GameModeList()
    {
        // A new mode must be added here, or Find treats its id as invalid.
        GameModeDescriptor[] descriptors =
        [
            new CampaignModeDescriptor(),
            new CoopCampaignModeDescriptor(),
            new MagicTowerDescriptor(),
            new MeetInTheMiddleModeDescriptor(),
            new Generic2V2ModeDescriptor(),
            new WaveChallengeDescriptor(),
            new CastleConquestModeDescriptor(),
            new RaceModeDescriptor(),
            new EndlessRunnerModeDescriptor(),
            new ElementalDungeonModeDescriptor(),
            new SpecialEventModeDescriptor(),
            SchooLevel,
            new MegaBossModeDescriptor(),
            new BotCastleConquestModeDescriptor(),
            new BotRaceModeDescriptor(),
        ];
        // ToDictionary throws on a duplicate key, so two descriptors with the same id make the
        // constructor fail.
        _descriptors = descriptors.ToDictionary(static descriptor => descriptor.GetGameModeId());
    }

    /// <summary>For battle code, which also runs without the application. Descriptors hold no state, so any list serves.</summary>
    public static GameModeList Shared { get; } = new();

    /// <summary>
    /// Property initializers run before the constructor body, so this is set when the array above
    /// reads it. The table and this property therefore share one instance.
    /// </summary>
    public SchoolLevelModeDescriptor SchooLevel { get; } = new();

    public GameModeDescriptor? GetDescriptor(GameModeType mode) => Find(mode, "");

    public bool IsMultiplayerMode(GameModeType mode) => GetDescriptor(mode)?.IsMultiplayerMode() ?? false;

    public GameModeBase? CreateGameMode(LevelGo levelGo, GameplayConfig config, LevelConfigDef levelConfig, GameModeClientFlow? clientFlow)
    {
        Log.GameMode.Log($"Creating Game Mode: {config.Mode}");
        return GetDescriptor(config.Mode)?.CreateGameMode(levelGo, config, levelConfig, clientFlow);
    }

    public void TriggerStartFlow(bool pickLoadout, GameModeClientFlow flow) =>
        Find(flow.GameplayConfig!.Mode, "Unable to start level. ")?.TriggerStartFlow(pickLoadout, flow);

    /// <summary>
    /// Passes false for pickLoadout, so a retry neither opens the loadout modal nor stores a
    /// loadout.
    /// </summary>
    public void TriggerRetryFlow(GameModeClientFlow flow) =>
        Find(flow.GameplayConfig!.Mode, "Unable to retry level. ")?.TriggerStartFlow(false, flow);

    private GameModeDescriptor? Find(GameModeType mode, string errorPrefix)
    {
        if (!_descriptors.TryGetValue(mode, out var descriptor))
            Log.GameMode.Error($"{errorPrefix}Invalid game mode id '{mode}'");
        return descriptor;
    }
}
