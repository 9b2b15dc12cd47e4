/// <summary>Checks addresses and loads templates that server data names.</summary>
public static class AssetAddressTools
{
    public sealed class AsyncOpFlags
    {
        public bool IsCancelled { get; private set; }

        public void Cancel() => IsCancelled = true;
    }

    public static bool DoesAddressExistBlocking(string addr) => Assets.Locations(addr) > 0;

    public static Task<bool> DoesAddressExistAsync(string addr) => Task.FromResult(DoesAddressExistBlocking(addr));

    /// <summary>Calls back with the new instance's component, or with null. Nothing happens once the parent is gone or the load is cancelled.</summary>
    public static AsyncOpFlags? LoadTemplateAsyncOld<T>(string addr, Transform? parent, Action<T?>? fnCompletion)
        where T : class
    {
        if (fnCompletion is null || !Exists(parent))
            return null;

        var flags = new AsyncOpFlags();
        Assets.Load<Template>(addr).Completed += load =>
        {
            if (Exists(parent) && !flags.IsCancelled)
                fnCompletion(Create<T>(load, addr, parent));
            load.Release();
        };
        return flags;
    }

    public static T? LoadTemplateBlocking<T>(string? addr, Transform? parent)
        where T : class
    {
        if (string.IsNullOrEmpty(addr))
            return null;
        if (!DoesAddressExistBlocking(addr))
        {
            Log.AssetAddress.Warning("Unable to find address " + addr);
            return null;
        }

        var load = Assets.Load<Template>(addr);
        Log.AssetAddress.Log("Waiting for completion of template load: " + addr);
        load.FinishNow();
        Log.AssetAddress.Log("Template load completed");
        var component = Create<T>(load, addr, parent);
        load.Release();
        return component;
    }

    private static T? Create<T>(Handle<Template> load, string addr, Transform? parent)
        where T : class
    {
        if (load.Result is not { } template)
        {
            ErrorBroker.SilentClientError(ErrorBroker.ClientErrorCode.ResourceError, "Unable to load template address " + addr, load.Error);
            return null;
        }

        var instance = Instantiate(template, parent);
        if (instance.Get<T>() is { } component)
            return component;
        Log.AssetAddress.Warning($"Address {addr} did not contain expected component {typeof(T).Name}");
        Destroy(instance);
        return null;
    }
}
