namespace Brightoak.Art;

/// <summary>Ready paints for one character.</summary>
internal sealed class Paints(Palette colors, Rarity rarity, uint skin, uint hair, uint metal, uint bone)
{
    public readonly Tint Main = Of(colors.Main);
    public readonly Tint Second = Of(colors.Second);
    public readonly Tint Dark = Of(colors.Dark);
    public readonly Tint Hair = Of(hair);
    public readonly Tint Glow = Of(colors.Glow, Surface.Glow);
    public readonly Tint Trim = Of(Palette.Of(rarity).Trim, Surface.Metal);
    public readonly Tint Jewel = Of(Palette.Of(rarity).Jewel, Surface.Gem);
    public readonly Tint Skin = Of(skin, Surface.Skin);
    public readonly Tint Steel = Of(metal, Surface.Metal);
    public readonly Tint Leather = Of(Palette.Leather);
    public readonly Tint Wood = Of(Palette.Wood);
    public readonly Tint White = Of(0xFFF8EA);
    public readonly Tint Bone = Of(bone);

    public static Tint Of(uint hex, Surface surface = Surface.Cloth) => new(Tones.Rgb(hex), surface);
}
