namespace Brightoak.Platform;

/// <summary>Text files of the local platform services, in the data folder. None is vital, so a failed access is only a warning.</summary>
internal static class DataFile
{
    private const int MaxLogBytes = 1 << 20;

    public static string[] ReadLines(string name)
    {
        string[] lines = [];
        Try(name, path => lines = File.Exists(path) ? File.ReadAllLines(path) : []);
        return lines;
    }

    /// <summary>Replaces the file in one step, so that a game that is killed meanwhile leaves the old content.</summary>
    public static bool WriteLines(string name, IEnumerable<string> lines) =>
        Try(
            name,
            path =>
            {
                File.WriteAllLines(path + ".tmp", lines);
                File.Move(path + ".tmp", path, overwrite: true);
            }
        );

    public static bool Append(string name, string line) => Try(name, path => File.AppendAllLines(path, [line]));

    /// <summary>Appends a line. A full log replaces the previous full one, so both together stay around two megabytes.</summary>
    public static void AppendToLog(string name, string line) =>
        Try(
            name,
            path =>
            {
                if (new FileInfo(path) is { Exists: true, Length: > MaxLogBytes })
                    File.Move(path, path + ".old", true);
                File.AppendAllLines(path, [line]);
            }
        );

    private static bool Try(string name, Action<string> access)
    {
        try
        {
            access(Path.Combine(App.DataFolder, name));
            return true;
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogLevel.Warning, $"Could not access {name}: {exception.Message}");
            return false;
        }
    }
}
