/*
 * Keeps one entry per parameter id, holding both a colour and a texture, in a small array searched
 * from the front. Setters reach their slot through Entry, which adds it if missing, and changes
 * raise Version so that results computed from older values can be recognised. Floats live in the
 * red channel.
 */
namespace Brightoak.Engine;

/// <summary>Values of shader parameters. Vectors are stored as colours.</summary>
public sealed class ShaderParams
{
    /// <summary>
    /// Only the first _count slots are in use; the rest stay at their defaults.
    /// </summary>
    private (int Id, Color Value, Texture? Texture)[] _entries = [];
    private int _count;

    internal int Version { get; private set; } = 1;
    internal bool IsEmpty => _count == 0;

    /// <summary>The look that these values give together with a material, cached until either changes.</summary>
    internal Look Look { get; } = new();

    public void Set(string name, float value) => Set(Shaders.PropertyId(name), value);

    public void Set(string name, Color value) => Set(Shaders.PropertyId(name), value);

    public void Set(string name, Texture? value) => Set(Shaders.PropertyId(name), value);

    public void Set(int id, float value) => Set(id, new Color(value, 0, 0, 0));

    public void Set(int id, Color value)
    {
        ref var entry = ref Entry(id);
        // A new entry set to its default value stops here, but Entry has already raised Version
        // and Has now returns true.
        if (entry.Value == value)
            return;
        entry.Value = value;
        Version++;
    }

    public void Set(int id, Texture? value)
    {
        ref var entry = ref Entry(id);
        if (entry.Texture == value)
            return;
        entry.Texture = value;
        Version++;
    }

    public float GetFloat(string name) => GetColor(Shaders.PropertyId(name)).r;

    public float GetFloat(int id) => GetColor(id).r;

    public Color GetColor(string name) => GetColor(Shaders.PropertyId(name));

    /// <summary>
    /// An absent id reads as all zeros, the same as a stored zero; Has tells them apart.
    /// </summary>
    public Color GetColor(int id) => Find(id) is >= 0 and var i ? _entries[i].Value : default;

    public Texture? GetTexture(int id) => Find(id) is >= 0 and var i ? _entries[i].Texture : null;

    public bool Has(int id) => Find(id) >= 0;

    public void Clear()
    {
        if (_count == 0)
            return;
        // Also drops the texture references, while the array is kept for reuse.
        Array.Clear(_entries);
        _count = 0;
        Version++;
    }

    public void CopyFrom(ShaderParams other)
    {
        if (_entries.Length != other._entries.Length)
            _entries = new (int, Color, Texture?)[other._entries.Length];
        // Copies into an array of its own, so later changes to either side do not reach the other.
        other._entries.CopyTo(_entries, 0);
        _count = other._count;
        Version++;
    }

    private int Find(int id)
    {
        for (var i = 0; i < _count; i++)
        {
            if (_entries[i].Id == id)
                return i;
        }
        return -1;
    }

    private ref (int Id, Color Value, Texture? Texture) Entry(int id)
    {
        if (Find(id) is >= 0 and var found)
            return ref _entries[found];
        // Capacity grows 0, 4, 8, 16. Resizing replaces the array, so a reference returned earlier
        // must not be used after another call.
        if (_count == _entries.Length)
            Array.Resize(ref _entries, Math.Max(4, _count * 2));
        _entries[_count] = (id, default, null);
        Version++;
        return ref _entries[_count++];
    }
}
