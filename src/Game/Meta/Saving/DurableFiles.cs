namespace Brightoak.Saving;

/// <summary>Replaces files so that a crash or a power cut at any moment leaves either the old or the new content.</summary>
internal class DurableFiles
{
    public void Replace(string path, byte[] content)
    {
        var temporary = path + ".tmp";
        WriteAndFlush(temporary, content);
        Rename(temporary, path);
    }

    protected virtual void WriteAndFlush(string path, byte[] content)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        var options = new FileStreamOptions { Mode = FileMode.Create, Access = FileAccess.Write };
        if (!OperatingSystem.IsWindows())
            options.UnixCreateMode = UnixFileMode.UserRead | UnixFileMode.UserWrite;
        using var file = new FileStream(path, options);
        file.Write(content);
        file.Flush(flushToDisk: true);
    }

    protected virtual void Rename(string from, string to) => File.Move(from, to, overwrite: true);
}
