/*
 * Feeds the shared totalizer banner from the quests of one mini event. SetCurrentQuest picks the
 * quest and its definition, and the overrides below answer the base class from those two fields.
 * Setup has to choose the quest before Initialize, whose refresh reads it at once. A tap sends the
 * finished quest to the server, and the reply brings the new inventory and chest rewards.
 */
using Brightoak.UI;
using Proto;
using MiniEvent = Proto.LiveOps.MiniEvents.Types.MiniEvent;

/// <summary>The current quest of a mini event. It is hidden while there is none with a prize.</summary>
public class MiniEventTotalizer : TotalizerBase
{
    /// <summary>
    /// Starts as an empty message and not as null, so that SetCurrentQuest can read it before
    /// Setup.
    /// </summary>
    private MiniEvent _currentMiniEvent = new();
    /// <summary>
    /// Set and cleared together with the definition below, so a definition that is not null implies
    /// a quest.
    /// </summary>
    private Quest? _displayedQuest;
    private QuestDefinition? _currentQuestDefinition;

    private static Player Player => Init.Instance.Player;

    public void Setup(MiniEvent miniEvent)
    {
        _currentMiniEvent = miniEvent;
        SetCurrentQuest();
        Initialize();
    }

    public void SetCurrentQuest()
    {
        // Takes the first quest in list order that belongs to this event and is active or waiting
        // to be collected. The two states form one pattern, so the id checks apply to both.
        var quest = Player
            .MetaGame.GetQuestInfo(QuestCategory.MiniEvent)
            ?.Quests.FirstOrDefault(quest =>
                quest.ReferenceId == _currentMiniEvent.Id
                && quest.State is QuestState.Active or QuestState.PendingCollect
                && _currentMiniEvent.QuestIds.Contains(quest.Id)
            );
        var definition = quest is null ? null : Player.MetaGame.GetQuestDefinition(quest.Id);
        var hasPrize = definition is { Prize: not null, Goal: not null };
        _displayedQuest = hasPrize ? quest : null;
        _currentQuestDefinition = hasPrize ? definition : null;
        this.SetShown(hasPrize);
    }

    public bool ShowNotification() => _displayedQuest?.State == QuestState.PendingCollect;

    /// <summary>
    /// Without a quest this gives 0 of 0, which the base class does not treat as complete because
    /// it asks for a goal above zero.
    /// </summary>
    public (int Current, int Target) GetQuestProgress() => _currentQuestDefinition?.Goal.GetProgress(_displayedQuest!.Progress) ?? (0, 0);

    protected override int GetObjectiveGoal() => GetQuestProgress().Target;

    protected override int GetObjectiveValue() => GetQuestProgress().Current;

    protected override Prize? GetNextReward() => _currentQuestDefinition?.Prize;

    protected override string? GetObjectiveImageAddress()
    {
        if (_currentQuestDefinition is null)
            return null;

        // The background follows the quest's goal even when the event's own icon replaces the
        // address. Refresh calls this method, so the background is updated along with the
        // progress.
        var (address, showsBackground) = Globals.GetQuestGoalIconAddress(_currentQuestDefinition.Goal);
        _objectiveBg.SetShown(showsBackground);
        return _currentMiniEvent.TotalizerIcon == "" ? address : _currentMiniEvent.TotalizerIcon;
    }

    // The banner does this too, but possibly after the refresh.
    protected override void OnPlayerInventoryChanged() => SetCurrentQuest();

    protected override void OnCollectReward()
    {
        // A full bar is not enough to collect: the quest itself must be in the PendingCollect
        // state, or the tap does nothing.
        if (!ShowNotification())
            return;

        this.CollectPrize(
            _currentQuestDefinition!.Prize,
            Player.SessionClient.ConsumeQuest(
                new()
                {
                    QuestId = _displayedQuest!.Id,
                    QuestCategory = QuestCategory.MiniEvent,
                    ReferenceId = _currentMiniEvent.Id,
                }
            ),
            static reply =>
            {
                // A reply may come without an inventory; the player's present one then stays.
                if (reply.NewInventory is not null)
                    Player.UpdateInventoryByServer(reply.NewInventory, "Consume Quest :: Mini Event");
                RewardManager.Instance.TopUpChestRewards(reply.ChestsRewards);
            }
        );
    }
}
