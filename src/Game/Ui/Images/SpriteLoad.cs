namespace Brightoak.UI;

/// <summary>One load of a sprite address: a plain asset, or "Atlas[name]". The sprite stays loaded until the load is released.</summary>
internal sealed class SpriteLoad
{
    private readonly string _subject;
    private readonly string? _nameInAtlas;
    private readonly Handle _handle;

    public SpriteLoad(string address)
    {
        var open = address.IndexOf('[');
        var close = open < 0 ? -1 : address.IndexOf(']', open);
        if (close < 0)
        {
            _subject = address;
            _handle = Assets.Load<Sprite>(address);
            return;
        }

        var atlas = address.Replace(address[open..(close + 1)], "");
        _nameInAtlas = address[(open + 1)..close];
        _subject = $"{_nameInAtlas} from atlas {atlas}";
        _handle = Assets.Load<Atlas>(atlas);
    }

    public string FailureMessage => "Unable to load sprite " + _subject;

    /// <summary>Null while loading, after a failure, and if the atlas has no such sprite.</summary>
    public Sprite? Sprite => _handle is Handle<Atlas> atlas ? atlas.Result?.Find(_nameInAtlas!) : ((Handle<Sprite>)_handle).Result;

    /// <summary>Calls back on success, unless the load was released before. A failure is reported silently.</summary>
    public SpriteLoad Then(Action<SpriteLoad> loaded)
    {
        _handle.Completed += handle =>
        {
            if (!handle.Valid)
                return;
            if (handle.Error is { } error)
                ErrorBroker.SilentClientError(ErrorBroker.ClientErrorCode.ResourceError, FailureMessage, error);
            else
                loaded(this);
        };
        return this;
    }

    public SpriteLoad FinishNow()
    {
        _handle.FinishNow();
        return this;
    }

    public void Release() => _handle.Release();
}
