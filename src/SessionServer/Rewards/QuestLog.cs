using QuestInfo = Proto.Player.Inventory.Types.QuestInfo;

namespace Brightoak.Server;

/// <summary>Deals quests, counts toward them and marks those that are reached. What nobody collects in time comes by mail.</summary>
internal static class QuestLog
{
    /// <summary>How many quests a day or a week has. Its set may hold spare ones, for players who can't do the others.</summary>
    private const int QuestsPerPeriod = 6;

    public static void Renew(PlayerRecord player)
    {
        RenewPeriod(player, QuestCategory.Daily, GameCalendar.DayOf(player.Soon));
        RenewPeriod(player, QuestCategory.Weekly, GameCalendar.WeekOf(player.Soon));
        DealFixed(player, Info(player, QuestCategory.Campaign));
        RenewMissions(player);
        RenewMiniEvents(player);
    }

    public static void MarkReached(PlayerRecord player)
    {
        // In their order, because what a step of a mini event has left over may complete the next.
        foreach (var (quest, definition) in Active(player))
        {
            var (current, target) = player.Rules.GetQuestProgress(definition.Goal, quest.Progress);
            // Clients hear of the count itself only at login, but get the quests with each inventory.
            if (definition.Goal.Type == QuestType.TotalArenaMatchesWon)
                quest.Progress.IntValue = current;
            // A leaderboard's quest has no end: its count is the score.
            if (quest.LeaderboardData is { } board)
                Leaderboards.Post(
                    player,
                    Boards.OfMiniEvent(board.BoardId, definition.LeaderBoardId, board.Title[0], quest.ExpireAt),
                    current
                );
            else if (target > 0 && current >= target)
            {
                quest.State = QuestState.PendingCollect;
                PassOn(player, quest, current - target);
            }
        }
    }

    public static void Count(this PlayerRecord player, QuestType type, int amount = 1)
    {
        if (amount <= 0)
            return;
        foreach (var (quest, _) in Active(player, type))
            quest.Progress.IntValue += amount;
    }

    public static void CountBattle(this PlayerRecord player, QuestMode mode, bool won, GameplayResult? result)
    {
        foreach (
            var (quest, _) in Active(player, QuestType.LevelProgress).Where(pair => pair.Definition.Goal.LevelProgress.GameMode == mode)
        )
        {
            var counts = quest.Progress.LevelProgress ??= new() { GameMode = mode };
            counts.TimesPlayed++;
            counts.TimesWon += won ? 1 : 0;
        }
        player.Count(QuestType.LevelsWon, won ? 1 : 0);

        var kills = result?.KillCounts ?? [];
        player.Count(QuestType.KillCountTotal, Total(kills));
        foreach (var (quest, definition) in Active(player, QuestType.KillCountTrait))
            (quest.Progress.KillCount ??= new()).Count += Total(
                kills.Where(kill => kill.EnemyTrait.Intersect(definition.Goal.KillCount.EnemyTrait).Any())
            );
    }

    public static QuestInfo Info(PlayerRecord player, QuestCategory category) =>
        player.Rules.GetQuestInfo(category) ?? throw Refusal.Unknown();

    /// <summary>The counts of a solo battle are the client's word, so they are bounded.</summary>
    private static int Total(IEnumerable<KillCount> kills)
    {
        const int mostPerBattle = 1000;
        return (int)Math.Min(kills.Sum(kill => Math.Max(0L, kill.Count)), mostPerBattle);
    }

    /// <summary>Of a mini event's steps, only the first one that isn't reached counts.</summary>
    private static IEnumerable<(Quest Quest, QuestDefinition Definition)> Active(PlayerRecord player, QuestType? type = null) =>
        from info in player.Inventory.QuestInfo
        from quest in info.Quests
        where quest.State == QuestState.Active && (type is null || quest.Progress.Type == type)
        where quest.ReferenceId == "" || quest == CurrentStep(info, quest.ReferenceId)
        let definition = player.Rules.GetQuestDefinition(quest.Id)
        where definition is not null
        select (quest, definition);

    private static Quest? CurrentStep(QuestInfo info, string miniEventId) =>
        info.Quests.FirstOrDefault(quest => quest.ReferenceId == miniEventId && quest.State == QuestState.Active);

    /// <summary>What a step of a mini event has beyond its target counts toward the next one.</summary>
    private static void PassOn(PlayerRecord player, Quest step, int excess)
    {
        if (excess == 0 || step.ReferenceId == "" || CurrentStep(Info(player, QuestCategory.MiniEvent), step.ReferenceId) is not { } next)
            return;
        if (step.Progress.LevelProgress is { } battles)
        {
            next.Progress.LevelProgress = new() { GameMode = battles.GameMode, TimesWon = excess };
            battles.TimesWon -= excess;
            return;
        }
        next.Progress.IntValue = excess;
        step.Progress.IntValue -= excess;
    }

    private static void RenewPeriod(PlayerRecord player, QuestCategory category, TimeRange period)
    {
        var info = Info(player, category);
        if (!StartPeriod(player, info, period))
            return;
        var set = player.Rules.GetFixedQuests(category, player.Level)?.Quests ?? [];
        info.Quests.Add(set.Where(entry => IsPossible(player, entry.Id)).Take(QuestsPerPeriod).Select(entry => NewQuest(player, entry.Id)));
    }

    /// <summary>Locked modes count as possible, since they may open before the period ends.</summary>
    private static bool IsPossible(PlayerRecord player, string id)
    {
        var goal = player.Rules.GetQuestDefinition(id)!.Goal;
        var caps = player.Setup.LevelCaps;
        return goal.Type != QuestType.AnyCardUpgraded
            || player.Inventory.Heroes.Sum(hero => caps.MaxHeroLevel - hero.Level)
                + player.Inventory.Spells.Sum(spell => caps.MaxSpellLevel - spell.Level)
                >= goal.IntValue;
    }

    private static bool StartPeriod(PlayerRecord player, QuestInfo info, TimeRange period)
    {
        if (info.RefreshTime >= period.To.Seconds)
            return false;
        SendUncollected(player, info);
        info.RefreshTime = period.To.Seconds;
        info.PlayerLevelWhenAdded = player.Level;
        info.Points = 0;
        info.RewardsCollected.Clear();
        info.Quests.Clear();
        return true;
    }

    /// <summary>The points of quests that are done count too, so that nothing depends on when the player looks.</summary>
    private static void SendUncollected(PlayerRecord player, QuestInfo info)
    {
        var done = info
            .Quests.Where(quest => quest.State == QuestState.PendingCollect)
            .Select(quest => player.Rules.GetQuestDefinition(quest.Id))
            .OfType<QuestDefinition>()
            .ToList();
        var points = info.Points + done.Sum(definition => definition.Points);
        var rewards = player.Rules.GetPointQuestRewards(info.Category) ?? [];
        var reached = rewards.Where(reward =>
            reward.PointsRequirement <= points && !info.RewardsCollected.Contains(reward.PointsRequirement)
        );
        Inbox.SendUncollected(
            player,
            done.Select(definition => definition.Prize).Concat(reached.Select(reward => reward.Prize)),
            "inbox:quests_title",
            "inbox:quests_message"
        );
    }

    /// <summary>Adds each quest of the category that the player doesn't have, once those that it follows are collected.</summary>
    private static void DealFixed(PlayerRecord player, QuestInfo info)
    {
        bool IsCollected(string id) => info.Quests.Any(quest => quest.Id == id && quest.State == QuestState.RewardCollected);
        foreach (var entry in player.Rules.GetFixedQuests(info.Category, player.Level)?.Quests ?? [])
            if (info.Quests.All(quest => quest.Id != entry.Id) && entry.RequiredQuestsCompleted.All(IsCollected))
                info.Quests.Add(NewQuest(player, entry.Id));
    }

    private static void RenewMissions(PlayerRecord player)
    {
        var info = Info(player, QuestCategory.Event);
        StartPeriod(player, info, GameCalendar.DayOf(player.Soon));
        if (info.Quests.Count > 0 || !player.Has(FeatureId.SpecialEvent))
            return;
        foreach (var run in player.Realm.Events.Events)
        foreach (var id in player.Rules.GetDailyMissionDay(run, PlayerRecord.Grace)?.Ids ?? [])
        {
            var quest = NewQuest(player, id);
            quest.SpecialEventId = run.Id;
            quest.ExpireAt = info.RefreshTime;
            info.Quests.Add(quest);
        }
    }

    private static void RenewMiniEvents(PlayerRecord player)
    {
        var quests = Info(player, QuestCategory.MiniEvent).Quests;
        var shown = player.Progress.MiniEvent.Where(record => record.Category != MiniEventCategory.Invalid).ToList();
        var ended = quests.Where(quest => shown.All(record => record.MiniEventId != quest.ReferenceId)).ToList();
        quests.RemoveAll(ended.Contains);
        Inbox.SendUncollected(
            player,
            ended
                .Where(quest => quest.State == QuestState.PendingCollect)
                .Select(quest => player.Rules.GetQuestDefinition(quest.Id)?.Prize),
            "inbox:mini_event_title",
            "inbox:mini_event_message"
        );
        foreach (var record in shown)
        {
            if (player.Rules.GetMiniEventsFromProgress(record) is not { } mini)
                continue;
            foreach (var id in mini.QuestIds.Skip(record.QuestIndex))
            {
                if (quests.Any(quest => quest.ReferenceId == mini.Id && quest.Id == id))
                    continue;
                var quest = NewQuest(player, id);
                quest.ReferenceId = mini.Id;
                quest.ExpireAt = record.TimeValidity.To.Seconds;
                if (player.Rules.GetQuestDefinition(id)!.HasLeaderBoardId)
                    quest.LeaderboardData = new() { BoardId = mini.Id, Title = { mini.Banner.Title } };
                quests.Add(quest);
            }
        }
    }

    private static Quest NewQuest(PlayerRecord player, string id) =>
        new()
        {
            Id = id,
            State = QuestState.Active,
            Progress = new() { Type = player.Rules.GetQuestDefinition(id)!.Goal.Type },
        };
}
