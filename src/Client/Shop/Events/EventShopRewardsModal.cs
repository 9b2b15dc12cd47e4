using Brightoak.UI;

/// <summary>Lists the last reward of each level of an event's spender meter.</summary>
public class EventShopRewardsModal : Modal, ITemplate
{
    private UiRect _levelBarParent = null!;

    public static EventShopRewardsModal Open() => OpenModal<EventShopRewardsModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        Frame(LocalizationEntries.UI_REWARDS, tone: Tone.Purple).ScrollList(out _levelBarParent, style: PanelStyle.Inset).FitContent(900);
    }

    public void Setup(Proto.SpecialEvents.Types.Event run)
    {
        _levelBarParent.ClearChildren();
        var consumed = Init.Instance.MetaGame.GetEventProgress(run.Id)?.ConsumedSpenderRewardIds ?? [];
        foreach (var (index, level) in run.SpenderBonusMeter.Chunk(Math.Max(1, (int)run.BonusMeterCheckpointsPerLevel)).Index())
        {
            var last = level[^1];
            _levelBarParent
                .Widget<EventShopRewardBar>()
                .Setup(index + 1, last.Reward, last.CurrencySpent, run.BonusMeterCurrencyType, consumed.Contains(last.Id));
        }
    }

    public override void OnBackPressed() => OnClosePressed();
}
