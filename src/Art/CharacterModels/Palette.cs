namespace Brightoak.Art;

/// <summary>All colours of one character. Main covers the largest cloth area, Second the smaller one.</summary>
internal sealed record Palette(uint Main, uint Second, uint Dark, uint Glow, uint Hair)
{
    public const uint Steel = 0xB4C2D6;
    public const uint Leather = 0x8A5534;
    public const uint Wood = 0x9B6A3F;
    public const uint Bone = 0xF1E8D0;
    public const uint Goblin = 0x8CC63F;
    public const uint Troll = 0x6FA0B5;
    public const uint Stone = 0xA9A5B8;
    public const uint Zombie = 0x9FBF86;
    public const uint Lizard = 0x3FA98C;

    public static readonly uint[] SkinTones = [0xFFD2AE, 0xF2B98E, 0xC98A5E, 0x8F5B3E];

    public static Palette Of(Element element) =>
        element switch
        {
            Element.Fire => new(0xD8402F, 0xF59B2E, 0x6B2A33, 0xFFB52E, 0xA8452A),
            Element.Water => new(0x2F7FDB, 0x6FD3EE, 0x233C78, 0x6FE8FF, 0x3B4F9C),
            Element.Nature => new(0x46A24A, 0xC3D64E, 0x2C5440, 0xC0F560, 0x9A5B2E),
            Element.Light => new(0xF4ECD8, 0xF2B93C, 0x9A6A3C, 0xFFE98A, 0xF3CB62),
            Element.Air => new(0x3FC4B0, 0xEAF8F4, 0x256A70, 0xC8FFF0, 0xDDE8F0),
            _ => new(0x7446B8, 0xDB5FB4, 0x38285E, 0xD98CFF, 0x4A3A70),
        };

    /// <summary>Metal edge, frame and jewel colours: the same four everywhere, from belts to cards.</summary>
    public static (uint Trim, uint Jewel) Of(Rarity rarity) =>
        rarity switch
        {
            Rarity.Common => (0xB98A5E, 0x8FA0A8),
            Rarity.Rare => (0xC4D6EA, 0x3FA7F5),
            Rarity.Epic => (0xD9A2F7, 0xB34DF0),
            _ => (0xFFC83D, 0xFF6A3A),
        };
}
