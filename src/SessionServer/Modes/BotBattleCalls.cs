/*
 * Runs the bot battles of an event, a ladder of rungs that are opened by beating the one before.
 * Start checks the event and the rung, takes the cost, and returns the battle's configuration with
 * a cookie that names the rung. End reads the rung from that cookie, checks the reported time, and
 * lets Win score the battle, raise the rung's record and grant the prizes. The sum of the best
 * scores of all rungs is then posted as the event score.
 */
using BotBattleRewards = Proto.GameResult.Types.Reward.Types.BotBattleRewards;
using CastleConquestParams = Proto.GameplayConfig.Types.CastleConquestParams;
using RaceModeParams = Proto.GameplayConfig.Types.RaceModeParams;
using Rung = Proto.Config.BotBattleEvent.Types.Level;

namespace Brightoak.Server;

internal static class BotBattleCalls
{
    /// <summary>
    /// The time against which the time bonus is measured; the bonus shrinks as the battle's share
    /// of it grows.
    /// </summary>
    private const int ParSeconds = 360;
    /// <summary>
    /// Points for each hero lost, stored as a positive number and subtracted in the total.
    /// </summary>
    private const int DeathPenalty = 20;

    public static BotBattleModeStartResponse Start(PlayerRecord player, BotBattleModeStartRequest request)
    {
        var area = EventArea.Open(player, request.GameModeContext, GameModeType.BotBattleCastleConquest, GameModeType.BotBattleRaceMode);
        // The ladder comes from the open event, and the request only has to agree with it.
        var ladder = player.Rules.GetBotBattleEvent(area.Play.BotBattleMode.BotBattleId)!;
        var index = request.BotIndex;
        Refusal.Unless(request.BotBattleId == ladder.Id, Error.InvalidItem);
        // Must come before the next check, which uses the index to read the lists.
        Refusal.Unless(index >= 0 && index < ladder.Levels.Count, Error.RequestMalformed);
        // The first rung is always open. Rung 2 needs the wins of rung 1 to have reached that
        // rung's NumTimesToBeat.
        Refusal.Unless(
            index == 0 || area.Record.BotBattle.LevelProgress[index - 1].NumWins >= ladder.Levels[index - 1].NumTimesToBeat,
            Error.NotUnlocked
        );
        // Paid only after the checks, so that a refused start costs nothing.
        player.Spend(ladder.TimedCurrencyCost);
        player.Note(PlayerInteraction.ActiveEventAnyModeStart);
        return new()
        {
            GameplayConfig = Battle(ladder, index, area.Context),
            Cookie = Plays.Open(
                player,
                new BotBattleModeCookie
                {
                    SignedData = new()
                    {
                        Timestamp = player.Now,
                        GameMode = ladder.GameModeType,
                        BotBattleId = ladder.Id,
                        BotIndex = index,
                        GameModeContext = area.Context,
                        MatchId = Secrets.NewId(),
                    },
                    Signature = Secrets.NewSignature(),
                }
            ),
        };
    }

    public static BotBattleModeEndResponse End(PlayerRecord player, BotBattleModeEndRequest request) =>
        Plays.End(
            player,
            request.Cookie,
            () =>
            {
                // The rung, mode and match come from the cookie made at the start, not from what
                // the client reports at the end.
                var play = request.Cookie.SignedData;
                var area = EventArea.Resume(player, play.GameModeContext, play.Timestamp);
                // A missing result is read as an empty one, which is a loss.
                var reported = request.GameResult ?? new();
                // Before anything is booked, so that a refused report leaves the record and the
                // prizes alone.
                Plays.RequireTime(player, reported.DidWin, reported.GameplayResult);
                var result = Plays.Result(player, play.GameMode, play.MatchId, reported.DidWin, area.Context);
                result.BotBattleParams = new() { BotBattleId = play.BotBattleId, BotIndex = play.BotIndex };
                // A loss gets empty rewards rather than none, and changes neither the record nor
                // the number of wins.
                result.Reward.BotBattleRewards = !result.DidWin
                    ? new()
                    : Win(
                        player,
                        player.Rules.GetBotBattleEvent(play.BotBattleId)!.Levels[play.BotIndex],
                        area.Record.BotBattle.LevelProgress[play.BotIndex],
                        reported
                    );
                // Has to follow Win, which may just have raised one of the scores summed here.
                area.PostScore(area.Record.BotBattle.LevelProgress.Sum(rung => rung.HighScore));
                player.CountBattle(QuestMode.BotBattle, result.DidWin, reported.GameplayResult);
                return new BotBattleModeEndResponse { GameResult = result, SpecialEventProgress = area.EventRecord };
            }
        );

    private static GameplayConfig Battle(BotBattleEvent ladder, int index, GameModeContext context)
    {
        var rung = ladder.Levels[index];
        // A rung without modifiers for a mode passes null for that mode's parameters.
        var castle = rung.CastleConquestModifiers is null
            ? null
            : new CastleConquestParams
            {
                BonusLevelType = CastleConquestParams.Types.BonusLevelType.Override,
                Overrides = rung.CastleConquestModifiers,
                ForceEnableAutoPlay = true,
                ForceAllowChangingGameSpeed = true,
            };
        var race = rung.RaceModeModifiers is null
            ? null
            : new RaceModeParams
            {
                BonusLevelType = RaceModeParams.Types.BonusLevelType.Override,
                Overrides = rung.RaceModeModifiers,
                ForceEnableAutoPlay = true,
                ForceAllowChangingGameSpeed = true,
            };
        // A rung's own filter goes before the ladder's, as does its elemental enhancement below.
        var filter = rung.LoadoutFilterId == "" ? ladder.LoadoutFilterId : rung.LoadoutFilterId;
        return GameplayConfig.CreateBotBattle(
            ladder.GameModeType,
            rung.LevelPath,
            rung.ElementalEnhancement ?? ladder.ElementalEnhancement,
            filter,
            rung.GameRuleText,
            context,
            ladder.Id,
            index,
            castle,
            race
        );
    }

    private static BotBattleRewards Win(PlayerRecord player, Rung rung, BotBattleProgress.Types.LevelProgress record, GameResult reported)
    {
        var battle = reported.GameplayResult ?? new();
        var full = rung.CompletionScore;
        // With a full score of 1000, the win pays 1000, time up to 500, and health and tower
        // health up to 250 each. Deaths cost 20 apiece and count up to 1000 / 2 / 20 = 25, so the
        // penalty stops at 500, half the full score. The tower share is taken from whichever
        // mode's parameters were reported, and is 0 without any.
        var rewards = new BotBattleRewards
        {
            WinBonusScore = full,
            TimeBonusScore = (int)(full / 2 * (1 - Plays.Share(battle.SecondsToFinishLevel, ParSeconds))),
            HealthBonusScore = (int)(full / 4 * Plays.Share(battle.RemainingHealthPercentage, 100)),
            TowerHealthBonusScore = (int)(
                full
                / 4
                * Plays.Share(
                    reported.ParamsCastleConquest?.PctOwnCastleHealthLeft ?? reported.ParamsRacing?.PctOppTowerHealthLeft ?? 0,
                    100
                )
            ),
            DeathPenaltyScore = DeathPenalty * Math.Clamp(battle.NumOwnHeroDeaths, 0, full / 2 / DeathPenalty),
        };
        rewards.TotalScore =
            rewards.WinBonusScore
            + rewards.TimeBonusScore
            + rewards.HealthBonusScore
            + rewards.TowerHealthBonusScore
            - rewards.DeathPenaltyScore;
        // Compared before the next line raises the record, or no score would ever be new. A tie
        // isn't a new best.
        rewards.NewBestScore = rewards.TotalScore > record.HighScore;
        record.HighScore = Math.Max(record.HighScore, rewards.TotalScore);

        // NumWins is still the count before this win, so the first win takes prize 0. Once the
        // list is used up, each win draws from the repeat table.
        rewards.PrizesWon.Add(
            rung.FirstTimeWinPrizes.ElementAtOrDefault(record.NumWins) ?? ChestDraw.DrawLoot(player, rung.RepeatWinLootTableId)
        );
        // Equality and not "at least", so the completion prize is paid once: with 3 wins to beat,
        // on the third and not on the fourth.
        if (++record.NumWins == rung.NumTimesToBeat)
            rewards.PrizesWon.Add(rung.CompletionPrize);
        // Until here the prizes were only listed. This loop gives them to the player.
        foreach (var prize in rewards.PrizesWon)
            rewards.ChestsWon.Add(player.Grant(prize, ChestSource.BotBattleLevel));
        return rewards;
    }
}
