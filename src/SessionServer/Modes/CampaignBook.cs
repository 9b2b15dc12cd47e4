/*
 * Keeps a player's progress on one level at one difficulty. RequireOpen, CountAttempt and Easing
 * serve the start of a battle, and Finish books its end through Win or Lose. Losses on a level not
 * yet completed are counted in a Stuck entry, which Easing turns into weaker enemies and a first
 * win removes. Win grants the prize, lets Complete record a first win and open what follows, and
 * lets Score update the best scores where the area has a leaderboard. Progress is looked up afresh
 * on each access, so each step sees what the one before it changed.
 */
using Proto.Plinx;
using CampaignRewards = Proto.GameResult.Types.Reward.Types.CampaignRewards;
using CombatModifierSource = Proto.CombatModifier.Types.CombatModifierSource;
using CombatModifierType = Proto.CombatModifier.Types.CombatModifierType;

namespace Brightoak.Server;

/// <summary>One level on one difficulty for one player, in the campaign, in co-op or in an event.</summary>
internal sealed class CampaignBook
{
    private const int FirstWinExperience = 50;
    private const int ParSeconds = 300;
    /// <summary>
    /// Points for each resurrection stone. Score negates it, so the penalty is stored as a negative
    /// number.
    /// </summary>
    private const int ResurrectionPenalty = 200;

    private readonly PlayerRecord _player;
    /// <summary>
    /// Null outside events. It keeps an event's progress apart and decides whether campaign wins,
    /// unlocks and leaderboards are touched.
    /// </summary>
    private readonly GameModeContext? _context;
    /// <summary>
    /// Counts from 1, so lists by difficulty are read at one less.
    /// </summary>
    private readonly int _difficulty;

    public CampaignBook(PlayerRecord player, string levelRef, int difficulty, GameModeContext? context = null)
    {
        // Checked first, because the difficulty later serves as a list index and a bit position.
        Refusal.Unless(difficulty is >= PlayerRules.DifficultyNormal and <= PlayerRules.DifficultyNightmare, Error.RequestMalformed);
        _player = player;
        _context = context;
        _difficulty = difficulty;
        Level = player.Rules.GetLevelByFullLevelRef(levelRef) ?? throw Refusal.Unknown();
        Area = player.Rules.GetAreaFromLevelRef(levelRef)!;
    }

    public Campaign.Types.Level Level { get; }

    public Campaign.Types.Area Area { get; }

    public int EnergyCost => IsEndless ? 0 : Level.EnergyCost.OrLast(_difficulty - 1);

    public uint FailedAttempts => Stuck?.FailedAttempts ?? 0;

    /// <summary>Nobody wins such a level, so that a run that ends isn't a failure.</summary>
    private bool IsEndless => Level.GameplayConfig?.Mode == GameModeType.EndlessRunner;

    /// <summary>
    /// An area's own settings replace the general ones. With neither, nothing is eased.
    /// </summary>
    private DynamicDifficulty? Dynamics => Area.DynamicDifficulty ?? _player.Setup.Campaign.DynamicDifficultyWhenStuck;

    private CampaignProgress Progress => _player.Progress.Campaign;

    /// <summary>
    /// The event's prefix keeps progress on a level there separate from progress on the same level
    /// in the campaign.
    /// </summary>
    private string Key => _context?.GetContextPrefix() + Level.FullLevelRef;

    /// <summary>
    /// Null until the first counted loss. Lose creates the entry.
    /// </summary>
    private CampaignProgress.Types.Stuck? Stuck =>
        Progress.Stuck.FirstOrDefault(stuck => stuck.LevelRef == Key && stuck.Difficulty == _difficulty);

    /// <summary>
    /// Even reading it adds an empty record when the level has none yet.
    /// </summary>
    private UnlockedLevelProgress Record =>
        Progress.UnlockedLevelProgress.GetOrAdd(record => record.LevelRef == Key, () => new() { LevelRef = Key });

    public void RequireOpen()
    {
        var rules = _player.Rules;
        // A hidden area always counts as unlocked, but only the intro is part of the campaign.
        var reachable = _context is not null || !Area.Hidden || rules.IsIntroPoi(Area.Id);
        // An event skips the test for hidden areas, but not those for the difficulty and the
        // level.
        Refusal.Unless(
            reachable && rules.HasUnlockedDifficulty(_difficulty) && rules.IsLevelDifficultyUnlocked(Area, Level, _difficulty, _context),
            Error.NotUnlocked
        );
    }

    public void CountAttempt()
    {
        var record = Record;
        // The counters' names are one step off the difficulties: Hard counts as Medium and Expert
        // as Hard.
        switch (_difficulty)
        {
            case PlayerRules.DifficultyNormal:
                record.AnalyticAttemptsEasy++;
                break;
            case PlayerRules.DifficultyHard:
                record.AnalyticAttemptsMedium++;
                break;
            case PlayerRules.DifficultyExpert:
                record.AnalyticAttemptsHard++;
                break;
            default:
                record.AnalyticAttemptsNightmare++;
                break;
        }
        // Nightmare has no case of its own here and is noted as an expert start.
        _player.Note(
            _context is not null
                ? PlayerInteraction.ActiveEventAnyModeStart
                : _difficulty switch
                {
                    PlayerRules.DifficultyNormal => PlayerInteraction.CampaignNormalStart,
                    PlayerRules.DifficultyHard => PlayerInteraction.CampaignHardStart,
                    _ => PlayerInteraction.CampaignExpertStart,
                }
        );
    }

    /// <summary>Weakens the enemies for a player who keeps losing here.</summary>
    public GameplayConfig.Types.GenericParams Easing()
    {
        // Empty parameters leave the enemies at full strength until the failures reach the first
        // threshold.
        if (Dynamics is not { } easing || FailedAttempts < easing.FailedAttemptsThresholdStart)
            return new();
        // With thresholds of 3 and 8, 5 failures are 2 steps out of 5. The check above keeps the
        // difference from going below 0, and Math.Max keeps the divisor at 1 when both thresholds
        // are equal.
        var share = Plays.Share(
            FailedAttempts - easing.FailedAttemptsThresholdStart,
            Math.Max(1, easing.FailedAttemptsThresholdEnd - easing.FailedAttemptsThresholdStart)
        );
        return new()
        {
            CombatModifiers =
            {
                new CombatModifier
                {
                    // A share of 0.4 between multipliers of 1.0 and 0.5 gives 0.8.
                    Type = CombatModifierType.LegacyEnemyStatsModifier,
                    Source = CombatModifierSource.SourceCampaignStuckFactor,
                    Value = float.Lerp(
                        easing.FailedAttemptsEnemyStatsMultiplierAtStart,
                        easing.FailedAttemptsEnemyStatsMultiplierAtEnd,
                        share
                    ),
                },
            },
        };
    }

    /// <summary>Books a battle's end. The result has its campaign parts after a loss too, since clients read them without a test.</summary>
    public void Finish(GameResult result, GameplayResult? battle)
    {
        result.CampaignParams = new() { LevelRef = Level.FullLevelRef, LevelDifficulty = _difficulty };
        result.Reward.CampaignRewards = result.DidWin ? Win(battle ?? new()) : Lose();
        _player.CountBattle(_context is null ? QuestMode.Campaign : QuestMode.EventCampaign, result.DidWin, battle);
    }

    /// <summary>The sum of the best scores over all levels and difficulties of the area.</summary>
    public long AreaScore() =>
        Area.Levels.Sum(level => _player.Rules.GetLevelProgress(level.FullLevelRef, _context)?.Scores.Sum(score => (long)score) ?? 0);

    private CampaignRewards Lose()
    {
        // Losing a level that was already won at this difficulty doesn't count as being stuck.
        if (_player.Rules.IsLevelDifficultyCompleted(Level.FullLevelRef, _difficulty, _context))
            return new();
        if (IsEndless)
        {
            ForgetFailure();
            return new();
        }
        if (Stuck is null)
            Progress.Stuck.Add(
                new CampaignProgress.Types.Stuck
                {
                    LevelRef = Key,
                    Difficulty = (uint)_difficulty,
                    FirstFailureAt = _player.Now,
                }
            );
        // Stuck is searched again here and finds the entry just added, because that was given the
        // same key and difficulty.
        Stuck!.FailedAttempts++;
        Stuck.LastFailureAt = _player.Now;
        return new();
    }

    /// <summary>
    /// Runs used to count as failures and made the enemies ever weaker. They regain their strength little by little, so that no player's
    /// squad suddenly falls far short of its record.
    /// </summary>
    private void ForgetFailure()
    {
        if (Stuck is not { } stuck)
            return;
        // Failures beyond the end threshold ease nothing further, so they are cut first: 20 with
        // an end of 8 become 8 and then 7. Without settings the limit is 0 and the entry is
        // removed below.
        stuck.FailedAttempts = Math.Min(stuck.FailedAttempts, Dynamics?.FailedAttemptsThresholdEnd ?? 0);
        if (stuck.FailedAttempts <= 1)
            Progress.Stuck.Remove(stuck);
        else
            stuck.FailedAttempts--;
    }

    private CampaignRewards Win(GameplayResult battle)
    {
        var rewards = new CampaignRewards();
        var dropTable = Area.DropTableIds.OrLast(_difficulty - 1) ?? "";
        // Must be read before Complete, which marks the level as completed.
        var isFirst = !_player.Rules.IsLevelDifficultyCompleted(Level.FullLevelRef, _difficulty, _context);
        // An event's loot is its currency, which first wins pay as well.
        var prize = isFirst && _context is null ? new() : ChestDraw.DrawLoot(_player, Area.ReplayReward, dropTable);
        if (isFirst)
        {
            // A first win's chest goes to the front of the prize's chests.
            if (Level.RewardChests.OrLast(_difficulty - 1) is { } chest)
                prize.ChestPrizes.Insert(0, new ChestPrize { Id = chest, DropTableId = dropTable });
            Complete(rewards);
        }
        // Loot that comes back as a chest is reported as ChestWon, and other loot as the plain
        // prize.
        var goods = _player.GrantAsOne(prize, ChestSource.CampaignLevel);
        if (goods.ChestId != "")
            rewards.ChestWon = goods;
        else
            rewards.PrizeWon = prize;

        // Replays count too, but wins in events don't.
        if (_context is null)
            Progress.Wins++;
        // Areas without a leaderboard payout keep no scores.
        if (Area.LeaderboardPayoutId != "")
            Score(rewards, battle);
        return rewards;
    }

    private void Complete(CampaignRewards rewards)
    {
        var rules = _player.Rules;
        // One bit for each difficulty: the third sets 1 << 2 = 4, and a record of 3 becomes 7.
        // Math.Max turns a negative value into 0, since -1 has all bits set and would count as
        // everything completed.
        Record.BestDifficultyCompleted = Math.Max(0, Record.BestDifficultyCompleted) | 1 << (_difficulty - 1);
        if (Stuck is { } stuck)
            Progress.Stuck.Remove(stuck);
        _player.Wallet.Xp += FirstWinExperience;

        // Null after the last level of the area, which is what completes the area.
        var next = Area.Levels.ElementAtOrDefault(Area.Levels.IndexOf(Level) + 1);
        if (next is null)
            rewards.CompletedPoiId = Area.Id;
        // At the end of an area the rules name the next campaign level. If there is none, nothing
        // is reported as unlocked.
        if ((next ?? rules.GetNextCampaignLevel(Level.FullLevelRef).level) is { } opened)
            rewards.UnlockedLevelRefs.Add(opened.FullLevelRef);
        // What follows belongs to the campaign alone.
        if (_context is not null)
            return;

        Progress.LastCampaignLevelUnlockAt = _player.Now;
        // Once true it stays true, whatever is won later.
        Progress.CompletedIntroPoi |= next is null && rules.IsIntroPoi(Area.Id);
        if (next is null)
            Chat.Announce(
                _player,
                new()
                {
                    Type = InfoMessageType.AreaCompleted,
                    Area = Area.Id,
                    Difficulty = _difficulty,
                }
            );
        NoteFurthest(Level.AnalyticsProgressionId);
        // Never earlier than the difficulty itself: the map's button would step into a locked one.
        FeatureId[] features = [FeatureId.LevelDifficulty, FeatureId.LevelDifficultyExpert, FeatureId.LevelDifficultyNightmare];
        // Index 0 stands for Hard, 1 for Expert and 2 for Nightmare, so the features must stay in
        // the order of the difficulties. Runs on each first win and after the record was updated,
        // so a difficulty opened by this win is included.
        _player.Grant(
            new() { FeaturesToUnlock = { features.Where((_, index) => rules.HasUnlockedDifficulty(PlayerRules.DifficultyHard + index)) } },
            ChestSource.CampaignLevel
        );
    }

    /// <summary>
    /// Keeps the highest id for each difficulty, so that a first win on an earlier level doesn't
    /// set it back. The fields are named one step off the difficulties, as in CountAttempt.
    /// </summary>
    private void NoteFurthest(int id)
    {
        switch (_difficulty)
        {
            case PlayerRules.DifficultyNormal:
                Progress.FurthestEasyLevelAnalyticsId = Math.Max(Progress.FurthestEasyLevelAnalyticsId, id);
                break;
            case PlayerRules.DifficultyHard:
                Progress.FurthestMediumLevelAnalyticsId = Math.Max(Progress.FurthestMediumLevelAnalyticsId, id);
                break;
            case PlayerRules.DifficultyExpert:
                Progress.FurthestHardLevelAnalyticsId = Math.Max(Progress.FurthestHardLevelAnalyticsId, id);
                break;
            default:
                Progress.FurthestNightmareLevelAnalyticsId = Math.Max(Progress.FurthestNightmareLevelAnalyticsId, id);
                break;
        }
    }

    private void Score(CampaignRewards rewards, GameplayResult battle)
    {
        // A base of 1000 on difficulty 2 gives 2000 for the win, and up to 1000 each for health
        // and time.
        var full = Level.BaseScore * _difficulty;
        rewards.WinBonusScore = full;
        rewards.HealthBonusScore = (int)(full / 2 * Plays.Share(battle.RemainingHealthPercentage, 100));
        rewards.TimeBonusScore = (int)(full / 2 * (1 - Plays.Share(battle.SecondsToFinishLevel, ParSeconds)));
        // Stones count only up to the full score: at 2000 that is 10 stones or -2000, so the total
        // of a win can't fall below 0.
        rewards.ResurrectionPenaltyScore = -ResurrectionPenalty * Math.Clamp(battle.ResurrectionStonesUsed, 0, full / ResurrectionPenalty);
        rewards.TotalScore = rewards.WinBonusScore + rewards.HealthBonusScore + rewards.TimeBonusScore + rewards.ResurrectionPenaltyScore;

        var scores = Record.Scores;
        // Fills up the difficulties not yet scored. On the third with an empty list this makes
        // three zeros, and index 2 can be written.
        while (scores.Count < _difficulty)
            scores.Add(0);
        rewards.NewBestScore = rewards.TotalScore > scores[_difficulty - 1];
        if (rewards.NewBestScore)
            scores[_difficulty - 1] = rewards.TotalScore;
        // Comes after the new score is stored, because AreaScore reads it back. It posts the
        // area's sum, even when this battle set no new best.
        if (_context is null)
            Leaderboards.Post(_player, Boards.OfCampaignArea(_player.Config.Season, Area), AreaScore());
    }
}
