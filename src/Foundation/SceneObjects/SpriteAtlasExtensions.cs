namespace Morrowen.Utils.Runtime.Extensions;

public static class SpriteAtlasExtensions
{
    /// <summary>A copy of each sprite, which the caller owns; their names end in "(Clone)".</summary>
    public static Sprite[] GetSprites(this Atlas atlas) => [.. atlas.Sprites.Select(sprite => atlas.GetSprite(sprite.Name)!)];
}
