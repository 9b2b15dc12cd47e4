/*
 * Builds the display data for cards of souls, level boosts, skins, player icons, gear, chests and
 * rewards that are rolled later. Most factories call the shared Create, which sets the type, name,
 * toast and amount, and then overwrite single fields before they return the new object. Chests and
 * gear go to subclasses that fill themselves from their definitions. Several factories read rules
 * or assets while they run, so those have to be loaded first.
 */
using CharacterAssets;
using Proto;
using static LocalizationEntries;
using static LocalizationGlobals;

public partial class CardSetup
{
    public static CardSetup CreateHeroSoulCard(HeroSoulId id, int fragments)
    {
        var card = CreateHeroSoulCard(id, fragments, default);
        // Counted once, when the card is made; without an inventory it stays at -1, which means
        // not counted.
        card.CardsOwned = Owned?.GetSoulFragmentCount(id) ?? -1;
        return card;
    }

    public static CardSetup CreateHeroSoulCard(HeroSoulId id, int amount, SoulCaptureType soulCaptureType)
    {
        var card = Create(CardType.HeroSoul, HeroSoulName(id), amount, PrefixType.Cross);
        card.LevelText = LocalizationEntries.EMPTY;
        card.SpriteAddress = Globals.GetHeroSoulIcon(id);
        card.SpriteReleaseAfterLoad = false;
        return card;
    }

    /// <summary>A soul of which only the quality is known, or not even that.</summary>
    public static CardSetup CreateHeroSoulCard(
        int amountMin,
        int amountMax,
        SoulQuality quality,
        SoulCaptureType soulCaptureType,
        CardConfig? cardConfig
    )
    {
        // The login check has to come before Rules, which goes straight through Init.Instance.
        // Before login, or for a quality without info, the name is empty.
        var name =
            quality == SoulQuality.Invalid ? HRS_QUALITY_RANDOM
            : CanAccessSingletons() && Rules.GetQualityInfo(quality) is { } info ? LocalizedKey.FromCompoundFormat(info.LocalizedName, null)
            : LocalizationEntries.EMPTY;
        // A range of 5 to 10 gives Amount 5, AmountRangeMax 10 and the prefix "x"; NoAmount as the
        // maximum means a single amount.
        return Create(CardType.HeroSoul, name, amountMin, PrefixType.Cross, amountMax)
            .WithBalance(cardConfig, LocalizationEntries.EMPTY, -1);
    }

    /// <summary>
    /// A hero without an asset still gets a card, only with a null Sprite.
    /// </summary>
    public static CardSetup CreateHeroLevelBoostCard(HeroLevelBoost boost) =>
        CreateLevelBoostCard(boost.LevelsToBoost, boost.HeroId.GetHeroCharacterAsset()?.portrait);

    public static CardSetup CreateSpellLevelBoostCard(SpellLevelBoost boost) =>
        CreateLevelBoostCard(boost.LevelsToBoost, boost.SpellId.GetSpellAsset()?.cardFront);

    public static CardSetup CreateHeroSkinCard(HeroSkinId skinId)
    {
        var hero = Rules.GetHeroSkinDef(skinId)?.HeroId.GetHeroCharacterAsset();
        var name = UI_HERO_SKIN_FULL_NAME.CopyWithArguments(
            GetHeroSkinTitle(skinId).GetLocalizedString(),
            hero?.LocalizedName.GetLocalizedString() ?? ""
        );
        var card = Create(CardType.HeroSkin, name);
        card.NeedsFrame = skinId == HeroSkinId.Default;
        // The default skin borrows the hero's bare portrait, hence the frame; other skins have a
        // card sprite of their own.
        card.Sprite = card.NeedsFrame ? hero?.NonRarityPortrait : NewCharacterAssets.Instance!.GetHeroSkinCardSprite(skinId);
        return card;
    }

    /// <summary>
    /// The caller names the hero, so no skin definition is looked up, and the title is shown
    /// without the hero's name.
    /// </summary>
    public static CardSetup CreateDefaultHeroSkinCard(CharacterTypeId typeId)
    {
        var card = Create(CardType.HeroSkin, GetHeroSkinTitle(HeroSkinId.Default));
        card.Sprite = typeId.GetHeroCharacterAsset()?.NonRarityPortrait;
        card.NeedsFrame = true;
        return card;
    }

    public static CardSetup CreatePlayerIconCard(PlayerIconId playerIcon)
    {
        // The argument is turned into text here, so it keeps the language that was active when the
        // card was made.
        var card = Create(CardType.PlayerIcon, UI_ICON_TITLE.CopyWithArguments(GetLocalizedKey(playerIcon).GetLocalizedString()));
        card.SpriteAddress = Globals.GetPlayerIconAddress(playerIcon);
        return card;
    }

    public static CardSetup CreatePlayerIconFrameCard(PlayerIconFrameId playerIconFrameId)
    {
        var card = Create(
            CardType.PlayerIconFrame,
            UI_ICON_FRAME_TITLE.CopyWithArguments(GetLocalizedKey(playerIconFrameId).GetLocalizedString())
        );
        card.SpriteAddress = Globals.GetPlayerIconFrameAddress(playerIconFrameId);
        return card;
    }

    public static ChestCardSetup CreateChestCard(string chestId) => new(chestId);

    /// <summary>
    /// The initializer runs after the constructor and replaces its NoAmount; an unknown id throws.
    /// </summary>
    public static GearCardSetup CreateGearCard(GearPiece.Types.GearId id, int amount = 1) => new(id) { Amount = amount };

    /// <summary>A reward that is rolled later, such as "a rare hero".</summary>
    public static CardSetup CreateUnknownCard(
        Rarity rarity,
        CardConfig? cardConfig,
        LocalizedKey? toastText,
        int amountMin,
        int amountMax = NoAmount,
        PrefixType prefix = PrefixType.Cross
    )
    {
        var card = Create(CardType.Unknown, LocalizationEntries.EMPTY, amountMin, prefix, amountMax);
        card.Rarity = rarity;
        // Replaces the empty toast that Create copied from the name, even when toastText is null.
        card.ToastLocalizedText = toastText;
        return card.WithBalance(cardConfig, LocalizationEntries.EMPTY, -1);
    }

    private static CardSetup CreateLevelBoostCard(int levels, Sprite? sprite)
    {
        // Three levels give Amount 3 with the prefix "+".
        var card = Create(CardType.LevelBoost, LocalizationEntries.EMPTY, levels, PrefixType.Plus);
        card.LevelText = LocalizationEntries.EMPTY;
        card.Sprite = sprite;
        card.ToastLocalizedText = UI_LEVEL_BOOST_NUMBER.CopyWithArguments(levels);
        return card;
    }
}
