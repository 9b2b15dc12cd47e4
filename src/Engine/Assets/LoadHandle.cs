/*
 * Ties a typed handle to a catalogue entry. The constructor holds the entry until release, Advance
 * polls IsReady and finishes with the asset, and a failure is logged and becomes the handle's
 * error.
 */
namespace Brightoak.Engine;

/// <summary>The load of one address. The asset is shared between all loads and unloaded after the last release.</summary>
internal sealed class LoadHandle<T> : Handle<T>
{
    private readonly CatalogueEntry? _entry;
    private readonly string _address;

    public LoadHandle(string address)
    {
        _address = address;
        // An unknown address does not throw here; the entry stays null and Advance reports it.
        if (!Catalogue.TryGet(address, out _entry))
            return;
        _entry.Hold();
        OnRelease(_entry.Let);
    }

    protected override bool Advance(bool wait)
    {
        // After a release the entry may no longer be held, so it is not touched.
        if (!Valid)
        {
            Finish(new OperationCanceledException($"The load of \"{_address}\" was released before its end"));
            return true;
        }
        try
        {
            if (_entry is null)
                throw new KeyNotFoundException($"There is no asset \"{_address}\"");
            if (!_entry.Fits(typeof(T)))
                throw new InvalidCastException($"\"{_address}\" holds {_entry.Type.Name}, not {typeof(T).Name}");
            if (!_entry.IsReady(wait))
                return false;
            Finish(_entry.Get<T>());
        }
        catch (Exception exception)
        {
            EngineLog.Write(LogLevel.Error, $"Loading \"{_address}\" failed: {exception.Message}");
            Finish(exception);
        }
        return true;
    }
}
