using CharacterAssets;
using LevelData;
using Morrowen.Utils.Runtime.Extensions;
using static CombatMaths;

/// <summary>The map's enemies, its encounters, and the switch to the next map of a chain.</summary>
public sealed partial class LevelGo
{
    // How much of the end of a chained map is repeated at the start of the next one.
    private const float ChainOverlap = 2400;

    /// <summary>Triggers are created last, so that those which look for tags find the enemies.</summary>
    public void ServerSpawnEnemiesFromMap()
    {
        AssertIsServer();
        if (GameMode.AutoSpawnEnemiesInLevel)
        {
            foreach (var entity in Map.entities)
                SpawnEnemy(entity, false, null);
        }
        _levelTriggers = new TriggerList(this);
        _levelTriggers.Create();
    }

    public CharacterGo SpawnEnemy(Entity entity, bool triggerSpawnEvent, CharacterLevel? characterLevelOverride, bool log = false)
    {
        var def = NewCharacterAssets.Instance!.GetCharacterDef(NewCharacterAssets.CharacterTypeIdConverter(entity.type), entity.type);
        var team = GameMode.ConvertCrewToEnemyTeam(entity.crew);
        var level =
            characterLevelOverride
            ?? new CharacterLevel
            {
                BaseLevel = entity.level,
                AddFromGameMode = GameMode.ModifyNonHeroLevel(team, entity.level, entity.tags) - entity.level,
            };
        var offset = new Vec2(def.CenterOffsetX, def.CenterOffsetY) * -Map.SceneObjectScale;
        var character = ServerLevelScene.SpawnEnemyCharacter(entity, offset, team, triggerSpawnEvent, level);
        var bonus = GameMode.GetGameModeStatBonusDef(entity);
        if (!bonus.IsEmpty())
            character.ApplyPassiveStatBonus(bonus, StatBonusComponent.StatBonusCondition.Always, true);
        return character;
    }

    public void OnCharacterDied(CharacterGo characterGo, CharacterGo? source, TeamId sourceTeam)
    {
        AssertIsServer();
        var characters = Registry.AllCharacters;
        for (var i = 0; i < characters.Count; i++)
            characters[i].TargetFinder?.LoseTarget(characterGo, "Target character died");
        // Whoever broke a powder keg has killed those whom it kills.
        GameMode.OnCharacterDied(characterGo, source?.Life.DeathPowerTeam ?? sourceTeam);
    }

    public void ActivateNextEncounter()
    {
        AssertIsServer();
        if (Map.encounters.Count == 0)
            return;
        _app?.Onboarding?.OnEncounterComplete(
            LevelScene.GameplayConfig.LevelRef,
            LevelScene.GameplayConfig.LevelPath,
            CurrentEncounterIndex
        );
        CurrentEncounterIndex++;
        var completedTag = Map.encounters[0].tagName;
        Map.encounters.RemoveAt(0);
        if (Map.encounters.Count > 0)
            Wake(Map.encounters[0], "Previous encounter completed " + completedTag);
    }

    /// <summary>Ends an encounter in which nothing has happened for too long.</summary>
    public void HackKillRemainingInCurrentEncounter()
    {
        if (Map.encounters.Count == 0)
            return;
        var tag = Map.encounters[0].tagName;
        foreach (var character in Registry.GetCharactersWithTag(tag).ToList())
        {
            if (character.IsDead())
                continue;
            DebugTools.AddCircle(2, character.Position, 20, Color.White, 8);
            character.DieOnServer(null, TeamId.None, "Encounter hack or cheat completed " + tag, false);
        }
    }

    /// <summary>Has no effect in a build without cheats.</summary>
    public void CheatEndEncounter() { }

    public void ActivateNextMap(Map nextMap, AStar nextPathfinder)
    {
        var side = IsServer ? "server" : "client";
        Log.Level.Warning($"[chain:{side}] activating");
        var shift = new Vec2(0, ChainOverlap - Map.renderSize.y);
        Map.Object.SetActive(false);
        Destroy(Map.Object);
        if (IsServer)
            DestroyServerControlled();

        Map = nextMap;
        PathFinder = nextPathfinder;
        ActivateAllSwitchableCollision();
        Map.Transform.SetParent(Transform, false);
        Map.Object.SetActive(true);
        Map.Transform.SetLocalX(0);
        var oldCollision = Collision;
        Collision = new SimpleCollision(this);
        CreateCollisionWorld();
        // Those who come along believe that their circles are added, and would never add them again.
        foreach (var character in Registry.AllCharacters.Where(character => oldCollision.Contains(character.CollisionObject)))
            Collision.AddCircle(character.CollisionObject);
        LevelMarkup = new LevelMarkup();
        if (IsServer)
        {
            LevelMarkup.BuildFromMap(Map);
            ServerSpawnEnemiesFromMap();
            foreach (
                var hero in Registry.AllCharacters.Where(static character => character.IsPlayerControlled && !character.IsDead()).Reverse()
            )
                hero.JumpToPosition(hero.Position + shift, true, -1);
        }
        Log.Level.Warning($"[chain:{side}] activating done");
    }

    /// <summary>
    /// An enemy that flees or teleports can draw the squad on before its encounter is over. The squad never turns back, so an encounter
    /// that appeared behind it could not be won.
    /// </summary>
    private void WakeEncountersReachedEarly()
    {
        for (var i = 1; i < Map.encounters.Count; i++)
        {
            if (Map.encounters[i] is { isAwake: false, position: { } area } && IsAnyHeroInside(area))
                Wake(Map.encounters[i], "Heroes reached the encounter early");
        }
    }

    private bool IsAnyHeroInside(RectangleTrs area)
    {
        foreach (var character in Registry.AllCharacters)
        {
            if (character.IsPlayerControlled && area.Contains(character.Position))
                return true;
        }
        return false;
    }

    private void Wake(EncounterInfo encounter, string reason)
    {
        if (encounter.isAwake)
            return;
        encounter.isAwake = true;
        foreach (var character in Registry.GetCharactersWithTag(encounter.tagName).ToList())
        {
            character.ActivateForEncounterActivation();
            character.Activate(reason);
        }
    }

    private void DestroyServerControlled()
    {
        var characters = Registry.AllCharacters;
        for (var i = characters.Count - 1; i >= 0; i--)
        {
            if (!characters[i].IsServerControlled)
                continue;
            Destroy(characters[i].Object);
            characters[i] = characters[^1];
            characters.RemoveAt(characters.Count - 1);
        }
    }
}
