/*
 * Builds the visible content of one map layer as a coroutine spread over frames. AddImage sends
 * each tile object to the effects, the ambient sounds, a sprite object of its own or a shared
 * decal mesh, and Place works out its matrix beforehand. State for the layer is collected in an
 * ImageLayer. Only when all objects are read and the effects have loaded are the above/below
 * orderings resolved and the collected decals turned into meshes.
 */
using System.Collections;
using Morrowen.Utils.Runtime.Extensions;

namespace LevelData.Tiled;

/// <summary>
/// Shows the images placed on the map. Most lie flat and are joined to few meshes; where characters walk between them, each is an object of
/// its own.
/// </summary>
internal sealed class ImageLayerBuilder(ParsedMap parsed, Map map, EffectPlacer effects)
{
    /// <summary>Images further from the first one of a mesh begin another, so that meshes outside the view can be culled.</summary>
    private const float MaxDecalDistance = 2000;

    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;
    private readonly MapMaterials _materials = new(parsed, map);

    public IEnumerator BuildDecalAndSceneObjects(int layerIndex)
    {
        var source = _tiledMap.Layers[layerIndex];
        if (source.ObjectGroup is not { } group)
            yield break;
        // The two properties multiply, and each defaults to 1: 0.5 and 0.5 scroll at 0.25.
        var scroll = _tiledMap.GetFloat(source.Properties, "scaley", 1) * _tiledMap.GetFloat(source.Properties, "scrolly", 1);
        var hasSceneObjects = _tiledMap.GetBool(source.Properties, "sceneobjects", false);
        var order = new AboveBelowResolver(parsed);
        var layer = new ImageLayer(source, layerIndex, parsed.DepthOf(layerIndex), scroll, hasSceneObjects, order);
        foreach (var obj in group.Objects)
        {
            // Objects without a tile id are drawn shapes, such as the emitters that EffectPlacer
            // reads.
            if (obj.Invisible || obj.Gid == 0)
                continue;
            yield return null;
            // The id still carries its mirroring bits here; Place reads them later. The warning
            // strips them so that it shows the plain index.
            if (parsed.FindTile(obj.Gid) is { } tile)
                AddImage(layer, obj, tile);
            else
                parsed.AddWarning($"Invalid global tileset index {ParsedMap.WithoutFlags(obj.Gid)}");
        }

        // Effects too can be sorted above and below other objects.
        while (layer.EffectsLoading > 0)
            yield return Wait.EndOfFrame;
        layer.Order.Resolve();
        // Waits until now because any later image of the layer could still have joined the last
        // mesh.
        for (var i = 0; i < layer.Decals.Count; i++)
        {
            yield return null;
            ShowDecals(layer, i);
        }
    }

    private void AddImage(ImageLayer layer, Proto.Tiled.Object obj, Tile tile)
    {
        var set = tile.ProtoTileSet.Properties;
        bool isEffect = _tiledMap.GetBool(set, "effects", false),
            isSound = _tiledMap.GetBool(set, "envaudio", false);
        var sprite = tile.Sprite?.Sprite;
        // Effect and sound tiles work without a picture; for other tiles there is nothing to show.
        if (!isEffect && !isSound && sprite is null)
            return;

        var image = Place(obj, tile);
        // The effect flag is tested first, so a tile set marked as both effects and sound yields
        // effects only.
        if (isEffect && tile.ProtoTile.Type == "effectmarker")
            effects.AddEffectMarkers(obj, tile.ProtoTile);
        else if (isEffect)
            effects.LoadEffect(layer, image);
        else if (isSound)
            map.envAudio.Add(new Map.EnvAudio { AudioName = tile.ProtoTile.Type, Y = image.ToLevel.m13 });
        else if (layer.HasSceneObjects)
            AddSceneObject(layer, image, sprite!);
        else
            AddDecal(layer, image, sprite!);
    }

    private PlacedImage Place(Proto.Tiled.Object obj, Tile tile)
    {
        var image = tile.ProtoTile;
        // Pixels per sprite unit: 100 pixels per unit at an entry scale of 0.5 gives 200. Tiles
        // without a sprite count in pixels directly.
        var pixels = tile.Sprite is { Sprite: { } sprite } entry ? Vec2.One * sprite.PixelsPerUnit / entry.Scale : Vec2.One;
        bool flipX = (obj.Gid & ParsedMap.MirroredHorizontally) != 0,
            flipY = (obj.Gid & ParsedMap.MirroredVertically) != 0;
        var scale = new Vec3(
            Ratio(obj.Width, image.Width) * parsed.UnitsPerPixel,
            Ratio(obj.Height, image.Height) * parsed.UnitsPerPixel,
            1
        );
        // Applied from right to left: sprite units to pixels, shift, stretch, rotation, place. The
        // rotation is negated because Tiled turns clockwise. The matrix does not mirror by itself;
        // it only shifts by the tile size, since a 64 pixel image mirrored at its origin covers
        // -64 to 0 and must return to 0 to 64. AddDecal and the sprite drawer do the mirroring.
        var toLevel =
            Matrix4.Trs(parsed.PlaceOf(obj), Rotation.FromDegrees(-obj.Rotation), scale)
            * Matrix4.Translate(new Vec3(flipX ? image.Width : 0, flipY ? image.Height : 0, 0))
            * Matrix4.Scale(new Vec3(pixels.x, pixels.y, 1));

        // Without a pivot object this is the tile's top left corner, counted upwards from the
        // bottom. A pivot of 8 by 8 at (20, 50) in a tile 64 high gives (24, 10).
        var foot = new Vec2(0, image.Height);
        if (image.Objects.FindObjectOfType("pivot") is { } pivot)
            foot = new Vec2(pivot.X + pivot.Width / 2, image.Height - (float)pivot.Y - pivot.Height / 2);
        // Mirrored here because the matrix only shifts: -24 plus the shift of 64 is 40, the
        // mirrored place. Dividing by pixels cancels the unit conversion inside the matrix.
        foot = new Vec2(flipX ? -foot.x : foot.x, flipY ? -foot.y : foot.y) / pixels;
        return new PlacedImage(obj, tile, toLevel, toLevel.MultiplyPoint(foot));
    }

    /// <summary>
    /// The cast keeps the fraction, so 96 of 64 is 1.5. A tile without a size is not stretched.
    /// </summary>
    private static float Ratio(uint size, uint of) => of == 0 ? 1 : (float)size / of;

    /// <summary>Its own colour overrides those of its layer and its tile.</summary>
    private Color32 TintOf(ImageLayer layer, PlacedImage image) =>
        image.Source.TryGetColor(out var color)
        || _tiledMap.TryGetColor(layer.Source.Properties, out color)
        || _tiledMap.TryGetColor(image.Tile.ProtoTile.Properties, out color)
            ? color
            : ColorTools.White;

    private void AddSceneObject(ImageLayer layer, PlacedImage image, Sprite sprite)
    {
        var drawer = map.NewPart("obj").Add<SpriteDrawer>();
        drawer.Transform.SetLocalTRSMatrix2D(image.ToLevel);
        // Must be set before the order is resolved, since other objects may take their z from this
        // one.
        drawer.Transform.SetLocalZ(image.Depth);
        drawer.SortingLayer = "Characters";
        drawer.Material = _materials.GetMaterial(image.Source);
        drawer.Sprite = sprite;
        drawer.FlipX = image.FlipX;
        drawer.FlipY = image.FlipY;
        drawer.Color = TintOf(layer, image);
        layer.Order.Add(image.Source, drawer.Transform, layer.Source);
    }

    private void AddDecal(ImageLayer layer, PlacedImage image, Sprite sprite)
    {
        var toLevel = image.ToLevel;
        // The start height is scaled by the scroll factor to match the pan that ShowDecals adds to
        // the mesh.
        toLevel.m13 *= layer.Scroll;
        toLevel *= Matrix4.Scale(new Vec3(image.FlipX ? -1 : 1, image.FlipY ? -1 : 1, 1));
        var (center, builder) = DecalMeshFor(
            layer,
            sprite.Texture,
            _materials.GetMaterial(image.Source),
            toLevel.MultiplyPoint(sprite.Vertices[0])
        );

        // Sprite indices start at 0, so they are moved behind the vertices already in the mesh:
        // with 8 present, 0, 1, 2 become 8, 9, 10. Has to be read before the corners are added.
        var first = builder.Vertices.Count;
        var tint = TintOf(layer, image);
        foreach (var corner in sprite.Vertices)
        {
            // Kept relative to the mesh's centre, which ShowDecals puts back through the drawer's
            // position.
            builder.Vertices.Add(toLevel.MultiplyPoint(corner) - center);
            builder.Colors.Add(tint);
        }
        builder.UV.AddRange(sprite.Uv);
        // Mirroring reverses the triangles' winding.
        var turned = image.FlipX != image.FlipY;
        for (var i = 0; i < sprite.Triangles.Length; i++)
            builder.Triangles.Add(first + sprite.Triangles[turned ? ^(i + 1) : i]);
    }

    /// <summary>The mesh of the image before, where that looks alike and is near, else a new one.</summary>
    private static (Vec3 Center, MeshBuilder Builder) DecalMeshFor(ImageLayer layer, Texture texture, Material material, Vec2 place)
    {
        // Only the newest mesh is considered, which preserves the drawing order: textures A, B, A
        // make three meshes, as joining the first would put the third image beneath the second.
        // The distance counts from the first image's first corner, not from the previous image.
        if (
            layer.Decals is [.., var last]
            && last.Texture == texture
            && last.Material == material
            && Vec2.Distance(place, last.Center) < MaxDecalDistance
        )
            return (last.Center, last.Builder);
        var builder = new MeshBuilder(128, 128);
        layer.Decals.Add(new MeshBuilderInfo(texture, material, builder, place));
        return (place, builder);
    }

    private void ShowDecals(ImageLayer layer, int index)
    {
        var (texture, material, builder, center) = layer.Decals[index];
        var mesh = builder.Build(true);
        map.GeneratedMeshs.Add(mesh);
        var drawer = map.NewPart("decal").Add<MeshDrawer>();
        drawer.Mesh = mesh;
        drawer.Material = _materials.GetSharedMaterialWithTexture(material, texture);
        if (layer.Depth > 0)
            drawer.SortingLayer = "Characters";
        // Later layers and later meshes lie nearer: the second mesh of layer 3 at depth 1 gets -3
        // - 100 - 0.001 = -103.001.
        drawer.Transform.LocalPosition = new Vec3(center.x, center.y, -layer.Index - layer.Depth * 100 - 0.001f * index);
        layer.AddPan(drawer.Object, parsed);
    }
}
