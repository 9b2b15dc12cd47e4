namespace Brightoak.Engine;

/// <summary>Loads data by its address in the catalogue.</summary>
public static class Assets
{
    private static readonly Dictionary<string, object> s_builtIn = [];

    /// <summary>The source of assets that the build doesn't include; null, since it includes everything.</summary>
    public static IDownloads? Downloads { get; set; }

    public static Handle<T> Load<T>(string address) => Begin(new LoadHandle<T>(address));

    /// <summary>Loads everything that carries the label and is of the type.</summary>
    public static Handle<IReadOnlyList<T>> LoadByLabel<T>(string label) => Begin(new LabelHandle<T>(label));

    /// <summary>Instantiates a template. Releasing the handle destroys the instance.</summary>
    public static Handle<SceneObject> Instantiate(string address, Transform? parent = null) => Begin(new CopyHandle(address, parent));

    /// <summary>How many sources an address has: 0 when there is no such asset.</summary>
    public static int Locations(string address) => Catalogue.Has(address) ? 1 : 0;

    /// <summary>Loads an asset synchronously and keeps it for the whole run; null if there is no such path.</summary>
    public static T? BuiltIn<T>(string path)
        where T : class
    {
        if (s_builtIn.TryGetValue(path, out var known) && known is T data)
            return data;
        var load = new LoadHandle<T>(path);
        if (!Catalogue.TryGet(path, out var entry))
            return null;
        load.FinishNow();
        entry.IsPinned = true;
        if (load.Result is { } result)
            s_builtIn[path] = result;
        return load.Result;
    }

    /// <summary>Unloads unreferenced assets at the end of the frame.</summary>
    public static Handle UnloadUnused()
    {
        var handle = new PlainHandle();
        handle.Start();
        return handle;
    }

    /// <summary>Bytes that a download of the labels would fetch.</summary>
    public static Handle<long> DownloadSize(params string[] labels) =>
        Handle<long>.Finished(Downloads is { } source ? labels.Distinct().Sum(source.MissingBytes) : 0);

    public static DownloadHandle Download(params string[] labels)
    {
        var handle = new DownloadHandle(Downloads, [.. labels.Distinct()]);
        handle.Start();
        return handle;
    }

    internal static void Reset()
    {
        s_builtIn.Clear();
        Downloads = null;
    }

    private static Handle<T> Begin<T>(Handle<T> handle)
    {
        handle.Start();
        return handle;
    }

    private sealed class PlainHandle : Handle
    {
        protected override bool Advance(bool wait)
        {
            Finish();
            return true;
        }
    }
}
