using System.Collections;

namespace LevelData.Tiled;

// What only players see: the ground, what lies and stands on it, and effects.
public sealed partial class TiledMapLoader
{
    /// <summary>Loads the atlases and finds the image of each tile.</summary>
    private IEnumerator LoadSprites()
    {
        if (!_buildMesh)
            yield break;
        var loading = _assetLoaders.Count;
        foreach (var (atlas, tiles) in _assetLoaders)
        {
            TiledAssetBundle.LoadAssetAtlasAsync(
                atlas,
                sprites =>
                {
                    loading--;
                    foreach (var tile in tiles)
                        FindSprite(tile, sprites);
                }
            );
        }
        while (loading > 0)
            yield return Wait.EndOfFrame;
    }

    private void FindSprite(Tile tile, LevelAtlasSprites? sprites)
    {
        var source = tile.ProtoTile.Source;
        var entry = sprites is null ? null : TiledAssetBundle.GetSpriteEntry(sprites, source);
        if (Exists(entry?.Sprite) && Exists(entry.Sprite.Texture))
            tile.Sprite = entry;
        else
            AddWarning("Unable to find sprite \"{0}\" from tileset \"{1}\"", source.Sprite, source.Atlas);
    }

    /// <summary>Neighbouring tile layers of the same depth are drawn together.</summary>
    private IEnumerator BuildLayers()
    {
        int? first = null;
        for (var i = 0; i < _tiledMap.Layers.Count; i++)
        {
            var isTiles = _tiledMap.Layers[i].TileLayer is not null;
            if (first is { } start && (!isTiles || DepthOf(i) != DepthOf(start)))
            {
                yield return BuildTilemapSceneObject(start, i - 1);
                first = null;
            }
            if (isTiles)
                first ??= i;
            else
                yield return BuildDecalAndSceneObjects(i);
        }
        if (first is { } last)
            yield return BuildTilemapSceneObject(last, _tiledMap.Layers.Count - 1);
    }

    /// <summary>Layers above 0 lie over the characters.</summary>
    private int DepthOf(int layerIndex) => _tiledMap.GetInt(_tiledMap.Layers[layerIndex].Properties, "layer", 0);

    /// <summary>A new part of the map, named after its kind and number.</summary>
    private SceneObject NewPart(string kind)
    {
        var parent = _map!.Transform;
        var part = New($"{kind}:{parent.ChildCount}", parent);
        part.IsStatic = true;
        part.Layer = Layers.Tiled;
        return part;
    }
}
