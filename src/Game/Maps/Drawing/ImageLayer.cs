namespace LevelData.Tiled;

/// <summary>What the images of one layer share.</summary>
internal sealed record ImageLayer(
    Proto.Tiled.LayerOrObjectGroup Source,
    int Index,
    int Depth,
    float Scroll,
    bool HasSceneObjects,
    AboveBelowResolver Order
)
{
    public readonly List<MeshBuilderInfo> Decals = [];
    public int EffectsLoading;

    private bool Pans => Scroll is < 0.999f or > 1.001f;

    /// <summary>Lets a part of the layer scroll at the layer's own speed.</summary>
    public void AddPan(SceneObject part, ParsedMap parsed)
    {
        if (!Pans)
            return;
        var pan = part.Add<TiledMapLayerPan>();
        pan.ScrollScaleY = Scroll;
        pan.MapHeight = parsed.Document.Height * parsed.Document.TileHeight;
    }
}
