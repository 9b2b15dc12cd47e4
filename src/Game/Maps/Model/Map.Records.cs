namespace LevelData;

public sealed partial class Map
{
    /// <summary>Where a team enters the level and where it wants to go.</summary>
    public sealed class TeamSpawnInfo
    {
        public List<Vec2> SpawnPositions = [];
        public RectangleTrs? SpawnArea;
        public Rect VictoryArea;
        public Rect DestinationArea;
        public AiCrew Crew;

        /// <summary>The team sees the level upside down, so that it too walks up.</summary>
        public bool MirrorWorld;
        public SquadBehaviour StartingBehaviour;
        public List<RectangleTrs> RespawnAreas = [];
    }

    public sealed class FixedHeroSpawnInfo
    {
        public Proto.CharacterTypeId HeroId;
        public Entity Entity = new();
    }

    /// <summary>A named area.</summary>
    public sealed class CustomShape
    {
        public string Name = "";
        public RectangleTrs? Rectangle;
        public string Properties_Name = "";

        /// <summary>Spawners may choose any point inside.</summary>
        public bool Properties_SpawnerRandom;
    }

    public sealed class EnvironmentMarkup
    {
        public string Name = "";
        public RectangleTrs? Rectangle;
        public Bool3 Narrow = Bool3.None;
    }

    /// <summary>A path that enemies walk.</summary>
    public sealed class Path
    {
        public string Name = "";
        public List<Vec2> Points = [];

        /// <summary>0 or less for the usual width.</summary>
        public float Width;
        public PathAi PathAi;
    }

    public sealed class MapCollisionStamp
    {
        public string Name = "";
        public DistanceFieldStamp? Stamp;
    }

    public sealed class TaggedEffect
    {
        public string Tag = "";
        public SceneObject? Effect;
    }

    /// <summary>A position at which effects can be played.</summary>
    public sealed class EffectMarker
    {
        public Vec2 Position;
        public string Tag = "";
    }

    public sealed class SkeletonAndMaterial
    {
        public string PoolId = "";
        public Skeleton? SkeletonData;
        public Material? Material;
    }

    /// <summary>From this height on the level sounds different.</summary>
    public sealed class EnvAudio
    {
        public const string Silence = "NoEnvAudio";

        public string AudioName = "";
        public float Y;
    }
}
