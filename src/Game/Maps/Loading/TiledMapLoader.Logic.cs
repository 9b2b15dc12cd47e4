/*
 * Reads the level's areas, paths, triggers and encounters from its visible objects into _map and
 * the teams. LoadLogic picks the reader by the object's type, and objects of other types go to
 * SetTeamArea, which looks at their tile instead. It runs after FindSpawns, so the entities are
 * already counted when encounters are paid for, and after ReadMapProperties, whose listed
 * encounters it adds to. FinishEncounters comes last, when the drawn encounters have all been
 * read.
 */
namespace LevelData.Tiled;

// Areas, paths and triggers: what the level does besides holding characters.
public sealed partial class TiledMapLoader
{
    private const string BothEncounterForms = "Both deprecated encounter system and the new encounter system was used in the same map!";

    private void LoadLogic()
    {
        var map = _map!;
        var drawnEncounters = 0;
        map.triggers = [];
        foreach (var layer in _tiledMap.Layers)
        {
            foreach (var obj in layer.ObjectGroup?.Objects ?? [])
            {
                if (obj.Invisible)
                    continue;
                // Lower case makes "EnemyPath" and "enemypath" the same, independent of the
                // machine's culture.
                switch (obj.Type.ToLowerInvariant())
                {
                    case "respawnarea":
                        FindTeam(obj)?.RespawnAreas.Add(TrsFromTiledObject(obj, false));
                        break;
                    case "custom":
                        map.customBoxes.Add(ReadCustomShape(obj));
                        break;
                    case "enemypath":
                        AddEnemyPath(map, obj);
                        break;
                    case "camerapath":
                        SetCameraPath(map, obj);
                        break;
                    case "trigger":
                        map.triggers.Add(ParseTriggerObject(obj, false));
                        break;
                    case "environment" or "env":
                        AddEnvironment(map, obj);
                        break;
                    case "encounter":
                        // The counter goes up for each drawn encounter, but the error can be
                        // logged only at the first, when the list still holds nothing but the
                        // older kind. Both kinds are kept.
                        if (drawnEncounters++ == 0 && map.encounters.Count > 0)
                            EngineLog.Write(LogLevel.Error, BothEncounterForms);
                        map.encounters.Add(ReadEncounter(obj));
                        break;
                    // Named so that it does not fall to the default case and become a team area.
                    case "envaudio":
                        break;
                    default:
                        SetTeamArea(obj);
                        break;
                }
            }
        }
        if (drawnEncounters > 0)
        {
            // The charge grows with the square of the encounters: 10 of them with 90 entities cost
            // 16 * 10 * (10 + 90) = 16000. The long factor keeps the product from overflowing int.
            _budget.Spend("encounters", 16L * map.encounters.Count * (map.encounters.Count + map.entities.Count));
            FinishEncounters(map);
        }
    }

    private Map.CustomShape ReadCustomShape(Proto.Tiled.Object obj) =>
        new()
        {
            Name = obj.Name,
            Rectangle = TrsFromTiledObject(obj, false),
            Properties_Name = obj.Name,
            // Only the property's presence counts, not its value.
            Properties_SpawnerRandom = _tiledMap.TryGetBool(obj.Properties, "spawnerrandom", out _),
        };

    private void AddEnemyPath(Map map, Proto.Tiled.Object obj)
    {
        var name = obj.Name == "" ? $"enemypath_{obj.Id}" : obj.Name;
        // Pays for the search for the same name below, which goes through the paths found so far.
        // A hundred paths thus cost 0 + 1 + ... + 99 = 4950.
        _budget.Spend("paths", map.enemyPaths.Count);
        if (LineOf(obj) is not { } points)
        {
            AddWarning("EnemyPath object {0} is not a poly line.", obj.Id);
        }
        else if (map.enemyPaths.Exists(path => path.Name == name))
        {
            // The first path keeps the name and the later one is dropped.
            AddWarning("Multiple enemypaths named {0}", name);
        }
        else
        {
            var width = _tiledMap.GetFloat(obj.Properties, "pathwidth", -1);
            var ai = GetEnum(obj, "pathai", PathAi.AiMode);
            map.enemyPaths.Add(
                new Map.Path
                {
                    Name = name,
                    Points = points,
                    Width = width,
                    PathAi = ai,
                }
            );
        }
    }

    private void SetCameraPath(Map map, Proto.Tiled.Object obj)
    {
        // A line needs at least two points. An object that is no line leaves an earlier camera
        // path in place, while a further valid one replaces it.
        if (LineOf(obj) is not { } points)
        {
            AddWarning("Camera path object {0} is not a poly line.", obj.Id);
            return;
        }
        map.cameraPath = points;
        map.cameraSmoothing = _tiledMap.GetInt(obj.Properties, "camerasmoothing", 10);
    }

    private void AddEnvironment(Map map, Proto.Tiled.Object obj)
    {
        var name = obj.Name == "" ? $"environment_{obj.Id}" : obj.Name;
        var narrow = _tiledMap.GetBool3(obj.Properties, "narrow", Bool3.None);
        var area = TrsFromTiledObject(obj, false);
        // Unlike with enemy paths, a repeated name replaces the earlier entry without a warning.
        map.environmentMarkup[name] = new Map.EnvironmentMarkup
        {
            Name = name,
            Rectangle = area,
            Narrow = narrow,
        };
    }

    private void SetTeamArea(Proto.Tiled.Object obj)
    {
        var kind = obj.Gid == 0 ? "" : FindTile(obj.Gid)?.ProtoTile.Type;
        // The kind is tested before FindTeam because that call has effects: it marks the crew as
        // taking part, or warns when there is none. Asked first, it would do so for unrelated
        // objects.
        if (kind is not ("victoryarea" or "destinationarea") || FindTeam(obj) is not { } team)
            return;
        // A tile object's place is its lower left corner, so the rectangle extends right and up in
        // level units. The object's rotation plays no part.
        var area = new Rect(PlaceOf(obj), SizeOf(obj));
        if (kind == "victoryarea")
            team.VictoryArea = area;
        else
            team.DestinationArea = area;
    }
}
