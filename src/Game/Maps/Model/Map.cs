using Morrowen.Utils.Runtime.Extensions;

namespace LevelData;

/// <summary>
/// Everything a battle knows of its level: objects, spawns and triggers. Positions are in level units, 100 a tile, counted from the lower
/// left corner.
/// </summary>
public sealed partial class Map : Component
{
    /// <summary>Cells of the collision grid along each side of a tile.</summary>
    public const int CollisionScale = 3;

    /// <summary>Level units along each side of a tile.</summary>
    public const float RenderTileSize = 100;

    /// <summary>How much things and characters are enlarged when they are placed in a level.</summary>
    public const float SceneObjectScale = 1.1764706f;

    /// <summary>In tiles.</summary>
    public Vec2i tileSize;
    public Vec2 renderSize;

    /// <summary>Each hero has its own spawn point.</summary>
    public bool useFixedHeroesSpawnPoints;
    public List<FixedHeroSpawnInfo> fixedHeroesSpawnInfo = [];
    public List<TeamSpawnInfo> teamSpawnInfo = new(2);

    /// <summary>The characters that wait in the level.</summary>
    public List<Entity> entities = [];
    public List<Trigger> triggers = [];
    public List<EncounterInfo> encounters = [];

    /// <summary>True for blocked cells; row by row from the lower edge.</summary>
    public bool[] collisionMap = [];

    public List<Vec2> cameraPath = [];
    public int cameraSmoothing;
    public string levelTitle = "";

    /// <summary>The number shown with the title; -1 for none.</summary>
    public int levelTitleLevel = -1;
    public List<CustomShape> customBoxes = [];
    public List<Path> enemyPaths = [];
    public Dictionary<string, EnvironmentMarkup> environmentMarkup = [];

    /// <summary>Gates and the like: obstacles that can be switched on and off.</summary>
    public Dictionary<string, MapCollisionStamp> mapCollisionStamps = [];
    public List<TaggedEffect> taggedEffects = [];
    public List<EffectMarker> effectMarkers = [];

    /// <summary>Generated for this map and destroyed with it.</summary>
    public List<Mesh> GeneratedMeshs = [];
    public List<Material> GeneratedMaterials = [];

    /// <summary>By the name of the animation.</summary>
    public Dictionary<string, SkeletonAndMaterial> SkeletonAssets = [];

    /// <summary>Given to every character of the map.</summary>
    public List<string> spawnTags = [];
    public LevelConfigDef levelConfig = new();
    public string levelMusic = "";
    public List<EnvAudio> envAudio = [];

    private float _lastEnvAudioTriggeredAtY = float.NegativeInfinity;

    protected override void OnWake() => Transform.SetLocalZ(10);

    /// <summary>Starts the next ambient sound once the view has moved up past its position; moving back starts nothing.</summary>
    public void UpdateEnvAudio(Rect cameraRect)
    {
        var height = cameraRect.Center.y;
        foreach (var marker in envAudio)
        {
            if (marker.Y >= height || marker.Y <= _lastEnvAudioTriggeredAtY)
                continue;
            _lastEnvAudioTriggeredAtY = marker.Y;
            Play(marker.AudioName);
            return;
        }
    }

    /// <summary>A new object on the map, named after its kind and number.</summary>
    internal SceneObject NewPart(string kind)
    {
        var part = New($"{kind}:{Transform.ChildCount}", Transform);
        part.IsStatic = true;
        part.Layer = Layers.Tiled;
        return part;
    }

    protected override void OnDestroyed()
    {
        foreach (var mesh in GeneratedMeshs)
            Destroy(mesh);
        foreach (var material in GeneratedMaterials)
            Destroy(material);
        GeneratedMaterials.Clear();
    }

    private static void Play(string name)
    {
        var silence = name == EnvAudio.Silence;
        if (silence)
            Log.Audio.Log("Stop EnvAudio");
        else
            Log.Audio.LogFormat("Start EnvAudio {0}", name);
        GlobalAudioHandler.Instance?.SetEnvironment(silence ? "None" : name, GlobalAudioHandler.Music.Undefined);
    }
}
