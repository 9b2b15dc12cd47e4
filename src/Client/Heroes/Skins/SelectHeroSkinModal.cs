/*
 * Shows a hero's skins as a scrolling row of cards, with a larger preview, name and description of
 * the selected one. Setup fills the row and selects the equipped skin; a tap on a card runs
 * SelectSkin, which refreshes the preview and the button. The button equips an owned skin through
 * a server request and otherwise follows the product's redirect. While the modal lives, each
 * inventory change runs Setup again, so the cards are reused and the locks follow ownership.
 */
using Brightoak.UI;
using Proto;
using Proto.Api.Session;
using static LocalizationEntries;
using static LocalizationGlobals;
using Hero = Proto.Player.Inventory.Types.Hero;

/// <summary>Lets the player put a skin on a hero, or leads to where a missing one is sold.</summary>
public class SelectHeroSkinModal : Modal, ITemplate
{
    /// <summary>
    /// A hero with two skins still gets four cards, the last two shown as empty slots.
    /// </summary>
    private const int MinSlots = 4;

    /// <summary>
    /// Grows but never shrinks: Setup runs repeatedly and reuses these cards, so surplus ones are
    /// emptied instead of removed.
    /// </summary>
    private readonly List<SelectSkinCard> _displayedCards = [];

    private SelectSkinCard _currentCard = null!;
    private LocalizedRichText _skinNameText = null!;
    private LocalizedRichText _description = null!;
    private ScalingButton _setButton = null!;
    private UiRect _cardsRoot = null!;
    private SelectSkinCard? _selectedSkin;
    private CharacterTypeId _heroId;

    private static Player Player => Init.Instance.Player;

    public static SelectHeroSkinModal Open() => OpenModal<SelectHeroSkinModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(UI_SELECT_SKIN, tone: Tone.Purple);
        var preview = body.Row(Theme.GapLarge);
        _currentCard = preview.Widget<SelectSkinCard>().Sized(250, 300);
        var texts = preview.Column(Theme.GapSmall, Anchor.Center).Grow();
        _skinNameText = texts.Heading().FontSize(42);
        _description = texts.Body();
        body.ScrollRow(out _cardsRoot, 200, 16, PanelStyle.Inset);
        _cardsRoot.Padding(16);
        _setButton = body.Button(ButtonRole.Confirm, UI_SET_HERO_SKIN, OnButtonClicked).Width(460);
    }

    public void Setup(Hero stats)
    {
        _heroId = stats.Id;
        // Default is placed first because the selection below falls back to index 0.
        List<HeroSkinId> skins =
        [
            HeroSkinId.Default,
            .. Player.GameConfiguration.HeroSkins.HeroSkins_.Where(skin => skin.HeroId == _heroId).Select(skin => skin.Id),
        ];
        // Adds only the cards that are missing. With 6 skins the first call creates 6 cards, and a
        // repeated call creates none.
        while (_displayedCards.Count < Math.Max(skins.Count, MinSlots))
            _displayedCards.Add(_cardsRoot.Widget<SelectSkinCard>());

        foreach (var (index, card) in _displayedCards.Index())
        {
            card.SetEmpty(index >= skins.Count);
            if (index < skins.Count)
                SetSkinSegment(card, skins[index]);
        }
        // IndexOf gives -1 when the current skin is not in the list, and Max turns that into 0,
        // the default skin.
        SelectSkin(_displayedCards[Math.Max(0, skins.IndexOf(Player.MetaGame.GetSkinId(_heroId, stats.Skin)))]);
    }

    public override void OnBackPressed() => Close();

    protected override void OnStart()
    {
        base.OnStart();
        Player.InventoryChangedEvent += OnInventoryChanged;
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        // The null checks allow for Init or its player being gone already when the modal is
        // destroyed.
        Init.Instance?.Player?.InventoryChangedEvent -= OnInventoryChanged;
    }

    /// <summary>
    /// Runs Setup again with the fresh hero, which also moves the selection back to the equipped
    /// skin. Does nothing while closing or when the hero is not in the inventory.
    /// </summary>
    private void OnInventoryChanged()
    {
        if (!IsClosing && _heroId.GetInventoryHero() is { } hero)
            Setup(hero);
    }

    /// <summary>
    /// The default skin is built from the hero's id, since the value Default alone does not tell
    /// which hero it belongs to.
    /// </summary>
    private CardSetup GetSkinSetup(HeroSkinId skinId)
    {
        var card = skinId == HeroSkinId.Default ? CardSetup.CreateDefaultHeroSkinCard(_heroId) : CardSetup.CreateHeroSkinCard(skinId);
        card.LocalizedName = GetHeroSkinTitle(skinId);
        return card;
    }

    private void SetSkinSegment(SelectSkinCard card, HeroSkinId skinId)
    {
        card.SkinId = skinId;
        card.Setup(GetSkinSetup(skinId));
        card.SetLock(!Player.MetaGame.DoesPlayerOwnHeroSkin(skinId));
        // The handler captures the card and SelectSkin reads its SkinId at the tap, so a reused
        // card selects the skin it holds then.
        card.SetOnClickCallback(_ => SelectSkin(card));
    }

    private void SelectSkin(SelectSkinCard card)
    {
        // The old card is deselected first, so that selecting the same card again leaves it
        // outlined.
        _selectedSkin?.SetSelected(false);
        _selectedSkin = card;
        card.SetSelected(true);
        _currentCard.Setup(GetSkinSetup(card.SkinId));
        // The large card is only a preview; its buttons are switched off after each Setup.
        _currentCard.SetEnableButtons(false);
        _skinNameText.Show(GetHeroSkinTitle(card.SkinId));
        _description.Show(GetHeroSkinDescription(card.SkinId));

        UpdateButton(card.SkinId);
    }

    /// <summary>
    /// For a skin the player does not own, the caption tells where to get it, matching the redirect
    /// in OnButtonClicked.
    /// </summary>
    private void UpdateButton(HeroSkinId skinId)
    {
        var isOwned = Player.MetaGame.DoesPlayerOwnHeroSkin(skinId);
        _setButton.SetRole(isOwned ? ButtonRole.Confirm : ButtonRole.Special);
        _setButton.CaptionLabel().Show(isOwned ? UI_SET_HERO_SKIN : ProductFinder.GetProductInfo(skinId).LocalizedLocationDescription);
    }

    private void OnButtonClicked()
    {
        var skinId = _selectedSkin!.SkinId;
        // Ownership is read again at the click instead of being remembered from UpdateButton.
        if (Player.MetaGame.DoesPlayerOwnHeroSkin(skinId))
            OnEquipClicked(skinId);
        else
            ProductFinder.GetProductInfo(skinId).RedirectToProductAction();
    }

    /// <summary>
    /// The reply's inventory is handed to the player in apply; the toast belongs to the show step.
    /// </summary>
    private void OnEquipClicked(HeroSkinId skinId) =>
        this.Send(
            Player.SessionClient.HandleHeroSkinEquip(new HeroSkinEquipRequest { HeroId = _heroId, SkinToEquip = skinId }),
            apply: reply => Player.UpdateInventoryByServer(reply.NewInventory, "Equipped hero skin"),
            show: _ => ZQFloatingTextManager.ShowToastText("skin_set", MSG_HERO_SKIN_SET)
        );
}
