/*
 * Gives the tiles of a parsed map their sprites, then turns its layers into scene objects in layer
 * order. LoadSprites has to run to its end before BuildLayers, because the tile builder leaves out
 * tiles whose Sprite is still null. Both are coroutines whose yields drive the work: a frame to
 * wait for, an action to run, or the building of one layer or run of layers.
 */
using System.Collections;

namespace LevelData.Tiled;

/// <summary>Builds what only players see: the ground, what lies and stands on it, and effects.</summary>
internal sealed class LayerBuilder(ParsedMap parsed, Map map, EffectPlacer effects)
{
    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;
    private readonly TileLayerBuilder _tiles = new(parsed, map);
    private readonly ImageLayerBuilder _images = new(parsed, map, effects);

    /// <summary>Loads the atlases and finds the image of each tile.</summary>
    public static IEnumerator LoadSprites(ParsedMap parsed)
    {
        // Counted before the first request, so the wait below cannot end while an atlas has still
        // to answer, even if a callback runs at once.
        var loading = parsed.TilesByAtlas.Count;
        List<Action> packing = [];
        foreach (var (atlas, tiles) in parsed.TilesByAtlas)
        {
            TiledAssetBundle.LoadAssetAtlasAsync(
                atlas,
                sprites =>
                {
                    loading--;
                    foreach (var tile in tiles)
                        FindSprite(parsed, tile, sprites);
                    // Packing is only queued here. The actions are yielded one by one after all
                    // atlases have answered.
                    if (sprites?.Pack is not null)
                        packing.Add(() => PackSprites(sprites, tiles.FindAll(static tile => tile.Sprite is not null)));
                }
            );
        }
        while (loading > 0)
            yield return Wait.EndOfFrame;
        foreach (var work in packing)
            yield return work;
    }

    /// <summary>Neighbouring tile layers of the same depth are drawn together.</summary>
    public IEnumerator BuildLayers()
    {
        int? first = null;
        for (var i = 0; i < _tiledMap.Layers.Count; i++)
        {
            var isTiles = _tiledMap.Layers[i].TileLayer is not null;
            // A run ends before a layer that holds no tiles or has another depth. With tiles in 0
            // and 1, objects in 2 and tiles in 3, all of one depth, the calls are tiles 0 to 1,
            // images 2, tiles 3 to 3.
            if (first is { } start && (!isTiles || parsed.DepthOf(i) != parsed.DepthOf(start)))
            {
                yield return _tiles.BuildTilemapSceneObject(start, i - 1);
                first = null;
            }
            if (isTiles)
                first ??= i;
            else
                yield return _images.BuildDecalAndSceneObjects(i);
        }
        if (first is { } last)
            yield return _tiles.BuildTilemapSceneObject(last, _tiledMap.Layers.Count - 1);
    }

    private static void FindSprite(ParsedMap parsed, Tile tile, LevelAtlasSprites? sprites)
    {
        var source = tile.ProtoTile.Source;
        var entry = sprites is null ? null : TiledAssetBundle.GetSpriteEntry(sprites, source);
        if (Exists(entry?.Sprite) && Exists(entry.Sprite.Texture))
            tile.Sprite = entry;
        else
            parsed.AddWarning($"Unable to find sprite \"{source.Sprite}\" from tileset \"{source.Atlas}\"");
    }

    private static void PackSprites(LevelAtlasSprites sprites, List<Tile> tiles)
    {
        if (tiles.Count == 0)
            return;
        var packed = TiledAssetBundle.GetPacked(sprites, [.. tiles.Select(static tile => tile.Sprite!.Name).Distinct()]);
        foreach (var tile in tiles)
            tile.Sprite = packed[tile.Sprite!.Name];
    }
}
