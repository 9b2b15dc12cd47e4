/*
 * Pairs a shader's name with the values and keywords it is drawn with. The shader is checked once
 * in the constructor and cannot change afterwards, while the setters hand their values to one
 * ShaderParams, by name or by id. Keywords are kept apart from it in a set, and Version joins the
 * two.
 */
namespace Brightoak.Engine;

/// <summary>A shader with its parameters. The caller owns a copy.</summary>
public sealed class Material : Asset
{
    private readonly HashSet<string> _keywords = [];
    private readonly ShaderParams _values = new();

    public Material(string shader)
    {
        if (!Shaders.IsKnown(shader))
            throw new ArgumentException($"there is no shader \"{shader}\"");
        Name = shader;
        Shader = shader;
    }

    public string Shader { get; }

    /// <summary>Multiplied into every colour; white until it is set.</summary>
    public Color Color
    {
        // Has is asked first, so that an unset colour multiplies as white and changes nothing.
        get => _values.Has(Shaders.ColorId) ? _values.GetColor(Shaders.ColorId) : Color.White;
        set => _values.Set(Shaders.ColorId, value);
    }

    /// <summary>The texture for meshes, which have no texture of their own.</summary>
    public Texture? MainTexture
    {
        get => _values.GetTexture(Shaders.MainTexture);
        set => _values.Set(Shaders.MainTexture, value);
    }

    /// <summary>
    /// Keywords live outside ShaderParams, so their changes are counted here and added to its
    /// version.
    /// </summary>
    internal int Version => _values.Version + _keywordChanges;
    internal ShaderParams Values => _values;
    private int _keywordChanges;

    public Material Copy()
    {
        var copy = new Material(Shader) { Name = Name };
        copy._keywords.UnionWith(_keywords);
        copy._values.CopyFrom(_values);
        return copy;
    }

    public void SetKeyword(string name, bool on)
    {
        // Add and Remove return false when the set was already as asked, so repeating a call
        // leaves Version alone.
        if (on ? _keywords.Add(name) : _keywords.Remove(name))
            _keywordChanges++;
    }

    public bool HasKeyword(string name) => _keywords.Contains(name);

    public bool HasProperty(string name) => Shaders.Has(Shader, name);

    public void Set(string name, float value) => _values.Set(name, value);

    public void Set(string name, Color value) => _values.Set(name, value);

    public void Set(string name, Texture? value) => _values.Set(name, value);

    public void Set(int id, float value) => _values.Set(id, value);

    public void Set(int id, Color value) => _values.Set(id, value);

    public void Set(int id, Texture? value) => _values.Set(id, value);

    public float GetFloat(string name) => _values.GetFloat(name);
}
