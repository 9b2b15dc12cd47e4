/*
 * Puts a card's data on its face: name, sprite, level, rarity, emblems and badge. Setup calls
 * these methods in turn, and ArrangeFace comes last because it places name, level and amount by
 * what the labels then hold. Many widgets are optional, and a card built without one skips that
 * step. UpdateCardSpriteSize runs again after the layout and when the rectangle changes, since its
 * offset depends on the size.
 */
using Brightoak.UI;
using Proto;
using static CardLayoutOption;
using static LocalizationGlobals;

public partial class CardBasic
{
    /// <summary>These sprites have a frame and a name band of their own; all others are put on a blank card.</summary>
    private bool IsPortrait => _cardSetup is { CardType: CardType.Hero or CardType.Spell or CardType.HeroSkin or CardType.LevelBoost };

    /// <summary>Enlarges and moves the sprite so that its hot area fills the card.</summary>
    public void UpdateCardSpriteSize()
    {
        if (_specialGraphics != SpecialGraphics.None || (_cardScaleRoot ?? _imageToModify?.Object.Rect) is not { } target)
            return;

        // The card is null before the first setup, and the rectangle can change earlier than that;
        // scale 1 and no offset then apply.
        var config = _cardSetup?.Config;
        var size = config?.HotAreaSize ?? Vec2.One;
        // A hot area of 0.8 x 0.5 gives 1 / 0.5 = 2, so its smaller side fills the card. An area
        // larger than 1 x 1 doesn't shrink the sprite.
        var scale = MathF.Max(1, 1 / MathF.Min(size.x, size.y));
        target.LocalScale = new Vec3(scale, scale, 1);
        // The offset is a fraction of the rectangle: 0.1 on a width of 200 moves the sprite by 20.
        target.AnchoredPosition = target.Size * (config?.HotAreaOffset ?? Vec2.Zero);
    }

    protected void SetName(Label? label)
    {
        if (label is null)
            return;

        // Only the upper-case bit changes, so the label's other styles survive, and a reused card
        // loses an earlier format.
        label.Style = _cardNameFormat == NameFormat.UpperCase ? label.Style | TextStyle.UpperCase : label.Style & ~TextStyle.UpperCase;
        var literal = _showCardName ? _cardSetup.Name ?? "" : "";
        if (label is not LocalizedRichText localized)
            label.Text = literal;
        else if (_cardSetup.LocalizedName is { } name)
            localized.Show(_showCardName ? name : LocalizationEntries.EMPTY);
        else
            localized.SetNonLocalizedText(literal);
    }

    protected void SetSprite(UiImage image)
    {
        var card = _cardSetup;
        _imageToModify = image;
        if (!string.IsNullOrEmpty(card.SpriteAddress))
            Init.Instance.LoadSpriteFromAddress(image, card.SpriteAddress, null, card.SpriteReleaseAfterLoad);
        else if ((card.Sprite ?? card.Config?.Sprite) is { } sprite)
            Init.SetSprite(image, sprite);
        else
            EngineLog.Write(
                LogLevel.Error,
                $"No sprite for Card: Name {card.Name}, Toast {card.ToastText}, Type {card.CardType}, Owned {card.CardsOwned}"
            );

        // The rectangle is filled out before it is measured, because the offset is multiplied by
        // its size.
        if (card.Config?.HasCustomHotArea == true)
            (_cardScaleRoot ?? image.Object.Rect).Fill();
        UpdateCardSpriteSize();
    }

    protected void SetLevelText(LocalizedKey? key)
    {
        if (_levelText is LocalizedRichText localized)
            localized.Show(key ?? LocalizationEntries.EMPTY);
        else
            _levelText?.Text = key?.GetLocalizedString() ?? "";
    }

    protected void SetLevelBoostText(LocalizedKey? key)
    {
        // Without a key or a label the banner goes off, so a reused card loses an earlier boost.
        _levelBoostBannerParent?.SetActive(key is not null && _levelBoostText is not null);
        _levelBoostText?.Show(key);
        var parent = _cardSetup.CardType switch
        {
            CardType.Hero => _levelHeroBoostBannerParent,
            CardType.Spell => _levelSpellBoostBannerParent,
            _ => null,
        };
        if (key is not null && parent is not null)
            _levelBoostBannerParent?.Transform.SetParent(parent, false);
    }

    protected void SetNotificationBadge()
    {
        if (_notificationBadge is null)
            return;
        // Setup can run many times on one card, and without this the getters would pile up.
        _notificationBadge.ClearAllGetters();
        _notificationBadge.AddInfoGetter(GetNotificationInfoCount);
        _notificationBadge.AddNewGetter(GetNotificationNewCount);
    }

    /// <summary>
    /// With the prefix x, 5 and a maximum of 10 give x5-10, 5 and 3 give x5, and 5 without a
    /// maximum gives x5. An amount of -1 gives an empty text in all these cases.
    /// </summary>
    private static string FormatAmount(CardSetup card) =>
        card.AmountRangeMax == CardSetup.NoAmount || card.AmountRangeMax == card.Amount
            ? (card.Amount is -1 or CardSetup.NoAmount ? "" : card.AmountPrefix + card.Amount)
        : card.Amount < 0 ? ""
        : card.AmountRangeMax < card.Amount ? card.AmountPrefix + card.Amount
        : $"{card.AmountPrefix}{card.Amount}-{card.AmountRangeMax}";

    /// <summary>
    /// Exactly one of the two images is left active, so a reused card doesn't show the other one as
    /// well.
    /// </summary>
    private UiImage SelectImage()
    {
        var icon = _specialGraphics == SpecialGraphics.PlayerIcon && _playerIconRoot is not null ? _playerIconImage : null;
        _playerIconRoot?.SetActive(icon is not null);
        _cardImage.Object.SetActive(icon is null);
        return icon ?? _cardImage;
    }

    private void SetProgressOfCard()
    {
        _progressOfCardBar?.Setup(new LevelOfCardBar.BarConfig(this, _cardSetup));
        if (_showMaxLevel && _cardSetup.IsMaxLevel())
            _progressOfCardBar?.SetMaxLevel();
    }

    private void SetRarity()
    {
        var card = _cardSetup;
        var hasRarity = card.Rarity != Rarity.Invalid;
        _rarityGlow?.Enabled = hasRarity && card.CardType is not (CardType.Gear or CardType.GearMaterial);
        _rarityGlow?.Color = card.Rarity.GetRarityColor();
        _rarityText?.Object.SetActive(hasRarity || card.EssenceType != 0);
        _rarityText?.Color = card.Rarity.GetRarityColor();
        if (hasRarity)
            _rarityText?.Show(GetLocalizedKey(card.Rarity));
        else if (card.EssenceType != 0)
            _rarityText?.Show(LocalizationEntries.UI_ESSENCE, GetLocalizedKey(card.EssenceType).GetLocalizedString());
    }

    private void SetEmblems()
    {
        var card = _cardSetup;
        _roleImage?.Enabled = card.RoleSprite is not null;
        _roleImage?.Sprite = card.RoleSprite;

        _elementImage?.Enabled = card.CardType == CardType.Hero;
        if (card.CardType == CardType.Hero)
            _elementImage?.SetArt(Globals.GetElementSpriteAddressByType(card.ElementalType, TokenType.Essence));

        // The text's parent is the mana picture, so a negative cost hides both; a cost of 0 is
        // shown.
        _manaCostText?.Transform.Parent!.Object.SetActive(card.ManaCost >= 0);
        _manaCostText?.Text = card.ManaCost.ToString();
    }

    private void SetElementGlow()
    {
        if (_elemenatGlowImage is not { } glow)
            return;
        glow.Enabled = _cardSetup.ShowElementalColor;
        // The glow's list lacks the plain entry with which the list of _back starts, so its index
        // is one lower: a value of 2 gives 1 here.
        glow.SelectSpriteByIndex((int)_cardSetup.Rarity - 1);
        glow.Color = _cardSetup.ElementalType.GetElementalColor();
    }

    /// <summary>Fits the face to the kind of card and to the texts that it shows. An item without any text stands alone, in the centre.</summary>
    private void ArrangeFace()
    {
        var showsName = _showCardName && _cardNameText is not null;
        var showsAmount = _cardAmountText?.Text.Length > 0;
        var isBare = !IsPortrait && _centerImageIfNoText && !showsName && !showsAmount;

        var name = _showCardName && _nameInBand is not null ? _cardSetup.LocalizedName?.GetLocalizedString() ?? _cardSetup.Name : null;
        // "Fire Hammers" has 12 characters and a space, so it gets 42 more units. A single long
        // word can't be broken and gets 0, as does a name on a card with a level label, which sits
        // right above the band.
        var secondLine = _levelText is null && name is { Length: > NameLineLength } && name.Contains(' ') ? NameLineHeight : 0;
        // Also runs with 0, which takes back the second line of an earlier card.
        PlaceName(secondLine);
        _back.Enabled = !IsPortrait && !isBare;
        _back.SelectSpriteByIndex((int)(_cardSetup.Config?.Backing ?? _cardSetup.Rarity));
        _rim.Enabled = _cardSetup.NeedsFrame;
        if (_cardSetup.NeedsFrame)
            _imageHolder.Stretch(14, 8, 14, 26);
        else if (IsPortrait || isBare)
            _imageHolder.Stretch();
        else
            _imageHolder.Stretch(24, 24, 24, BandHeight + 5 + secondLine);

        // The amount, or else the level, takes the name's band whenever that is free.
        var isBandTaken = showsName && _cardSetup.LocalizedName != LocalizationEntries.EMPTY && _cardNameText!.Object.ActiveSelf;
        // A free band puts the amount at 2. Above a name it goes to 66 - 4 = 62, or to 104 over
        // two lines, and with a level label to 66 + 52 - 10 = 108.
        var above =
            !isBandTaken ? 2
            : _levelText is null ? BandHeight - 4 + secondLine
            : BandHeight + LevelHeight - 10;
        _amountHolder?.AnchoredPosition = new Vec2(0, above);
        _cardAmountText?.Align = isBandTaken ? TextAlign.Right : TextAlign.Center;
        // The level stands at 66 - 2 = 64 above a name or an amount and drops to 9 when the band
        // is free.
        _levelHolder?.AnchoredPosition = new Vec2(0, isBandTaken || showsAmount ? BandHeight - 2 : 9);
        // The holder's margins may just have changed, and with them the size on which the sprite's
        // offset depends.
        UpdateCardSpriteSize();
    }

    /// <summary>1 if the player can afford the next rank of one of the hero's skills.</summary>
    private int GetNotificationInfoCount()
    {
        // AlwaysShow gives 1 here and 0 in GetNotificationNewCount, so the badge shows it as
        // information and not as something new.
        if (_notificationIconMode != NotificationIconMode.IfValid)
            return _notificationIconMode == NotificationIconMode.AlwaysShow ? 1 : 0;
        return
            _cardSetup is HeroCardSetup card && Init.IsItSasfe && card.HeroId.GetInventoryHero() is { } hero && PassiveRanks.CanBuyAny(hero)
            ? 1
            : 0;
    }

    private int GetNotificationNewCount() =>
        _notificationIconMode == NotificationIconMode.IfValid
        && _cardSetup is HeroCardSetup card
        && Init.IsItSasfe
        && Init.Instance.MetaGame.ShowHeroPowerUpgradesAsNew(card.HeroId)
            ? 1
            : 0;
}
