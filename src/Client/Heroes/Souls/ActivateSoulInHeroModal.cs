/*
 * Lists the player's captured souls in a grid and sends the picked one to the server to be
 * activated in the given hero. Setup stores the hero and fills the grid; a tap on an item swaps
 * the introduction for the soul's summary and its hours. The confirm button reads the remembered
 * item and sends the request, and the modal closes in the show step of the reply.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using static LocalizationGlobals;

/// <summary>Lets the player pick one of the captured souls and put it into a hero.</summary>
public class ActivateSoulInHeroModal : Modal, ITemplate
{
    private const int Columns = 6;

    private LocalizedRichText _heroSoulTitleText = null!;
    private LocalizedRichText _heroSoulTimeText = null!;
    private UiRect _introduction = null!;
    private LocalizedRichText _hint = null!;
    private SoulSummary _summary = null!;
    private UiRect _timerParent = null!;
    private UiRect _scrollContentParent = null!;
    /// <summary>
    /// Null until the first tap; OnActivateInHeroClicked depends on that to refuse an empty choice.
    /// </summary>
    private OwnedSoulItem? _selectedHeroSoul;
    private CharacterTypeId _heroId;

    private static Player Player => Init.Instance.Player;

    public static ActivateSoulInHeroModal Open() => OpenModal<ActivateSoulInHeroModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out _heroSoulTitleText, tone: Tone.Purple);
        var details = body.Column(Theme.GapSmall, Anchor.Center).MinHeight(260);
        _introduction = details.Column(Theme.GapSmall);
        _introduction.Image("icon_orb", 128);
        _hint = _introduction.Body();
        _summary = details.Widget<SoulSummary>().Hidden();
        _timerParent = details.Row(Theme.GapSmall).Hidden();
        _timerParent.Image("icon_clock", 48);
        _heroSoulTimeText = _timerParent.Heading().Show(InspectorTexts.Hours, 0);
        body.ScrollGrid(out _scrollContentParent, 90, 90, Columns, Theme.GapSmall, PanelStyle.Inset).FitContent(330);
        body.Button(ButtonRole.Confirm, UI_SOUL_ACTIVATE, OnActivateInHeroClicked);
    }

    /// <summary>
    /// Adds to the grid without clearing it, so it is meant to run once for each opened modal.
    /// </summary>
    public ActivateSoulInHeroModal Setup(Proto.Player.Inventory.Types.Hero hero)
    {
        _heroId = hero.Id;
        _heroSoulTitleText.Show(hero.Id.GetHeroCharacterAsset()?.LocalizedName);
        // Souls that are still collecting or already activated are left out, and a missing soul
        // list counts as empty.
        var souls = Player.Inventory.HeroSouls?.SoulsOwned.Where(soul => soul.State == SoulState.Captured).ToList() ?? [];
        _hint.Show(souls.Count > 0 ? InspectorTexts.SoulHint : UI_NO_SOULS_OWNED);
        foreach (var soul in souls)
        {
            var item = _scrollContentParent.Widget<OwnedSoulItem>();
            item.Setup(soul);
            item.Button.OnClick.Add(() => OnHeroSoulSelected(item));
        }
        // Fills the last row with empty slots. For 8 souls, 8 % 6 is 2, so cells 2 to 5 add four
        // slots and make 12. When the count divides evenly, including zero, a whole row of six
        // slots is added.
        for (var cell = souls.Count % Columns; cell < Columns; cell++)
            _scrollContentParent.Image("slot");
        return this;
    }

    public override void OnBackPressed() => OnClosePressed();

    private void OnHeroSoulSelected(OwnedSoulItem item)
    {
        // Deselecting comes first, so a second tap on the same item keeps its ring.
        _selectedHeroSoul?.Deselect();
        _selectedHeroSoul = item;
        item.Select();

        var soul = item.AttachedHeroSoul;
        // The hint gives way to the summary and stays hidden, as a selection can be changed but
        // not undone.
        _introduction.SetShown(false);
        _summary.Object.SetActive(true);
        _timerParent.Object.SetActive(true);
        _summary.Show(soul);
        _heroSoulTitleText.Show(HeroSoulName(soul.Id));
        // Only the number is replaced; the Hours text itself was set in Build. A capture type
        // without rules shows 0.
        _heroSoulTimeText.SetArguments(Player.MetaGame.GetCaptureInfo(soul.CaptureType)?.HoursCaptured ?? 0);
    }

    private void OnActivateInHeroClicked()
    {
        if (_selectedHeroSoul is null)
        {
            ZQFloatingTextManager.ShowToastText("activate_soul", UI_NO_SOUL_SELECTED);
            return;
        }

        // Both ids are read when the request is built, so it carries the soul selected at the
        // click.
        this.Send(
            Player.SessionClient.ActivateHeroSoul(
                new ActivateHeroSoulRequest { SoulUid = _selectedHeroSoul.AttachedHeroSoul.Uid, HeroId = _heroId }
            ),
            apply: reply => Player.UpdateInventoryByServer(reply.NewInventory, "soul activation"),
            show: _ => Close()
        );
    }
}
