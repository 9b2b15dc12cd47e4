/*
 * Runs the reveal of a reward, driven by taps and by OnUpdate. SetupReward turns the reward into a
 * list of card widgets and a queue of summary cards, then picks a chest or a plain reveal.
 * SetupPrize shows a chest before its contents are known, and taps are ignored until SetupReward
 * brings them. ShowNextCard moves _currentCardIndex forward; past the last card it opens the
 * summary, or without a chest it reports the end, and the tap then leaves the modal.
 * _firstCardTime is measured on the unscaled clock, while the touch and attention times use the
 * scaled one.
 */
using Brightoak.UI;
using Proto;

/// <summary>Reveals a reward card by card, one for each tap, and ends with a summary. A prize is revealed without chest and summary.</summary>
public partial class OpenChestModal : Modal
{
    private const float SKIP_STEP_THRESHOLD_DELAY = 0.25f;
    private const float FirstCardDelay = 0.2f;
    private const float SummaryCardInterval = 0.05f;
    /// <summary>
    /// Compares as later than the clock, so a timer set to it doesn't fire.
    /// </summary>
    private const float Never = float.MaxValue;
    private const CardParts SummaryParts = CardParts.Reward | CardParts.Bar;

    private readonly List<CardFromChest> _cardsSequence = [];
    private readonly List<CardBasic> _summaryCards = [];

    /// <summary>Cards of the summary that are still to be built.</summary>
    private readonly Queue<CardSetup> _waitingSummaries = [];

    private UiGroup _scenery = null!;
    private UiImage _stageLight = null!;
    private UiImage _burstFlash = null!;
    private UiRect _cardsRoot = null!;
    private UiRect _cardStartFlightPos = null!;
    private UiRect[] _effectWaypoints = [];
    private UiRect[] _newCardWaypoints = [];
    private InvisibleButton _clickAreaButton = null!;
    private LocalizedRichText _tapHint = null!;
    private SceneObject _summaryRoot = null!;
    private UiRect _summaryGridRoot = null!;
    private CardFromChest _cardFromChestTemplate = null!;
    private CardFromChestLevelBoost _cardFromChestLevelBoostTemplate = null!;
    private CardBasic _cardBasicTemplate = null!;

    private SkeletonView _chest = null!;
    private UiSparks _dust = null!;
    private UiImage _shockwave = null!;
    private UiSparks _coins = null!;
    private UiSparks _fountain = null!;
    private UiSparks _motes = null!;
    private UiImage _cardsCountImage = null!;
    private Label _cardsCountText = null!;
    private UiGroup _cardsCountcanvasGroup = null!;
    private Sequence? _cardsCountSeq;
    private ChestVisual _chestType;
    private float _nextAttentionTime = Never;

    private ScalingButton _nextLevelButton = null!;
    private ScalingButton _menuButton = null!;
    private UiAmount _nextLevelButtonEnergyCostText = null!;
    private GameplayConfig? _nextLevelConfig;

    /// <summary>
    /// Is -1 before the first card and equals the card count once the summary is open; in both
    /// cases CurrentCard is null.
    /// </summary>
    private int _currentCardIndex = -1;
    private float _lastTouchTime;
    private float _firstCardTime = Never;
    private bool _waitingForReward;
    private bool _needToOpenChest;
    private bool _isWithoutChest;

    public bool IsInSummary { get; private set; }

    private CardFromChest? CurrentCard => _cardsSequence.ElementAtOrDefault(_currentCardIndex);

    /// <summary>
    /// With 3 cards this gives 3 before the first reveal, 0 on the last card and -1 in the summary.
    /// </summary>
    private int CardsLeft => _cardsSequence.Count - _currentCardIndex - 1;

    /// <summary>
    /// False just while a new card is current but not yet visible, so a tap can't rush past it.
    /// Without a current card the pattern doesn't match and taps go through.
    /// </summary>
    private bool CanSkipCard => CurrentCard is not { CardSetup.IsItNewCard: true, IsCardVisible: false };

    public static OpenChestModal Open() => OpenModal<OpenChestModal>();

    public static OpenChestModal Open(ChestReward reward) => Open().SetupReward(reward);

    public static OpenChestModal Open(Prize? prize) => Open().SetupReward(prize);

    /// <summary>Shows a chest that stays shut until <see cref="SetupReward(ChestReward)"/> brings its contents.</summary>
    public static OpenChestModal Open(ChestPrize chestPrize) => Open().SetupPrize(chestPrize);

    public OpenChestModal SetupReward(ChestReward reward)
    {
        List<CardSetup> cards = [];
        CardUtils.GenerateCardsFromChestReward(reward, CardSpriteSettings.Default, cards);
        BuildPopListFromCardsSetup(cards);
        // Has to be read before the flag is cleared, because the choice below depends on it.
        var wasWaiting = _waitingForReward;
        _waitingForReward = false;

        if (World.GetChestDef(reward.ChestId) is not { } def)
            RevealWithoutChest();
        else if (!wasWaiting || (def.ChestVisual != _chestType && !_needToOpenChest))
            DropChest(def.ChestVisual);
        else if (_needToOpenChest)
            OpenChest(def.ChestVisual);
        return this;
    }

    public OpenChestModal SetupReward(Prize? prize)
    {
        List<CardSetup> cards = [];
        CardUtils.GenerateCardsFromPrize(prize, CardSpriteSettings.Default, cards);
        BuildPopListFromCardsSetup(cards);
        _waitingForReward = false;
        RevealWithoutChest();
        return this;
    }

    public OpenChestModal SetupPrize(ChestPrize chestPrize)
    {
        // Blocks taps and the attention effect while the contents are unknown.
        _waitingForReward = true;
        DropChest(World.GetChestDef(chestPrize.Id)?.ChestVisual ?? ChestVisual.SmallWoodenLog);
        return this;
    }

    public override void OnBackPressed() => OnTapOnScreen();

    protected override void OnStart()
    {
        base.OnStart();
        // Lies slightly in the future, so the first tap counts only after 0.05 + 0.25 = 0.3
        // seconds.
        _lastTouchTime = Clock.Time + 0.05f;
        _scenery.Alpha = 0;
        Tween.Alpha(_scenery, 1, 0.2f);
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // One in each frame, because all at once would hold up the first one.
        BuildSummaryCards(1);
        if (Clock.UnscaledTime >= _firstCardTime)
            ShowNextCard(false);
        if (!_waitingForReward && !IsInSummary && Clock.Time >= _nextAttentionTime)
            DrawAttention();

        // With a next level on offer the summary shows buttons instead of the hint.
        var invitesTap = IsInSummary ? _nextLevelConfig is null : CurrentCard?.IsCardVisible == true;
        // Moves by a share of the remaining distance, about 13 percent at 60 frames a second. The
        // cap of 1 keeps a frame longer than 0.125 seconds from overshooting.
        _tapHint.RenderAlpha = float.Lerp(_tapHint.RenderAlpha, invitesTap ? 1 : 0, MathF.Min(1, Clock.UnscaledDelta * 8));
    }

    protected override void OnClosing()
    {
        base.OnClosing();
        Init.Instance.Player.InvokeInventoryChanged();
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        Destroy(_cardsCountImage.Material);
    }

    private void BuildPopListFromCardsSetup(List<CardSetup> cards)
    {
        // A chest card isn't revealed or counted.
        foreach (var card in cards.Where(card => card.CardType != CardType.Chest))
        {
            var reveal =
                card.CardType == CardType.LevelBoost
                    ? Instantiate(_cardFromChestLevelBoostTemplate, _cardsRoot)
                    : Instantiate(_cardFromChestTemplate, _cardsRoot);
            reveal.Setup(card);
            _cardsSequence.Add(reveal);
            _waitingSummaries.Enqueue(card);
        }
        _cardsCountText.Text = _cardsSequence.Count.ToString();
    }

    private void BuildSummaryCards(int most)
    {
        // The budget is tested before the dequeue; the other way round, the last pass would take a
        // card from the queue and lose it.
        for (; most > 0 && _waitingSummaries.TryDequeue(out var card); most--)
        {
            var summary = Instantiate(_cardBasicTemplate, _summaryGridRoot);
            var arrowMode = CardLayoutOption.LevelUpArrowMode(CardLayoutOption.ELevelUpArrowMode.OnlyWhenUpdateIsAvailable);
            summary.Setup(card, CardUtils.GetDefaultCardLayoutOption(card.CardType, arrowMode));
            // Only heroes and spells keep the level bar that the template brings along.
            if (card.CardType is not (CardType.Hero or CardType.Spell))
                summary.Object.GetInChildren<LevelOfCardBar>(true)!.Object.SetActive(false);
            _summaryCards.Add(summary);
        }
    }

    private void RevealWithoutChest()
    {
        _isWithoutChest = true;
        // There will be no summary.
        _waitingSummaries.Clear();
        _chest.Object.SetActive(false);
        _cardsRoot.AnchoredPosition = new Vec2(0, 90);
        // The first card comes by itself after this delay, since there is no chest to tap.
        _firstCardTime = Clock.UnscaledTime + FirstCardDelay;
    }

    private void OnTapOnScreen()
    {
        // In the summary the wait ends just as the last card starts to appear: for 10 cards, 10 *
        // 0.05 + 0.2 = 0.7 seconds, and ShowSummary delays the last one by 0.25 + 9 * 0.05 = 0.7.
        var threshold = IsInSummary ? _summaryCards.Count * SummaryCardInterval + 0.2f : SKIP_STEP_THRESHOLD_DELAY;
        if (IsClosing || _waitingForReward || !CanSkipCard || Clock.Time - _lastTouchTime <= threshold)
            return;
        // Rejected taps don't get this far, so rapid tapping doesn't prolong the wait.
        _lastTouchTime = Clock.Time;
        if (ShowNextCard(true))
            return;

        Init.Instance.Onboarding?.OnContinueFromChest();
        // The result scene below has given up its own button, so closing alone would leave the player stuck.
        if (_nextLevelConfig is not null)
            ReturnToMainMenu();
        else
            Close();
    }

    /// <summary>Returns false when there is nothing more to show.</summary>
    private bool ShowNextCard(bool playChestClickAnim)
    {
        // Also cancels the timed reveal when a tap comes first; otherwise the timer would turn
        // over a second card.
        _firstCardTime = Never;
        // Without a chest the index stops at the last card, which stays current. With no cards at
        // all, CardsLeft is 0 from the start and the first accepted tap closes the modal.
        if (IsInSummary || (_isWithoutChest && CardsLeft == 0))
            return false;

        CurrentCard?.HideCard(true);
        // At the first cards the index is negative here, for which ElementAtOrDefault returns
        // null.
        _cardsSequence.ElementAtOrDefault(_currentCardIndex - 1)?.HideCard(false);
        _currentCardIndex++;
        LightStage(CurrentCard?.CardSetup.Rarity);
        if (CurrentCard is not { } card)
        {
            ShowSummary();
            return true;
        }

        if (playChestClickAnim)
            ShootCard();
        var waypoints =
            _isWithoutChest ? []
            : card.CardSetup.IsItNewCard ? _newCardWaypoints
            : _effectWaypoints;
        // Without a chest there are no waypoints; otherwise a new card takes a longer route than a
        // known one.
        card.ShowCard(_cardStartFlightPos.Position, [.. waypoints.Select(point => point.Position)]);
        if (card.CardSetup.CardType == CardType.Hero && Init.Instance.Onboarding is { IsOnboardingOngoing: true } funnel)
            funnel.OnCollectCardInChest();
        return true;
    }

    private void ShowSummary()
    {
        IsInSummary = true;
        _summaryRoot.SetActive(true);
        _summaryRoot.Rect.Group().Alpha = 0;
        Tween.Alpha(_summaryRoot.Rect.Group(), 1, 0.2f).Delayed(0.2f);
        // Builds whatever OnUpdate hasn't reached yet, because Arrange needs the complete list.
        BuildSummaryCards(int.MaxValue);
        CardRows.Arrange(_summaryCards, new Vec2(700, 570), 190, SummaryParts);
        foreach (var (index, card) in _summaryCards.Index())
            card.ShowCard(0.25f + index * SummaryCardInterval);
        HideCardsCount();
        if (_nextLevelConfig is null)
            return;

        // The chest steps back to make room for the button.
        var ground = (UiRect)_chest.Transform.Parent!;
        // Raises the ground from y = -520 to -450 and shrinks it from 0.86 to 0.72.
        Tween.AnchoredPosition(ground, new Vec2(0, GroundY + 70), 0.3f);
        Tween.LocalScale(ground, 0.72f, 0.3f);
        _menuButton.Object.SetActive(true);
        _nextLevelButton.Object.SetActive(true);
        _nextLevelButton.Transform.ZQTweenShowOutBack(0.3f);
    }
}
