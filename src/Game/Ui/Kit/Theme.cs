namespace Brightoak.UI;

/// <summary>The colours, font sizes and spacing of all screens. Lengths are canvas units: the screen is 768 wide and at least 1365 high.</summary>
public static class Theme
{
    public const float ScreenWidth = 768;
    public const float ScreenHeight = 1365;
    public const float TopBarHeight = 110;
    public const float BottomBarHeight = 139;
    public const float ModalWidth = 700;

    public const float GapSmall = 8;
    public const float Gap = 14;
    public const float GapLarge = 24;

    public const float TitleSize = 46;
    public const float HeadingSize = 34;
    public const float NumberSize = 32;
    public const float BodySize = 29;
    public const float CaptionSize = 24;

    /// <summary>The smallest width and height of anything that can be pressed.</summary>
    public const float MinHitSize = 56;

    public static readonly Color Ink = Color.FromHex("2B1D3D");
    public static readonly Color Text = Color.FromHex("43305A");
    public static readonly Color Muted = Color.FromHex("7D6548");
    public static readonly Color MutedOnDark = Color.FromHex("D3C8F5");
    public static readonly Color Violet = Color.FromHex("5A479C");
    public static readonly Color Gold = Color.FromHex("FFD447");

    /// <summary>Gains and losses, in plain text on paper.</summary>
    public static readonly Color Good = Color.FromHex("2F8A24"),
        Bad = Color.FromHex("C9302C");

    /// <summary>Gains and losses, in outlined text or on dark panels.</summary>
    public static readonly Color GoodBright = Color.FromHex("9BF25A"),
        BadBright = Color.FromHex("FF7A66");

    public static readonly Material Outline = new Lettering(0.09f, Ink, new Vec2(0, -0.055f), Ink).ToMaterial("Outline");

    /// <summary>Takes the colour out of art that is locked or sold out.</summary>
    public static readonly Material GreyOutMaterial = CreateGreyOut();

    /// <summary>A gentle pulse for what wants to be pressed.</summary>
    public static readonly TweenAsset Pulse = new PulseScaleTweenAsset
    {
        _scale = 1.06f,
        _upDuration = 0.5f,
        _downDuration = 0.7f,
    };

    private static Material CreateGreyOut()
    {
        var material = new Material("Sprite") { Name = "Grey out" };
        material.SetKeyword("GREYSCALE", true);
        return material;
    }
}
