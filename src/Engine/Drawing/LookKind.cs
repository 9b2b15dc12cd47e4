namespace Brightoak.Engine;

/// <summary>How the shader combines texture and tint.</summary>
public enum LookKind : byte
{
    Plain,
    Grey,

    /// <summary>The tint's channels are hue, saturation and brightness.</summary>
    HueSaturation,

    /// <summary>Light from half grey upwards, added to what is beneath.</summary>
    LinearLight,

    /// <summary>Darkness that begins at one setting's distance, given by the texture's alpha, and is full at the other's.</summary>
    Spot,

    /// <summary>Letters of the tint on a ground of the flash colour.</summary>
    GridText,

    /// <summary>Columns whose heights stand in the texture's red and green.</summary>
    Graph,
}
