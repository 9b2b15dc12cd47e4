/*
 * Plays one floor of an elemental dungeon for a single squad. The constructor looks up the dungeon
 * set and floor in the game configuration and builds the handler through which ModifyNonHeroLevel
 * adjusts enemy levels. CheckGameOver covers only defeat, which may be continued:
 * OnContinueFromGameover then revives the squad. When the battle ends, GatherAnalytics stashes a
 * dungeon event beside the general battle event.
 */
using Proto;
using static CombatMaths;
using DungeonParams = Proto.GameplayConfig.Types.ElementalDungeonParams;
using Reason = GameOverProperties.ReasonType;

/// <summary>A floor of an elemental dungeon. The floor sets the enemies' levels; a level trigger gives the win.</summary>
public sealed class GameModeElementalDungeon : GameModeBaseWithFlow
{
    private readonly DungeonParams _params;

    public GameModeElementalDungeon(
        LevelGo levelGo,
        ElementalDungeonModeDescriptor descriptor,
        GameplayConfig gameplayConfig,
        LevelConfigDef levelConfig,
        GameModeClientFlow? levelFlow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, levelFlow)
    {
        // Missing parameters become an empty message, so later reads need no null check and Floor
        // is null. This must precede the search for the level modification, which reads the field.
        _params = gameplayConfig.ParamsElementalDungeon ?? new();
        CreateSinglePlayerTeamAffiliations();
        _enemyLevelModificationHandler = FindAndCreateEnemyLevelModificationForThisLevelInCampaign();
        LevelPhase.SetPreparePhaseTime(0);
        AllowChangingGameSpeed = true;
    }

    /// <summary>Counted from 1; null if the battle names none.</summary>
    private uint? Floor =>
        IsDeeperFloor ? _params.DeeperFloor
        : _params.HasFloor ? _params.Floor
        : null;
    /// <summary>
    /// A deeper floor takes precedence if both are set. It also decides which floor list is
    /// searched and which mode name analytics reports.
    /// </summary>
    private bool IsDeeperFloor => _params.HasDeeperFloor;

    public override void ServerCreateTeams()
    {
        base.ServerCreateTeams();
        AddTeamAtBottom(TeamId.HeroesA);
    }

    /// <summary>
    /// Only enemy teams that oppose the player are adjusted; the player's own summons in EnemiesA
    /// keep the level passed in.
    /// </summary>
    public override int ModifyNonHeroLevel(TeamId team, int characterLevel, string tags) =>
        IsEnemyOfPlayer(TeamId.HeroesA, team) ? _enemyLevelModificationHandler!.ModifyEnemyLevel(characterLevel, tags) : characterLevel;

    public override void CheckGameOver()
    {
        base.CheckGameOver();
        if (IsTeamDead(TeamId.HeroesA))
            EndGame(TeamId.Enemies, "Hero squad died", true, Reason.Completed);
    }

    public override void OnContinueFromGameover()
    {
        base.OnContinueFromGameover();
        // Clearing the result is not enough: with the squad still dead, the next CheckGameOver
        // would end the game again.
        ResurrectTeam(TeamId.HeroesA);
    }

    public override void CheatWin(TeamId teamId) => EndGame(teamId, "Cheat win", false, Reason.Completed);

    /// <summary>The loot is filled in when the session server has answered.</summary>
    public override void GatherAnalytics(GameModeClientFlow? flow, string analyticsModeId, bool didWin, Reason reason)
    {
        var modeName = IsDeeperFloor ? "deeper_dungeon" : "elemental_dungeon";
        // Without a battle-end event there is no play id or result to copy, so no dungeon event is
        // stashed either.
        if (StashBattleEndEvent(flow, modeName, analyticsModeId, didWin, reason) is not { } battleEnd)
            return;
        var data = new Dictionary<string, object?>
        {
            ["play_id"] = battleEnd["play_id"],
            ["element"] = GetAnalyticsName(World.GetElementOfDungeon(_params.DungeonId)),
            ["seed"] = _gameplayConfig.MapLoaderConfig?.Seed ?? 0,
            ["result"] = battleEnd["result"],
            ["loot_normal"] = 0,
            ["loot_pure"] = 0,
            ["loot_primal"] = 0,
            ["repeat_play"] = false,
            ["game_mode"] = modeName,
            ["mode"] = analyticsModeId,
        };
        // The key is left out, not set to zero, when the battle names no floor.
        if (Floor is { } floor)
            data["floor"] = floor;
        flow?.StashAnalyticsData("elemental_dungeon", data);
    }

    /// <summary>
    /// The set's and the floor's modifications apply only if both the set and the floor are found;
    /// otherwise enemies keep their levels.
    /// </summary>
    private EnemyLevelModificationHandler FindAndCreateEnemyLevelModificationForThisLevelInCampaign()
    {
        var neutral = new EnemyLevelModification { Multiply = 1 };
        var set = _levelGo.LevelScene.GameConfiguration.ElementalDungeons?.DungeonSets.FirstOrDefault(set => set.Id == _params.DungeonId);
        if (set is null || Floor is not { } number)
            return new(this, neutral, null);
        // Floors count from 1 and the list from 0, so floor 1 reads index 0. Floor 0 gives index
        // -1, for which ElementAtOrDefault returns null, as it does past the end; both are logged
        // below.
        if ((IsDeeperFloor ? set.DeeperDungeonFloors : set.Floors).ElementAtOrDefault((int)number - 1) is { } floor)
            return new(this, set.EnemyLevelModification ?? neutral, floor.EnemyLevelModification);
        Log.GameMode.Error($"Dungeon {set.Id} has no floor {number}; enemies keep their levels");
        return new(this, neutral, null);
    }

    private static string GetAnalyticsName(ElementalType element)
    {
        // A value outside the enum is logged and still reported as unknown, so analytics never
        // stops the end of a battle with an exception here.
        if (!Enum.IsDefined(element))
            Log.GameMode.Error($"Unknown elemental dungeon type {element}");
        return element switch
        {
            ElementalType.Neutral => "neutral",
            ElementalType.Air => "air",
            ElementalType.Morrowen => "dark",
            ElementalType.Earth => "earth",
            ElementalType.Fire => "fire",
            ElementalType.Aether => "light",
            ElementalType.Water => "water",
            _ => "unknown",
        };
    }
}
