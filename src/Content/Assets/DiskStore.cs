namespace Brightoak.Content;

/// <summary>
/// Keeps what a generator made, since it takes its time. What other versions of the generator made lies in folders beside this one, and is
/// cleared away once nobody has used it for some days.
/// </summary>
public sealed class DiskStore
{
    private const string Filled = "filled";

    private static readonly TimeSpan s_keepsUnused = TimeSpan.FromDays(3);

    private readonly string _folder;

    public DiskStore(string root, string version)
    {
        _folder = Path.Combine(root, version);
        // Without its folder the store still makes everything, only each time anew.
        Try(() =>
        {
            Directory.CreateDirectory(_folder);
            Directory.SetLastWriteTimeUtc(_folder, DateTime.UtcNow);
        });
        Try(() =>
        {
            foreach (var other in new DirectoryInfo(root).EnumerateDirectories())
            {
                if (other.LastWriteTimeUtc < DateTime.UtcNow - s_keepsUnused)
                    Try(() => other.Delete(true));
            }
        });
    }

    /// <summary>Whether everything that the game shows or plays at first was made ahead.</summary>
    public bool IsFilled
    {
        get => File.Exists(PathOf(Filled));
        set =>
            Try(() =>
            {
                if (value)
                    File.WriteAllText(PathOf(Filled), "");
                else
                    File.Delete(PathOf(Filled));
            });
    }

    /// <summary>Reads what is kept, or makes and keeps it. A damaged file counts as none.</summary>
    public T Keep<T>(string name, Func<T> make, Action<Stream, T> write, Func<Stream, T> read)
    {
        var path = PathOf(name);
        try
        {
            if (File.Exists(path))
            {
                using var stream = new BufferedStream(File.OpenRead(path), 1 << 16);
                return read(stream);
            }
        }
        catch (Exception fault) when (fault is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogLevel.Warning, $"What was kept of {name} cannot be read: {fault.Message}");
        }

        var made = make();
        try
        {
            // A game that runs for days may have lost it.
            Directory.CreateDirectory(_folder);
            // Another process may make the same: whoever is last wins with the same content.
            var temporary = $"{path}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}.tmp";
            using (var stream = new BufferedStream(File.Create(temporary), 1 << 16))
                write(stream, made);
            File.Move(temporary, path, true);
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogLevel.Warning, $"{name} cannot be kept: {fault.Message}");
        }
        return made;
    }

    private static void Try(Action act)
    {
        try
        {
            act();
        }
        catch (Exception fault) when (fault is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogLevel.Warning, $"A folder of kept files is out of reach: {fault.Message}");
        }
    }

    private string PathOf(string name) =>
        Path.Combine(_folder, string.Concat(name.Select(static c => char.IsAsciiLetterOrDigit(c) || c is '-' or '_' ? c : '+')));
}
