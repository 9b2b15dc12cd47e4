namespace Brightoak.Engine;

/// <summary>A shader with its settings. Copies belong to whoever made them.</summary>
public sealed class Material : Asset
{
    public Material(string shader) => (Name, Shader) = (shader, shader);

    public string Shader { get; }
}
