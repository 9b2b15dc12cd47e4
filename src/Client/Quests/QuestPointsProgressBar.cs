/*
 * Places the point rewards of a quest category along a bar and lets the player collect them. Setup
 * rebuilds the checkpoints when the points or the category change; otherwise it only refreshes
 * their states. Setup, AddPoints and a finished collection all end in UpdateCheckpoints, which
 * marks each checkpoint as reached or collected.
 */
using Brightoak.UI;
using Proto;

/// <summary>The points of the daily or weekly quests, with their rewards.</summary>
public class QuestPointsProgressBar : RewardCheckpointsProgressBar
{
    /// <summary>
    /// The number of checkpoints pooled; rewards beyond the fifth get none.
    /// </summary>
    private const int MaxRewards = 5;
    private const int MaxPoints = 100;

    private QuestCategory _category;

    public IReadOnlyList<RewardCheckpoint> Checkpoints => _rewardCheckpoints;

    private static Player Player => Init.Instance.Player;

    public void Setup(int points, QuestCategory questCategory)
    {
        // Both counts must match, so a bar whose shown count still differs from its new one is
        // rebuilt.
        if (points == CurrentPointCount && points == _newPointCount && questCategory == _category)
        {
            UpdateCheckpoints();
            return;
        }

        _category = questCategory;
        _newPointCount = points;
        PoolCheckpoints(MaxRewards);
        SetRange(0, MaxPoints);
        SetProgress(points, 0);

        var rewards = Player.MetaGame.GetPointQuestRewards(questCategory) ?? [];
        foreach (var (index, checkpoint) in _rewardCheckpoints.Index())
        {
            // Surplus checkpoints are hidden and not set up: with 3 rewards, those at index 3 and
            // 4 disappear.
            checkpoint.SetShown(index < rewards.Count);
            if (index >= rewards.Count)
                continue;
            checkpoint.Setup(
                rewards[index].PointsRequirement,
                LocalizationEntries.UI_POINTS,
                rewards[index].Prize ?? new(),
                () => OnCollect(checkpoint)
            );
            SetPosition(checkpoint);
        }
        UpdateCheckpoints();
    }

    public override void AddPoints(int points)
    {
        base.AddPoints(points);
        UpdateCheckpoints();
    }

    /// <summary>
    /// The requirement and category together name the reward to the server. The inventory is
    /// updated before the checkpoints, so their collected state is asked for afterwards.
    /// </summary>
    public void OnCollect(RewardCheckpoint checkpoint) =>
        checkpoint.CollectPrize(
            checkpoint.Prize,
            Player.SessionClient.ConsumeQuestPointsReward(new() { PointsRequirement = checkpoint.Requirement, QuestCategory = _category }),
            reply =>
            {
                if (reply.NewInventory is not null)
                    Player.UpdateInventoryByServer(reply.NewInventory, "Consume Quest Points reward");
                RewardManager.Instance.TopUpChestRewards(reply.ChestsRewards);
                // The bar may be gone when the reply arrives, but the inventory and chest rewards
                // above still apply.
                if (Exists(this))
                    UpdateCheckpoints();
            }
        );

    /// <summary>
    /// Compares with the new point count, not the one currently shown. The limit is inclusive: 40
    /// points reach a requirement of 40.
    /// </summary>
    private void UpdateCheckpoints()
    {
        foreach (var checkpoint in _rewardCheckpoints)
            checkpoint.UpdateState(
                _newPointCount >= checkpoint.Requirement,
                Player.MetaGame.HasCollectedQuestPointsReward(checkpoint.Requirement, _category)
            );
    }
}
