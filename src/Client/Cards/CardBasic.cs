/*
 * Holds a card's state and runs its setup, callbacks, show animation and toast. Setup stores the
 * card, applies the options and then redraws the face step by step, so it is also the call that
 * makes changed options visible. A card that is reused for another purpose needs
 * ResetLayoutOptions first, because Setup replaces only the options it is given. Clicks and holds
 * come from the button that BuildCard makes and go to the callbacks, or to the toast if there is
 * no click callback.
 */
using Brightoak.UI;
using Proto;
using static CardLayoutOption;
using static ProtoMathExtensions;

/// <summary>Draws a <see cref="global::CardSetup"/> and handles its taps. Layout options stay in force until they are replaced or reset.</summary>
public partial class CardBasic : Component, ITemplate
{
    private const float ShowSeconds = 0.2f;

    protected UiGroup _canvasGroup = null!;
    protected ScalingButton _button = null!;
    protected SceneObject _cardRoot = null!;
    protected UiImage _cardImage = null!;
    /// <summary>
    /// The nullable widgets exist only if the card was built with them, so they are used through
    /// null checks.
    /// </summary>
    protected ImageHost? _elemenatGlowImage;
    protected SceneObject? _newCardSign;
    protected ZQBadge? _notificationBadge;
    protected Label? _cardAmountText;
    protected UiImage? _rarityGlow;
    protected UiRect? _cardScaleRoot;
    protected UiRect? _cardArrangementImageRoot;
    protected UiRect? _cardArrangementCounterRoot;
    protected UiRect? _cardArrangementBaseRoot;
    protected SceneObject? _playerIconRoot;
    protected UiImage? _playerIconImage;
    protected Label? _cardNameText;
    protected LocalizedRichText? _rarityText;
    protected Label? _levelText;
    protected LocalizedRichText? _levelBoostText;
    protected SceneObject? _levelBoostBannerParent;
    protected Transform? _levelHeroBoostBannerParent;
    protected Transform? _levelSpellBoostBannerParent;
    protected UiImage? _roleImage;
    protected LevelOfCardBar? _progressOfCardBar;
    protected Label? _manaCostText;

    [SetLater]
    protected CardSetup _cardSetup = null!;
    protected bool _isCardVisible;
    protected Sequence? _showSeq;
    protected bool _showCardName = true;
    protected bool _showAmount = true;
    protected bool _showMaxLevel = true;
    protected bool _showToast;
    protected bool _centerImageIfNoText = true;
    protected NameFormat _cardNameFormat = NameFormat.UpperCase;

    private ImageHost _back = null!;
    private UiImage _rim = null!;
    private UiRect _imageHolder = null!;
    private Label? _nameInBand;
    private UiRect? _amountHolder;
    private UiRect? _levelHolder;
    private UiImage? _elementImage;
    private NotificationIconMode _notificationIconMode;
    private SpecialGraphics _specialGraphics;
    /// <summary>
    /// The image that SetSprite last filled; UpdateCardSpriteSize scales it when there is no
    /// _cardScaleRoot.
    /// </summary>
    private UiImage? _imageToModify;
    private Action<CardBasic>? _onClickCallback;
    private Action<CardBasic>? _onHoldCallback;

    /// <summary>Null before the first setup.</summary>
    public CardSetup CardSetup => _cardSetup;

    /// <summary>The card's place in a sequence that an inspector can page through.</summary>
    public LinkedListNode<CardSetup>? CardSetupNode { get; protected set; }

    /// <summary>True once the show animation has finished.</summary>
    public bool IsCardVisible => _isCardVisible;

    public ELevelUpArrowMode LevelUpArrowMode { get; private set; }

    public virtual void Setup(CardSetup card, params CardLayoutOption[]? options)
    {
        // Set before the options, because the toast option looks at the card's toast texts.
        _cardSetup = card;
        // Comes before the drawing steps, which read the flags that the options set.
        SetLayoutOption(options);
        SetName(_cardNameText);
        SetSprite(SelectImage());
        SetLevelText(card.LevelText);
        SetLevelBoostText(card.LevelBoostText);
        SetProgressOfCard();
        SetRarity();
        SetEmblems();
        SetElementGlow();
        _newCardSign?.SetActive(card is { CardType: CardType.Hero or CardType.Spell, IsCardInNewItems: true });
        SetNotificationBadge();
        _cardAmountText?.Text = _showAmount ? FormatAmount(card) : "";
        // A toast needs taps, so this overrides an earlier SetEnableButtons(false).
        if (_showToast)
            _button.Enabled = true;
        // Has to be last: it tests the amount's text and whether the name label is active, and it
        // resizes the holder of the sprite.
        ArrangeFace();
    }

    public virtual void Setup(CardSetup card, CardArrangement? arrangement, CardLayoutOption[]? options)
    {
        // Draws first and then moves the result; a null arrangement leaves the positions as they
        // are.
        Setup(card, options);
        SetArrangement(arrangement, Uniform2dTrsMask.All);
    }

    public void Setup(LinkedListNode<CardSetup> cardSetupNode, params CardLayoutOption[]? options)
    {
        // Stored first, so that an override of Setup can already read it.
        CardSetupNode = cardSetupNode;
        Setup(cardSetupNode.Value, options);
    }

    public void SetArrangement(CardArrangement? arrangement, Uniform2dTrsMask posMask)
    {
        // The mask limits only what is applied to the whole card; image and counter take their
        // transforms without one. A missing transform leaves its rectangle as it was.
        if (_cardArrangementBaseRoot is not null)
            arrangement?.CardTrs?.ApplyTo(_cardArrangementBaseRoot, posMask);
        if (_cardArrangementImageRoot is not null)
            arrangement?.ImageTrs?.ApplyTo(_cardArrangementImageRoot);
        if (_cardArrangementCounterRoot is not null)
            arrangement?.CounterTrs?.ApplyTo(_cardArrangementCounterRoot);
    }

    /// <summary>Applies options without redrawing.</summary>
    public void SetLayoutOption(params CardLayoutOption[]? options)
    {
        // Options are applied in order, so the last one of a kind wins; null counts as none.
        foreach (var option in options ?? [])
            Apply(option);
    }

    public void ResetLayoutOptions()
    {
        // Nothing is redrawn until the next Setup, and the callbacks stay. The button isn't
        // touched either, so one that a toast enabled remains enabled.
        _showCardName = true;
        _showAmount = true;
        _showMaxLevel = true;
        _showToast = false;
        _centerImageIfNoText = true;
        _cardNameFormat = NameFormat.UpperCase;
        LevelUpArrowMode = ELevelUpArrowMode.AlwaysShow;
        _notificationIconMode = NotificationIconMode.IfValid;
        _specialGraphics = SpecialGraphics.None;
    }

    /// <summary>A card with a click callback shows no toast.</summary>
    public void SetOnClickCallback(Action<CardBasic>? callback) => _onClickCallback = callback;

    /// <summary>Without one, a slow press is a click.</summary>
    public void SetOnHoldCallback(Action<CardBasic>? callback)
    {
        _onHoldCallback = callback;
        // Removing first keeps repeated calls from registering OnHold twice.
        _button.OnHold.Remove(OnHold);
        if (callback is not null)
            _button.OnHold.Add(OnHold);
    }

    /// <summary>A card without its button lets clicks through to the button that it lies in.</summary>
    public virtual void SetEnableButtons(bool enable) => _button.Enabled = enable;

    /// <summary>Drops the card into place.</summary>
    public virtual void ShowCard(float delay)
    {
        _showSeq?.Kill();
        // The start values apply at once, so the card is unseen throughout the delay.
        Transform.LocalScale = Vec3.One * 1.5f;
        _canvasGroup.Alpha = 0;
        // With a delay of 0.5, Insert starts the fade at 0.5 alongside the scaling, both end at
        // 0.7, and only then does the card count as visible. Appending the fade would put it after
        // the scaling.
        _showSeq = new Sequence()
            .AppendInterval(delay)
            .Append(Tween.LocalScale(Transform, 1, ShowSeconds))
            .Insert(delay, Tween.Alpha(_canvasGroup, 1, ShowSeconds))
            .Append(() => _isCardVisible = true);
        Object.SetActive(true);
    }

    public void ShowToast()
    {
        const string Preset = "card_toast";
        if (ZQFloatingTextManager.Instance is not { } texts)
            return;

        // A toast is almost as wide as the screen, so it only takes the card's height.
        var position = new Vec3(texts.Transform.Position.x, Transform.Position.y, 0);
        // The localized text wins over the plain one; a card with neither shows nothing.
        if (_cardSetup.ToastLocalizedText is { } key)
            texts.ShowText(Preset, position, key, key.Entry, null, [.. key.Arguments ?? []]);
        else if (_cardSetup.ToastText is { } text)
            texts.ShowText(Preset, position, text, text);
    }

    /// <summary>
    /// Lasts until a Setup with a boost text switches the banner on again.
    /// </summary>
    public void HideBoostBanner() => _levelBoostBannerParent?.SetActive(false);

    /// <summary>
    /// Needs the button, so the card has to be built before it wakes.
    /// </summary>
    protected override void OnWake() => _button.OnClick.Add(OnClick);

    protected override void OnRectChanged() => UpdateCardSpriteSize();

    /// <summary>
    /// A running sequence would otherwise go on changing the scale and alpha of a disabled card.
    /// </summary>
    protected override void OnDisabled() => _showSeq?.Kill();

    protected override void OnDestroyed()
    {
        // Lets go of the callbacks' owners, which the card would otherwise keep reachable.
        _onClickCallback = null;
        _onHoldCallback = null;
    }

    private void Apply(CardLayoutOption option)
    {
        // Each value has to be of the type that its option expects, or the cast throws.
        switch (option.type)
        {
            case CardLayoutOption.Type.ShowCardName:
                _showCardName = (bool)option.value;
                break;
            case CardLayoutOption.Type.CardNameFormat:
                _cardNameFormat = (NameFormat)option.value;
                break;
            case CardLayoutOption.Type.LevelUpArrowMode:
                LevelUpArrowMode = (ELevelUpArrowMode)option.value;
                break;
            case CardLayoutOption.Type.NotificationIcon:
                _notificationIconMode = (NotificationIconMode)option.value;
                break;
            case CardLayoutOption.Type.ShowAmount:
                _showAmount = (bool)option.value;
                break;
            case CardLayoutOption.Type.ShowMaxLevel:
                _showMaxLevel = (bool)option.value;
                break;
            case CardLayoutOption.Type.ShowToastOnClick:
                // The toast goes on only if the card has a non-empty text or a localized one at
                // this moment; before the first setup the result is false.
                _showToast = (bool)option.value && _cardSetup is { ToastText.Length: > 0 } or { ToastLocalizedText: not null };
                break;
            case CardLayoutOption.Type.SpecialGraphics:
                _specialGraphics = (SpecialGraphics)option.value;
                break;
            case CardLayoutOption.Type.DontCenterImageIfNoText:
                // An option value of true turns centring off, so that an item without texts keeps
                // its blank card and margins.
                _centerImageIfNoText = !(bool)option.value;
                break;
            default:
                throw new ArgumentOutOfRangeException(nameof(option), option.type, "Unknown card layout option");
        }
    }

    private void OnClick()
    {
        if (_onClickCallback is not null)
            _onClickCallback(this);
        else if (_showToast)
            ShowToast();
    }

    /// <summary>
    /// A named method, so that SetOnHoldCallback can remove the same handler that it added.
    /// </summary>
    private void OnHold() => _onHoldCallback?.Invoke(this);
}
