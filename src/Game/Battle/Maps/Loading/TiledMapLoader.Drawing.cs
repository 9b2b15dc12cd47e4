using System.Collections;

namespace LevelData.Tiled;

// What only players see. Until levels are drawn these stages have nothing to do.
public sealed partial class TiledMapLoader
{
    /// <summary>Loads the atlases and finds the picture of each tile.</summary>
    private IEnumerator LoadSprites()
    {
        yield break;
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
            if (isTiles) first ??= i;
            else yield return BuildDecalAndSceneObjects(i);
        }
        if (first is { } last) yield return BuildTilemapSceneObject(last, _tiledMap.Layers.Count - 1);
    }

    private int DepthOf(int layerIndex) => _tiledMap.GetInt(_tiledMap.Layers[layerIndex].Properties, "layer", 0);

    private IEnumerator BuildTilemapSceneObject(int lowLayerIndex, int highLayerIndex)
    {
        yield break;
    }

    private IEnumerator BuildDecalAndSceneObjects(int layerIndex)
    {
        yield break;
    }

    /// <summary>Effects that fill a shape of the map.</summary>
    private IEnumerator BuildEmitterMeshes()
    {
        yield break;
    }
}
