using QuestInfo = Proto.Player.Inventory.Types.QuestInfo;

namespace Brightoak.Server;

/// <summary>Deals quests, counts toward them and marks those that are reached.</summary>
internal static class QuestLog
{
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
        foreach (var (quest, definition) in Active(player))
        {
            var (current, target) = player.Rules.GetQuestProgress(definition.Goal, quest.Progress);
            // A leaderboard's quest has no end: its count is the score.
            if (quest.LeaderboardData is { } board)
                Leaderboards.Post(
                    player,
                    Boards.OfMiniEvent(board.BoardId, definition.LeaderBoardId, board.Title[0], quest.ExpireAt),
                    current
                );
            else if (target > 0 && current >= target)
                quest.State = QuestState.PendingCollect;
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

    private static IEnumerable<(Quest Quest, QuestDefinition Definition)> Active(PlayerRecord player, QuestType? type = null) =>
        from info in player.Inventory.QuestInfo
        from quest in info.Quests
        where quest.State == QuestState.Active && (type is null || quest.Progress.Type == type)
        let definition = player.Rules.GetQuestDefinition(quest.Id)
        where definition is not null
        select (quest, definition);

    private static void RenewPeriod(PlayerRecord player, QuestCategory category, TimeRange period)
    {
        var info = Info(player, category);
        if (!StartPeriod(player, info, period))
            return;
        DealFixed(player, info);
    }

    private static bool StartPeriod(PlayerRecord player, QuestInfo info, TimeRange period)
    {
        if (info.RefreshTime >= period.To.Seconds)
            return false;
        info.RefreshTime = period.To.Seconds;
        info.PlayerLevelWhenAdded = player.Level;
        info.Points = 0;
        info.RewardsCollected.Clear();
        info.Quests.Clear();
        return true;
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
        foreach (var ended in quests.Where(quest => shown.All(record => record.MiniEventId != quest.ReferenceId)).ToList())
        {
            quests.Remove(ended);
            if (ended.State == QuestState.PendingCollect)
                SendPrize(player, ended);
        }
        foreach (var record in shown)
        {
            if (
                player.Rules.GetMiniEventsFromProgress(record) is not { } mini
                || mini.QuestIds.ElementAtOrDefault(record.QuestIndex) is not { } id
            )
                continue;
            if (quests.Any(quest => quest.ReferenceId == mini.Id && quest.Id == id))
                continue;

            var quest = NewQuest(player, id);
            quest.ReferenceId = mini.Id;
            quest.ExpireAt = record.TimeValidity.To.Seconds;
            if (player.Rules.GetQuestDefinition(id)!.HasLeaderBoardId)
                quest.LeaderboardData = new() { BoardId = mini.Id, Title = { mini.Banner.Title } };
            quests.RemoveAll(earlier => earlier.ReferenceId == mini.Id);
            quests.Add(quest);
        }
    }

    private static void SendPrize(PlayerRecord player, Quest quest) =>
        Inbox.Send(
            player,
            new()
            {
                Type = InboxItem.Types.Type.Quest,
                Title = "inbox:mini_event_title",
                Message = "inbox:mini_event_message",
                Prize = player.Rules.GetQuestDefinition(quest.Id)?.Prize,
            }
        );

    private static Quest NewQuest(PlayerRecord player, string id) =>
        new()
        {
            Id = id,
            State = QuestState.Active,
            Progress = new() { Type = player.Rules.GetQuestDefinition(id)!.Goal.Type },
        };
}
