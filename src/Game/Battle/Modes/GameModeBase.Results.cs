/*
 * Sums up a battle for those outside it. On the server, GetGameResults walks the registry's
 * players and builds a result for each human, which AddModeSpecifics and the descriptor then
 * complete. Gameplay results are also cached by team, so that a client, which has no recorder, can
 * look them up. The analytics methods work on the client's scene: StashBattleEndEvent prepares the
 * common event, and Generate2PlayerAnalyticsEvent supplies fields about the opponent.
 */
using Network;
using Proto;
using static CombatMaths;

/// <summary>What the session server and the result screens learn of a finished battle.</summary>
public abstract partial class GameModeBase
{
    public void SetAvgTrophies(Proto.Config.TrophyProgress.Types.Item.Types.Bonus? startArgsAvgTrophyBonus) =>
        _mpAvgTrophies = startArgsAvgTrophyBonus;

    /// <summary>One result for each human player.</summary>
    public GameResults GetGameResults()
    {
        Log.GameMode.Log($"Start GetGameResults - {Registry.AllPlayers.Count} player(s)");
        var results = new GameResults { Version = GameResults.Types.Version.V1 };
        // Bots stay in, because they count as allies or opponents. Players without an inventory
        // go, since CreateParticipant reads trophies and level from it unchecked.
        var participants = Registry.AllPlayers.FindAll(static player => Exists(player) && player.Inventory?.Player is not null);
        foreach (var player in participants.Where(static player => !player.IsBot))
        {
            var result = new GameResult
            {
                PlayerId = player.PlayerKey,
                GameMode = Descriptor.GetGameModeId(),
                Version = GameResult.Types.Version.V1,
                MatchId = _levelGo.ServerLevelScene.MatchId,
                Me = CreateParticipant(player),
                DidWin = IsTeamInMask(player.Team, WinningTeam),
            };
            var allies = GetTeamMaskFromFilter(player.Team, TargetTeam.SameTeam);
            // With A and B against C and a bot, A's result lists B as ally and C and the bot as
            // opponents, and the bot's entry is modelled on A. In B's result the same bot is
            // modelled on B.
            foreach (var other in participants.Where(other => other != player))
                (IsTeamInMask(other.Team, allies) ? result.Allies : result.Opponents).Add(
                    other.IsBot ? CreateBotParticipant(player) : CreateParticipant(other)
                );
            if (result.DidWin)
                results.WinningPlayerIds.Add(player.PlayerKey);
            // Both calls take the result by ref and could put another object in its place, so it
            // joins the list only afterwards.
            AddModeSpecifics(ref result, player.Team);
            Descriptor.AddDescriptorSpecificResults(ref result, _gameplayConfig);
            results.PlayerResults.Add(result);
        }
        return results;
    }

    /// <summary>
    /// Needs the recorder, which the constructor creates only on the server.
    /// </summary>
    public virtual void AddModeSpecifics(ref GameResult result, TeamId team) =>
        result.GameplayResult = GameplayResultRecorder!.GetGameplayResult(team);

    /// <summary>
    /// The query runs when it is enumerated, so the values are those of that moment. A normalised
    /// health of 0.25 gives 25; without Resurrections the respawn value is 0.
    /// </summary>
    public IEnumerable<HeroState> GetHeroStatesForTeamId(TeamId teamId) =>
        GetHeroes(teamId)
            .Where(static hero => Exists(hero))
            .Select(hero => new HeroState
            {
                PctRemainingHealth = hero.HealthNormalised * 100,
                PctRemainingRespawn = (Resurrections?.GetResurrectProgress(hero.SyncedObjectId) ?? 0) * 100,
            });

    public void SetCachedGameplayResult(TeamId teamId, GameplayResult result) => _gameplayResultCache[teamId] = result;

    /// <summary>On a client, from the game-over command on; null before.</summary>
    public GameplayResult? GetCachedGameplayResult(TeamId teamId) => _gameplayResultCache.GetValueOrDefault(teamId);

    /// <summary>
    /// The base only checks the side. What an override writes here, its counterpart below must read
    /// in the same order.
    /// </summary>
    public virtual void OnSerializeAnalyticsAtAGameOver(TypedBinaryWriter writer) => _levelGo.AssertIsServer();

    public virtual void OnDeserializeAnalyticsAtGameOver(TypedBinaryReader reader) => _levelGo.AssertIsClient();

    public virtual void GatherAnalytics(
        GameModeClientFlow? flow,
        string analyticsModeId,
        bool didWin,
        GameOverProperties.ReasonType reason
    ) { }

    /// <summary>Null when the battle isn't reported, such as after a late join.</summary>
    protected Dictionary<string, object?>? StashBattleEndEvent(
        GameModeClientFlow? flow,
        string gameMode,
        string analyticsModeId,
        bool didWin,
        GameOverProperties.ReasonType reason
    )
    {
        // A missing client scene, a failed late-join test or an event that the scene does not
        // produce ends in null, and then nothing is stashed.
        if (_levelGo.ClientLevelScene is not { } scene || scene.LateJoinSafetyTestFailed())
            return null;
        if (scene.GenerateBattleEndAnalyticsEvent(AnalyticsToolsForGameplay.GetAnalyticsBattleResultStr(didWin, reason)) is not { } data)
            return null;
        data["game_mode"] = gameMode;
        data["mode"] = analyticsModeId;
        flow?.StashAnalyticsData("battle_end", data);
        return data;
    }

    /// <summary>The fields that every two-player mode adds to its analytics event.</summary>
    protected Dictionary<string, object?> Generate2PlayerAnalyticsEvent()
    {
        // The cast throws if the scene is not a client one, so call this only on a client.
        var opponent = AnalyticsToolsForGameplay.FindFirstOpponentPlayer((IClientLevelScene)_levelGo.LevelScene);
        // Without an opponent the keys stay present, with an empty string for the team and false
        // for the bot flag.
        return new()
        {
            ["play_id"] = _levelGo.ClientLevelScene?.MatchId ?? "",
            ["opp_team"] = opponent is null
                ? ""
                : AnalyticsToolsForGameplay.CreateHeroKeyStringForAnalytics(
                    AnalyticsToolsForGameplay.SortHeroListForAnalytics(opponent.Squad.Members)
                ),
            ["opp_team_bot"] = opponent is { IsBot: true },
            ["late_join"] = Registry.Director is { ClientLateJoined: true },
        };
    }

    private static GameResult.Types.Participant CreateParticipant(PlayerGo player) =>
        new()
        {
            Trophies = player.Inventory!.Player.Trophies,
            PlayerLevel = player.Inventory.Player.Level,
            WasActive = player.WasUserActive,
            DidInactivityForfeit = player.ExecutedInactivityForfeit,
            Rating = player.StartArgs?.Rating,
        };

    /// <summary>A bot counts as the equal of the human it plays against.</summary>
    private static GameResult.Types.Participant CreateBotParticipant(PlayerGo human)
    {
        // CreateParticipant returns a new object, so the human's own entry keeps its values.
        // Against a human with 500 trophies at level 7 the bot gets 500 and 7 too, but not the
        // human's inactivity or forfeit, which are overwritten below.
        var bot = CreateParticipant(human);
        bot.IsBot = true;
        bot.WasActive = true;
        bot.DidInactivityForfeit = false;
        return bot;
    }
}
