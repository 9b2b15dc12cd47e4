/// <summary>The pictures of one atlas from which levels are drawn.</summary>
public sealed class LevelAtlasSprites
{
    public sealed class Entry
    {
        public string Name = "";
        public Sprite? Sprite;
        public Vec2 Scale = Vec2.One;
    }

    public Entry[] Sprites = [];
}
