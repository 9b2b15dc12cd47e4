/*
 * Draws a range of neighbouring tile layers as meshes, each for up to 16 rows of the map. For each
 * band, BuildTilemapSceneObject calls CollectTiles until a pass draws nothing or MaxPasses is
 * reached; a pass scans the layers from the top down and adds quads of a single texture. TileBand
 * carries the state between passes: what was drawn in each cell, the current texture and the mesh
 * builders so far. The builders are then reversed, joined into one mesh and handed to the map by
 * ShowTiles.
 */
using System.Collections;
using Morrowen.Utils.Runtime.Extensions;

namespace LevelData.Tiled;

/// <summary>Turns layers of tiles into few large meshes: one for each band of rows, with one part for each texture.</summary>
internal sealed class TileLayerBuilder(ParsedMap parsed, Map map)
{
    private const int MaxTileHeightPerMesh = 16;
    private const int MaxPasses = 1000;
    private const int BytesPerDrawnTile = 128;

    /// <summary>A cell of this value is hidden by an opaque tile.</summary>
    private const int Hidden = 1000;

    private sealed class TileBand(int width)
    {
        public readonly List<(Texture Texture, MeshBuilder Builder)> Builders = new(10);

        /// <summary>For each cell 100 less the layer that was drawn there last, or <see cref="Hidden"/>.</summary>
        public readonly int[] Coverage = new int[width * MaxTileHeightPerMesh];
        public int FirstRow,
            EndRow;
        public Texture? Texture;
        public bool HasDrawn,
            IsFirstPass;

        /// <summary>
        /// One TileBand serves all bands of a call, so the leftovers of the last one are cleared
        /// here. With 40 rows the bands are 0 to 16, 16 to 32 and 32 to 40, EndRow excluded.
        /// </summary>
        public void Begin(int row, int rows)
        {
            FirstRow = row;
            EndRow = Math.Min(row + MaxTileHeightPerMesh, rows);
            Texture = null;
            IsFirstPass = true;
            Builders.Clear();
            Array.Clear(Coverage);
        }
    }

    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;

    public IEnumerator BuildTilemapSceneObject(int lowLayerIndex, int highLayerIndex)
    {
        var band = new TileBand((int)_tiledMap.Width);
        for (var row = 0; row < _tiledMap.Height; row += MaxTileHeightPerMesh)
        {
            yield return null;
            band.Begin(row, (int)_tiledMap.Height);
            for (var pass = 0; pass < MaxPasses; pass++)
            {
                CollectTiles(band, lowLayerIndex, highLayerIndex);
                if (!band.HasDrawn)
                    break;
            }
            if (band.Builders.Count == 0)
                continue;

            // Collected from the top down, drawn from the bottom up.
            yield return null;
            band.Builders.Reverse();
            var parts = new Mesh[band.Builders.Count];
            var materials = new Material[parts.Length];
            for (var i = 0; i < parts.Length; i++)
            {
                var (texture, builder) = band.Builders[i];
                // Tiles were added from the upper layers down, so the reversed list draws the
                // lower ones first. It also turns each triangle round: the indices 0, 1, 3, 3, 2,
                // 0 of a quad become 0, 2, 3, 3, 1, 0, clockwise instead of counterclockwise.
                builder.Triangles.Reverse();
                // Not uploaded yet, since the parts still have to be joined.
                parts[i] = builder.Build(false);
                materials[i] = new Material("Sprite") { MainTexture = texture };
            }
            yield return null;
            var mesh = Mesh.Combine(parts);
            foreach (var part in parts)
                Destroy(part);
            mesh.Upload();
            yield return null;
            ShowTiles(mesh, materials, highLayerIndex);
        }
    }

    /// <summary>Takes all tiles that can be drawn now with one texture.</summary>
    private void CollectTiles(TileBand band, int lowLayerIndex, int highLayerIndex)
    {
        parsed.Budget.Spend("tile layers", (long)band.Coverage.Length * (_tiledMap.Layers.Count - lowLayerIndex));
        band.HasDrawn = false;
        // Starts at the map's top layer, not at highLayerIndex: layers above the range are not
        // drawn here, but their opaque tiles mark cells as hidden.
        for (var layer = _tiledMap.Layers.Count - 1; layer >= lowLayerIndex; layer--)
        {
            if (_tiledMap.Layers[layer].TileLayer is not { } tiles)
                continue;
            if (!_tiledMap.TryGetColor(_tiledMap.Layers[layer].Properties, out var color))
                color = ColorTools.White;
            for (var row = band.FirstRow; row < band.EndRow; row++)
            {
                for (var column = 0; column < (int)_tiledMap.Width; column++)
                {
                    ref var coverage = ref band.Coverage[(row - band.FirstRow) * (int)_tiledMap.Width + column];
                    // Lower layers give higher numbers. A cell drawn at layer 3 holds 97, so
                    // layers 3 and up are skipped, while layer 2 with 98 is still looked at. Layer
                    // indices have to stay below 100, as an untouched cell holds 0.
                    if (coverage >= 100 - layer)
                        continue;
                    // The document stores its top row first, while rows here count from the
                    // bottom: at a height of 20, row 0 reads the stored row 19.
                    var gid = tiles.Tiles[column + (int)_tiledMap.Width * ((int)_tiledMap.Height - 1 - row)];
                    if (gid == 0 || DrawableTile(gid, band.IsFirstPass) is not { } tile)
                        continue;

                    var hides = color.a == 255 && _tiledMap.GetBool(tile.ProtoTile.Properties, "opaque", false);
                    if (layer > highLayerIndex)
                    {
                        if (hides)
                            coverage = Hidden;
                    }
                    else if (TryDraw(band, tile.Sprite!.Sprite!, gid, column, row, color))
                        coverage = hides ? Hidden : 100 - layer;
                }
            }
        }
        // Later passes meet the same tiles again and would repeat their warnings.
        band.IsFirstPass = false;
    }

    private Tile? DrawableTile(uint gid, bool warns)
    {
        var tile = parsed.FindTile(gid);
        if (tile is null && warns)
            parsed.AddWarning($"Unknown tile index {ParsedMap.WithoutFlags(gid)}");
        if (tile?.Sprite?.Sprite is not { } sprite)
            return null;
        // AddTile draws the sprite's whole UV rectangle, which does not fit a sprite with an
        // outline.
        if (!sprite.HasOutline)
            return tile;
        if (warns)
            parsed.AddWarning($"TiledLevelLoader: sprite {sprite.Name} is not rect packed");
        return null;
    }

    /// <summary>False for a tile with another texture than the one that is collected now.</summary>
    private bool TryDraw(TileBand band, Sprite sprite, uint gid, int column, int row, Color32 color)
    {
        // The first tile drawn in a pass picks its texture. If that is still the texture of the
        // pass before, the last builder is filled further; otherwise a new one is added.
        if (band.Texture != sprite.Texture)
        {
            if (band.HasDrawn)
                return false;
            band.Texture = sprite.Texture;
            var most = ((int)_tiledMap.Width + 1) * (MaxTileHeightPerMesh + 1);
            band.Builders.Add((sprite.Texture, new MeshBuilder(most * 4, most * 2)));
        }
        parsed.Budget.Spend("tile layers", 1, BytesPerDrawnTile);
        band.HasDrawn = true;
        AddTile(band.Builders[^1].Builder, sprite.UvRect, gid, column, row, color);
        return true;
    }

    private static void AddTile(MeshBuilder builder, Rect uv, uint gid, int column, int row, Color32 color)
    {
        // Lower left, lower right, upper left, upper right.
        Vec2 a = uv.Min,
            b = new(uv.xMax, uv.yMin),
            c = new(uv.xMin, uv.yMax),
            d = uv.Max;
        // Only the UV corners move, the vertices stay. The diagonal swap has to come first: with
        // the horizontal one after it the image turns a quarter clockwise, in the other order it
        // would turn the other way.
        if ((gid & ParsedMap.MirroredDiagonally) != 0)
            (a, d) = (d, a);
        if ((gid & ParsedMap.MirroredHorizontally) != 0)
            (a, b, c, d) = (b, a, d, c);
        if ((gid & ParsedMap.MirroredVertically) != 0)
            (a, b, c, d) = (c, d, a, b);

        var first = builder.Vertices.Count;
        float left = column * Map.RenderTileSize,
            right = left + Map.RenderTileSize;
        float bottom = row * Map.RenderTileSize,
            top = bottom + Map.RenderTileSize;
        builder.Vertices.AddRange([new(left, bottom, 0), new(right, bottom, 0), new(left, top, 0), new(right, top, 0)]);
        builder.UV.AddRange([a, b, c, d]);
        builder.Colors.AddRange([color, color, color, color]);
        builder.Triangles.AddRange([first, first + 1, first + 3, first + 3, first + 2, first]);
    }

    private void ShowTiles(Mesh mesh, Material[] materials, int highLayerIndex)
    {
        map.GeneratedMeshs.Add(mesh);
        map.GeneratedMaterials.AddRange(materials);
        var drawer = map.NewPart("tiles").Add<MeshDrawer>();
        drawer.Mesh = mesh;
        drawer.Materials = materials;
        var depth = parsed.DepthOf(highLayerIndex);
        if (depth > 0)
            drawer.SortingLayer = "Characters";
        // A step in depth weighs as much as 100 layers: layer 7 gets -7 at depth 0 and -107 at
        // depth 1.
        drawer.Transform.SetLocalZ(-highLayerIndex - depth * 100);
    }
}
