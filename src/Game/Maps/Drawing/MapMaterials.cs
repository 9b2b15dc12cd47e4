/*
 * Turns an object's blend property into a material and, where a texture has to be set, into a copy
 * for that texture. GetMaterial caches by blend mode in a static dictionary, so a caller must not
 * change what it returns: other maps use the same material. GetSharedMaterialWithTexture copies a
 * material once for each texture and adds the copy to the map's GeneratedMaterials.
 */
namespace LevelData.Tiled;

/// <summary>Makes the materials of a map's images, which say how an image blends with what is beneath it.</summary>
internal sealed class MapMaterials(ParsedMap parsed, Map map)
{
    /// <summary>The shader's blend factor constants.</summary>
    private const int One = 1,
        TargetColor = 2,
        SourceAlpha = 5,
        OneMinusSourceColor = 6,
        OneMinusSourceAlpha = 10;

    private const string UsualBlend = "normal";

    /// <summary>
    /// Src weighs the image and Dst what is beneath it. In normal mode an image with alpha 0.25
    /// gives a quarter of its own colour and three quarters of the one below. UsualBlend must stay
    /// a key, as unknown modes fall back to it.
    /// </summary>
    private static readonly Dictionary<string, Mode> Modes = new()
    {
        [UsualBlend] = new("Normal", "", SourceAlpha, OneMinusSourceAlpha),
        ["add"] = new("Decal", "", SourceAlpha, One),
        ["multiply"] = new("Decal", "MULTIPLY", TargetColor, OneMinusSourceAlpha),
        ["screen"] = new("Decal", "SCREEN", One, OneMinusSourceColor),
        ["light"] = new("Decal", "LINEAR_LIGHT", SourceAlpha, One),
    };
    private static readonly Dictionary<string, Material> _materialCache = [];

    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;
    private readonly Dictionary<MaterialTextureKey, Material> _materialTextureCache = [];

    private readonly record struct MaterialTextureKey(Material Material, Texture Texture);

    private readonly record struct Mode(string Shader, string Keyword, int Src, int Dst);

    /// <summary>The material of an object's blend mode, which all maps share.</summary>
    public Material GetMaterial(Proto.Tiled.Object obj)
    {
        var blend = _tiledMap.GetString(obj.Properties, "blend", UsualBlend, true);
        if (!Modes.TryGetValue(blend, out var mode))
        {
            parsed.AddWarning(
                $"Map: unknown blend mode {blend} for object with id {obj.Id} at ({obj.X},{obj.Y}), "
                    + $"must be one of: {string.Join(", ", Modes.Keys)}"
            );
            // The name is replaced as well as the mode, because it is the cache key below: unknown
            // names share the normal material and add no entries.
            blend = UsualBlend;
            mode = Modes[UsualBlend];
        }
        if (_materialCache.TryGetValue(blend, out var known))
            return known;

        var material = new Material($"Map/{mode.Shader}Shader");
        if (mode.Keyword != "")
            material.SetKeyword(mode.Keyword, true);
        material.Set("_SrcBlend", mode.Src);
        material.Set("_DstBlend", mode.Dst);
        return _materialCache[blend] = material;
    }

    /// <summary>Meshes bring no texture of their own.</summary>
    public Material GetSharedMaterialWithTexture(Material material, Texture texture)
    {
        var key = new MaterialTextureKey(material, texture);
        if (_materialTextureCache.TryGetValue(key, out var known))
            return known;
        var copy = material.Copy();
        copy.MainTexture = texture;
        map.GeneratedMaterials.Add(copy);
        return _materialTextureCache[key] = copy;
    }
}
