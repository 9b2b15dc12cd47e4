/*
 * Sets up and judges a single boss fight. The constructor finds the boss level, cuts each staged
 * fight down to the requested stage and, on the server, prepares a paused timer and the boss's
 * stat bonuses. CheckGameOver then starts the timer when the fight begins, remembers the boss and
 * ends the battle on time, defeat or victory. The damage dealt goes into the result and the
 * analytics. A separate debug channel sends the boss's actions from DebugPackUpdate to
 * DebugUnpackUpdate.
 */
using Network;
using Proto;
using static CombatMaths;
using Reason = GameOverProperties.ReasonType;

/// <summary>One timed attempt at one stage of a boss whose wounds last from attempt to attempt.</summary>
public sealed class GameModeMegaBoss : GameModeBaseWithFlow
{
    private readonly GameplayConfig.Types.MegaBossParams _params;
    private readonly List<string> _bossActions = [];
    /// <summary>
    /// Null until FollowFight sees a running fight with a primary enemy. It is kept after that, so
    /// the boss's death is still noticed when the staged fight is over.
    /// </summary>
    private CharacterGo? _targetBoss;
    private bool _startedTimer;
    /// <summary>
    /// Set with the first packet that finds the boss, so that the list of actions travels only
    /// once.
    /// </summary>
    private bool _actionsSent;
    private int _currentActionIndex;
    /// <summary>
    /// Cached panel text; null means that GetDebugPanelInfo must build it again.
    /// </summary>
    private string? _debugText;

    public GameModeMegaBoss(
        LevelGo levelGo,
        GameplayConfig gameplayConfig,
        MegaBossModeDescriptor descriptor,
        LevelConfigDef levelConfig,
        GameModeClientFlow? clientFlow
    )
        : base(levelGo, gameplayConfig, descriptor, levelConfig, clientFlow)
    {
        _params = gameplayConfig.ParamsMegaBoss ?? throw RefuseLevel("The battle names no mega boss");
        var bosses = levelGo.LevelScene.GameConfiguration.MegaBosses;
        // If several events share the id, the last one wins. The index counts from 0, and a
        // missing configuration, an unknown id or an index out of range all end in the refusal.
        var level =
            bosses?.MegaBossEvents.LastOrDefault(boss => boss.Id == _params.BossId)?.Levels.ElementAtOrDefault(_params.BossIndex)
            ?? throw RefuseLevel($"There is no mega boss '{_params.BossId}' with the index {_params.BossIndex}");
        // SetUpBossStats, AddModeSpecifics and GatherAnalytics use the first fight or its result
        // without checking, so a level without one is refused here.
        if (StagedFights.Count == 0)
            throw RefuseLevel("It has no staged fight");
        if (StagedFights.Count > 1)
            Log.GameMode.Error("Mega boss level has multiple staged fights but support only 1");
        CreateSinglePlayerTeamAffiliations();
        AllowChangingGameSpeed = true;
        IsSquadOrderTimeoutEnabled = false;
        // Created before the client returns below, because ModifyNonHeroLevel uses the handler on
        // either side without a null check.
        _enemyLevelModificationHandler = new EnemyLevelModificationHandler(this, new() { Multiply = 1 }, level.EnemyLevelModification);
        foreach (var fight in StagedFights)
            ReduceToOneStage(fight);
        if (levelGo.IsClient)
            return;
        // The clock stands still while the heroes approach; FollowFight resumes it once the staged
        // fight has begun.
        Timers.PauseServerTimer("MegaBoss start");
        Timers.SetServerStartAndTargetTime(bosses!.DefaultSecondsToPlay, 0, true, "MegaBoss start");
        SetUpBossStats(level.StatBonuses);
    }

    public override string GetDebugPanelInfo() =>
        _debugText ??= string.Join(
            '\n',
            _bossActions.Select((action, index) => index == _currentActionIndex ? TextTools.Color(action, "blue") : action)
        );

    public override void ServerCreateTeams()
    {
        base.ServerCreateTeams();
        AddTeamAtBottom(TeamId.HeroesA);
    }

    public override void OnClientReady()
    {
        base.OnClientReady();
        _levelGo.ClientLevelScene?.LevelUi?.SetVisible(LevelUi.LevelUiMaster.Element.EncounterDots, false, nameof(GameModeMegaBoss));
    }

    public override int ModifyNonHeroLevel(TeamId team, int characterLevel, string tags) =>
        IsEnemyOfPlayer(TeamId.HeroesA, team) ? _enemyLevelModificationHandler!.ModifyEnemyLevel(characterLevel, tags) : characterLevel;

    public override void CheckGameOver()
    {
        base.CheckGameOver();
        // Runs before the verdicts, so that a boss first seen in this check can already be judged
        // by it.
        if (IsInStagedFight)
            FollowFight();
        // The order decides ties. If the time is up at the check that also finds the boss dead,
        // the attempt is lost, and a dead squad likewise outweighs a dead boss.
        if (Timers.CheckTimesUp())
        {
            EndGame(TeamId.Enemies, "Time's up", false, Reason.Completed);
            StartEndLevelSequence(EndLevelSequenceVariation.TimesUp, false, TeamId.None, TeamId.None);
        }
        else if (IsTeamDead(TeamId.HeroesA))
            EndGame(TeamId.Enemies, "Hero squad died", false, Reason.Completed);
        else if (_targetBoss is not null && _targetBoss.IsDead())
        {
            EndGame(TeamId.HeroesA, "Boss was killed", false, Reason.Completed);
            StartEndLevelSequence(EndLevelSequenceVariation.Victory, true, TeamId.None, TeamId.None);
        }
    }

    public override void AddModeSpecifics(ref GameResult result, TeamId team)
    {
        base.AddModeSpecifics(ref result, team);
        result.GameModeContext = _gameplayConfig.GameModeContext;
        result.MegaBossParams = new()
        {
            ProgressType = _params.ProgressType,
            MegaBossId = _params.BossId,
            LevelIndex = _params.BossIndex,
            DamageDealt = GetStagedFightResults(true)[0].DamageDealt,
            SpecialEventsParams = _gameplayConfig.GameModeContext?.SpecialEventParams,
            HpAtStart = _params.HpAtStart,
        };
    }

    public override void GatherAnalytics(GameModeClientFlow? flow, string analyticsModeId, bool didWin, Reason reason)
    {
        // Without a battle end event there is no play id to share, so the boss event is left out
        // as well.
        if (StashBattleEndEvent(flow, "megaboss", analyticsModeId, didWin, reason) is not { } battleEnd)
            return;
        var damage = GetStagedFightResults(true)[0].DamageDealt;
        flow?.StashAnalyticsData(
            "mega_boss",
            new()
            {
                ["type"] = _params.ProgressType switch
                {
                    GameProgressLocation.Event => "Solo",
                    GameProgressLocation.Clan => "Clan",
                    _ => "unknown",
                },
                ["play_id"] = battleEnd["play_id"],
                ["hp_left"] = Math.Max(0, _params.HpAtStart - damage),
                ["damage_dealt"] = damage,
                ["boss_index"] = _params.BossIndex,
                ["boss_id"] = _params.BossId,
            }
        );
    }

    /// <summary>
    /// Writes a flag, the number of actions, their ids and the current index. DebugUnpackUpdate
    /// must read the same fields in the same order.
    /// </summary>
    protected override void DebugPackUpdate(TypedBinaryWriter writer)
    {
        var actor = Exists(_targetBoss) ? _targetBoss.StagedFight : null;
        writer.WriteBool(actor is not null);
        if (actor is null)
            return;
        // After the first time an empty list is sent, so later packets hold a count of 0 and the
        // index.
        var actions = _actionsSent ? [] : actor.DebugActionsForStage;
        _actionsSent = true;
        writer.WriteInt(actions.Count);
        foreach (var action in actions)
            writer.WriteString(action.ActionId);
        writer.WriteInt(actor.DebugActionIndex);
    }

    protected override void DebugUnpackUpdate(TypedBinaryReader reader)
    {
        if (!reader.ReadBool())
            return;
        var count = reader.ReadCount();
        // Ids are appended, not replaced, which relies on the server sending the list once.
        for (var i = 0; i < count; i++)
            _bossActions.Add(reader.ReadString());
        var index = reader.ReadInt();
        // The index decides which action is coloured, so a change of it outdates the text as much
        // as new actions do.
        if (count > 0 || index != _currentActionIndex)
            _debugText = null;
        _currentActionIndex = index;
    }

    private void ReduceToOneStage(StagedFightDirector fight)
    {
        // Without a requested stage the fight's first one is used. A requested tag is lowered in
        // case before the search.
        var tag = _params.StageTag != "" ? _params.StageTag.ToLowerInvariant() : fight.GetFirstStagedFightDefTag();
        if (fight.FindStage(tag) is null)
            throw RefuseLevel($"It has no stage '{tag}'");
        // HealUpFraction takes the battle's HpFraction, which is how wounds from earlier attempts
        // reach this one. The sequence set next holds this stage alone, so no other stage follows.
        fight.AddStageDefOverride(tag, new() { HealUpFraction = _params.HpFraction });
        fight.SetCustomStageSequence(tag);
    }

    private void SetUpBossStats(Proto.StatBonusDef? bonuses)
    {
        // Created even when there are no bonuses; it then simply holds no modification from here.
        _enemyStatsModificationHandler = new EnemyStatsModificationHandler(this);
        if (bonuses is null)
        {
            Log.GameMode.Log("Using old statbonusdef setup for megaboss, please convert to new format in MegaBosses.json");
            return;
        }
        // The bonuses are bound to the name of the first fight's primary enemy, so they are meant
        // for the boss and not for its helpers.
        var name = StagedFights[0].GetPrimaryEnemyTiledName();
        _enemyStatsModificationHandler.AddModification(
            new()
            {
                TiledName =
                {
                    new StatsModificationTiledName { TiledName = name, Bonus = bonuses },
                },
            },
            "Boss stats received from setup " + name
        );
    }

    private void FollowFight()
    {
        // Resumed only once, so a later pause of the timer is not undone by the next check.
        if (!_startedTimer)
            Timers.ResumeServerTimer("start of staged MegaBoss fight");
        _startedTimer = true;
        // Tried again at each check until a running fight has its primary enemy; after that the
        // first find stays.
        _targetBoss ??= StagedFights.FirstOrDefault(static fight => fight is { IsRunning: true, PrimaryEnemy: not null })?.PrimaryEnemy;
    }
}
