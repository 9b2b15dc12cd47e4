/*
 * Turns placed tiles into entities and into the teams' entry places, as the first step of
 * FindContent. AddSpawn drops tiles whose set holds no spawns, sends "spawn" tiles to
 * AddSpawnPoint and makes entities of the other typed ones. The results lie in fields that later
 * steps share: _entityById and _hasMirrorWorld serve the collision map, and _teams becomes the
 * map's spawn info. FindTeam and GetEnum are also used when the level's logic is read.
 */
using Morrowen.Utils.Runtime;

namespace LevelData.Tiled;

// Who is in the level when the battle begins, and where the players enter it.
public sealed partial class TiledMapLoader
{
    private Dictionary<uint, Entity> FindSpawns()
    {
        foreach (var layer in _tiledMap.Layers)
        {
            if (layer.ObjectGroup is not { } group)
                continue;
            var levelModifier = _tiledMap.GetInt(layer.Properties, "levelmodifier", 0);
            foreach (var obj in group.Objects)
            {
                if (!obj.Invisible && obj.Gid != 0)
                    AddSpawn(obj, levelModifier);
            }
        }
        return _entityById;
    }

    private void AddSpawn(Proto.Tiled.Object obj, int levelModifier)
    {
        if (FindTile(obj.Gid) is not { } tile)
        {
            // The mirror flags share the number with the index and are cleared so that the warning
            // shows the index alone.
            AddWarning("Invalid global tileset index {0}", obj.Gid & ~MirrorFlags);
            return;
        }
        if (!HoldsSpawns(tile) || NonSpawnTiles.Contains(tile.ProtoTile.Type))
            return;

        var foot = FootOf(tile.ProtoTile);
        // In a map 640 pixels high with tiles of 32, an object at y 640 with foot.y 16 gives 624,
        // which ToLevel turns into 640 - 624 = 16 pixels, half a tile above the lower edge.
        var place = ToLevel(obj.X + foot.x, obj.Y - foot.y);
        if (tile.ProtoTile.Type == "spawn")
        {
            AddSpawnPoint(obj, tile, place);
        }
        else if (tile.ProtoTile.Type == "")
        {
            var source = tile.ProtoTile.Source;
            AddWarning("Character type not set for image '{0}' in tileset {1} at {2},{3}", source?.Sprite, source?.Atlas, obj.X, obj.Y);
        }
        else
        {
            // Later readers of the object see the tile's properties too.
            obj.Properties = _mergedProps.Merge(tile.ProtoTile.Properties, obj.Properties);
            var entity = CreateEntity(obj, tile.ProtoTile.Type, levelModifier, place);
            // Without a map, the entity is kept in _entityById alone.
            _map?.entities.Add(entity);
            _entityById[obj.Id] = entity;
        }
    }

    /// <summary>
    /// A tileset has to declare that it holds spawns. AddTileCollision uses the same test to tell
    /// characters from buildings.
    /// </summary>
    private bool HoldsSpawns(Tile tile) => _tiledMap.GetBool(tile.ProtoTileSet.Properties, "spawns", false);

    /// <summary>Where in the image a character stands, in pixels from the lower left corner.</summary>
    private static Vec2 FootOf(Proto.Tiled.Tile tile)
    {
        // Without a pivot the character stands at the middle of its image, so 64 by 48 gives (32,
        // 24).
        if (tile.Objects.FindObjectOfType("pivot") is not { } pivot)
            return new Vec2(tile.Width * 0.5f, tile.Height * 0.5f);
        return new Vec2(pivot.X + (int)pivot.Width / 2, (int)tile.Height - pivot.Y - (int)pivot.Height / 2);
    }

    private void AddSpawnPoint(Proto.Tiled.Object obj, Tile tile, Vec2 place)
    {
        if (FindTeam(obj) is not { } team)
            return;
        var heroId = _tiledMap.GetInt(tile.ProtoTile.Properties, "heroid", -1);
        // Without a map the fixed hero is left out, but the team below still gets its spawn point.
        if (heroId != -1 && _map is not null)
        {
            _map.useFixedHeroesSpawnPoints = true;
            var entity = new Entity
            {
                x = place.x,
                y = place.y,
                level = _tiledMap.GetInt(obj.Properties, "level", 1),
            };
            _map.fixedHeroesSpawnInfo.Add(new Map.FixedHeroSpawnInfo { HeroId = (Proto.CharacterTypeId)heroId, Entity = entity });
        }

        // The centre of the unrotated tile: place (4, 2) and size (2, 2) give (5, 3). Only
        // SpawnArea takes the rotation into account.
        team.SpawnPositions.Add(PlaceOf(obj) + SizeOf(obj) / 2);
        team.SpawnArea = TrsFromTiledObject(obj, true);
        team.StartingBehaviour = GetEnum(obj, "squadbehaviour", SquadBehaviour.Travel);
        team.MirrorWorld = _tiledMap.GetBool(obj.Properties, "mirrorworld", false);
        // Gathered over all spawn points, because a team's own flag is overwritten by its next
        // one.
        _hasMirrorWorld |= team.MirrorWorld;
    }

    /// <summary>The team of the crew that the object names, which thereby takes part. Null for an object of no crew.</summary>
    private Map.TeamSpawnInfo? FindTeam(Proto.Tiled.Object obj)
    {
        var crew = GetEnum(obj, "crew", AiCrew.PlayerCrew1);
        if (!_teams.TryGetValue(crew, out var team))
        {
            AddWarning("Object {0} belongs to no crew", obj.Id);
            return null;
        }
        // Setting the crew is what makes the team take part: CreateMapInternal later leaves out
        // the teams whose crew is still None.
        team.Crew = crew;
        return team;
    }

    private T GetEnum<T>(Proto.Tiled.Object obj, string name, T def)
        where T : struct, Enum => EnumTools.Parse(_tiledMap.GetString(obj.Properties, name, ""), def);
}
