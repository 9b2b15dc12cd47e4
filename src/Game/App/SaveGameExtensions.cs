using Proto;

/// <summary>The one save game of the program.</summary>
public static class SaveGameExtensions
{
    private static SaveGame? s_instance;

    static SaveGameExtensions() => EngineHost.OnReset(static () => s_instance = null);

    extension(SaveGame)
    {
        /// <summary>The same instance for everybody. It lives in memory only: nothing is read from or written to a file yet.</summary>
        public static SaveGame Load() => s_instance ??= new SaveGame { Options = new Options() };
    }
}
