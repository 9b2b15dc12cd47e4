/*
 * Draws a progress bar with a count, a coloured border and an arrow that can bounce. Build creates
 * the parts and must run before Setup, which resets the state, stores the config and draws the
 * first count. From then on counts go through CardsOwnedUpdate, whether they come from a step of
 * the count-up tween or from its finish. It moves the fill each time, but calls ShowCount for
 * text, readiness and arrow only when the whole number changes.
 */
using Brightoak.UI;
using static CardLayoutOption;
using static LocalizationEntries;

/// <summary>The bar under a card that counts its copies towards the next level. It is 240 x 54; scale it for other sizes.</summary>
public partial class LevelOfCardBar : Component, ITemplate
{
    /// <summary>
    /// Indexes into the sprites that Build passes to Images, in that order. The arrow has two
    /// sprites, so FullSprite fits the bar alone.
    /// </summary>
    private const int ReadySprite = 0,
        CountingSprite = 1,
        FullSprite = 2;

    private static readonly Color _borderColorBlue = Color.FromHex("44C8FF");
    private static readonly Color _borderColorGreen = Color.FromHex("2DA123");

    public ImageHost CardProgressBar = null!;
    public Label CardsText = null!;
    public ImageHost LevelUpArrow = null!;

    /// <summary>Says "New hero unlocked" and the like. A screen with room for it supplies the label.</summary>
    public LocalizedRichText? _infoText;
    /// <summary>
    /// Read when a new whole number is shown, so a change takes effect at the next one.
    /// </summary>
    public bool _levelUpIdling = true;

    private UiImage _outerBorderImage = null!;
    private BarConfig _config;
    private ProgressBar? _cardProgress;
    private bool _isLevelUpReady;
    private bool _canLevelUpCard;
    /// <summary>
    /// Drawn counts are clamped to 0 or more, so -1 differs from all of them and forces the next
    /// count to be drawn.
    /// </summary>
    private int _lastCardsOwned = -1;
    /// <summary>
    /// The arrow's resting place, taken once before the first bounce can move it. StopBouncing
    /// returns the arrow to it.
    /// </summary>
    private Vec3? _arrowOrigin;
    private Tween[] _arrowTweens = [];
    private Tween? _amountTween;
    private Tween? _punchTweener;

    public void Build(UiRect root)
    {
        _outerBorderImage = root.Sized(CardBasic.FaceWidth, 54).Background("rounded");
        root.Background("bar_frame").Stretch(2);
        var track = root.Box("Track").Sized(CardBasic.FaceWidth - 12, 42);
        CardProgressBar = track.Images(CardBasic.FaceWidth - 12, 42, "bar_green", "bar_blue", "bar_gold").At(Anchor.Left);
        CardsText = root.Number().FontSize(38).Fitted().Stretch(50, 0, 50, 0);
        LevelUpArrow = root.Images(64, 64, "arrow_up_green", "arrow_up_blue").At(Anchor.BottomLeft, -14, -2);
    }

    public void Setup(BarConfig config)
    {
        // A count-up that is still running would go on drawing counts over the new config.
        _amountTween?.Kill();
        _amountTween = null;
        _lastCardsOwned = -1;
        _config = config;
        // There is neither a count nor a next level, as for a hero made by CreateHeroCard at its
        // maximum level without a card count.
        if (config is { CardsOwned: -1, CardsRequired: -1 })
        {
            Object.SetActive(false);
            return;
        }

        _arrowOrigin ??= LevelUpArrow.Transform.LocalPosition;
        StopBouncing();
        LevelUpArrow.Object.SetActive(false);
        _infoText?.Show(
            config switch
            {
                { IsNew: true, CardType: CardType.Hero } => UI_NEW_HERO_UNLOCKED,
                { IsNew: true, CardType: CardType.Spell } => UI_NEW_SPELL_UNLOCKED,
                _ => EMPTY,
            }
        );

        var fill = CardProgressBar.Object.Rect;
        _cardProgress = new ProgressBar(fill, null, ((UiRect)fill.Parent!).Size.x, 2, 2);
        // Starts as a full bar in gold. CardsOwnedUpdate replaces this look if there is a next
        // level, so it stays for cards with CardsRequired below 1.
        _cardProgress.SetValue(1);
        CardProgressBar.Object.SetActive(true);
        CardProgressBar.SelectSpriteByIndex(FullSprite);
        _outerBorderImage.Color = Theme.Gold;

        // Asked once for each Setup, unlike IsMaxLevel, which is asked again for each new whole
        // number.
        _canLevelUpCard = config.CanLevelUp();
        // With 12 cards owned, 5 of them just added, the bar starts at 7 and leaves the rest to
        // TriggerCardsToAddAnimation. In OnlyWhenUpdateIsAvailable mode it starts at 12.
        var startsBeforeAmount =
            config.Amount != CardSetup.NoAmount && config.LevelUpArrowMode != ELevelUpArrowMode.OnlyWhenUpdateIsAvailable;
        CardsOwnedUpdate(config.CardsOwned - (startsBeforeAmount ? config.Amount : 0));
        Object.SetActive(true);
    }

    public void SetMaxLevel()
    {
        LevelUpArrow.Object.SetActive(false);
        CardProgressBar.Object.SetActive(false);
        // Uses the count drawn last, so Setup should come first. A count of 3 gives the text with
        // the surplus, 0 the plain one.
        CardsText.Text = (_lastCardsOwned < 1 ? UI_MAX_LEVEL : UI_MAX_LEVEL_PLUS.CopyWithArguments(_lastCardsOwned)).GetLocalizedString();
    }

    /// <summary>Counts up by the cards that were added. Returns null if there were none.</summary>
    /// <param name="duration">Negative for a length that suits the amount.</param>
    public Tween? TriggerCardsToAddAnimation(float duration = -1)
    {
        var amount = _config.Amount;
        if (amount == CardSetup.NoAmount || _cardProgress is null)
            return null;

        // Below 10 cards the time grows by 0.1 for each, so 4 cards take 0.4. Then 15 cards take
        // 0.75, 50 take 1, and 100 or more, or a negative amount, take 1.5.
        if (duration < 0)
            duration = amount switch
            {
                < 0 or >= 100 => 1.5f,
                < 10 => amount * 0.1f,
                < 20 => 0.75f,
                _ => 1,
            };
        // A negative amount makes the bar count down: 5 owned and an amount of -20 run from 25 to
        // 5.
        var start = Math.Max(0, _config.CardsOwned - amount);
        _amountTween?.Kill();
        return _amountTween = Tween
            .To(() => start, CardsOwnedUpdate, _config.CardsOwned, duration)
            .Eased(Ease.Linear)
            .In(StepPhase.Fixed)
            .On(this);
    }

    public void FinishCardsToAddAnimation()
    {
        _amountTween?.Complete();
        // Needed even after Complete, because there may be no tween if the animation was never
        // triggered.
        CardsOwnedUpdate(_config.CardsOwned);
    }

    protected override void OnEnabled()
    {
        foreach (var tween in _arrowTweens)
            tween.Play();
    }

    protected override void OnDisabled()
    {
        foreach (var tween in _arrowTweens)
            tween.Pause();
    }

    /// <param name="count">Fractional while counting up, so that the fill moves smoothly.</param>
    private void CardsOwnedUpdate(float count)
    {
        // Stays null until a Setup gets past its hidden case.
        if (_cardProgress is null)
            return;

        // Cuts off the fraction, so 7.6 reads as 7 while the fill stands at 7.6.
        var shown = (int)MathF.Max(count, 0);
        // Has to run before the sprite and border are chosen, because ShowCount sets
        // _isLevelUpReady.
        if (shown != _lastCardsOwned)
            ShowCount(shown);
        _lastCardsOwned = shown;

        if (_config.CardsRequired > 0)
        {
            CardProgressBar.Object.SetActive(true);
            CardProgressBar.SelectSpriteByIndex(_isLevelUpReady ? ReadySprite : CountingSprite);
            _cardProgress.SetRange(0, _config.CardsRequired);
            _cardProgress.SetValue(count);
            _outerBorderImage.Color = _isLevelUpReady ? _borderColorGreen : _borderColorBlue;
        }
        // A new punch waits for the last one to end, so the many steps of a count-up don't pile up
        // their scaling. Spent cards, with a negative amount, cause none.
        if (_config.Amount > 0 && _punchTweener?.IsAlive != true)
            _punchTweener = Tween.PunchScale(Transform, Vec3.One * 0.055f, 0.1f, 10, 0);
    }

    private void ShowCount(int count)
    {
        var required = _config.CardsRequired;
        var isMax = _config.IsMaxLevel();
        // At the maximum level with an amount of 0 or more, the count appears as a surplus.
        // Otherwise 7 copies read as "7 / 20", or as "7" if there is no next level.
        CardsText.Text =
            isMax && _config.Amount >= 0 ? UI_MAX_LEVEL_PLUS.CopyWithArguments(count).GetLocalizedString()
            : required < 1 ? $"{count}"
            : $"{count} / {required}";
        // Without a next level the arrow stays hidden, as Setup left it, even in AlwaysShow mode.
        if (required < 1)
            return;

        // Reaching the number is enough: 20 of 20 is ready, 19 is not.
        _isLevelUpReady = count >= required && !isMax;
        SwitchLevelUpIdling();
        RefreshLevelUpArrowVisual();
        // A new card keeps the text that Setup chose.
        if (_isLevelUpReady && !_config.IsNew)
            _infoText?.Show(UI_READY_TO_LEVEL_UP);
    }

    private void RefreshLevelUpArrowVisual()
    {
        // This only ever shows the arrow. Hiding it is left to Setup and SetMaxLevel, so in Hidden
        // mode it stays off.
        if (
            _config.LevelUpArrowMode == ELevelUpArrowMode.AlwaysShow
            || _config.LevelUpArrowMode == ELevelUpArrowMode.OnlyWhenUpdateIsAvailable && _isLevelUpReady
        )
            LevelUpArrow.Object.SetActive(true);
        LevelUpArrow.SelectSpriteByIndex(_isLevelUpReady ? ReadySprite : CountingSprite);
    }

    private void SwitchLevelUpIdling()
    {
        // Enough copies alone don't start the bounce: if CanLevelUp was false, a visible arrow
        // stays still.
        if (!_levelUpIdling || !_isLevelUpReady || !_canLevelUpCard)
        {
            StopBouncing();
            return;
        }
        // Starting again in mid-bounce would take the arrow's momentary position as the base of
        // the new movement.
        if (_arrowTweens.Length > 0)
            return;

        var arrow = LevelUpArrow.Transform;
        // The squashed pose is one end of the loop, and the yoyo tween swings between it and the
        // stretched one.
        arrow.LocalScale = new Vec3(1.07f, 0.85f, 1);
        _arrowTweens =
        [
            Tween.LocalScale(arrow, new Vec3(1, 1.08f, 1), 0.4f).Loops(-1, LoopKind.Yoyo),
            Tween.LocalPosition(arrow, arrow.LocalPosition + new Vec3(0, 3, 0), 0.4f).Loops(-1, LoopKind.Yoyo),
        ];
    }

    private void StopBouncing()
    {
        foreach (var tween in _arrowTweens)
            tween.Kill();
        _arrowTweens = [];
        // A killed tween can leave the arrow anywhere along its way, so position and scale are put
        // back by hand.
        LevelUpArrow.Transform.LocalPosition = _arrowOrigin ?? Vec3.Zero;
        LevelUpArrow.Transform.LocalScale = Vec3.One;
    }
}
