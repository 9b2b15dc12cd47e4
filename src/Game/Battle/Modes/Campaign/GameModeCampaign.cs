using Proto;
using static CombatMaths;
using Reason = GameOverProperties.ReasonType;

/// <summary>A level played alone or by two allies. The heroes lose when they are wiped out or out of time; they win by a level trigger.</summary>
public partial class GameModeCampaign : GameModeBaseWithFlow
{
    private readonly bool _coop;

    public GameModeCampaign(
        LevelGo levelGo,
        GameplayConfig gameplayConfig,
        GameModeDescriptor descriptor,
        LevelConfigDef levelConfig,
        bool coop,
        GameModeClientFlow? clientFlow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, clientFlow)
    {
        _coop = coop;
        AllowChangingGameSpeed = true;
        AllowLevelRestarts = !coop;
        if (coop)
            CreateTwoPlayerCoopTeamAffiliations();
        else
            CreateSinglePlayerTeamAffiliations();
        _enemyLevelModificationHandler = FindAndCreateEnemyLevelModificationForThisLevelInCampaign(
            gameplayConfig.LevelRef,
            gameplayConfig.DifficultyOfLevel
        );
        LevelPhase.SetPreparePhaseTime(0);
        LevelPhase.SetCompletedPhaseTime(1);
    }

    public int GetDifficultyOfLevel() => _gameplayConfig.DifficultyOfLevel;

    public override void ServerCreateTeams()
    {
        base.ServerCreateTeams();
        AddTeamAtBottom(TeamId.HeroesA);
        if (_coop)
            AddTeamAtBottom(TeamId.HeroesB);
    }

    public override int ModifyNonHeroLevel(TeamId team, int characterLevel, string tags) =>
        IsEnemyOfPlayer(TeamId.HeroesA, team) ? _enemyLevelModificationHandler!.ModifyEnemyLevel(characterLevel, tags) : characterLevel;

    public override void CheckGameOver()
    {
        base.CheckGameOver();
        if (Timers.CheckTimesUp())
            EndGame(TeamId.Enemies, "Out of time", false, Reason.Completed);
        if (!_coop)
        {
            if (IsTeamDead(TeamId.HeroesA))
                EndGame(TeamId.Enemies, "Hero squad died", true, Reason.Completed);
        }
        else if (!DoesPlayerTeamExist(TeamId.HeroesA) || !DoesPlayerTeamExist(TeamId.HeroesB))
            Log.GameMode.Warning("Could not find both player teams");
        else if (IsTeamDead(TeamId.HeroesA) && IsTeamDead(TeamId.HeroesB))
            EndGame(TeamId.Enemies, "Hero squads died", false, Reason.Completed);
    }

    public override void CheatWin(TeamId teamId) => EndGame(teamId, "Cheat win", false, Reason.Completed);

    public override void OnContinueFromGameover()
    {
        base.OnContinueFromGameover();
        ResurrectTeam(TeamId.HeroesA);
        if (_coop)
            ResurrectTeam(TeamId.HeroesB);
    }

    public override void AddModeSpecifics(ref GameResult result, TeamId team)
    {
        base.AddModeSpecifics(ref result, team);
        result.GameModeContext = _gameplayConfig.GameModeContext;
        result.CampaignParams = new() { LevelRef = _gameplayConfig.LevelRef, LevelDifficulty = _gameplayConfig.DifficultyOfLevel };
    }

    public override void GatherAnalytics(GameModeClientFlow? flow, string analyticsModeId, bool didWin, Reason reason)
    {
        if (_levelGo.ClientLevelScene is not { } scene || scene.LateJoinSafetyTestFailed())
            return;
        if (scene.GenerateBattleEndAnalyticsEvent(AnalyticsToolsForGameplay.GetAnalyticsBattleResultStr(didWin, reason)) is not { } data)
            return;
        var metaGame = Init.Instance.MetaGame!;
        var config = _gameplayConfig;
        data["game_mode"] = "campaign";
        data["play_count"] = metaGame.GetNumberOfAttempts(config.LevelRef, config.DifficultyOfLevel) + 1;
        data["replay"] = metaGame.IsLevelDifficultyCompleted(config.LevelRef, config.DifficultyOfLevel, config.GameModeContext);
        data["last_encounter"] = _levelGo.CurrentEncounterIndex;
        data["mode"] = metaGame.GetAnalyticsModeIdForLevel(config.LevelRef, analyticsModeId);
        data["progression_id"] = metaGame.GetAnalyticsProgressionIdForLevel(config.LevelRef);
        data["difficulty"] = config.DifficultyOfLevel;
        data["failed_attempts"] = config.ParamsCampaign?.FailedAttempts ?? 0;
        data["time_since_last_campaign_unlock"] = config.ParamsCampaign?.TimeSinceLastCampaignUnlock ?? 0;
        data["stuck_factor_multiplier"] =
            config
                .ParamsGeneric?.CombatModifiers.LastOrDefault(static modifier =>
                    modifier.Source == CombatModifier.Types.CombatModifierSource.SourceCampaignStuckFactor
                )
                ?.Value
            ?? 1;
        flow?.StashAnalyticsData("battle_end", data);
    }

    private EnemyLevelModificationHandler FindAndCreateEnemyLevelModificationForThisLevelInCampaign(string levelRef, int difficultyOfLevel)
    {
        var index = Math.Max(0, difficultyOfLevel - 1);
        var configuration = _levelGo.LevelScene.GameConfiguration;
        var levelSpecific = FindEnemyLevelModificationForLevel(levelRef, index, configuration.Campaign);
        if (levelSpecific is not null)
            Log.GameMode.Log($"Found enemy level modification overrides in campaign setup for level ref '{levelRef}'");
        var standard = configuration.DynamicMetaGameSetup?.Campaign?.DefaultEnemyLevelModifications.ElementAtOrDefault(index);
        if (standard is null)
            Log.GameMode.Warning($"No default enemy level modification for difficulty {difficultyOfLevel}; enemies keep their levels");
        return new EnemyLevelModificationHandler(this, standard ?? new EnemyLevelModification(), levelSpecific);
    }

    private static EnemyLevelModification? FindEnemyLevelModificationForLevel(string levelRef, int difficultyIndex, Campaign? campaign) =>
        campaign
            ?.Pois.SelectMany(static area => area.Levels)
            .FirstOrDefault(level => level.FullLevelRef == levelRef)
            ?.LevelDifficultyModification.ElementAtOrDefault(difficultyIndex);
}
