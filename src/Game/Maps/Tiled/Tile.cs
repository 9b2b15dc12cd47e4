namespace LevelData.Tiled;

/// <summary>One tile that the map can place.</summary>
public sealed class Tile(Proto.Tiled.Tile protoTile, Proto.Tiled.TileSet protoTileSet)
{
    public Proto.Tiled.Tile ProtoTile { get; } = protoTile;
    public Proto.Tiled.TileSet ProtoTileSet { get; } = protoTileSet;

    /// <summary>Null until its atlas is loaded, and where the atlas lacks it.</summary>
    public LevelAtlasSprites.Entry? Sprite { get; set; }
}
