using Brightoak.UI;

/// <summary>The sprite of a card that names none itself, and the part of the sprite that is the card proper.</summary>
public sealed class CardConfig(string? art = null)
{
    public Sprite? Sprite => art is null ? null : UiArt.Get(art);

    /// <summary>The blank card behind a sprite that all rarities share. Null leaves the choice to the card's own rarity.</summary>
    public Proto.Rarity? Backing { get; init; }

    /// <summary>As a fraction of the sprite.</summary>
    public Vec2 HotAreaSize { get; init; } = Vec2.One;

    /// <summary>As a fraction of the sprite.</summary>
    public Vec2 HotAreaOffset { get; init; }

    internal bool HasCustomHotArea => (HotAreaSize - Vec2.One).SqrLength >= 1e-10f || HotAreaOffset.SqrLength >= 1e-10f;
}
