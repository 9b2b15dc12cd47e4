/*
 * Builds the widgets that banners and pop-ups have in common, and stores in fields those that
 * binding updates later. A subclass calls BuildBanner or BuildPopup first, then fills the returned
 * stage and body with the helpers for images, cards and boost labels. Both frames share
 * BuildBackground, BuildRibbon, BuildPrice and BuildDecorations and differ in sizes and in a few
 * parts of their own. Labels start with placeholder arguments, which MatchChanges and the content
 * methods replace.
 */
using Brightoak.UI;
using static LocalizationEntries;
using Resource = Proto.RewardResourceRef.Types.RewardResourceType;

// The frames with which the kinds' builders begin.
public abstract partial class ProductUiTemplateControllerBase
{
    public const float BannerWidth = 720;
    public const float BannerHeight = 380;

    /// <summary>The parts of a frame that a kind fills: a stage for its image, and a column for texts and cards.</summary>
    protected readonly record struct FrameParts(
        AsyncImageLoader Background,
        ImageHost Ribbon,
        LocalizedRichText Title,
        UiRect Stage,
        UiRect Body
    );

    /// <summary>
    /// Besides the shared parts, a banner has the info button and the badge for new offers. The
    /// fields for these stay null in BuildPopup.
    /// </summary>
    protected FrameParts BuildBanner(UiRect root, string color)
    {
        root.Sized(BannerWidth, BannerHeight).At(Anchor.Top);
        // The Canvas property finds this one, which pop-ups don't get.
        root.Object.Add<UiCanvas>();
        root.Object.Add<UiRaycaster>();
        var button = root.Object.Add<ScalingButton>();
        button._downScale = 0.98f;
        // The whole banner acts as a buy button, with the same handler as the price button in it.
        button.OnClick.Add(OnClickBuy);
        var face = button.Face();

        var background = BuildBackground(face, "pack_bg_" + color);
        var stage = face.Box("Stage").Sized(270, 240).At(Anchor.Left, 20, -4);
        // The insets clear the neighbours: the stage ends at 20 + 270 = 290 from the left, and the
        // price row at 18 + 84 = 102 from the bottom. That leaves a body of 398 by 182.
        var body = face.Column(2, Anchor.Center).Stretch(296, 92, 26, 106);
        var (ribbon, title) = BuildRibbon(face, 500, 8);
        _infoButton = face.IconButton("icon_info", size: 60, onClick: OnClickInfo).At(Anchor.TopRight, -20, -20);
        _clockTimer = face.Timer(UI_ENDS_IN, width: 200).At(Anchor.BottomLeft, 22, 20);
        BuildPrice(face.Row(Theme.Gap, Anchor.Right).Sized(470, 84).At(Anchor.BottomRight, -22, 18), 250, 84);
        BuildDecorations(face, stage);
        // BuildDecorations creates the anchor, so this can't move above it. Each frame sets its
        // own position.
        _productBonusAnchor!.AnchoredPosition = new Vec2(268, 16);
        _newBadge = face.Badge(showCount: false).At(Anchor.TopRight, 4, 4);
        return new(background, ribbon, title, stage, body);
    }

    /// <summary>
    /// Unlike a banner, a pop-up has no button over its whole face and adds the line held in
    /// _nothingCharged.
    /// </summary>
    protected FrameParts BuildPopup(UiRect root, string color)
    {
        root.Sized(690, 1020).Blocker();
        var background = BuildBackground(root, "popup_bg_" + color);
        var stage = root.Box("Stage").Sized(560, 380).At(Anchor.Top, 0, -84);
        stage.Rays(560).Tinted(Color.White.WithAlpha(0.6f));
        // The stage ends at 84 + 380 = 464 from the top, so 488 leaves a gap of 24. The 228 at the
        // bottom keeps room for the timer and price row.
        var body = root.Column(Theme.GapSmall, Anchor.Center).Stretch(44, 488, 44, 228);
        var (ribbon, title) = BuildRibbon(root, 570, 36);
        _clockTimer = root.Timer(UI_ENDS_IN).At(Anchor.Bottom, 0, 154);
        BuildPrice(root.Row().Sized(620, 108).At(Anchor.Bottom, 0, 44), 360, 108);
        _nothingCharged = root.NothingCharged().FontSize(21).Sized(670, 30).At(Anchor.Bottom, 0, 14);
        BuildDecorations(root, stage);
        _productBonusAnchor!.AnchoredPosition = new Vec2(230, 130);
        // Does two jobs: the hosting modal moves its close button here, and SetProductBonusBadge
        // takes a non-null value as the sign of a pop-up.
        ModalCloseButtonPos = root.Box("Close").Sized(72, 72).At(Anchor.TopRight, 10, 18);
        return new(background, ribbon, title, stage, body);
    }

    protected static LocalizedRichText BuildDescription(UiRect body, float size = 26) => body.Body().FontSize(size);

    /// <summary>An image that the server can replace and move, showing a drawing of the shop until it does.</summary>
    protected static AsyncImageLoader BuildImage(UiRect stage, string art)
    {
        // The image is 15% taller than its stage and overlaps the edges: 276 on a banner's 240,
        // 437 on a pop-up's 380. The stage must have its size already.
        var image = stage.Image(ShopKit.Art(art), stage.SizeDelta.y * 1.15f).Object.Add<AsyncImageLoader>();
        image.SetFullAlpha();
        return image;
    }

    /// <summary>A row with a card for each of the resources. One that the product doesn't hold is left out.</summary>
    protected static void BuildCards(UiRect body, float width, params Resource[] resources)
    {
        var row = body.Row(Theme.GapSmall, Anchor.Center).Named("Cards");
        // MatchTemplate searches the children for this component and fills the cards through it,
        // so a row without it would stay unbound.
        row.Object.Add<InstantiatedCardCollection>();
        foreach (var resource in resources)
            row.Card(width).Object.Add<CardInstanceFront>().cardProxy = new() { Type = resource };
    }

    /// <summary>A card, and one behind it for a hero's special ability. Each has a holder, since records move them from its centre.</summary>
    protected static (UiImage Card, UiImage Ability) BuildCardPair(UiRect stage)
    {
        // All sizes follow from the stage's height. A pop-up's 380 gives a card of about 334
        // shifted 47 to the left, and an ability of about 254 shifted 100 to the right.
        var height = stage.SizeDelta.y * 0.88f;
        // Made before the card so that it lies behind it.
        var ability = Tilted(height * 0.76f, height * 0.3f, -12);
        // An ability's image comes without a frame.
        ability.Object.Rect.Image("frame_legendary", height * 0.76f / CardBasic.HeightFor(1, CardParts.Reward) + 10, height * 0.76f + 10);
        return (Tilted(height, height * -0.14f, 5), ability);

        UiImage Tilted(float size, float x, float degrees)
        {
            var holder = stage.Box("Holder").Sized(size, size).At(Anchor.Center, x);
            holder.LocalRotation = Rotation.FromEuler(0, 0, degrees);
            return holder.Image(null, size);
        }
    }

    /// <summary>Fills the band at the foot of the featured card with the name of its hero or spell.</summary>
    protected void BuildCardName(UiImage card)
    {
        // Must run before a card is set up, or its name has no label to go to. The font is 14% of
        // the card's height.
        _cardNameText = card.Object.Rect.Text(TextRole.Number).FontSize(card.Object.Rect.SizeDelta.y * 0.14f).Stretch();
        // Anchors as fractions keep the band in place on a card of any size: 14% to 86% across, 3%
        // to 22% up from the foot.
        _cardNameText.Object.Rect.AnchorMin = new Vec2(0.14f, 0.03f);
        _cardNameText.Object.Rect.AnchorMax = new Vec2(0.86f, 0.22f);
    }

    /// <summary>
    /// SetBoostText hides the row by way of the current level's parent, so that label must stay a
    /// direct child of the row.
    /// </summary>
    protected static (LocalizedRichText Current, LocalizedRichText New, LocalizedRichText Plus) BuildBoostLabels(UiRect body, float size)
    {
        var row = body.PanelRow(PanelStyle.Shade, Theme.GapSmall).Padding(16, 12, 16, 12);
        var current = row.Text(TextRole.Number).FontSize(size).Grow().Show(UI_LEVEL_NUMBER, 0);
        row.Image("icon_right", size + 4);
        var next = row.Text(TextRole.Number).FontSize(size).Grow().Tinted(Theme.GoodBright).Show(UI_LEVEL_NUMBER, 0);
        var plus = row.Tag(null, out var plate, Tone.Green).Show(UI_LEVEL_BOOST_NUMBER, 0);
        // The tag hangs 28 below the row, and the spacer that follows keeps the next element from
        // covering it.
        plate.At(Anchor.Bottom, 0, -28);
        body.Spacer(26);
        return (current, next, plus);
    }

    private static AsyncImageLoader BuildBackground(UiRect parent, string art)
    {
        var background = parent.Background($"{Globals.SHOP_TEMPLATES_ADDRESS_BASE}/{art}.png").Object.Add<AsyncImageLoader>();
        background.SetFullAlpha();
        return background;
    }

    /// <summary>The ribbon's second sprite is colourless, to be tinted.</summary>
    private static (ImageHost, LocalizedRichText) BuildRibbon(UiRect parent, float width, float y)
    {
        var ribbon = parent.Images(width, 104, "ribbon_red", "ribbon_grey").At(Anchor.Top, 0, y);
        return (ribbon, ribbon.Object.Rect.Title().FontSize(42).Stretch(78, 14, 78, 24));
    }

    /// <summary>
    /// Creates the discount column and the buy button that UpdatePriceDiscount and UpdateButtons
    /// work on. The 190 of the column and the button's width must fit into the row: 440 of 470 on a
    /// banner, 550 of 620 in a pop-up.
    /// </summary>
    private void BuildPrice(UiRect row, float width, float height)
    {
        var discount = row.Column(0, Anchor.Center).Width(190);
        _discountVariant = discount.Object;
        _discountText = discount.Tag(null, out _).Show(UI_SHOP_DISCOUNT_PCT_OFF, 0);
        _listPriceText = discount.Text(TextRole.Number).FontSize(26).Height(34);
        // The width of 100 lasts until UpdatePriceDiscount fits the line to the price.
        _strike = _listPriceText.Object.Rect.Image("white", 100, 4).Tinted(Theme.Bad);
        // Otherwise the line couldn't change its width while staying 4 thick.
        _strike.PreserveAspect = false;
        _strike.Transform.LocalRotation = Rotation.FromEuler(0, 0, 7);

        _buyButton = row.Button(ButtonRole.Confirm, null, OnClickBuy).Sized(width, height);
        _costText = _buyButton.CaptionLabel();
        // The tag's plate is kept apart from its text because MatchChanges hides the plate for
        // products with a stock of one.
        _packCount = _buyButton.Face().Tag(null, out _packCountParent, Tone.Blue).Show(UI_PURCHASABLE_NUMBER, 0);
        _packCountParent.At(Anchor.TopRight, 8, 24);
    }

    private void BuildDecorations(UiRect frame, UiRect stage)
    {
        _counterParent = frame.Box("Counters");
        // Gets a size but no position, which the calling frame sets afterwards.
        _productBonusAnchor = frame.Box("Bonus").Sized(170, 170);
        _stickerImage = frame.Box("Sticker").Sized(140, 140).At(Anchor.TopLeft, -8, -6).AsyncImage(140).Hidden();
        _stickerText = _stickerImage.Object.Rect.Text(TextRole.Number).FontSize(30).Fitted().Stretch(24);
        // Sits on the stage, not the frame, so it stays at the image's corner in both layouts.
        _cornerBannerText = stage.Tag(null, out _cornerBannerParent);
        _cornerBannerParent.At(Anchor.TopRight, 0, -16).LocalRotation = Rotation.FromEuler(0, 0, -8);
    }
}
