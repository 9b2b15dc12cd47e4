namespace Brightoak.ZelPooling;

/// <summary>Hands out the sprites of an atlas that a scene brings along.</summary>
public sealed class ZQPoolSpriteAtlas : Component
{
    public Atlas? Atlas { private get; set; }

    public Sprite? GetSprite(string spriteName) => Atlas?.GetSprite(spriteName);
}
