/*
 * Counts keys on a bar and makes the chest tappable when a full set is there. Changes of the count
 * go through SetProgress, which moves the bar at once or by a tween, updates the chest's sprite
 * and number, and lets SetCollectState switch the ready look. UpdateChestProgress starts from the
 * inventory, while AddKeyReward adds to the count on display. Claim asks the server for the chest,
 * applies the inventory from the reply and queues the opening.
 */
using Brightoak.UI;
using Proto.Api.Session;

/// <summary>Shows the keys collected towards the next key chest, and claims the chest when there are enough.</summary>
public class ChestInfo : Component, ITemplate
{
    public const float ChestAnimDuration = 0.8f;

    private const float FlashStartX = -200;
    private const float FlashEndX = 1400;

    /// <summary>
    /// Both curves start and end at 0, so the hop returns the chest to its place and size. They
    /// give the share of the way to the tween's target: 0.45 here, with a target of 65, lifts the
    /// chest by about 29.
    /// </summary>
    private static readonly Curve _collectChestPositionCurve = Curve.Smooth(
        (0, 0),
        (0.25f, 0.45f),
        (0.55f, 0),
        (0.7f, 0.08f),
        (0.85f, 0),
        (1, 0)
    );
    private static readonly Curve _collectChestScaleCurve = Curve.Smooth((0, 0), (0.2f, -0.45f), (0.4f, 0.5f), (0.72f, -0.3f), (1, 0));

    public ScalingButton ChestButton = null!;
    public Label ChestText = null!;
    public UiImage ChestImage = null!;
    public UiImage KeyImage = null!;

    /// <summary>Keeps the widget from following the inventory. Set it in the template.</summary>
    public bool _blockInventoryChanged;

    private UiBar _progressBar = null!;
    private UiRect _hopRoot = null!;
    private UiImage _rays = null!;
    private Glint _flashTransform = null!;
    private Player? _player;
    /// <summary>
    /// The count on display. It lags behind KeysOwned while keys are still to fly in.
    /// </summary>
    private int _currentProgressValue;
    private Tween? _activeTweener;
    private Sequence? _seq;
    private Sequence? _flashSeq;
    /// <summary>
    /// Keeps the button off while a claim is running, even if an inventory change in the meantime
    /// leaves enough keys for another chest.
    /// </summary>
    private bool _isClaiming;

    /// <summary>Where flying keys end.</summary>
    public Vec3 RewardPosition => KeyImage.Transform.Position;

    private static Player Player => Init.Instance.Player;

    /// <summary>
    /// Without a player or configuration a chest costs 100 keys. A configured 0 comes through as it
    /// is, which is why the divisions below check for it.
    /// </summary>
    private static int KeysPerChest => Init.Instance?.Player?.GameConfiguration?.DynamicMetaGameSetup.KeyRewards?.KeysPerChest ?? 100;

    private static int KeysOwned => Player.Inventory.Rewards?.DailyModeKeys ?? 0;

    public void Build(UiRect root)
    {
        root.Sized(400, 120);
        root.Box("Plate").Backed(PanelStyle.Shade).Stretch(24, 22, 50, 22);
        _progressBar = root.Bar(Tone.Gold, 236, 42).At(Anchor.Left, 52);
        KeyImage = root.Image("icon_key", 80).At(Anchor.Center, -160);
        // The key has a material of its own for its flash, and OnDestroyed has to destroy it.
        KeyImage.Material = Flashes.NewMaterial();

        ChestButton = root.Tappable(Claim, "Chest").Sized(124, 120).At(Anchor.Right);
        _hopRoot = ChestButton.Face().Box("Hop");
        _rays = _hopRoot.Rays(200).Hidden();
        ChestImage = _hopRoot.Image(null, 148);
        _flashTransform = Glint.Add(ChestImage, 44).Hidden();
        ChestText = _hopRoot.Image("dot_red", 42).At(Anchor.TopRight, 6, 4).Object.Rect.Number().FontSize(26).Stretch(4, 0, 4, 0);
    }

    /// <param name="keysOnTheWay">Keys that the server has credited, but that are still to fly in.</param>
    public void UpdateChestProgress(int keysOnTheWay) =>
        SetProgress(KeysOwned - keysOnTheWay, 0, Player.MetaGame.GetNextDailyModeChestId());

    /// <summary>
    /// Adds to the displayed count, because the inventory already holds these keys. With 120 owned
    /// and 30 on the way, UpdateChestProgress(30) shows 90, and adding 30 brings it to 120.
    /// </summary>
    public void AddKeyReward(int amount, float duration) =>
        SetProgress(_currentProgressValue + amount, duration, Player.MetaGame.GetNextDailyModeChestId());

    /// <summary>
    /// Draws at once if the duration is 0 or the count is unchanged, otherwise counts up or down by
    /// a tween. In both cases the pending scratch keys are consumed only when the new number is on
    /// display.
    /// </summary>
    public void SetProgress(int newValue, float duration, string chestId)
    {
        // Kept before the field is overwritten, since the tween needs the old count as its start.
        var from = _currentProgressValue;
        _currentProgressValue = newValue;
        if (duration > 0 && newValue != from)
        {
            _activeTweener = Tween.To(() => from, ShowKeys, newValue, duration).On(this);
            _activeTweener.Completed += static () => Player.Pending.ScratchKeys.Consume();
            BlinkKey(duration);
        }
        else
        {
            // A running tween is completed first, so that it can't write its older numbers over
            // the new one.
            _activeTweener?.Complete();
            _activeTweener = null;
            ShowKeys(newValue);
            Player.Pending.ScratchKeys.Consume();
        }

        // Whole chests only: 250 keys at 100 per chest give 2, while the bar's label still reads
        // 250/100.
        var chestsReady = KeysPerChest > 0 ? newValue / KeysPerChest : 0;
        Init.Instance.LoadSpriteFromAddress(ChestImage, Globals.GetChestSpriteAddressById(chestId));
        ChestText.Text = chestsReady.ToString();
        SetCollectState(chestsReady > 0);
    }

    protected override void OnWake()
    {
        if (_blockInventoryChanged)
            return;
        _player = Init.Instance?.Player;
        _player?.InventoryChangedEvent += OnInventoryChanged;
    }

    protected override void OnDestroyed()
    {
        _player?.InventoryChangedEvent -= OnInventoryChanged;
        Destroy(KeyImage.Material);
        _seq?.Kill();
        _flashSeq?.Kill();
    }

    // Keys that will still fly in must not show early.
    private void OnInventoryChanged()
    {
        if (!Player.Pending.ArenaKeys.Has() && !Player.Pending.ScratchKeys.Has())
            UpdateChestProgress(0);
    }

    private void ShowKeys(float keys)
    {
        _progressBar.Value = KeysPerChest > 0 ? keys / KeysPerChest : 0;
        _progressBar.Label.Text = $"{keys:0}/{KeysPerChest}";
    }

    private void BlinkKey(float duration)
    {
        var key = KeyImage.Transform;
        // An earlier blink may have left the key enlarged, so the new one starts from normal size.
        key.LocalScale = Vec3.One;
        var blink = new Sequence()
            .Append(Tween.LocalScale(key, 1.2f, 0.05f))
            .Insert(0.03f, Flashes.To(KeyImage, 0.7f))
            .AppendInterval(0.05f)
            .Append(Tween.LocalScale(key, 1, 0.05f));
        blink.Insert(blink.Duration - 0.03f, Flashes.To(KeyImage, 0)).AppendInterval(0.05f);
        // Rounded up, so the blinking lasts at least as long as the count: a blink of 0.25 is
        // played 4 times for a duration of 0.8.
        blink.Loops((int)MathF.Ceiling(duration / blink.Duration));
    }

    private void SetCollectState(bool ready)
    {
        ChestButton.Interactable = ready && !_isClaiming;
        // The text's parent is the red dot, so this hides the dot and the number together.
        ChestText.Transform.Parent!.Object.SetActive(ready);
        _rays.SetShown(ready);
        _flashTransform.SetShown(ready);
        var shade = ready ? 1 : 0.7f;
        ChestImage.Color = new Color(shade, shade, shade, ChestImage.Color.a);
        if (!ready)
        {
            // Rewinding before the kill puts the chest back to its starting pose. Killed in the
            // middle of a hop, it would stay tilted, stretched or in the air.
            _seq?.Rewind().Kill();
            _flashSeq?.Kill();
            return;
        }
        // SetCollectState runs on each change of progress, and a chest that is already hopping
        // must not start over.
        if (_seq?.IsPlaying == true)
            return;

        // One round takes 3.05: a shake of 0.25, then 0.8 in which stretch and hop run side by
        // side, then a pause of 2.
        _seq = new Sequence()
            .Append(Tween.ShakeRotation(_hopRoot, new Vec3(0, 0, 5.2359877f), 0.25f, 150, 1.5f, false))
            .Append(Tween.LocalScale(_hopRoot, new Vec3(1, 1.35f, 1), ChestAnimDuration).Eased(_collectChestScaleCurve))
            .Insert(0.25f, Tween.AnchoredPosition(_hopRoot, new Vec2(0, 65), ChestAnimDuration).Eased(_collectChestPositionCurve))
            .AppendInterval(2);
        _seq.Loops(-1);
        StartFlash();
    }

    /// <summary>
    /// The glint crosses the chest at constant speed in 2, but fades out between 0.65 and 1.25. By
    /// then it has come to x = 800, and the rest of the way is invisible.
    /// </summary>
    private void StartFlash()
    {
        _flashTransform.SetX(FlashStartX);
        _flashTransform.Group.Alpha = 1;
        _flashSeq = new Sequence()
            .Append(Tween.To(static () => FlashStartX, _flashTransform.SetX, FlashEndX, 2).Eased(Ease.Linear))
            .Insert(0.65f, Tween.Alpha(_flashTransform.Group, 0, 0.6f));
        _flashSeq.Loops(-1);
    }

    private void Claim()
    {
        // Checks the inventory and not the number on display, which may differ while keys are
        // flying.
        if (KeysOwned < KeysPerChest)
            return;
        _isClaiming = true;
        ChestButton.Interactable = false;
        this.Send(
            Player.SessionClient.ConsumeReward(new ConsumeRewardRequest { RewardType = RewardType.DailyModeChest }),
            apply: static reply =>
            {
                // The inventory is updated before the opening is queued, so the chest action
                // starts with the new state in place.
                Player.UpdateInventoryByServer(reply.NewInventory, "Pending game result response");
                Init.Instance.GameActions.Queue(new GameActionOpenChest(reply.Chest));
                Init.Instance.GameActions.Start(false);
            },
            show: _ => UpdateChestProgress(0),
            done: () =>
            {
                // Cleared before the redraw, because SetCollectState reads it: the other way round
                // the button would stay off although enough keys for another chest are left.
                _isClaiming = false;
                UpdateChestProgress(0);
            }
        );
    }
}
