namespace Brightoak.Engine;

/// <summary>One key of the catalogue: its factory, and its asset while that is referenced.</summary>
internal sealed class CatalogueEntry(string key, Type type, Func<object> make, string[] labels)
{
    private Task<object>? _making;
    private object? _data;
    private Sprite? _asSprite;
    private int _holders;

    public string Key { get; } = key;
    public Type Type { get; } = type;
    public string[] Labels { get; } = labels;

    /// <summary>An asset that was registered ready-made, or is built in, is never unloaded.</summary>
    public bool IsPinned { get; set; }

    public bool IsLoaded => _data is not null && !IsPinned;
    public object? Data => _data;

    public void Hold() => _holders++;

    public void Let()
    {
        if (--_holders == 0)
            AssetSystem.MayUnload(this);
    }

    public bool Fits(Type wanted) => wanted.IsAssignableFrom(Type) || wanted == typeof(Sprite) && Type == typeof(Texture);

    /// <summary>Creates the asset, on a worker thread if the game runs in real time. Returns false until it is done.</summary>
    public bool IsReady(bool wait)
    {
        if (_data is not null)
            return true;
        if (_making is null && (wait || !AssetSystem.MakesInBackground))
        {
            _data = Named(make());
            return true;
        }

        _making ??= Task.Run(make);
        if (!wait && !_making.IsCompleted)
            return false;
        var made = _making;
        _making = null;
        _data = Named(made.GetAwaiter().GetResult());
        return true;
    }

    public T Get<T>()
    {
        if (_data is T data)
            return data;
        if (typeof(T) == typeof(Sprite) && _data is Texture texture)
            return (T)(object)(_asSprite ??= Sprite.Of(texture));
        throw new InvalidCastException($"\"{Key}\" holds {Type.Name}, not {typeof(T).Name}");
    }

    public void UnloadIfFree()
    {
        if (_holders > 0 || IsPinned)
            return;
        DestroyNow(_asSprite);
        DestroyNow(_data);
        _asSprite = null;
        _data = null;
    }

    private object Named(object data)
    {
        if (data is Asset { Name: "" } asset)
            asset.Name = Path.GetFileNameWithoutExtension(Key);
        return data;
    }
}
