/*
 * Registers a modal template and two named samples that open it. Each sample opens the modal first
 * and then hands it a sequence of card models together with the card parts to draw, and the modal
 * lays them out in a grid. The models come from the player's inventory and game configuration,
 * which are read when a sample is opened, not when it is registered.
 */
using Brightoak.UI;
using Proto;
using static CardSetup;

namespace Brightoak;

/// <summary>Samples of every kind of card.</summary>
[Feature]
public static class CardsFeature
{
    public static void Register()
    {
        UiTemplates.AddModal<CardSamplesModal>();
        AppSamples.Add("cards-rewards", static () => CardSamplesModal.Open().Show(Rewards(), CardParts.Reward), "Veteran");
        AppSamples.Add("cards-collection", static () => CardSamplesModal.Open().Show(Collection(), CardParts.Collection));
    }

    /// <summary>
    /// The collection expression is evaluated in full, so the inventory is read before Show builds
    /// its grid. With fewer than 15 heroes or 10 spells, Take yields what there is.
    /// </summary>
    private static IEnumerable<CardSetup> Collection()
    {
        var inventory = Init.Instance.Player.Inventory;
        return
        [
            .. inventory.Heroes.Take(15).Select(hero => CreateHeroCardFromInventory(hero.Id)),
            .. inventory.Spells.Take(10).Select(spell => CreateSpellCardFromInventory(spell.TypeId)!),
        ];
    }

    /// <summary>
    /// As an iterator it creates each card only when Show asks for the next one, so the lookups run
    /// while the grid is being filled. The lookups at index 0 need at least one entry in each of
    /// those lists.
    /// </summary>
    private static IEnumerable<CardSetup> Rewards()
    {
        var settings = CardSpriteSettings.Default;
        var config = Init.Instance.Player.GameConfiguration;
        var hero = config.Heroes.Heroes_[0].Id;
        yield return CreateGoldCard(1250, settings.GoldCard, PrefixType.Plus);
        // 45 is the upper end of a range, so this card stands for 20 to 45 gems.
        yield return CreateGemsCard(20, settings.GemsCard, PrefixType.Empty, 45);
        yield return CreateEnergyCard(15, settings.EnergyCard, PrefixType.Plus);
        yield return CreateKeyCard(3, settings.KeyCard);
        yield return CreateEventCurrencyCardPlaceholder(120);
        yield return CreateTimedCurrencyCard(2, TimedCurrencyType.BotBattle, PrefixType.Cross);
        yield return CreateStoneCard(StoneType.StoneEnergy5, settings.EnergyStone, 2, PrefixType.Cross);
        yield return CreateElementalCard(
            new ElementalTokenStack
            {
                ElementalType = ElementalType.Fire,
                TokenType = TokenType.PureEssence,
                Count = 6,
            },
            settings.GenericEssenceCard,
            PrefixType.Cross
        );
        // Goes through the inventory, so the card has the player's own level if the hero is owned
        // and the not-owned state otherwise.
        yield return CreateHeroCardFromInventory(hero, 12, PrefixType.Cross);
        yield return CreateSpellCardFromInventory(config.Spells.Spells_[0].TypeId, 4, PrefixType.Cross)!;
        foreach (var rarity in (Rarity[])[Rarity.Common, Rarity.Rare, Rarity.Epic])
        {
            yield return CreateGearMaterialCard(30, rarity, settings.GetShardsCardConfig(rarity), PrefixType.Cross);
            yield return CreateGearCard(World.GetGearInDropTable(null, rarity)[0].Id);
        }
        yield return CreateUnknownCard(
            Rarity.Common,
            settings.UnknownCommonHero,
            LocalizationGlobals.GetHeroCardToast(Rarity.Common),
            10,
            14
        );
        yield return CreateUnknownCard(Rarity.Rare, settings.UnknownRareSpell, LocalizationGlobals.GetSpellCardToast(Rarity.Rare), 3);
        yield return CreateUnknownCard(Rarity.Epic, settings.UnknownGearEpic, LocalizationGlobals.GetGearCardToast(Rarity.Epic), 1);
        yield return CreateChestCard(config.Chests.Chests[0].Id);
        yield return CreateHeroSoulCard(config.HeroSouls.HeroSouls_[0].Id, 2);
        yield return CreateHeroSoulCard(1, 3, SoulQuality.Three, SoulCaptureType.Small, settings.SoulQuality3);
        yield return CreateHeroSkinCard(config.HeroSkins.HeroSkins_[0].Id);
        yield return CreateDefaultHeroSkinCard(hero);
        yield return CreatePlayerIconCard((PlayerIconId)2);
        yield return CreatePlayerIconFrameCard((PlayerIconFrameId)2);
        yield return CreateHeroLevelBoostCard(new HeroLevelBoost { HeroId = hero, LevelsToBoost = 3 });
    }

    private sealed class CardSamplesModal : Modal, ITemplate
    {
        private UiRect _body = null!;

        public static CardSamplesModal Open() => OpenModal<CardSamplesModal>();

        /// <summary>
        /// Show adds its grid to this body, so Build has to run first.
        /// </summary>
        public void Build(UiRect root) => _body = FullScreenFrame(LocalizationEntries.UI_REWARDS);

        public void Show(IEnumerable<CardSetup> cards, CardParts parts)
        {
            // The cell height is computed from the same width and parts that the cards are created
            // with, so these have to change together.
            var grid = _body.Grid(130, CardBasic.HeightFor(130, parts), 5, 16);
            // Card types without an entry in the table, such as TimedCurrency, fall back to the
            // default instead of throwing.
            foreach (var card in cards)
                grid.Card(130, parts).Setup(card, CardCollection.CardSettingsWithToast.OptionsByCardType.GetValueOrDefault(card.CardType));
        }
    }
}
