namespace Brightoak.Engine;

/// <summary>Outline and shadow of text, as a label's material asks for them. Lengths are in em, so that they grow with the letters.</summary>
public readonly record struct Lettering(float Outline, Color OutlineColor, Vec2 Shadow = default, Color ShadowColor = default)
{
    private static readonly int s_outline = Shaders.PropertyId("_OutlineWidth"),
        s_outlineColor = Shaders.PropertyId("_OutlineColor"),
        s_shadow = Shaders.PropertyId("_ShadowOffset"),
        s_shadowColor = Shaders.PropertyId("_ShadowColor");

    /// <summary>Creates a label material with this outline and shadow.</summary>
    public Material ToMaterial(string name)
    {
        var material = new Material("Sprite") { Name = name };
        material.Set(s_outline, Outline);
        material.Set(s_outlineColor, OutlineColor);
        material.Set(s_shadow, new Color(Shadow.x, Shadow.y, 0, 0));
        material.Set(s_shadowColor, ShadowColor);
        return material;
    }

    internal static Lettering Of(Material? material)
    {
        if (!Exists(material))
            return default;
        var values = material.Values;
        var shadow = values.GetColor(s_shadow);
        return new Lettering(
            values.GetFloat(s_outline),
            values.GetColor(s_outlineColor),
            new Vec2(shadow.r, shadow.g),
            values.GetColor(s_shadowColor)
        );
    }
}
