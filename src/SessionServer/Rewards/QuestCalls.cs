namespace Brightoak.Server;

internal static class QuestCalls
{
    public static ConsumeQuestResponse Collect(PlayerRecord player, ConsumeQuestRequest request)
    {
        var info = QuestLog.Info(player, request.QuestCategory);
        var quest =
            info.Quests.FirstOrDefault(quest =>
                quest.Id == request.QuestId && (quest.ReferenceId == "" || quest.ReferenceId == request.ReferenceId)
            ) ?? throw Refusal.Unknown();
        var definition = player.Rules.GetQuestDefinition(quest.Id) ?? throw Refusal.Unknown();
        Refusal.If(quest.State == QuestState.Active, Error.NotUnlocked);
        Refusal.If(quest.State == QuestState.RewardCollected, Error.InvalidItem);

        quest.State = QuestState.RewardCollected;
        info.Points += definition.Points;
        player.Rules.GetMiniEventProgressById(quest.ReferenceId)?.QuestIndex += 1;
        var chests = player.Grant(definition.Prize ?? new(), ChestSource.Unknown);
        QuestLog.Renew(player);
        return new() { ChestsRewards = { chests } };
    }

    public static ConsumeQuestPointsRewardResponse CollectPointReward(PlayerRecord player, ConsumeQuestPointsRewardRequest request)
    {
        var info = QuestLog.Info(player, request.QuestCategory);
        var reward =
            player
                .Rules.GetPointQuestRewards(info.Category)
                ?.FirstOrDefault(reward => reward.PointsRequirement == request.PointsRequirement)
            ?? throw Refusal.Unknown();
        Refusal.If(info.Points < reward.PointsRequirement, Error.NotUnlocked);
        Refusal.If(info.RewardsCollected.Contains(reward.PointsRequirement), Error.InvalidItem);

        info.RewardsCollected.Add(reward.PointsRequirement);
        return new() { ChestsRewards = { player.Grant(reward.Prize, ChestSource.Unknown) } };
    }

    /// <summary>Catching up with the clock, which every call does, is all that this one asks for.</summary>
    public static RefreshQuestsResponse Refresh(PlayerRecord player, RefreshQuestsRequest request) => new();
}
