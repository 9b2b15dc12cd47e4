using System.Collections;
using CharacterAssets;
using LevelData;
using LevelData.Tiled;

namespace Brightoak.Viewers;

/// <summary>
/// Shows developers a map as battles load it, with characters that find their paths over it. Dragging moves the view, the wheel changes its size.
/// </summary>
public sealed class MapViewer : Component
{
    public const string Address = "Assets/Scenes/MapViewer.scene";

    private const int CharacterCount = 12;

    private byte[] _mapData = [];

    /// <summary>Null until it has loaded.</summary>
    public Map? Map { get; private set; }

    /// <summary>Opens the viewer on a packed map.</summary>
    public static void Open(byte[] mapData)
    {
        Scenes.Register(Address, () => Build(mapData));
        Scenes.Load(Address, true);
    }

    protected override void OnStart() => Run(Show());

    private static void Build(byte[] mapData)
    {
        var camera = New("Camera").Add<Camera>();
        camera.IsMain = true;
        camera.Clear = Color.FromHex("98C859");
        camera.LayerMask = Layers.Mask(Layers.Default, Layers.Tiled, Layers.TiledEffects, Layers.Effects);
        camera.Transform.LocalPosition = new Vec3(0, 0, -500);
        New("Viewer").Add<MapViewer>()._mapData = mapData;
    }

    private IEnumerator Show()
    {
        TiledAssetBundle.StartPreloadLevelSprites();
        var loader = new TiledMapLoader(_mapData, null, true);
        yield return loader.CreateMap(null, 0.01f);
        if (loader.Map is not { } map)
            yield break;
        Map = map;
        TiledAssetBundle.ReleaseUnusedLevelSprites();
        Camera.Main!.Object.Add<MapDrag>().ShowStart(map);

        var pathFinder = map.CreatePathFinderFromCollisionMap();
        while (NewCharacterAssets.Instance is null)
            yield return null;
        var puppets = Array.FindAll(
            NewCharacterAssets.Instance.AllCharacterAssets,
            static asset => asset.Def.ArcheType == ArcheType.Character
        );
        for (var i = 0; i < CharacterCount && puppets.Length > 0; i++)
            MapWalker.Make(puppets[i % puppets.Length], pathFinder, map.Transform);
    }
}
