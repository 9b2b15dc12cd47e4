using Proto;
using Proto.Player.Progress;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>Says what a mode is and creates its rules. One instance serves every battle of the mode, so it holds no state.</summary>
public abstract partial class GameModeDescriptor
{
    public abstract GameModeType GetGameModeId();

    /// <summary>The mode under which the session server stores the loadout.</summary>
    public virtual GameModeType GetLoadoutGameModeId() => GetGameModeId();

    public abstract LoadoutId GetLoadoutId(GameplayConfig config);

    public abstract bool IsMultiplayerMode();

    public virtual bool UsesInactivityForfeit() => false;

    public virtual bool HideBottomLayoutWhenObserver() => false;

    public virtual bool UsesHeroesAlwaysRun() => true;

    public abstract GenericModeDef GetModeDef();

    /// <summary>The flow is null on the server.</summary>
    public abstract GameModeBase CreateGameMode(
        LevelGo levelGo,
        GameplayConfig config,
        LevelConfigDef levelConfig,
        GameModeClientFlow? flow
    );

    public virtual void AddDescriptorSpecificResults(ref GameResult results, GameplayConfig gpConfig) { }

    public LevelLoadout? GetLevelLoadout(GameProgress progress, GameplayConfig config) => progress.GetLoadout(GetLoadoutId(config));

    public void StoreLevelLoadoutLocally(GameProgress progress, LevelLoadout loadout, GameplayConfig config) =>
        progress.StoreLoadout(GetLoadoutId(config), loadout);
}
