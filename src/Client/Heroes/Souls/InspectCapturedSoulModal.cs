/*
 * Shows one soul that is either captured or activated, and changes its button, hero portrait and
 * timer accordingly. Setup stores the soul, and IsActivated, read from it, steers both the display
 * and the later clicks. For an activated soul OnUpdate counts down to its expiry and closes the
 * modal at the end, and the button removes the soul after a confirmation. For a captured one the
 * timer stands still and the button leads to the heroes panel.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using static LocalizationGlobals;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

/// <summary>Shows a captured soul and leads to the heroes, or an activated one and removes it from its hero.</summary>
public class InspectCapturedSoulModal : Modal, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private SoulSummary _summary = null!;
    private ScalingButton _activateButton = null!;
    private ClockTimer _clockTimer = null!;
    private ScalingButton _activatedInHeroButton = null!;
    private UiImage _activatedInHeroImage = null!;
    /// <summary>
    /// Starts as an empty message and not null, so OnUpdate and IsActivated can read it before
    /// Setup has run.
    /// </summary>
    private HeroSoul _heroSoul = new();

    private static Player Player => Init.Instance.Player;

    private bool IsActivated => _heroSoul.State == SoulState.Activated;

    public static InspectCapturedSoulModal Open() => OpenModal<InspectCapturedSoulModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out _titleText, tone: Tone.Purple);
        _summary = body.Widget<SoulSummary>();
        var status = body.PanelRow(PanelStyle.Inset);
        _activatedInHeroButton = status.Tappable(OnHeroClicked, "Hero").Sized(100, 120);
        _activatedInHeroImage = _activatedInHeroButton.Face().Image(null).Stretch();
        status.Caption(InspectorTexts.SoulHint).Left().Grow();
        _clockTimer = status.Timer(width: 190);
        _activateButton = body.Button(ButtonRole.Confirm, UI_SOUL_ACTIVATE, OnClickButton).Width(340);
    }

    /// <param name="allowedHeroRedirect">Whether a tap on the soul's hero opens its inspector.</param>
    public void Setup(HeroSoul heroSoul, bool allowedHeroRedirect)
    {
        // Stored first, because IsActivated reads this field in the lines below.
        _heroSoul = heroSoul;
        _titleText.Show(HeroSoulName(heroSoul.Id));
        _summary.Show(heroSoul);
        _activateButton.SetRole(IsActivated ? ButtonRole.Danger : ButtonRole.Confirm);
        _activateButton.CaptionLabel().Show(IsActivated ? UI_REMOVE_SOUL : UI_SOUL_ACTIVATE);
        _activatedInHeroButton.Object.SetActive(IsActivated);
        // The portrait is shown for any activated soul, but reacts to taps only if the caller
        // allows the redirect.
        _activatedInHeroButton.Interactable = allowedHeroRedirect;
        _clockTimer.ApplyStyle(
            new() { TimerTextColor = Color.White, TimeUnits = IsActivated ? default : ClockTimerStyle.ETimeStyle.HOURS }
        );
        // An activated soul gets its hero's portrait and leaves the timer to OnUpdate. Otherwise
        // the timer is set once from the capture hours: 24 hours pass 1440, and missing rules pass
        // 0.
        if (IsActivated)
            Init.SetSprite(_activatedInHeroImage, heroSoul.BoundToHero.GetHeroCharacterAsset()?.portrait);
        else
            _clockTimer.UpdateTimer(60L * (Player.MetaGame.GetCaptureInfo(heroSoul.CaptureType)?.HoursCaptured ?? 0));
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Only an activated soul counts down, and an expiry of 0 is treated as having no
        // countdown.
        if (IsClosing || !IsActivated || _heroSoul.ExpiresAt == 0)
            return;

        // With an expiry of 1000, server time 999 still shows 1, and 1000 gives 0 and closes the
        // modal.
        var secondsLeft = _heroSoul.ExpiresAt - Player.ServerTimeRaw;
        if (secondsLeft < 1)
            Close();
        else
            _clockTimer.UpdateTimer(secondsLeft);
    }

    private void OnHeroClicked()
    {
        // If the hero is not in the inventory, the tap does nothing and this modal stays open.
        if (_heroSoul.BoundToHero.GetInventoryHero() is not { } hero)
            return;
        Close();
        InspectHeroModal.OpenRespectingStickyFlags().SetHero(hero, InspectModalViewMode.Owned);
    }

    /// <summary>
    /// State is checked at the click; a soul that is neither activated nor captured causes no
    /// action.
    /// </summary>
    private void OnClickButton()
    {
        if (IsActivated)
            ConfirmRemoval();
        else if (_heroSoul.State == SoulState.Captured)
            GoToHeroes();
    }

    /// <summary>
    /// Removal is sent only from the box's click handler; the second button just closes the box.
    /// </summary>
    private void ConfirmRemoval()
    {
        var box = MessageBoxSmallModal.Open().SetLocalizedTitle(UI_SOUL_REMOVE_TITLE).SetLocalizedMessage(UI_SOUL_REMOVE_BODY);
        box.RequireClick().SetClickHandler(RemoveSoul).SetLocalizedButton2Text(UI_CANCEL).SetClickButton2Handler(box.Close);
    }

    /// <summary>
    /// The reply's inventory is applied to the player, and the show step closes this modal.
    /// </summary>
    private void RemoveSoul() =>
        this.Send(
            Player.SessionClient.RemoveHeroSoul(new RemoveHeroSoulRequest { SoulUid = _heroSoul.Uid }),
            apply: reply => Player.UpdateInventoryByServer(reply.NewInventory, "soul activation"),
            show: _ => Close()
        );

    /// <summary>
    /// Closes first, then focuses the heroes panel and picks its tab. Without a main menu scene
    /// only the closing happens, and a panel of another type skips the tab.
    /// </summary>
    private void GoToHeroes()
    {
        Close();
        MainMenuScene.Instance?.SetStateFocusPanel(Proto.MainMenuScene.Types.Panel.Heroes);
        (MainMenuScene.Instance?.GetPanel(Proto.MainMenuScene.Types.Panel.Heroes) as HeroesPanel)?.SetTab(
            Proto.MainMenuScene.Types.CardsPanelTabs.TabHeroes
        );
    }
}
