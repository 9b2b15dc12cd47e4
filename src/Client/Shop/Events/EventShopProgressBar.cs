using Brightoak.UI;
using Checkpoint = Proto.SpecialEvents.Types.Event.Types.SpenderBonusCheckpoint;
using EventProgress = Proto.Player.Progress.SpecialEventProgress.Types.SpecialEvent;

/// <summary>The spender meter of an event. It shows one level of checkpoints, and moves on when all of them are collected.</summary>
public class EventShopProgressBar : RewardCheckpointsProgressBar
{
    private const string Reason = "Consume spender meter reward";

    private LocalizedRichText _levelText = null!;
    private string _eventId = "";
    private List<Checkpoint> _shown = [];

    /// <summary>The level shown, from 1.</summary>
    public int Level { get; private set; }

    private static Player Player => Init.Instance.Player;
    private EventProgress? Progress => Player.MetaGame.GetEventProgress(_eventId);

    public static int GetCurrencyAdvanced(EventProgress? progress, Proto.SpecialEvents.Types.Event? run) =>
        progress?.EventCurrencyAdvanced.LastOrDefault(currency => currency.Type == run?.BonusMeterCurrencyType)?.Amount ?? 0;

    public override void Build(UiRect root)
    {
        base.Build(root);
        _levelText = root.Text(TextRole.Number)
            .FontSize(22)
            .Sized(116, 34)
            .At(Anchor.Left, 0, -48)
            .Show(LocalizationEntries.UI_LEVEL_NUMBER, "");
    }

    public void Setup(string eventId)
    {
        _eventId = eventId;
        var run = Player.MetaGame.GetEventModeItemById(eventId);
        if (run is not { BonusMeterCheckpointsPerLevel: > 0, SpenderBonusMeter.Count: > 0 } || Progress is null)
            return;
        var levels = run.SpenderBonusMeter.Chunk((int)run.BonusMeterCheckpointsPerLevel).ToList();
        var open = levels.FindIndex(level => !level.All(IsCollected));
        Level = open < 0 ? levels.Count : open + 1;
        _shown = [.. levels[Level - 1]];
        _levelText.SetArguments($"{Level}/{levels.Count}");

        // A later level begins one gap before its first checkpoint.
        var min = Level > 1 && _shown is [var first, var second, ..] ? 2 * first.CurrencySpent - second.CurrencySpent : 0;
        SetRange(min, _shown[^1].CurrencySpent);
        PoolCheckpoints(_shown.Count);
        foreach (var (index, widget) in _rewardCheckpoints.Index())
            widget.Object.SetActive(index < _shown.Count);
        foreach (var (widget, checkpoint) in _rewardCheckpoints.Zip(_shown))
        {
            widget.Setup(checkpoint.CurrencySpent, LocalizationEntries.UI_SPENT, checkpoint.Reward, () => OnCollect(widget, checkpoint.Id));
            SetPosition(widget);
        }
        UpdateCheckpoints();
        _newPointCount = GetCurrencyAdvanced(Progress, run);
        SetProgress(_newPointCount, 0);
    }

    public override void AddPoints(int points)
    {
        base.AddPoints(points);
        UpdateCheckpoints();
    }

    public void CheckForUpdate()
    {
        UpdateCheckpoints();
        if (_shown.All(IsCollected))
            Setup(_eventId);
    }

    private bool IsCollected(Checkpoint checkpoint) => Progress?.ConsumedSpenderRewardIds.Contains(checkpoint.Id) is true;

    /// <summary>Follows the server's count, not the animated one.</summary>
    private void UpdateCheckpoints()
    {
        var advanced = GetCurrencyAdvanced(Progress, Player.MetaGame.GetEventModeItemById(_eventId));
        foreach (var (widget, checkpoint) in _rewardCheckpoints.Zip(_shown))
            widget.UpdateState(advanced >= checkpoint.CurrencySpent, IsCollected(checkpoint));
    }

    private void OnCollect(RewardCheckpoint checkpoint, uint checkpointId)
    {
        // Currencies fly before the reply is handled, and a second tap meanwhile would be refused.
        checkpoint.UpdateState(true, true);
        checkpoint.CollectPrize(
            checkpoint.Prize,
            Player.SessionClient.ConsumeEventSpenderReward(new() { CheckpointId = checkpointId, EventId = _eventId }),
            reply =>
            {
                if (reply.NewInventory is not null)
                    Player.UpdateInventoryByServer(reply.NewInventory, Reason);
                RewardManager.Instance.TopUpChestRewards(reply.ChestRewards);
                if (reply.EventProgress is not null)
                    Player.UpdateEventProgressByServer(reply.EventProgress, Reason);
                RefreshIfAlive();
            },
            RefreshIfAlive
        );
    }

    private void RefreshIfAlive()
    {
        if (Exists(this))
            CheckForUpdate();
    }
}
