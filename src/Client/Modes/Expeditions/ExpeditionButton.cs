/*
 * Runs one expedition's button as a state machine, from idle through running and ready to
 * collected. Setup derives the state from the player's inventory, where a single expedition can be
 * running at a time, and the enter handlers adjust the texts, timer and background. OnClick acts
 * by state: it starts the expedition, says that it isn't finished, or collects the prize. Starting
 * and collecting send a request and put the reply's inventory in place. Changes are then shown
 * through the panel, since they concern the other buttons too.
 */
using Brightoak.UI;
using Brightoak.ZelFSM;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using Item = Proto.Expeditions.Types.Item;

/// <summary>One expedition: a tap starts it, and once its time is up another tap collects its prize.</summary>
public class ExpeditionButton : ZQFiniteStateMachine, ITemplate, IApplyRewardHandler
{
    public enum EState
    {
        None = 0,
        Idle = 1,
        Running = 2,
        WaitToCollect = 3,

        /// <summary>Another expedition is running.</summary>
        Disabled = 4,
        /// <summary>
        /// Entered at the tap that collects the prize. OnClick has no branch for it, so further
        /// taps do nothing.
        /// </summary>
        Collected = 5,
    }

    private AsyncImageLoader _expeditionImage = null!;
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _durationText = null!;
    private ClockTimer _clockTimer = null!;
    private RewardVisual _reward = null!;
    private UiImage _readyBackground = null!;
    private ExpeditionPanel? _expeditionPanel;
    private Item _item = new();

    public ScalingButton Button { get; private set; } = null!;
    public Vec3 RewardWorldPoint => _reward.Transform.Position;

    private static Player Player => Init.Instance.Player;
    private static Proto.Player.Inventory.Types.Expeditions Trips => Player.Inventory.Expeditions;

    private static bool IsExpeditionFinished => Player.MetaGame.IsRunningExpeditionFinished();

    // Despite its name, the field holds the time at which the expedition ends.
    private static long WillFinishAt => Trips.RunningExpeditionStartTime;

    /// <summary>
    /// The scale divides the duration: 3600 with a scale of 2 gives 1800. A missing modifier or one
    /// that isn't above 0 counts as 1, which also avoids a division by zero.
    /// </summary>
    private long DurationWithModifier =>
        (long)(
            _item.Duration
            / (Player.MetaGame.GetActiveModifierByType(ModifierType.ExpeditionTimeScale)?.Value is > 0 and var scale ? scale : 1)
        );

    public void Build(UiRect root)
    {
        Button = Object.Add<ScalingButton>();
        Button._downScale = 0.97f;
        Button.OnClick.Add(OnClick);
        var face = Button.Face().AsRow().Backed(PanelStyle.Paper).Padding(14, 6, 24, 10);
        root.Height(ExpeditionPanel.RowHeight).Wide();
        _readyBackground = face.Background("panel_highlight");
        _expeditionImage = face.AsyncImage(170);
        var texts = face.Column(Theme.GapSmall, Anchor.Left).Grow();
        _titleText = texts.Heading().Left();
        _durationText = texts.Body().Left();
        _clockTimer = texts.Timer();
        _reward = face.Widget<RewardVisual>();
        Button.DimmedOverlay = face.DimmingVeil();

        // Idle and Disabled share their enter handler because they show the same parts; Setup
        // makes the difference with SetAvailable.
        CreateState(EState.Idle, onEnter: IdleOnEnter);
        CreateState(EState.Running, RunningOnUpdate, RunningOnEnter);
        CreateState(EState.WaitToCollect, onEnter: WaitToCollectOnEnter);
        CreateState(EState.Disabled, onEnter: IdleOnEnter);
        CreateState(EState.Collected);
    }

    public void Setup(Item item, ExpeditionPanel panel)
    {
        _item = item;
        _expeditionPanel = panel;
        _reward.Setup(item.Reward);
        _titleText.Show(AppTexts.MetaGame(item.Title));
        _expeditionImage.LoadSpriteByAddress($"Expeditions/{item.Art}.png");

        // An id of 0 means that no expedition is running. If 7 is running, button 7 is Running or
        // WaitToCollect and the others are Disabled.
        var state =
            Trips.RunningExpeditionId == 0 ? EState.Idle
            : Trips.RunningExpeditionId != item.Id ? EState.Disabled
            : IsExpeditionFinished ? EState.WaitToCollect
            : EState.Running;
        // The other states don't need the duration: Running hides this text, and WaitToCollect
        // uses it for the call to collect.
        if (state is EState.Idle or EState.Disabled)
            _durationText.SetNonLocalizedText(AppTexts.Duration(DurationWithModifier));
        Button.SetAvailable(state != EState.Disabled);
        // Comes last, because the enter handler may replace the texts set above.
        ChangeState(state);
    }

    /// <summary>
    /// The prize has been handed out by now, so the panel can leave the Collected state behind.
    /// </summary>
    public void OnRewardApplyFinished() => Refresh();

    private void IdleOnEnter(FSMState? from)
    {
        _clockTimer.Hide(false);
        _durationText.SetShown(true);
        _readyBackground.Enabled = false;
    }

    private void RunningOnEnter(FSMState? from)
    {
        _clockTimer.Show(from == EState.Idle);
        _durationText.SetShown(false);
        _readyBackground.Enabled = false;
    }

    private void RunningOnUpdate()
    {
        // The end time minus the server's time is what remains, so the player's own clock plays no
        // part here.
        _clockTimer.UpdateTimer(WillFinishAt - Player.ServerTimeRaw);
        if (IsExpeditionFinished)
            ChangeState(EState.WaitToCollect);
    }

    private void WaitToCollectOnEnter(FSMState? from)
    {
        // Tells an expedition that ends before the player's eyes from one that was already
        // finished when the button was set up. In the first case the text waits 0.7 s before it
        // pops up, otherwise 0.05 s.
        var wasRunning = from == EState.Running;
        _clockTimer.Hide(wasRunning);
        _readyBackground.Enabled = true;
        _durationText.Show(UI_CLICK_TO_COLLECT).SetShown(true);
        // Starts at a tenth of its size, from which the tween below brings it to full size.
        _durationText.Transform.LocalScale = Vec3.One * 0.1f;
        Tween.LocalScale(_durationText.Transform, 1, 0.5f).Eased(Ease.InOutBack).Delayed(wasRunning ? 0.7f : 0.05f);
    }

    /// <summary>
    /// Disabled and Collected have no branch, so a tap does nothing there.
    /// </summary>
    private void OnClick()
    {
        if (IsInState(EState.Idle))
            StartExpedition();
        else if (IsInState(EState.Running))
            ZQFloatingTextManager.ShowToastText("exp_running", MSG_EXPEDITION_NOT_COMPLETED);
        else if (IsInState(EState.WaitToCollect))
            Collect();
    }

    private void StartExpedition()
    {
        // Shown as running at once. A good reply replaces the inventory, so undoing the guess then only touches the old one.
        var guessed = Trips;
        // Written before Refresh, because the states are derived from these two values. The second
        // is the end time, as WillFinishAt expects.
        guessed.RunningExpeditionId = _item.Id;
        guessed.RunningExpeditionStartTime = Player.ServerTimeRaw + DurationWithModifier;
        Refresh();
        this.Send(
            Player.SessionClient.ExpeditionStart(new StartExpeditionRequest { Id = _item.Id }),
            apply: static reply => Player.UpdateInventoryByServer(reply.NewInventory, "StartExpedition resp."),
            show: _ => Refresh(),
            refused: _ =>
            {
                Refresh();
                return false;
            },
            done: () =>
            {
                guessed.RunningExpeditionId = 0;
                guessed.RunningExpeditionStartTime = 0;
            }
        );
    }

    private void Collect()
    {
        // Changed before the request goes out, so that a second tap can't send another one while
        // the reply is on its way.
        ChangeState(EState.Collected);
        this.CollectPrize(
            _item.Reward,
            Player.SessionClient.ExpeditionConsume(new ConsumeExpeditionRewardRequest { Id = _item.Id }),
            static reply =>
            {
                // The new inventory goes in before the chest rewards are topped up from the same
                // reply.
                Player.UpdateInventoryByServer(reply.NewInventory, "ConsumeExpedition resp.");
                RewardManager.Instance.TopUpChestRewards(reply.ChestsRewards);
            }
        );
    }

    private void Refresh()
    {
        // A reply can arrive after the panel is gone, and before the first Setup there is none.
        if (Exists(_expeditionPanel))
            _expeditionPanel.RefreshVisuals();
    }
}
