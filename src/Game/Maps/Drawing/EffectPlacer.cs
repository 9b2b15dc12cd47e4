/*
 * Loads effect templates for the map's effect tiles, places them, and later gives some of them a
 * drawn shape to emit from. ImageLayerBuilder calls LoadEffect and waits on the layer's
 * EffectsLoading, which the load callback counts down. PlaceEffect notes effects that name an
 * emitter in _effectsUsingEmitters. BuildEmitterMeshes has to run after those loads, since it
 * matches shapes only against the effects noted so far.
 */
using System.Collections;
using Effects;
using Morrowen.Utils.Runtime.Extensions;

namespace LevelData.Tiled;

/// <summary>Places the effects that belong to the map: each is named by the type of its tile.</summary>
internal sealed class EffectPlacer(ParsedMap parsed, Map map)
{
    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;
    private readonly List<(SceneObject Effect, string Emitter)> _effectsUsingEmitters = [];

    public void AddEffectMarkers(Proto.Tiled.Object obj, Proto.Tiled.Tile tile)
    {
        // Tiled anchors a tile object at its bottom left with y pointing down, so the centre lies
        // half a tile right and up: a 64 by 32 tile at (100, 200) gives (132, 184).
        var center = parsed.ToLevel(obj.X + tile.Width * 0.5f, obj.Y - tile.Height * 0.5f);
        foreach (var tag in TagsOf(obj))
            map.effectMarkers.Add(new Map.EffectMarker { Position = center, Tag = tag });
    }

    public void LoadEffect(ImageLayer layer, PlacedImage image)
    {
        var type = image.Tile.ProtoTile.Type;
        // Counted up before the request and down first thing in the callback, whatever the
        // outcome. A failed load would otherwise keep ImageLayerBuilder waiting for this layer
        // forever.
        layer.EffectsLoading++;
        Assets.Load<Template>($"Levels/Effects/{type}.template").Completed += load =>
        {
            layer.EffectsLoading--;
            if (load.Result is not { } template)
                ErrorBroker.SilentClientError(ErrorBroker.ClientErrorCode.ResourceError, $"Failed to load effect {type}", load.Error);
            else if (!Exists(map))
                parsed.AddWarning($"Map was destroyed during async effect load: {type}");
            else
                PlaceEffect(layer, image, Instantiate(template, map.Transform));
            load.Release();
        };
    }

    /// <summary>Lets effects fill the shapes that the map draws for them.</summary>
    public IEnumerator BuildEmitterMeshes()
    {
        foreach (var layer in _tiledMap.Layers)
        {
            // Parallax layers are left out, so an emitter shape drawn there is not used.
            if (layer.ObjectGroup is not { } group || parsed.IsParallax(layer))
                continue;
            foreach (var obj in group.Objects)
            {
                // Wants a drawn shape, not a tile, that yields exactly one outline. Others are
                // skipped without a warning.
                if (obj.Gid != 0 || obj.Type != "emitter" || parsed.GetObjectPolygons(obj) is not [var outline])
                    continue;
                if (obj.Name == "")
                    parsed.AddWarning($"Emitter obj is missing a name {parsed.GetObjDesc(obj, layer)}");
                else
                    UseEmitter(obj.Name, BuildEmitterMesh(outline.Poly));
                // Spreads the mesh building over frames, one shape at a time.
                yield return null;
            }
        }
    }

    private IEnumerable<string> TagsOf(Proto.Tiled.Object obj) =>
        StringTools.Undelimit(_tiledMap.GetString(obj.Properties, "tags", "", true));

    private void PlaceEffect(ImageLayer layer, PlacedImage image, SceneObject effect)
    {
        effect.Name = $"fx:{map.Transform.ChildCount - 1}";
        effect.IsStatic = true;
        effect.SetLayerRecursively(Layers.TiledEffects);
        MoveEffect(layer, image, effect);
        layer.Order.Add(image.Source, effect.Transform, layer.Source);
        foreach (var tag in TagsOf(image.Source))
            map.taggedEffects.Add(new Map.TaggedEffect { Tag = tag, Effect = effect });

        var emitters = effect.AllInChildren<ParticleEmitter>(inactive: true);
        // The property "rate" defaults to 1, which leaves the template's emitters as they are.
        ChangeRate(emitters, _tiledMap.GetFloat(image.Source.Properties, "rate", 1));
        // Effects of layers with negative depth move to the "Default" sorting layer; the others
        // keep what the template sets.
        if (layer.Depth < 0)
        {
            foreach (var emitter in emitters)
            {
                if (emitter.Get<ParticleDrawer>() is { } drawer)
                    drawer.SortingLayer = "Default";
            }
        }

        var emitterName = _tiledMap.GetString(image.Source.Properties, "emitter", "", true);
        // Only noted here, because the shape's mesh is made later by BuildEmitterMeshes. Inactive
        // effects are noted as well.
        if (emitterName != "")
            _effectsUsingEmitters.Add((effect, emitterName));
        var isActive = _tiledMap.GetBool(image.Source.Properties, "active", true);
        // Comes after the placement and the rate, so Play starts with both applied.
        effect.SetActive(isActive);
        if (isActive)
            effect.Get<RootVfx>()?.Play();
    }

    /// <summary>Effects are made in level units, so only what the image is stretched by changes their size.</summary>
    private void MoveEffect(ImageLayer layer, PlacedImage image, SceneObject effect)
    {
        var place = effect.Transform;
        var own = Matrix4.Trs(place.LocalPosition, place.LocalRotation, place.LocalScale);
        // ToLevel contains the pixel-to-level factor, which this division takes out again. For a
        // tile without a sprite, an object drawn at twice the tile's size leaves a factor of 2.
        var matrix = Matrix4.Scale(new Vec3(1 / parsed.UnitsPerPixel, 1 / parsed.UnitsPerPixel, 1)) * image.ToLevel;
        // The division also shrank the translation, so the position is set anew from the foot. In
        // layers without scene objects its height is multiplied by the scroll factor, as AddDecal
        // does for flat images.
        matrix.m03 = image.Foot.x;
        matrix.m13 = layer.HasSceneObjects ? image.Foot.y : image.Foot.y * layer.Scroll;
        place.SetLocalTRSMatrix2D(matrix * own);

        // Effects are scaled evenly: a stretch of 2 by 1 becomes 1.5 on all three axes.
        var scale = (place.LocalScale.x + place.LocalScale.y) / 2;
        place.LocalScale = new Vec3(scale, scale, scale);
        // Without scene objects z follows layer and depth: layer 4 at depth 1 gives -0.0045 - 100
        // = -100.0045.
        place.SetLocalZ(layer.HasSceneObjects ? image.Depth : (layer.Index + 0.5f) * -0.001f - layer.Depth * 100);
        if (!layer.HasSceneObjects)
            layer.AddPan(effect, parsed);
    }

    private static void ChangeRate(List<ParticleEmitter> emitters, float rate)
    {
        if (rate is > 0.99f and < 1.01f)
            return;
        foreach (var emitter in emitters)
        {
            // The limit is scaled along with the rates, or a higher rate would soon hit the old
            // cap. The cast drops fractions: 5 at a rate of 0.5 becomes 2.
            emitter.MaxCount = (int)(emitter.MaxCount * rate);
            if (!emitter.Emits)
                continue;
            emitter.RateOverTime *= rate;
            emitter.RateOverDistance *= rate;
        }
    }

    private Mesh BuildEmitterMesh(Vec2[] points)
    {
        // Charged before the work, by the cube of the point count: 40 points and 3 noted effects
        // cost 8000 + 192. The cast comes first because the product overflows an int from 1291
        // points on.
        parsed.Budget.Spend("emitters", (long)points.Length * points.Length * points.Length / 8 + 64L * _effectsUsingEmitters.Count);
        GeomTools.MakeCW(ref points);
        var triangles = GeomTools.Triangulate(points);
        // Scaling after the triangulation is possible because the triangles hold indices, not
        // positions.
        GeomTools.Scale(points, parsed.Scale(1, 1));
        var mesh = new Mesh();
        mesh.SetVertices(GeomTools.ToVector3(points, 0));
        mesh.SetTriangles(triangles);
        map.GeneratedMeshs.Add(mesh);
        return mesh;
    }

    private void UseEmitter(string name, Mesh mesh)
    {
        // All effects that name this shape share one mesh. A later shape of the same name replaces
        // it.
        foreach (var (effect, emitterName) in _effectsUsingEmitters)
        {
            if (emitterName != name || !Exists(effect))
                continue;
            var emitters = effect.AllInChildren<ParticleEmitter>(inactive: true);
            var feeders = emitters.Where(static emitter => emitter.HasSubEmitters);
            // Emitters that another one feeds get their particles' places from that one, so they
            // keep their own shape and transform.
            var fed = feeders.SelectMany(static emitter => emitter.SubEmitters, static (_, sub) => sub.Emitter).ToHashSet();
            // The shape is drawn in units of the level, so whatever fills it stands where the level begins.
            PutToOrigin(effect.Transform);
            foreach (var emitter in emitters)
            {
                if (fed.Contains(emitter))
                    continue;
                emitter.Shape = EmitterShape.Triangles;
                emitter.ShapeMesh = mesh;
                if (emitter.Transform != effect.Transform)
                    PutToOrigin(emitter.Transform);
            }
        }
    }

    private static void PutToOrigin(Transform place)
    {
        // Only x and y are reset. The z that decides the drawing order stays as placed or
        // resolved.
        place.SetLocalXY(0, 0);
        place.LocalRotation = Rotation.None;
        place.LocalScale = Vec3.One;
    }
}
