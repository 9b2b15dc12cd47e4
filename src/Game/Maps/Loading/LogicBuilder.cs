/*
 * Walks the visible objects of the document's layers and files each under the map or its team,
 * according to its type. Types without a case of their own go to SetTeamArea, which looks at the
 * type of the object's tile instead. LoadLogic is the entry point and expects the entities and the
 * encounters listed in properties to be in the map already, since it counts both. If encounters
 * were drawn, it ends by paying for a final pass over them and running it.
 */
namespace LevelData.Tiled;

/// <summary>Adds areas, paths and triggers: what the level does besides holding characters.</summary>
internal sealed class LogicBuilder(ParsedMap parsed, TeamTable teams, TriggerReader triggers, Map map)
{
    private const string BothEncounterForms = "Both deprecated encounter system and the new encounter system was used in the same map!";

    private readonly Proto.Tiled.Map _tiledMap = parsed.Document;

    public void LoadLogic()
    {
        var drawnEncounters = 0;
        // Starts a new list, so triggers added before this call are lost.
        map.triggers = [];
        foreach (var layer in _tiledMap.Layers)
        {
            foreach (var obj in layer.ObjectGroup?.Objects ?? [])
            {
                if (obj.Invisible)
                    continue;
                switch (obj.Type.ToLowerInvariant())
                {
                    case "respawnarea":
                        teams.FindTeam(obj)?.RespawnAreas.Add(parsed.TrsFromTiledObject(obj, false));
                        break;
                    case "custom":
                        map.customBoxes.Add(ReadCustomShape(obj));
                        break;
                    case "enemypath":
                        AddEnemyPath(obj);
                        break;
                    case "camerapath":
                        SetCameraPath(obj);
                        break;
                    case "trigger":
                        map.triggers.Add(triggers.ParseTriggerObject(obj, false));
                        break;
                    case "environment" or "env":
                        AddEnvironment(obj);
                        break;
                    case "encounter":
                        // The count is read before the first drawn encounter is added, so anything
                        // above 0 was in the list beforehand. The error is logged once, and both
                        // kinds stay in the list.
                        if (drawnEncounters++ == 0 && map.encounters.Count > 0)
                            EngineLog.Write(LogLevel.Error, BothEncounterForms);
                        map.encounters.Add(ReadEncounter(obj));
                        break;
                    // The empty case keeps this type out of SetTeamArea.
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
            // Paid before Finish, and growing with the square of the encounters: 10 encounters and
            // 90 entities cost 16 * 10 * 100 = 16000 steps. The long factor keeps the product from
            // overflowing an int.
            parsed.Budget.Spend("encounters", 16L * map.encounters.Count * (map.encounters.Count + map.entities.Count));
            Encounters.Finish(map);
        }
    }

    private Map.CustomShape ReadCustomShape(Proto.Tiled.Object obj) =>
        new()
        {
            Name = obj.Name,
            Rectangle = parsed.TrsFromTiledObject(obj, false),
            Properties_Name = obj.Name,
            // Only the property's presence counts, not its value.
            Properties_SpawnerRandom = _tiledMap.TryGetBool(obj.Properties, "spawnerrandom", out _),
        };

    private EncounterInfo ReadEncounter(Proto.Tiled.Object obj)
    {
        // The tag is built from the id, so object 12 gets 12_encountercondition whatever its name.
        var encounter = new EncounterInfo
        {
            tagName = $"{obj.Id}_encountercondition",
            icon = _tiledMap.GetString(obj.Properties, "icon", "level_progress_dot", true),
            position = parsed.TrsFromTiledObject(obj, false),
        };
        // Without an effect the object isn't parsed as a trigger at all.
        if (_tiledMap.GetString(obj.Properties, "effect", "") != "")
            encounter.triggerEffects.AddRange(triggers.ParseTriggerObject(obj, true).effects);
        return encounter;
    }

    private void AddEnemyPath(Proto.Tiled.Object obj)
    {
        var name = obj.Name == "" ? $"enemypath_{obj.Id}" : obj.Name;
        // Pays for the search for a duplicate name below, which may scan all the paths so far: 100
        // paths cost 0 + 1 + ... + 99 = 4950 steps.
        parsed.Budget.Spend("paths", map.enemyPaths.Count);
        // LineOf also returns null for a line of fewer than two points, so that gets the same
        // warning.
        if (parsed.LineOf(obj) is not { } points)
        {
            parsed.AddWarning($"EnemyPath object {obj.Id} is not a poly line.");
        }
        else if (map.enemyPaths.Exists(path => path.Name == name))
        {
            // The first path of a name stays and later ones are dropped. Names that differ only in
            // case count as different.
            parsed.AddWarning($"Multiple enemypaths named {name}");
        }
        else
        {
            var width = _tiledMap.GetFloat(obj.Properties, "pathwidth", -1);
            var ai = parsed.GetEnum(obj, "pathai", PathAi.AiMode);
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

    private void SetCameraPath(Proto.Tiled.Object obj)
    {
        if (parsed.LineOf(obj) is not { } points)
        {
            parsed.AddWarning($"Camera path object {obj.Id} is not a poly line.");
            return;
        }
        // The last camera path that is a line wins; one that isn't returns above and leaves an
        // earlier path in place.
        map.cameraPath = points;
        map.cameraSmoothing = _tiledMap.GetInt(obj.Properties, "camerasmoothing", 10);
    }

    private void AddEnvironment(Proto.Tiled.Object obj)
    {
        var name = obj.Name == "" ? $"environment_{obj.Id}" : obj.Name;
        var narrow = _tiledMap.GetBool3(obj.Properties, "narrow", Bool3.None);
        var area = parsed.TrsFromTiledObject(obj, false);
        // Assigning by key lets a later area replace an earlier one of the same name, unlike enemy
        // paths.
        map.environmentMarkup[name] = new Map.EnvironmentMarkup
        {
            Name = name,
            Rectangle = area,
            Narrow = narrow,
        };
    }

    private void SetTeamArea(Proto.Tiled.Object obj)
    {
        // A free object gives an empty kind and an unknown gid gives null; both fail the test
        // below, so the object is ignored. Case matters here, unlike in the object types of
        // LoadLogic.
        var kind = obj.Gid == 0 ? "" : parsed.FindTile(obj.Gid)?.ProtoTile.Type;
        if (kind is not ("victoryarea" or "destinationarea") || teams.FindTeam(obj) is not { } team)
            return;
        // A placed tile's position is its lower left corner, from which its size extends right and
        // up. The object's rotation plays no part.
        var area = new Rect(parsed.PlaceOf(obj), parsed.SizeOf(obj));
        if (kind == "victoryarea")
            team.VictoryArea = area;
        else
            team.DestinationArea = area;
    }
}
