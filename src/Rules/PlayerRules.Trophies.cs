namespace Brightoak.Rules;

// The trophy road and the cycle of key chests.
public partial class PlayerRules
{
    public int UncollectedTrophyRewardsCount() => Config.TrophyProgress.Items.TakeWhile(IsReached).Count(IsUnconsumed);

    public bool IsTrophyRewardUncollected(int id) =>
        Config.TrophyProgress.Items.Where(item => item.Id == id).TakeWhile(IsReached).Any(IsUnconsumed);

    /// <summary>Measures the season's road between the last milestone reached and the next. An empty road is completed and has no milestone.</summary>
    public void GetTrophyProgressBetweenMilestones(
        out TrophyProgress.Types.Item? nextMilestone,
        out float currentProgressFraction,
        out float maxProgressFraction,
        out int numGradations,
        out bool completed
    )
    {
        var items = Config.Season.TrophyProgress.Items;
        var player = Inventory.Player;
        var previous = -1;
        for (var i = 0; i < items.Count; i++)
        {
            if (!items[i].Milestone)
                continue;
            if (items[i].RequiredTrophies <= player.Trophies)
            {
                // A completed road shows its last stretch, so the final item never starts one.
                if (i < items.Count - 1)
                    previous = i;
                continue;
            }
            long start = items.At(previous)?.RequiredTrophies ?? 0;
            float length = items[i].RequiredTrophies - start;
            nextMilestone = items[i];
            currentProgressFraction = Math.Clamp((player.Trophies - start) / length, 0, 1);
            maxProgressFraction = Math.Clamp((player.MaxTrophies - start) / length, 0, 1);
            numGradations = i - previous;
            completed = false;
            return;
        }
        nextMilestone = items.At(items.Count - 1) ?? Missing<TrophyProgress.Types.Item?>("No trophy progress defined for the season", null);
        currentProgressFraction = 1;
        maxProgressFraction = 1;
        numGradations = items.Count - 1 - previous;
        completed = true;
    }

    /// <summary>Returns the bonus of the highest step that the current trophies reach and that has one.</summary>
    public TrophyProgress.Types.Item.Types.Bonus? GetTrophyBonus() =>
        Config
            .TrophyProgress.Items.LastOrDefault(item => item.RequiredTrophies <= Inventory.Player.Trophies && item.Bonus is not null)
            ?.Bonus;

    public string GetNextDailyModeChestId()
    {
        var cycle = Setup.KeyRewards.ChestPrizeCycle;
        return cycle.Count == 0
            ? Missing("No chest prize cycle defined", "")
            : cycle[(Inventory.Rewards?.DailyModeChestsClaimed ?? 0) % cycle.Count].Id;
    }

    private bool IsReached(TrophyProgress.Types.Item item) => item.RequiredTrophies <= Inventory.Player.MaxTrophies;

    private bool IsUnconsumed(TrophyProgress.Types.Item item) => !Inventory.ConsumedTrophyRewardIds.Contains(item.Id);
}
