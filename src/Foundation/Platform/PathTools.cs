public static class PathTools
{
    /// <summary>The path of something relative to a folder, with "/" between the parts. A path outside comes back unchanged.</summary>
    public static string GetRelativePath(string path, string root)
    {
        string full = Path.GetFullPath(path).Replace('\\', '/'),
            folder = Path.GetFullPath(root).Replace('\\', '/');
        var start = folder.TrimEnd('/');
        if (full.StartsWith(start, StringComparison.OrdinalIgnoreCase) && (full.Length == start.Length || full[start.Length] == '/'))
            return full[start.Length..].TrimStart('/');

        EngineLog.Write(LogLevel.Warning, $"Can't generate relative path of {full} from {folder}");
        return path;
    }

    /// <summary>Deletes the files in a folder whose names match; folders in it stay.</summary>
    public static void DeleteFiles(string path, string searchPattern)
    {
        if (!Directory.Exists(path))
            return;
        foreach (var file in Directory.GetFiles(path, searchPattern))
            File.Delete(file);
    }

    public static string Combine(params string[] paths) => Path.Combine(paths);
}
