/*
 * Walks the map's object layers and turns placed tiles into those who take part in the battle.
 * AddSpawn sorts the visible tile objects: a "spawn" tile goes to AddSpawnPoint, which writes the
 * entry place into the shared TeamTable, while a tile of a character type becomes an Entity, filed
 * both in Entities and in an index by object id. FindSpawns has to run before the lists,
 * HasMirrorWorld or FindEntity can give anything, and a second run would append to the lists
 * again.
 */
namespace LevelData.Tiled;

/// <summary>Finds who is in the level when the battle begins, and where the players enter it.</summary>
internal sealed class SpawnFinder(ParsedMap parsed, TeamTable teams)
{
    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;
    private readonly MergedProps _mergedProps = new(parsed.Document);
    private readonly EntityReader _entityReader = new(parsed);
    private readonly Dictionary<uint, Entity> _entityById = [];

    public List<Entity> Entities { get; } = [];

    /// <summary>Where single heroes enter the level, in maps that say so.</summary>
    public List<Map.FixedHeroSpawnInfo> FixedHeroes { get; } = [];

    /// <summary>Some team sees the level upside down.</summary>
    public bool HasMirrorWorld { get; private set; }

    public void FindSpawns()
    {
        foreach (var layer in _tiledMap.Layers)
        {
            if (layer.ObjectGroup is not { } group)
                continue;
            var levelModifier = _tiledMap.GetInt(layer.Properties, "levelmodifier", 0);
            foreach (var obj in group.Objects)
            {
                // Gid 0 means that the object shows no tile, as with a drawn shape.
                if (!obj.Invisible && obj.Gid != 0)
                    AddSpawn(obj, levelModifier);
            }
        }
    }

    /// <summary>The character that an object of the map has become.</summary>
    public Entity? FindEntity(uint objectId) => _entityById.GetValueOrDefault(objectId);

    private void AddSpawn(Proto.Tiled.Object obj, int levelModifier)
    {
        if (parsed.FindTile(obj.Gid) is not { } tile)
        {
            parsed.AddWarning($"Invalid global tileset index {ParsedMap.WithoutFlags(obj.Gid)}");
            return;
        }
        if (!parsed.HoldsSpawns(tile) || TiledMapLoader.NonSpawnTiles.Contains(tile.ProtoTile.Type))
            return;

        var foot = FootOf(tile.ProtoTile);
        // The document's y grows downwards, so subtracting foot.y moves up from the object's lower
        // edge.
        var place = parsed.ToLevel(obj.X + foot.x, obj.Y - foot.y);
        if (tile.ProtoTile.Type == "spawn")
        {
            AddSpawnPoint(obj, tile, place);
        }
        else if (tile.ProtoTile.Type == "")
        {
            var source = tile.ProtoTile.Source;
            parsed.AddWarning($"Character type not set for image '{source?.Sprite}' in tileset {source?.Atlas} at {obj.X},{obj.Y}");
        }
        else
        {
            // Later readers of the object see the tile's properties too.
            obj.Properties = _mergedProps.Merge(tile.ProtoTile.Properties, obj.Properties);
            var entity = _entityReader.CreateEntity(obj, tile.ProtoTile.Type, levelModifier, place);
            Entities.Add(entity);
            // If two objects share an id, both stay in Entities, but FindEntity gives the later
            // one.
            _entityById[obj.Id] = entity;
        }
    }

    /// <summary>Where in the image a character stands, in pixels from the lower left corner.</summary>
    private static Vec2 FootOf(Proto.Tiled.Tile tile)
    {
        if (tile.Objects.FindObjectOfType("pivot") is not { } pivot)
            return new Vec2(tile.Width * 0.5f, tile.Height * 0.5f);
        // The pivot's y counts from the top and is turned over here, and the halves are whole
        // pixels: in an image 64 high, a pivot at y 50 with height 9 gives 64 - 50 - 4 = 10.
        return new Vec2(pivot.X + (int)pivot.Width / 2, (int)tile.Height - pivot.Y - (int)pivot.Height / 2);
    }

    private void AddSpawnPoint(Proto.Tiled.Object obj, Tile tile, Vec2 place)
    {
        if (teams.FindTeam(obj) is not { } team)
            return;
        var heroId = _tiledMap.GetInt(tile.ProtoTile.Properties, "heroid", -1);
        // Only -1 means "no fixed hero"; an id of 0 still makes an entry. The entity made here
        // carries just place and level and does not join Entities.
        if (heroId != -1)
        {
            var entity = new Entity
            {
                x = place.x,
                y = place.y,
                level = _tiledMap.GetInt(obj.Properties, "level", 1),
            };
            FixedHeroes.Add(new Map.FixedHeroSpawnInfo { HeroId = (Proto.CharacterTypeId)heroId, Entity = entity });
        }

        team.SpawnPositions.Add(parsed.PlaceOf(obj) + parsed.SizeOf(obj) / 2);
        // Positions add up over a team's spawn points, but area, behaviour and mirroring are those
        // of the last one read. HasMirrorWorld, once true, stays true.
        team.SpawnArea = parsed.TrsFromTiledObject(obj, true);
        team.StartingBehaviour = parsed.GetEnum(obj, "squadbehaviour", SquadBehaviour.Travel);
        team.MirrorWorld = _tiledMap.GetBool(obj.Properties, "mirrorworld", false);
        HasMirrorWorld |= team.MirrorWorld;
    }
}
