/*
 * Lets the player open boxes for keys and shows the result before the server has confirmed it.
 * Setup stores the chest and the hub, and RefreshState copies the server's mask and key count into
 * the boxes. A press marks the box, starts the keys' flight to the chest and sends the call; a
 * success brings the new inventory, and a failure stops the flight and asks for a redraw from the
 * server's state. Setup has to come before a press, because the flight needs the chest.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>The hub's row of covered boxes, of which the player opens three a day for keys.</summary>
public class ScratchBonusPanel : Component, ITemplate
{
    private const int ScratchesPerDay = 3;
    private const int BoxCount = 5;
    /// <summary>
    /// Five boxes give masks from 0 to 31, so -1 matches none of them and makes RefreshState
    /// redraw.
    /// </summary>
    private const int NoState = -1;

    private readonly List<ScratchBonusButton> _scratchBonusButtons = [];
    private LocalizedRichText _scratchesLeftText = null!;
    private LocalizedRichText _hintText = null!;
    private GameModePanel? _gameModePanel;
    private ChestInfo? _missionChest;
    private int _idxKeysInScratchBonus;
    private int _currentState = NoState;
    /// <summary>
    /// A count and not a flag, since another box can be opened before the first reply is in.
    /// </summary>
    private int _pendingCalls;

    public ZQBadge Badge { get; private set; } = null!;
    public bool IsSetUp => _missionChest is not null;
    public IReadOnlyList<ScratchBonusButton> Buttons => _scratchBonusButtons;
    public int ScratchesLeft { get; private set; }
    public bool AnyScratchesLeft => ScratchesLeft > 0;

    private static Player Player => Init.Instance.Player;

    public void Build(UiRect root)
    {
        root.AsRow(4).Sized(728, 128).Backed(PanelStyle.Violet).Padding(16, 6, 14, 10);
        var texts = root.Column(0, Anchor.Center).Grow();
        _scratchesLeftText = texts.Text(TextRole.Number).FontSize(32).Tinted(Theme.Gold);
        _hintText = texts.Caption(AppTexts.General("live:scratch_hint")).Fitted().Height(60);
        for (var i = 0; i < BoxCount; i++)
            _scratchBonusButtons.Add(root.Widget<ScratchBonusButton>($"Box {i}"));
        Badge = root.Badge(false);
    }

    public void Setup(ChestInfo missionChest, GameModePanel? hub = null)
    {
        _missionChest = missionChest;
        _gameModePanel = hub;
        _currentState = NoState;
        RefreshState();
    }

    public void RefreshState()
    {
        var rewards = Player.Inventory.Rewards;

        // While a call is under way the inventory is behind the boxes.
        if (_pendingCalls > 0 || rewards.ScratchBonusState == _currentState)
            return;

        _currentState = rewards.ScratchBonusState;
        _idxKeysInScratchBonus = rewards.ScratchBonusKeysCollected;
        // Setup makes closed boxes pressable, so UpdateScratchesLeft has to run after this loop to
        // lock them when no scratch is left.
        foreach (var (slot, button) in _scratchBonusButtons.Index())
            button.Setup(this, slot, _currentState);
        // Mask 5 has two bits set, which leaves 3 - 2 = 1. More than three set bits would still
        // give 0.
        ScratchesLeft = Math.Max(0, ScratchesPerDay - _scratchBonusButtons.Count(static button => button.Completed));
        if (AnyScratchesLeft)
            _gameModePanel?.ShowPanel(Object);
        UpdateScratchesLeft(false);
    }

    public int GetBadgeNewCount() => ScratchesLeft == ScratchesPerDay && Player.Inventory.HasUnlockedFeature(FeatureId.DailyBonus) ? 1 : 0;

    public void OnClickScratchButton(ScratchBonusButton button)
    {
        if (!AnyScratchesLeft)
            return;

        ScratchesLeft--;
        // With the bit set here, the server's matching mask later counts as known, and
        // RefreshState doesn't cut short the flight or the fade.
        _currentState |= button.Slot;
        button.Complete(true);
        UpdateScratchesLeft(true);

        var keys = GetNextKeysAmount();
        var flight = AddRewardForScratchBonus(button, keys);
        var call = Player.SessionClient.CollectScratchBonus(new() { ScratchedSlot = button.Slot });
        _pendingCalls++;
        this.Send(
            call,
            apply: HandleResponse,
            done: () =>
            {
                // The count drops first because HandleFailure ends in RefreshState, which does
                // nothing while a call is pending.
                _pendingCalls--;
                if (call.State != Session.State.Success || ServerCall.ErrorOf(call.Response) is not null)
                    HandleFailure(flight);
            }
        );
    }

    public int GetNextKeysAmount()
    {
        if (Player.MetaGameSetup.KeyRewards?.KeysInScratchBonus is not { Count: > 0 } cycle)
            return 0;

        // The index moves on with each call, so this may run only once per opened box. With a
        // cycle of 2, 3, 5 and index 4, 4 % 3 = 1 gives 3 keys; a modifier of 1.5 makes that 4.5,
        // cut to 4.
        var keys = cycle[_idxKeysInScratchBonus++ % cycle.Count];
        return Player.MetaGame.GetActiveModifierByType(ModifierType.KeysMultiplier) is { } modifier ? (int)(modifier.Value * keys) : keys;
    }

    protected override void OnStart() => Badge.AddNewGetter(GetBadgeNewCount);

    private uint AddRewardForScratchBonus(ScratchBonusButton button, int amount)
    {
        // The chest's counter ignores the new inventory until these keys have landed.
        if (amount > 0)
            Player.Pending.ScratchKeys.Add(amount);
        var chest = _missionChest!;
        return FlyingObjectManager.Instance.PlayEffect(
            FlyingObjectManager.EObjectType.Key,
            button.KeyRewardPosition,
            chest.RewardPosition,
            amount,
            duration =>
            {
                chest.AddKeyReward(amount, duration);
                button.SetUsed(false);
            }
        );
    }

    private static void HandleResponse(Proto.Api.Session.CollectScratchRewardResponse reply) =>
        Player.UpdateInventoryByServer(reply.NewInventory, "Collect scratch bonus");

    /// <summary>Covers the box again and takes its keys back.</summary>
    private void HandleFailure(uint flight)
    {
        // The flight's callback would add the keys to the chest, so it is stopped before the chest
        // and the boxes are redrawn.
        FlyingObjectManager.Instance.StopEffect(flight, false);
        _missionChest!.UpdateChestProgress(0);
        // Forces the redraw, which also sets the key index back to the server's count.
        _currentState = NoState;
        RefreshState();
    }

    private void UpdateScratchesLeft(bool playAnimation)
    {
        _scratchesLeftText.Show(AnyScratchesLeft ? UI_PICK_BOXES.CopyWithArguments(ScratchesLeft) : EMPTY);
        _hintText.Enabled = AnyScratchesLeft;
        if (AnyScratchesLeft)
            return;

        _scratchBonusButtons.ForEach(static button => button.DisableButton());
        _gameModePanel?.HidePanel(Object, playAnimation, 1.5f);
    }
}
