using Brightoak.UI;
using Proto;
using static LocalizationEntries;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

public partial class PurchaseChestModal : ITemplate
{
    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = _panelRectTransform = Frame(null, out Name);
        body.Object.Get<LinearLayout>()!.Spacing = Theme.Gap;
        var ribbon = Name.Transform.Parent!.Object;
        ribbon.Get<UiImage>()!.Enabled = false;
        NameBgImage = ribbon.Rect.Images(0, 0, "ribbon_blue", "ribbon_purple").Stretch();
        NameBgImage.Transform.SiblingIndex = 0;

        var stage = body.Box("Stage").Height(230);
        stage.Rays(360);
        ChestImage = stage.Image(null, 240).At(Anchor.Center, 0, 8);

        var cards = body.Box("Cards").Grow().Backed(PanelStyle.Inset);
        _cardContentArea = cards.ContentArea(130, CardsPerRow, 6).Stretch(Theme.Gap);

        var rows = body.ScrollList(out var list, Theme.GapSmall, PanelStyle.Inset).FitContent(720);
        _rootOldContent = rows.Object;
        BuildAmountRows(list);

        PurchaseButton = body.Button(ButtonRole.Confirm, UI_CLOSE, Close).Width(340);
        PurchaseButtonText = PurchaseButton.CaptionLabel();
    }

    private void BuildAmountRows(UiRect list)
    {
        var art = CardSpriteSettings.Default;
        var basics = Cells(list);
        _coinsAmountText = Cell(basics, UiArt.Get("icon_coin"), UI_GOLD);
        _gemsAmountText = Cell(basics, UiArt.Get("icon_gem"), UI_GEMS);
        _commonCardsAmountText = HeroCell(Rarity.Common, UI_COMMON_HERO_CARDS);
        _rareCardsAmountText = HeroCell(Rarity.Rare, UI_RARE_HERO_CARDS);
        _epicCardsAmountText = HeroCell(Rarity.Epic, UI_EPIC_HERO_CARDS);
        _commonSpellCardsAmountText = SpellCell(Rarity.Common, UI_COMMON_SPELL_CARDS);
        _rareSpellCardsAmountText = SpellCell(Rarity.Rare, UI_RARE_SPELL_CARDS);
        _epicSpellCardsAmountText = SpellCell(Rarity.Epic, UI_EPIC_SPELL_CARDS);

        _gearTitleText = list.Heading(UI_GEAR).FontSize(28);
        var gear = Cells(list);
        _commonGearAmountText = GearCell(Rarity.Common);
        _rareGearAmountText = GearCell(Rarity.Rare);
        _epicGearAmountText = GearCell(Rarity.Epic);

        var essences = Section(list, UI_ESSENCES, out _essencesPanel);
        foreach (var element in Enum.GetValues<ElementalType>())
        foreach (var purity in (TokenType[])[TokenType.Essence, TokenType.PureEssence, TokenType.PrimalEssence])
        {
            var icon =
                element == ElementalType.Neutral
                    ? UiArt.Get(Globals.GetAnyElementSpriteAddress(purity))
                    : UiArt.Get(Globals.GetElementSpriteAddressByType(element, purity));
            _essenceAmountTexts[(element, purity)] = Cell(essences, icon, LocalizationGlobals.GetLocalizedKey(purity));
        }
        _soulParent = Section(list, UI_CHEST_SOULS, out _soulsPanel);

        Label HeroCell(Rarity rarity, LocalizedKey name) => Cell(basics, art.GetRandomHeroCardConfig(rarity).Sprite, name, rarity);
        Label SpellCell(Rarity rarity, LocalizedKey name) => Cell(basics, art.GetRandomSpellCardConfig(rarity).Sprite, name, rarity);
        Label GearCell(Rarity rarity) =>
            Cell(gear, art.GetRandomGearCardConfig(rarity).Sprite, LocalizationGlobals.GetLocalizedKey(rarity), rarity);
    }

    private static UiRect Cells(UiRect parent) => parent.Grid(286, 84, 2, Theme.GapSmall);

    private static UiRect Section(UiRect list, LocalizedKey title, out SceneObject section)
    {
        section = list.Column(Theme.GapSmall).Object;
        section.Rect.Heading(title).FontSize(28);
        return Cells(section.Rect);
    }

    /// <summary>Returns the label of the amount, whose parent is the cell.</summary>
    private static Label Cell(UiRect grid, Sprite? icon, LocalizedKey name, Rarity rarity = Rarity.Invalid)
    {
        var cell = grid.Box("Cell").Backed(PanelStyle.Paper);
        if (rarity != Rarity.Invalid)
            cell.Image("card_blank_" + rarity.ToString().ToLowerInvariant(), 56, 67).At(Anchor.Left, 14, 2);
        cell.Image(null, rarity == Rarity.Invalid ? 64 : 48)
            .At(Anchor.Left, rarity == Rarity.Invalid ? 10 : 18, 4)
            .Tinted(Color.White)
            .Sprite = icon;
        cell.Caption(name).FontSize(22).Fitted().Left().Stretch(80, 44, 8, 10);
        return cell.Literal(TextRole.Heading).FontSize(30).Left().Stretch(80, 8, 8, 40);
    }

    private Label BuildSoulRow(List<SoulQuality> qualities)
    {
        if (qualities is [SoulQuality.Invalid])
            return Cell(_soulParent, CardSpriteSettings.Default.GetHeroSoulCardConfig(SoulQuality.Invalid).Sprite, HRS_QUALITY_RANDOM);

        var row = _soulParent.PanelRow(gap: 0).Padding(10, 4, 14, 8);
        foreach (var quality in qualities)
            row.Image(null, qualities.Count > 2 ? 48 : 64).Tinted(Color.White).Sprite = CardSpriteSettings
                .Default.GetHeroSoulCardConfig(quality)
                .Sprite;
        return row.Literal(TextRole.Heading).FontSize(30).Right().Grow();
    }
}
