/*
 * Turns the encounter areas of a map into a numbered sequence, each with a trigger for the moment
 * when all its enemies are dead. The steps of Finish depend on their order: overlapping areas need
 * a common tag before entities are claimed, entities must be claimed before empty encounters can
 * be told, and numbers are given only after joining and sorting. The tag name ties entities,
 * encounters and triggers together throughout.
 */
namespace LevelData.Tiled;

/// <summary>Encounters are drawn as areas around enemies and are met one after the other, from the lower edge up.</summary>
internal static class Encounters
{
    public static void Finish(Map map)
    {
        ShareTags(map.encounters);
        ClaimEntities(map);
        JoinEncounters(map);
        // An encounter without a position counts as 0, and those at the same height keep their
        // order.
        map.encounters = [.. map.encounters.OrderBy(static encounter => encounter.position?.CalcCenter().y ?? 0)];
        for (var i = 0; i < map.encounters.Count; i++)
        {
            Number(map, map.encounters[i], i + 1);
            map.triggers.Add(CreateCompletionTrigger(map.encounters[i]));
        }
    }

    /// <summary>Areas that overlap are one encounter.</summary>
    private static void ShareTags(List<EncounterInfo> encounters)
    {
        for (var i = 0; i < encounters.Count; i++)
        {
            for (var j = i + 1; j < encounters.Count; j++)
            {
                // The earlier tag wins and is passed on: if area 0 overlaps 1 and 1 overlaps 2,
                // then 1 takes the tag of 0 and hands it to 2.
                if (encounters[i].position is { } a && encounters[j].position is { } b && a.Overlaps(b))
                    encounters[j].tagName = encounters[i].tagName;
            }
        }
    }

    /// <summary>Gives each character to the encounter around it.</summary>
    private static void ClaimEntities(Map map)
    {
        foreach (var encounter in map.encounters)
        {
            if (encounter.tagName == "" || encounter.position is not { } area)
                continue;
            foreach (var entity in map.entities)
            {
                if (area.Contains(new Vec2(entity.x, entity.y)))
                {
                    entity.isPartOfAnEncounter = true;
                    entity.encounterTag = encounter.tagName;
                }
            }
        }
    }

    /// <summary>Merges encounters by tag and drops those without enemies, which would be over at once.</summary>
    private static void JoinEncounters(Map map)
    {
        var encounters = map.encounters;
        // Runs backwards so that removing an entry moves none still to be visited, and gathered
        // effects travel on: with one tag at 0, 2 and 5, the effects of 5 go to 2, then both to 0.
        for (var i = encounters.Count - 1; i >= 0; i--)
        {
            var encounter = encounters[i];
            var earlier = i == 0 ? -1 : encounters.FindLastIndex(i - 1, other => other.tagName == encounter.tagName);
            if (earlier >= 0)
                encounters[earlier].triggerEffects.AddRange(encounter.triggerEffects);
            else if (encounter.tagName != "" && map.entities.Exists(entity => entity.encounterTag == encounter.tagName))
                continue;
            else
                EngineLog.Write(LogLevel.Warning, $"Found empty encounter {encounter.tagName}");
            encounters.RemoveAt(i);
        }
    }

    /// <summary>Only the first encounter is there from the start.</summary>
    private static void Number(Map map, EncounterInfo encounter, int number)
    {
        var tag = $"encounter_{number}";
        foreach (var entity in map.entities)
        {
            if (entity.encounterTag != encounter.tagName)
                continue;
            entity.encounterTag = tag;
            entity.IsEnabledForEncounter = number == 1;
            if (entity.combatGroupName == "")
                entity.combatGroupName = $"{tag}_combatgroup";
        }
        // Renamed last, because the loop finds the entities by the old tag.
        encounter.tagName = tag;
    }

    private static Trigger CreateCompletionTrigger(EncounterInfo encounter)
    {
        // Added after the encounter's own effects. Number has to run first, as the condition below
        // stores the tag name.
        encounter.triggerEffects.Add(new TriggerEffect { EffectType = EffectType.SetEncounterCompleted });
        return new Trigger
        {
            conditions = [new TriggerCondition { ConditionType = ConditionType.AllDeadWithTag, TargetTag = encounter.tagName }],
            effects = [.. encounter.triggerEffects],
        };
    }
}
