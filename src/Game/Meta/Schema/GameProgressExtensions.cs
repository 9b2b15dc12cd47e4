using Proto;
using Proto.Player.Progress;

public static class GameProgressExtensions
{
    extension(GameProgress progress)
    {
        /// <summary>True for an id that the server's list reaches; the client never makes it longer.</summary>
        public bool IsValidLoadoutId(LoadoutId id) => id > LoadoutId.LoadoutInvalid && (int)id < progress.LoadoutsById.Count;

        /// <summary>The stored loadout itself, not a copy.</summary>
        public LevelLoadout? GetLoadout(LoadoutId id)
        {
            if (progress.IsValidLoadoutId(id))
                return progress.LoadoutsById[(int)id];
            EngineLog.Write(LogLevel.Error, $"Error getting loadout with id {id}");
            return null;
        }

        public void StoreLoadout(LoadoutId id, LevelLoadout loadout)
        {
            if (progress.IsValidLoadoutId(id))
                progress.LoadoutsById[(int)id] = loadout;
            else
                EngineLog.Write(LogLevel.Error, $"Error storing loadout {loadout} with id {id}");
        }

        /// <summary>Only for a player with developer settings.</summary>
        public void SetDevLoadoutLocally(LevelLoadout loadout) => progress.DevProgress.LoadoutDev = loadout;
    }
}
