/*
 * Draws a progress bar with an objective icon and a reward card that can be tapped once the goal
 * is reached. Subclasses supply goal, value, reward and icon, and carry out the collecting.
 * Initialize subscribes to the inventory, and each change lets the subclass update its data before
 * Refresh reads it. All display changes end in SetProgress, which moves the bar and decides
 * whether the reward can be collected. Tweens are tied to the component, so that OnDestroyed can
 * stop them together.
 */
using Brightoak.UI;
using Proto;

/// <summary>A banner's progress towards a reward, which is collected by tapping its card. It is 400 x 90.</summary>
public abstract class TotalizerBase : Component, ITemplate, IApplyRewardHandler
{
    private const float ChestAnimDuration = 0.8f;
    private const float BlinkSeconds = 0.23f;

    /// <summary>Shrinks the shine's sweep, so that it fades toward the end of the bar.</summary>
    private const float SweepScale = 0.55f;

    /// <summary>
    /// Used as an ease: 0 is the resting position and 1 the full height of 65. At half time the
    /// card is at the top, and at 0.93 a small bounce lifts it by 3.9. It ends on 0, so the loop
    /// repeats without a jump.
    /// </summary>
    private static readonly Curve _collectChestPositionCurve = Curve.Smooth(
        (0, 0),
        (0.15f, 0.04f),
        (0.5f, 1),
        (0.85f, 0),
        (0.93f, 0.06f),
        (1, 0)
    );
    /// <summary>
    /// Here 1 is the full stretch to 1.35 and negative values squash. The -0.5 at 0.12 gives a
    /// height of 1 - 0.5 x 0.35 = 0.825, just before the card takes off.
    /// </summary>
    private static readonly Curve _collectChestScaleCurve = Curve.Smooth(
        (0, 0),
        (0.12f, -0.5f),
        (0.3f, 1),
        (0.5f, 0),
        (0.75f, 0.4f),
        (0.87f, -0.5f),
        (1, 0)
    );

    /// <summary>
    /// Open to subclasses because whether it shows depends on the icon they choose.
    /// </summary>
    protected UiImage _objectiveBg = null!;

    private AsyncImageLoader _objectiveImage = null!;
    private UiBar _progressBar = null!;
    private ScalingButton _collectRewardButton = null!;
    private UiRect _hopRoot = null!;
    private CardBasic _rewardCard = null!;
    private LocalizedRichText _tapToCollectText = null!;
    private UiRect _flashTransform = null!;
    /// <summary>
    /// The value the bar is heading for; during a tween the bar itself still shows less or more.
    /// </summary>
    private int _currentProgressValue;
    private int _progressEndValue = 100;
    private Tween? _activeTweener;
    private Sequence? _seq;
    private Sequence? _shine;
    private Player? _player;

    public ScalingButton CollectButton => _collectRewardButton;
    public Vec3 RewardWorldPoint => _rewardCard.Transform.Position;

    public void Build(UiRect root)
    {
        _progressBar = root.Sized(400, 90).Bar(Tone.Gold, 270, 40).At(Anchor.Left, 52, -14);
        _flashTransform = BuildShine(_progressBar);
        _objectiveBg = root.Image("circle", 72).Tinted(Theme.Violet).At(Anchor.Left, 0, -10);
        _objectiveImage = root.AsyncImage(68).At(Anchor.Left, 2, -10);
        // A material of its own, so that flashing this icon does not flash others. OnDestroyed has
        // to release it.
        _objectiveImage.Image.Material = Flashes.NewMaterial();
        _tapToCollectText = root.Text(TextRole.Number, LocalizationEntries.UI_TAP_TO_COLLECT)
            .FontSize(26)
            .Tinted(Theme.GoodBright)
            .Sized(230, 34)
            .At(Anchor.Left, 76, 24);

        _collectRewardButton = root.Tappable(OnCollectReward).Sized(80, 96).At(Anchor.Right, 0, 4).WithSound(ButtonBase.Sfx.RewardCollect);
        // The hop moves this inner box, so the button's own face and position stay out of the
        // animation.
        _hopRoot = _collectRewardButton.Face().Box("Hop");
        _rewardCard = _hopRoot.Card(80);
        // The card lies on the collect button, and its own buttons would compete for the tap.
        _rewardCard.SetEnableButtons(false);
    }

    /// <summary>Shows the objective, and follows the inventory from now on.</summary>
    public void Initialize()
    {
        // Initialize may be called again for another objective; the handler is still added only
        // once.
        if (_player is null)
        {
            _player = Init.Instance.Player;
            _player.InventoryChangedEvent += OnInventoryChanged;
        }

        Refresh();
    }

    public void Refresh()
    {
        // The goal comes first, because SetProgress compares the value with it and draws the bar
        // against it.
        _progressEndValue = GetObjectiveGoal();
        // Skips an address that is already loaded. A null address leaves the former icon in place.
        if (GetObjectiveImageAddress() is { } address && address != _objectiveImage.ImageToLoad)
            _objectiveImage.LoadSpriteByAddress(address);
        SetProgress(GetObjectiveValue(), 0);
    }

    /// <summary>
    /// Moves only the display. The next Refresh replaces the sum with the value the subclass
    /// reports.
    /// </summary>
    public void AddReward(int amount, float duration) => SetProgress(_currentProgressValue + amount, duration);

    public void SetProgress(int newValue, float duration)
    {
        // Kept for the tween, which reads its start value through the lambda after the field has
        // already changed.
        var previous = _currentProgressValue;
        _currentProgressValue = newValue;
        // Two running tweens would both write to the bar, so the old one ends first, even when the
        // new value is set at once.
        _activeTweener?.Kill();
        _activeTweener = null;
        if (duration > 0 && newValue != previous)
        {
            _activeTweener = Tween.To(() => previous, ShowValue, newValue, duration).On(this);
            ObjectiveImageBlinking(duration);
        }
        else
            ShowValue(newValue);

        var card = _rewardCard.ShowFirstCardOf(GetNextReward());
        // Compares the target and not the animated value: at 7 of 10, AddReward(3, 1) enables the
        // button at once while the bar still climbs for a second. A goal of zero never counts as
        // reached, and only chests hop and shine.
        CollectChestEnable(card is not null && _progressEndValue > 0 && newValue >= _progressEndValue, card?.CardType == CardType.Chest);
    }

    public void OnRewardApplyFinished() { }

    protected abstract int GetObjectiveGoal();

    protected abstract int GetObjectiveValue();

    protected abstract void OnCollectReward();

    protected abstract Prize? GetNextReward();

    protected abstract string? GetObjectiveImageAddress();

    protected abstract void OnPlayerInventoryChanged();

    protected override void OnDestroyed()
    {
        _player?.InventoryChangedEvent -= OnInventoryChanged;
        // Stops the tweens before the material goes, since the blinking still writes to it.
        Tween.KillOf(this);
        Destroy(_objectiveImage.Image.Material);
    }

    private static UiRect BuildShine(UiBar bar)
    {
        var window = bar.Object.Rect.Box("Shine").Stretch(10, 5, 10, 5);
        window.Object.Add<ClipRect>();
        // Takes the label's place among the siblings, so that the shine comes before the label and
        // does not cover the text.
        window.SiblingIndex = bar.Label.Transform.SiblingIndex;
        var track = window.Box("Track").Sized(0, 0).At(Anchor.Left);
        // The scale applies to the band's size and path alike: moving it to 1400 carries it 770
        // units along the bar.
        track.LocalScale = Vec3.One * SweepScale;
        var band = track.Image("hud_sheen", 200, 240).At(Anchor.Center).Hidden();
        band.PreserveAspect = false;
        band.Transform.LocalRotation = Rotation.FromDegrees(-20);
        return band.Object.Rect;
    }

    private void OnInventoryChanged()
    {
        OnPlayerInventoryChanged();
        Refresh();
    }

    /// <summary>
    /// The tween passes fractions, but the bar shows whole steps.
    /// </summary>
    private void ShowValue(float value) => _progressBar.Set((long)MathF.Round(value), _progressEndValue);

    private void ObjectiveImageBlinking(float duration)
    {
        var icon = _objectiveImage.Transform;
        // An earlier blink may have left the icon enlarged, and this one would take that size as
        // its start.
        icon.LocalScale = Vec3.One;
        // One pass swells the icon to 1.2 and flashes it, then undoes both. Passes are rounded up
        // to cover the whole duration: 1 second / 0.23 = 4.35, so 5 passes.
        new Sequence()
            .Append(Tween.LocalScale(icon, 1.2f, 0.05f))
            .Insert(0.03f, Flashes.To(_objectiveImage.Image, 0.7f))
            .AppendInterval(0.05f)
            .Append(Tween.LocalScale(icon, 1, 0.05f))
            .Insert(0.14f, Flashes.To(_objectiveImage.Image, 0))
            .AppendInterval(0.05f)
            .Loops((int)MathF.Ceiling(duration / BlinkSeconds))
            .On(this);
    }

    private void EnableCollectButton(bool enable)
    {
        _collectRewardButton.Interactable = enable;
        _tapToCollectText.Enabled = enable;
    }

    private void CollectChestEnable(bool enable, bool animated)
    {
        EnableCollectButton(enable);
        _flashTransform.SetShown(enable && animated);
        if (enable && animated)
        {
            // Refreshes come with each inventory change, so a running animation is kept and not
            // started over.
            _seq ??= Hop();
            _shine ??= Shine();
            return;
        }

        // Rewinding before the kill puts the card back to its resting pose; a plain kill would
        // freeze it in mid-hop.
        _seq?.Rewind().Kill();
        _seq = null;
        _shine?.Rewind().Kill();
        _shine = null;
    }

    private Sequence Hop()
    {
        // Shake, then stretch and jump together, then a pause. The pause is drawn once for each
        // sequence, so one card repeats every 2.95 to 3.45 seconds, while several cards drift out
        // of step.
        var hop = new Sequence()
            .Append(Tween.ShakeRotation(_hopRoot, new Vec3(0, 0, 5.2359877f), 0.25f, 150, 1.5f, false))
            .Append(Tween.LocalScale(_hopRoot, new Vec3(1, 1.35f, 1), ChestAnimDuration).Eased(_collectChestScaleCurve))
            .Join(Tween.AnchoredPosition(_hopRoot, new Vec2(0, 65), ChestAnimDuration).Eased(_collectChestPositionCurve))
            .AppendInterval(Rng.Range(1.9f, 2.4f));
        hop.Loops(-1).On(this);
        return hop;
    }

    private Sequence Shine()
    {
        var band = _flashTransform.Object.Get<UiImage>()!;
        // Colour and position are the start of each pass, so they are set before the sequence is
        // built.
        band.Color = Color.White;
        _flashTransform.AnchoredPosition = new Vec2(-200, 0);
        var shine = new Sequence()
            .Append(Tween.AnchoredPosition(_flashTransform, new Vec2(1400, 0), 2).Eased(Ease.Linear))
            .Insert(0.65f, Tween.Alpha(band, 0, 0.6f))
            .AppendInterval(Rng.Range(0.2f, 0.4f));
        shine.Loops(-1).On(this);
        return shine;
    }
}
