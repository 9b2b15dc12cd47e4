/*
 * Shows the chosen gear with the shards it yields and sends the salvage request. Both Setup
 * overloads end in Show, which lays out one large card or a grid of small ones. A press goes
 * through OnSalvagePressed, which asks again if epics are included, and then SalvageAction sends
 * the uids. After a success GearWasSalvaged is set and the modal closes, so an opener can read the
 * result in its closing callback.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using GearPieceData = Proto.Player.Inventory.Types.GearPieceData;

/// <summary>Turns one or several pieces of gear into shards. Epic pieces need a second confirmation.</summary>
public class SalvageGearModal : Modal, ITemplate
{
    /// <summary>
    /// Narrows the boost lookup in Show to modifiers that apply to gear salvage.
    /// </summary>
    private static readonly InventoryTransactionType[] _modifierIncludeIn = [InventoryTransactionType.GearSalvage];

    private List<GearPieceData> _pieces = [];
    private ShardAmounts _yield = null!;
    private CardBasic _cardTemplate = null!;
    private UiRect _gridContainer = null!;
    private RoutingScrollRect _gridView = null!;
    private BoostBadge _boostBadge = null!;
    /// <summary>
    /// True from the sending of a request until it is done; OnSalvagePressed ignores presses during
    /// that time.
    /// </summary>
    private bool _salvageRequestPending;

    public bool GearWasSalvaged { get; private set; }

    public static SalvageGearModal Open() => OpenModal<SalvageGearModal>();

    /// <summary>
    /// Sums the yield piece by piece from rarity and level. MultiSalvageBottomPanel uses it too, so
    /// its total and the modal's agree. No pieces give an empty total.
    /// </summary>
    public static GearUpgradeMaterial YieldOf(IEnumerable<GearPieceData> pieces)
    {
        var total = new GearUpgradeMaterial();
        foreach (var piece in pieces)
            total.Add(Init.Instance.MetaGame.CalcSalvageMaterialAmount(piece.Def().Rarity, piece.Level));
        return total;
    }

    public void Build(UiRect root)
    {
        var body = Frame(UI_GEAR_SALVAGE_TITLE);
        // Serves as the large card for a single piece and as the pattern that Show copies for
        // several.
        _cardTemplate = body.Card(220, CardParts.Name);
        _gridView = body.ScrollGrid(out _gridContainer, 104, 104, 5, style: PanelStyle.Inset).FitContent(450);
        body.Body(MSG_CONFIRM_SALVAGE);
        var result = body.Panel(PanelStyle.Inset);
        result.Heading(UI_SALVAGE_RESULT);
        _yield = ShardAmounts.Add(result, 72);
        _boostBadge = result.Widget<BoostBadge>().At(Anchor.TopRight, 16, 20);
        body.Button(ButtonRole.Danger, UI_SALVAGE, OnSalvagePressed, icon: "icon_hammer");
    }

    public SalvageGearModal Setup(GearPieceData gear) => Show([gear]);

    public SalvageGearModal Setup(IEnumerable<GearInfo> gearPieces) => Show([.. gearPieces.Select(entry => entry.GearPiece)]);

    public override void OnBackPressed() => OnClosePressed();

    private SalvageGearModal Show(List<GearPieceData> pieces)
    {
        _pieces = pieces;
        // Only a count of exactly one takes the single card. An empty list goes the other way,
        // shows an empty grid, and the salvage button then does nothing.
        if (pieces is [var only])
            _cardTemplate.Setup(CardSetup.CreateGearCard(only.Id, 1));
        else
            pieces.ForEach(piece =>
            {
                var card = Instantiate(_cardTemplate, _gridContainer);
                card.Setup(CardSetup.CreateGearCard(piece.Id, 1), CardLayoutOption.ShowCardName(false));
                // Without a name the card is only the piece itself, which says nothing of its rarity.
                var plate = card.Object.Rect.Background("card_common");
                plate.ShowRarity("card", piece.Def().Rarity);
                // The plate is added after the card's own content, so it is moved to the first
                // place to lie behind it.
                plate.Transform.SiblingIndex = 0;
            });
        _cardTemplate.Object.SetActive(pieces.Count == 1);
        _gridView.Object.SetActive(pieces.Count != 1);

        _yield.Show(YieldOf(pieces));
        _boostBadge.Setup(Init.Instance.MetaGame.GetActiveModifierByType(ModifierType.ShardsMultiplier, _modifierIncludeIn));
        _boostBadge.Show(true, true);
        return this;
    }

    private void OnSalvagePressed()
    {
        if (_salvageRequestPending || _pieces.Count == 0)
            return;
        var epicSalvageCount = _pieces.Count(piece => piece.Def().Rarity == Rarity.Epic);
        // With two epics among five pieces the message names 2, and SalvageAction runs only from
        // its click handler. Without epics the request goes out at once.
        if (epicSalvageCount == 0)
            SalvageAction();
        else
            MessageBoxSmallModal
                .Open()
                .SetLocalizedTitle(UI_WARN_SALVAGE_EPICS_TITLE)
                .SetLocalizedMessage(UI_WARN_SALVAGE_EPICS_BODY, epicSalvageCount)
                .SetLocalizedButtonText(UI_SALVAGE)
                .SetClickHandler(SalvageAction)
                .RequireClick();
    }

    private void SalvageAction()
    {
        GearDisplay.PlaySound("salvage");
        _salvageRequestPending = true;
        // Closed by the back key, the modal could not tell its opener that the selected pieces are gone.
        InputEnabled = false;
        this.Send(
            Init.Instance.Player.SessionClient.MultiSalvageGear(
                new MultiSalvageGearRequest { GearUids = { _pieces.Select(piece => piece.Uid) } }
            ),
            apply: HandleSalvageRequestEndSuccess,
            show: _ =>
            {
                // This has to be set before Close, because the opener's callback reads it when the
                // modal closes. The emptied list makes a late press on the button return early.
                GearWasSalvaged = true;
                _pieces.Clear();
                Close();
            },
            done: () =>
            {
                _salvageRequestPending = false;
                InputEnabled = true;
            }
        );
    }

    private static void HandleSalvageRequestEndSuccess(MultiSalvageGearResponse reply)
    {
        var player = Init.Instance.Player;
        player.UpdateInventoryByServer(reply.NewInventory, "Salvage successful");

        // A player without saved loadouts gets an empty list, which the model would report as an error.
        if (reply.SavedLoadouts.Count > 0)
            player.UpdateSavedLoadoutsByServer(reply.SavedLoadouts, "Salvage Gear");
    }
}
