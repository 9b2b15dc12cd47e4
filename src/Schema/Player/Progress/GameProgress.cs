using Brightoak.Engine;

namespace Proto.Player.Progress;

public sealed partial class GameProgress
{
    /// <summary>True for an id that the server's list reaches; the client never makes it longer.</summary>
    public bool IsValidLoadoutId(LoadoutId id) => id > LoadoutId.LoadoutInvalid && (int)id < LoadoutsById.Count;

    /// <summary>The stored loadout itself, not a copy.</summary>
    public LevelLoadout? GetLoadout(LoadoutId id)
    {
        if (IsValidLoadoutId(id)) return LoadoutsById[(int)id];
        EngineLog.Write(LogLevel.Error, $"Error getting loadout with id {id}");
        return null;
    }

    public void StoreLoadout(LoadoutId id, LevelLoadout loadout)
    {
        if (IsValidLoadoutId(id)) LoadoutsById[(int)id] = loadout;
        else EngineLog.Write(LogLevel.Error, $"Error storing loadout {loadout} with id {id}");
    }

    /// <summary>Only for a player with developer settings.</summary>
    public void SetDevLoadoutLocally(LevelLoadout loadout) => DevProgress.LoadoutDev = loadout;
}
