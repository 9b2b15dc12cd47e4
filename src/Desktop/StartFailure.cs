using Microsoft.Data.Sqlite;

namespace Brightoak.Desktop;

/// <summary>Says to a player why the game can't start: what is wrong, where, and what to do.</summary>
internal static class StartFailure
{
    // SQLite's codes for a file that can't be written: read-only, I/O error, full, can't open.
    private static readonly int[] s_unwritable = [8, 10, 13, 14];

    // What a system reports for a file that another process has locked: Windows, Linux, macOS.
    private static readonly int[] s_locked = [32, 11, 35];

    /// <summary>Explains a failed attempt to lock the data folder for this process.</summary>
    public static string OfLock(string folder, Exception failure) =>
        failure is IOException && s_locked.Contains(failure.HResult & 0xFFFF)
            ? $"Brightoak is already running with the folder {folder}. Close the other one first, or start this one with --data and another folder."
            : OfFolder(folder, failure);

    public static string OfServer(string folder, Exception failure) =>
        (failure as SqliteException ?? failure.InnerException ?? failure) switch
        {
            SqliteException { SqliteErrorCode: var code } error when s_unwritable.Contains(code) => OfFolder(folder, error),
            SqliteException =>
                $"Your progress can't be read. {failure.Message} Put back a copy of that file and delete server.db-wal if there is one, or move both away to start anew.",
            InvalidDataException when failure.InnerException is not null =>
                $"Your progress comes from another version of Brightoak. {failure.Message} Start the newest version that you have.",
            UnauthorizedAccessException or IOException => OfFolder(folder, failure),
            _ => $"The game's server can't start. {failure.Message}",
        };

    private static string OfFolder(string folder, Exception failure) =>
        $"Brightoak can't write to its folder {folder}. Check that the disk isn't full and that you may write there. ({failure.Message})";
}
