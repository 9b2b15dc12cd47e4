/*
 * Shows one soul as a tile and decides what a tap on it opens. Build makes the widgets and has to
 * run before Setup or SetEmpty. Both go through Show, which records the soul and resets the tile;
 * Setup then switches on what the soul's state needs and stores the tap action that OnTap runs.
 * OnUpdate keeps an activated soul's countdown current.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

/// <summary>The tile of one soul. What it shows and what a tap opens follow the soul's state.</summary>
public class HeroSoulsPanelItem : Component, ITemplate
{
    private const int ReadySprite = 2;

    private static readonly ClockTimerStyle _hoursStyle = new()
    {
        TimerTextColor = Color.White,
        TimeUnits = ClockTimerStyle.ETimeStyle.HOURS,
    };
    private static readonly ClockTimerStyle _countDownStyle = new() { TimerTextColor = Theme.GoodBright };

    private ScalingButton _button = null!;
    private ImageHost _bgBoxImage = null!;
    private AsyncImageLoader _heroSoulIconImage = null!;
    private UiImage _fakeButtonParent = null!;
    private LocalizedRichText _fakeButtonText = null!;
    private UiBar _progress = null!;
    private ZQBadge _badge = null!;
    private ClockTimer _timeLeftClockTimer = null!;
    private Action? _onTap;
    /// <summary>
    /// Read from the inventory in Show and kept until the next Show; the badge and OnTap use this
    /// copy.
    /// </summary>
    private bool _isNew;

    /// <summary>Null for an empty slot.</summary>
    public HeroSoul? ShownHeroSoul { get; private set; }

    private static Player Player => Init.Instance.Player;

    /// <summary>
    /// The numbers follow the order of the sprites in Build: 0 slot, 1 panel_dark, 2
    /// panel_highlight, 3 panel_violet. Reordering that list means changing these too.
    /// </summary>
    public static int GetSpriteIndex(SoulState state) =>
        state switch
        {
            SoulState.Collecting => 1,
            SoulState.ReadyToCapture => ReadySprite,
            SoulState.Captured or SoulState.Activated => 3,
            _ => 0,
        };

    public void Build(UiRect root)
    {
        _button = root.Tappable(OnTap).Stretch();
        var face = _button.Face();
        _bgBoxImage = face.Images(0, 0, "slot", "panel_dark", "panel_highlight", "panel_violet").Stretch();
        face.Background("outline").Tinted(Color.White.WithAlpha(0.3f)).Transform.SiblingIndex = 0;
        _heroSoulIconImage = face.AsyncImage(140).At(Anchor.Top, 0, -8);
        _timeLeftClockTimer = face.Timer(width: 170).At(Anchor.Bottom, 0, 58);
        _timeLeftClockTimer.Transform.LocalScale = Vec3.One * 0.8f;
        _fakeButtonParent = face.Image("tag_green", 148, 48).At(Anchor.Bottom, 0, 9);
        _fakeButtonText = _fakeButtonParent.Object.Rect.Text(TextRole.Number).FontSize(26).Stretch(8, 0, 8, 0);
        _progress = face.Bar(Tone.Purple, 140).At(Anchor.Bottom, 0, 16);
        _badge = face.Badge(false);
    }

    public void SetEmpty() => Show(null);

    public void Setup(HeroSoul soul)
    {
        // Has to come first: Show hides the caption, bar and timer and clears the tap action, and
        // the cases below only switch things on.
        Show(soul);
        _heroSoulIconImage.LoadSpriteByAddress(Globals.GetHeroSoulIcon(soul.Id));
        // A soul without a definition counts as needing 0 fragments, so a count of 0 already meets
        // the capture case.
        var needed = Player.MetaGame.GetHeroSoulDef(soul.Id)?.FragmentsNeeded ?? 0;
        switch (soul.State)
        {
            case SoulState.Captured or SoulState.Activated:
                var isActive = soul.State == SoulState.Activated;
                ShowCaption(isActive ? UI_SOUL_ACTIVATED : UI_SOUL_ACTIVATE, isActive ? "tag_purple" : "tag_green");
                _timeLeftClockTimer.Object.SetActive(true);
                _timeLeftClockTimer.ApplyStyle(isActive ? _countDownStyle : _hoursStyle);
                // An activated soul shows the time left until ExpiresAt by the server's clock. A
                // captured one is not running down yet, so it shows the full length for its
                // capture type, or 0 without capture info, and OnUpdate leaves it alone.
                _timeLeftClockTimer.UpdateTimer(
                    isActive
                        ? soul.ExpiresAt - Player.ServerTimeRaw
                        : (long)((Player.MetaGame.GetCaptureInfo(soul.CaptureType)?.HoursCaptured ?? 0) * 60)
                );
                _onTap = () => InspectCapturedSoulModal.Open()?.Setup(soul, true);
                break;
            // The count decides, not the state: with 10 needed, a Collecting soul at 10 lands
            // here, while a ReadyToCapture soul at 9 falls to the next case and shows its bar.
            case SoulState.Collecting or SoulState.ReadyToCapture when soul.CollectionCount >= needed:
                _bgBoxImage.SelectSpriteByIndex(ReadySprite);
                ShowCaption(UI_SOUL_CAPTURE, "tag_green");
                _onTap = () => CaptureHeroSoulModal.Open()?.Setup(soul);
                break;
            case SoulState.Collecting or SoulState.ReadyToCapture:
                _progress.Set(soul.CollectionCount, needed).Object.SetActive(true);
                _onTap = () => InspectHeroSoulModal.Open()?.Setup(soul, Modal.InspectModalViewMode.Owned);
                break;
        }
    }

    protected override void OnStart()
    {
        // The getters read the fields when called, so a tile that is given another soul needs no
        // new registration.
        _badge.AddNewGetter(() => _isNew ? 1 : 0);
        _badge.AddInfoGetter(() => Player.Inventory.HeroSoulInfoCount(ShownHeroSoul));
    }

    protected override void OnUpdate()
    {
        if (ShownHeroSoul is not { State: SoulState.Activated, ExpiresAt: not 0 } soul)
            return;
        var remaining = soul.ExpiresAt - Player.ServerTimeRaw;
        // Below 1 the whole tile is hidden, not just its timer.
        if (remaining < 1)
            Object.SetActive(false);
        else
            _timeLeftClockTimer.UpdateTimer(remaining);
    }

    private void Show(HeroSoul? soul)
    {
        ShownHeroSoul = soul;
        _onTap = null;
        _isNew = soul is not null && Player.Inventory.NewItems?.HeroSouls.Contains(soul.Id) == true;
        _button.Interactable = soul is not null;
        // An empty slot passes Invalid, which gives sprite 0.
        _bgBoxImage.SelectSpriteByIndex(GetSpriteIndex(soul?.State ?? SoulState.Invalid));
        _heroSoulIconImage.Object.SetActive(soul is not null);
        _fakeButtonParent.Object.SetActive(false);
        _progress.Object.SetActive(false);
        _timeLeftClockTimer.Object.SetActive(false);
    }

    private void ShowCaption(LocalizationGlobals.LocalizedKey caption, string plate)
    {
        _fakeButtonParent.SetArt(plate).Object.SetActive(true);
        _fakeButtonText.Show(caption);
    }

    private void OnTap()
    {
        if (_onTap is null || ShownHeroSoul is not { } soul)
            return;
        // Tapping an activated soul does not consume its new mark; in the other states that
        // happens before the modal opens.
        if (_isNew && soul.State != SoulState.Activated)
            ConsumeNewItem(soul);
        _onTap();
    }

    private static void ConsumeNewItem(HeroSoul soul) => Player.MetaGame.ConsumeNewItems(new() { HeroSouls = { soul.Id } });
}
