/*
 * Shows one trophy reward and lets the player collect it. Setup binds the widget to a
 * configuration item, and UpdateState derives one of three states from the inventory, which picks
 * the box's sprite and the status mark. A press on the button inspects the reward or, if it is
 * available, claims it. A claim does not wait for the server: the id is added to the local
 * inventory beforehand and removed again if the call fails.
 */
using Brightoak.UI;
using Item = Proto.Config.TrophyProgress.Types.Item;

/// <summary>One step of the trophy road, with its requirement left of the bar and its reward on the right.</summary>
public class TrophyProgressEntry : Component, ITemplate, IApplyRewardHandler
{
    /// <summary>
    /// The values are indexes into the sprites that Build gives to _rewardBox, so both orders must
    /// match: 0 is panel_dark, 1 is panel_highlight and 2 is panel_violet.
    /// </summary>
    public enum State
    {
        Consumed = 0,
        Available = 1,
        Locked = 2,
    }

    public const float Height = 200;

    /// <summary>The bar's distance from the left edge.</summary>
    public const float RoadX = 250;

    private TrophyProgressRequirement _requirement = null!;
    private ImageHost _rewardBox = null!;
    private UiImage _checkmark = null!;
    private UiImage _lock = null!;
    private UiRect _collectTag = null!;
    private CardBasic _rewardVisual = null!;
    /// <summary>
    /// Null before Setup; InspectPrize does nothing while it is null.
    /// </summary>
    private CardSetup? _prizeSetup;
    private Item _item = new();

    public ScalingButton Button { get; private set; } = null!;
    public State CollectionState { get; private set; }
    public uint Id => _item.Id;
    public Vec3 RewardWorldPoint => _rewardVisual.Transform.Position;

    private static Player Player => Init.Instance.Player;

    public void Build(UiRect root)
    {
        root.Sized(700, Height).Wide();
        root.Image("rounded", 130, 10).Tinted(Theme.MutedOnDark).At(Anchor.Left, RoadX);
        root.Image("stud", 52).At(Anchor.Left, RoadX - 26);
        _requirement = root.Widget<TrophyProgressRequirement>().At(Anchor.Left, 36);

        Button = root.Tappable(OnConsumeEntry).Sized(330, 180).At(Anchor.Left, RoadX + 100);
        var face = Button.Face();
        _rewardBox = face.Images(0, 0, "panel_dark", "panel_highlight", "panel_violet").Stretch();
        _rewardVisual = face.Card(122).At(Anchor.Left, 22, 2);
        _rewardVisual.SetEnableButtons(false);
        var status = face.Box("Status").Stretch(150, 0, 10, 0);
        _checkmark = status.Image("icon_check", 88).Tinted(Theme.GoodBright);
        _lock = status.Image("icon_lock", 76);
        _collectTag = status.Image("button_green", 150, 70).Pulsing().Object.Rect;
        _collectTag.Text(TextRole.Number, LocalizationEntries.UI_COLLECT).FontSize(28).Stretch(10, 4, 10, 12);
    }

    public void Setup(Item item)
    {
        _item = item;
        _requirement.SetMode((int)item.RequiredTrophies, item.RequirementIcon, (int)item.RequirementLevel);
        _prizeSetup = _rewardVisual.ShowFirstCardOf(item.Reward, CardLayoutOption.DontCenterImageIfNoText(true));
        UpdateState();
    }

    /// <summary>A reward stays available when the player's trophies fall below it again.</summary>
    public void UpdateState()
    {
        var inventory = Player.Inventory;
        // Consumed is tested first, so a claimed reward stays claimed whatever the trophies are.
        // The limit is inclusive: with 300 required, a maximum of 299 is locked and 300 is
        // available.
        CollectionState =
            inventory.ConsumedTrophyRewardIds.Contains(Id) ? State.Consumed
            : inventory.Player.MaxTrophies < _item.RequiredTrophies ? State.Locked
            : State.Available;
        _rewardBox.SelectSpriteByIndex((int)CollectionState);
        _checkmark.SetShown(CollectionState == State.Consumed);
        _collectTag.SetShown(CollectionState == State.Available);
        _lock.SetShown(CollectionState == State.Locked);
    }

    public void InspectPrize()
    {
        // The toast is the fallback for a prize whose inspect call returns no modal.
        if (_prizeSetup is not null && _prizeSetup.OpenInspectModalInExamineMode() is null)
            _rewardVisual.ShowToast();
    }

    public void OnRewardApplyFinished() => UpdateState();

    private void OnConsumeEntry()
    {
        // Locked and consumed entries can only be inspected. A claimed entry has become Consumed
        // through UpdateState below, so a second press ends here and sends no second request.
        if (CollectionState != State.Available)
        {
            InspectPrize();
            return;
        }

        // Id reads _item, which Setup may replace before the reply arrives. The copy makes sure
        // that a failure removes the id that was claimed.
        var id = Id;
        var call = Player.SessionClient.TrophyProgressConsume(new() { Id = id });
        Player.AnticipateChange(call, inventory => inventory.ConsumedTrophyRewardIds.Add(id));
        UpdateState();
        this.CollectPrize(
            _item.Reward ?? new(),
            call,
            static reply =>
            {
                if (reply.NewInventory is not null)
                    Player.UpdateInventoryByServer(reply.NewInventory, "TrophyProgressConsume resp.");
                RewardManager.Instance.TopUpChestRewards(reply.ChestsRewards);
            },
            failed: () => Player.Inventory.ConsumedTrophyRewardIds.Remove(id)
        );
    }
}
