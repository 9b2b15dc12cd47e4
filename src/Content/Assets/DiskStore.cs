using System.Diagnostics.CodeAnalysis;

namespace Brightoak.Content;

/// <summary>
/// Caches what a generator made. The caches of other versions of the generator lie in sibling folders and are deleted once they have been
/// unused for some days.
/// </summary>
public sealed class DiskStore
{
    private static readonly TimeSpan s_maxUnusedAge = TimeSpan.FromDays(3);

    private readonly string _folder;

    public DiskStore(string root, string version)
    {
        _folder = Path.Combine(root, version);
        // Without its folder the store still works, but caches nothing.
        Try(() =>
        {
            Directory.CreateDirectory(_folder);
            Directory.SetLastWriteTimeUtc(_folder, DateTime.UtcNow);
        });
        Try(() =>
        {
            foreach (var other in new DirectoryInfo(root).EnumerateDirectories())
            {
                if (other.LastWriteTimeUtc < DateTime.UtcNow - s_maxUnusedAge)
                    Try(() => other.Delete(true));
            }
        });
    }

    public bool Has(string name) => File.Exists(PathOf(name));

    /// <summary>Stores an empty item, to be tested with <see cref="Has"/>.</summary>
    public void Mark(string name) => Try(() => File.WriteAllText(PathOf(name), ""));

    /// <summary>Reads a cached item, or creates and caches it.</summary>
    public T GetOrCreate<T>(string name, Func<T> make, Action<Stream, T> write, Func<Stream, T> read)
    {
        if (TryRead(name, read, out var cached))
            return cached;
        var made = make();
        Write(name, stream => write(stream, made));
        return made;
    }

    /// <summary>A damaged file counts as missing.</summary>
    public bool TryRead<T>(string name, Func<Stream, T> read, [MaybeNullWhen(false)] out T item)
    {
        var path = PathOf(name);
        try
        {
            if (File.Exists(path))
            {
                using var stream = new FileStream(path, FileMode.Open, FileAccess.Read, FileShare.Read | FileShare.Delete, 1 << 16);
                item = read(stream);
                return true;
            }
        }
        catch (Exception exception) when (exception is IOException or InvalidDataException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogLevel.Warning, $"The cached {name} cannot be read: {exception.Message}");
        }
        item = default;
        return false;
    }

    /// <summary>Caches an item. A failure is only logged.</summary>
    public void Write(string name, Action<Stream> write)
    {
        var path = PathOf(name);
        var temporary = $"{path}.{Environment.ProcessId}.{Environment.CurrentManagedThreadId}.tmp";
        try
        {
            // Another process may have deleted the folder during a run of several days.
            Directory.CreateDirectory(_folder);
            using (var stream = new BufferedStream(File.Create(temporary), 1 << 16))
                write(stream);
            Publish(temporary, path);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogLevel.Warning, $"{name} cannot be cached: {exception.Message}");
            // On a full disk the unfinished file would take the last space.
            if (File.Exists(temporary))
                Try(() => File.Delete(temporary));
        }
    }

    /// <summary>Other threads and processes may write the same item; whichever wins, the content is identical.</summary>
    private static void Publish(string temporary, string path)
    {
        try
        {
            File.Move(temporary, path, true);
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException && File.Exists(path))
        {
            // Windows doesn't replace a file that somebody is reading.
            File.Delete(temporary);
        }
    }

    private static void Try(Action act)
    {
        try
        {
            act();
        }
        catch (Exception exception) when (exception is IOException or UnauthorizedAccessException)
        {
            EngineLog.Write(LogLevel.Warning, $"A cache folder cannot be accessed: {exception.Message}");
        }
    }

    private string PathOf(string name) =>
        Path.Combine(_folder, string.Concat(name.Select(static c => char.IsAsciiLetterOrDigit(c) || c is '-' or '_' ? c : '+')));
}
