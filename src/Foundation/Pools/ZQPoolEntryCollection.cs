namespace Brightoak.ZelPooling;

/// <summary>The definitions of all pools.</summary>
public sealed class ZQPoolEntryCollection
{
    public enum EExceptionHandleType
    {
        ThrowingException = 0,
        CustomHandling = 1,
    }

    private readonly Dictionary<string, ZQPoolEntry> _entryMapById = [];
    private readonly List<ZQPoolEntry> _serializeEntries = [];

    /// <summary>What happens when an object is asked for too early.</summary>
    public EExceptionHandleType ExceptionHandle { get; init; }

    /// <summary>Two pools with the same id are an error.</summary>
    public List<ZQPoolEntry> Entries
    {
        get => _serializeEntries;
        init
        {
            _serializeEntries = value;
            ResetEntryMap();
        }
    }

    /// <summary>The pool, or null and an error in the log.</summary>
    public ZQPoolEntry? GetEntryById(string id)
    {
        if (_entryMapById.TryGetValue(id, out var entry))
            return entry;
        EngineLog.Write(LogLevel.Error, $"ZQPooling :: Missing id {id} in pools.");
        return null;
    }

    public bool HasEntry(string id) => _entryMapById.ContainsKey(id);

    /// <summary>The first pool whose template has the address.</summary>
    public ZQPoolEntry? FindEntryByGuid(string guid) => _serializeEntries.Find(entry => entry.AssetReference == guid);

    public void ResetEntryMap()
    {
        _entryMapById.Clear();
        foreach (var entry in _serializeEntries)
            _entryMapById.Add(entry.Id, entry);
    }

    /// <summary>The same definitions with pools that are still empty.</summary>
    internal ZQPoolEntryCollection Copy() =>
        new() { ExceptionHandle = ExceptionHandle, Entries = _serializeEntries.ConvertAll(entry => entry.CopyDefinition()) };
}
