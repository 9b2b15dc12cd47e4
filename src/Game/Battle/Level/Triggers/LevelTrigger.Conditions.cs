/*
 * Decides whether a trigger's conditions hold and keeps the event subscriptions that some of them
 * need. The constructor calls Watch for each condition, which builds a ConditionData and, for the
 * tag conditions on deaths and damage, subscribes handlers that keep this data current.
 * AreConditionsMet then asks IsConditionMet, which reads that data or polls flags, signals,
 * difficulty and hero positions. ClearOnCompletion undoes the subscriptions with the delegates
 * stored in ConditionData.
 */
using System.Globalization;
using LevelData;

public sealed partial class LevelTrigger
{
    private sealed class ConditionData
    {
        public readonly List<SyncedObjectId> Targets = [];
        public bool ExternallyTriggered;
        public RuleTriggerComponent.EffectCallback? OnTakeDamageWhenCrossedThreshold;
        public GameplayEvents.FnCharacterSpawned? OnCharacterSpawned;
        public GameplayEvents.FnCharacterDiedAndGone? OnCharacterDied;
    }

    public bool AreConditionsMet()
    {
        foreach (var (condition, _) in _conditionData)
        {
            if (!IsConditionMet(condition))
                return false;
        }
        // An empty list passes the loop and gives true, so such a trigger fires on its first tick.
        // A null list gives false.
        return _triggerSetup.conditions is not null;
    }

    /// <summary>
    /// Conditions on deaths and damage index _conditionData, so they must belong to this trigger or
    /// the lookup throws. A damage condition stays met once its callback has run, while area and
    /// flag conditions can turn false again before the trigger fires.
    /// </summary>
    public bool IsConditionMet(TriggerCondition condition) =>
        condition.ConditionType switch
        {
            ConditionType.OnStart => true,
            ConditionType.AnyHeroInside => IsAnyHeroInside(),
            ConditionType.AllHeroesInside => IsAnySquadInside(),
            ConditionType.AllDeadWithTag => _conditionData[condition].Targets.Count == 0,
            ConditionType.RemotelyTriggered => _remotelyTriggeredConditions.Contains(condition.TargetTag ?? ""),
            ConditionType.FlagRaised => _levelGo.LevelVariables.GetFlag(condition.Variable),
            ConditionType.FlagLowered => !_levelGo.LevelVariables.GetFlag(condition.Variable),
            ConditionType.AnyWithTagTakesDamage => _conditionData[condition].ExternallyTriggered,
            ConditionType.LevelHasDifficulty => GameMode is GameModeCampaign campaign
                && int.TryParse(condition.Variable, CultureInfo.InvariantCulture, out var difficulty)
                && difficulty == campaign.GetDifficultyOfLevel(),
            _ => throw new ArgumentOutOfRangeException(nameof(condition), condition.ConditionType, null),
        };

    private ConditionData Watch(TriggerCondition condition)
    {
        var data = new ConditionData();
        var tag = condition.TargetTag ?? "";
        switch (condition.ConditionType)
        {
            case ConditionType.AnyWithTagTakesDamage:
                data.OnTakeDamageWhenCrossedThreshold = () => data.ExternallyTriggered = true;
                break;
            case ConditionType.AllDeadWithTag:
                // Remove ignores an id that was not added, so the tag needs no check here.
                data.OnCharacterDied = character => data.Targets.Remove(character.SyncedObjectId);
                Events.AddOnCharacterDiedAndGone(data.OnCharacterDied);
                break;
            default:
                return data;
        }
        data.OnCharacterSpawned = character =>
        {
            if (tag == "" || !Exists(character) || !character.HasTag(tag))
                return;
            data.Targets.Add(character.SyncedObjectId);
            if (data.OnTakeDamageWhenCrossedThreshold is { } callback)
                character.RuleTrigger.InstallRule(new RuleTriggerComponent.Condition { Threshold = condition.Threshold }, callback);
        };
        // Subscribes for later spawns, then runs the same handler over the characters already
        // present, so that both groups become targets.
        Events.AddOnCharacterSpawned(data.OnCharacterSpawned);
        foreach (var character in Registry.GetCharactersWithTag(tag))
            data.OnCharacterSpawned(character);
        return data;
    }

    private void ClearOnCompletion()
    {
        _targetsWithEffect.Clear();
        foreach (var data in _conditionData.Values)
        {
            Events.RemoveOnCharacterSpawned(data.OnCharacterSpawned);
            Events.RemoveOnCharacterDiedAndGone(data.OnCharacterDied);
            if (data.OnTakeDamageWhenCrossedThreshold is not { } callback)
                continue;
            // Damage conditions don't drop the ids of dead characters, so an id may no longer
            // resolve and is then skipped.
            foreach (var id in data.Targets)
                _levelGo.FindSyncedObjectWithId<CharacterGo>(id)?.RuleTrigger.RemoveRule(callback);
        }
    }

    /// <summary>Dead heroes count too.</summary>
    private bool IsAnyHeroInside()
    {
        foreach (var player in Registry.AllPlayers)
        {
            foreach (var hero in player.Squad.Members)
            {
                if (IsInside(hero.Position))
                    return true;
            }
        }
        return false;
    }

    private bool IsAnySquadInside()
    {
        foreach (var player in Registry.AllPlayers)
        {
            var living = 0;
            var inside = 0;
            foreach (var hero in player.Squad.Members)
            {
                if (!hero.IsActiveAndNotDead())
                    continue;
                living++;
                if (IsInside(hero.Position))
                    inside++;
            }
            // Counted per squad, without the dead: with three members, one dead and two inside, 2
            // == 2 holds. Without the check on living, a squad with no living hero would pass as 0
            // == 0.
            if (living > 0 && inside == living)
                return true;
        }
        return false;
    }

    private bool IsInside(Vec2 position)
    {
        // The inverse matrix brings the position into the area's local space. The ranges are
        // half-open: with size (10, 4), the point (0, 0) is inside and (10, 2) is outside.
        var local = _triggerSetup.inverse.MultiplyPoint(new Vec3(position.x, position.y, 0));
        return local.x >= 0 && local.x < _triggerSetup.size.x && local.y >= 0 && local.y < _triggerSetup.size.y;
    }
}
