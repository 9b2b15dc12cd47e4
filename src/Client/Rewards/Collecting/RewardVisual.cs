/*
 * Shows a prize as a stock icon with a line of text, or an icon alone. Build creates all the icons
 * hidden on top of each other, and both Setup overloads go through ShowOnly to turn on the right
 * one. For a prize, the chest art is then loaded by address, and a gear material card borrows the
 * cards image. ShowCount picks the text by its own priority. ShardCardOf also serves
 * PrizeRewardVisual, so a change to it affects both visuals.
 */
using Proto;
using static LocalizationEntries;

namespace Brightoak.UI;

/// <summary>Sums a prize up in one image and a count. It is 120 square and can be given any other size.</summary>
public class RewardVisual : Component, ITemplate
{
    public enum ERewardIcon
    {
        Chest = 0,
        Cards = 1,
        Gems = 2,
        Coins = 3,
        EventCurrency = 4,
        Shard = 5,
    }

    public sealed class VisualOptions
    {
        public bool ShowText { get; set; } = true;
    }

    private UiImage _coinsImage = null!;
    private UiImage _gemsImage = null!;
    private UiImage _cardsImage = null!;
    private UiImage _chestImage = null!;
    private UiImage _eventCurrency = null!;
    private LocalizedRichText _rewardText = null!;

    public void Build(UiRect root)
    {
        root.Sized(120, 120);
        _chestImage = Icon("icon_chest");
        _coinsImage = Icon("icon_coin");
        _gemsImage = Icon("icon_gem");
        _cardsImage = Icon("icon_cards");
        _eventCurrency = Icon("icon_token");
        _rewardText = root.Text(TextRole.Number).Outlined().FontSize(26).Stretch(-10, 0, -10, 0);
        // Limits the text to 0.3 of the height, whatever size the visual is given.
        _rewardText.Object.Rect.AnchorMax = new Vec2(1, 0.3f);

        UiImage Icon(string art) => root.Image(art).Stretch(4, 0, 4, 12).Hidden();
    }

    public void Setup(Prize itemReward, VisualOptions? options = null)
    {
        var shard = ShardCardOf(itemReward);
        // The first kind present wins, so 5 gems and 100 gold show the gem icon. Null hides every
        // icon, which is also the start for a prize of gear materials alone.
        ShowOnly(
            itemReward.ChestPrizes.Count > 0 ? ERewardIcon.Chest
            : itemReward.HeroCards.Count + itemReward.SpellCards.Count > 0 ? ERewardIcon.Cards
            : itemReward.Gems > 0 ? ERewardIcon.Gems
            : itemReward.Gold > 0 ? ERewardIcon.Coins
            : itemReward.EventCurrency.Count > 0 ? ERewardIcon.EventCurrency
            : null
        );
        // The chest icon has no fixed look: its sprite follows the id of the first chest.
        if (itemReward.ChestPrizes.Count > 0)
            Init.Instance.LoadSpriteFromAddress(
                _chestImage,
                Globals.GetChestSpriteAddressById(itemReward.ChestPrizes[0].Id),
                releaseAfterLoad: true
            );
        // Runs after ShowOnly, which would otherwise put the stock art back. The icon chosen there
        // stays active, so a prize with gold and materials has both images on.
        if (shard is not null)
        {
            _cardsImage.Sprite = shard.Config?.Sprite;
            _cardsImage.Object.SetActive(true);
        }

        // Setup with a bare icon hides the text, so a reused visual needs it turned on again.
        _rewardText.Object.SetActive(true);
        if (options?.ShowText ?? true)
            ShowCount(itemReward, shard);
        else
            _rewardText.Show(EMPTY);
    }

    /// <summary>Shows an image without a prize or a count. Chests and shards have none of their own.</summary>
    public void Setup(ERewardIcon icon)
    {
        // Shard equals none of the values ShowOnly tests, so it hides every icon without being
        // mapped to null.
        ShowOnly(icon == ERewardIcon.Chest ? null : icon);
        _rewardText.Object.SetActive(false);
    }

    /// <summary>The card of the rarest gear material in the prize, if it has any.</summary>
    internal static CardSetup? ShardCardOf(Prize prize)
    {
        // Tries epic, then rare, then common, and drops the rest: 2 epic and 5 rare give a card
        // for 2 epic. A prize without materials reaches the last arm with an amount of 0 and gets
        // no card.
        var (amount, rarity) = prize.GearMaterials switch
        {
            { Epic: > 0 } materials => (materials.Epic, Rarity.Epic),
            { Rare: > 0 } materials => (materials.Rare, Rarity.Rare),
            var materials => (materials?.Common ?? 0, Rarity.Common),
        };
        return amount > 0
            ? CardSetup.CreateGearMaterialCard(
                amount,
                rarity,
                CardSpriteSettings.Default.GetShardsCardConfig(rarity),
                CardSetup.PrefixType.Plus
            )
            : null;
    }

    private void ShowOnly(ERewardIcon? icon)
    {
        _chestImage.Object.SetActive(icon == ERewardIcon.Chest);
        // Restores the stock art, because Setup may have put a shard sprite on this image for an
        // earlier prize.
        _cardsImage.SetArt("icon_cards").Object.SetActive(icon == ERewardIcon.Cards);
        _gemsImage.Object.SetActive(icon == ERewardIcon.Gems);
        _coinsImage.Object.SetActive(icon == ERewardIcon.Coins);
        _eventCurrency.Object.SetActive(icon == ERewardIcon.EventCurrency);
    }

    // The order differs from that of the images, so a mixed prize shows one part and counts another.
    private void ShowCount(Prize prize, CardSetup? shard)
    {
        // Order: shards, event currency, gold, gems, spells, heroes. With 5 gems and 100 gold the
        // text counts the gold. Event currency shows the last stack, and the spell and hero
        // numbers count stacks, not the copies in them.
        if (shard is not null)
            _rewardText.SetNonLocalizedText($"{shard.Amount} {shard.LocalizedName?.GetLocalizedString()}");
        else if (prize.EventCurrency.Count > 0)
            _rewardText.SetNonLocalizedText($"{prize.EventCurrency[^1].Count}");
        else if (prize.Gold > 0)
            _rewardText.Show(UI_NUMBER_COINS, prize.Gold);
        else if (prize.Gems > 0)
            _rewardText.Show(UI_NUMBER_GEMS, prize.Gems);
        else if (prize.SpellCards.Count > 0)
            _rewardText.Show(UI_NUMBER_SPELL, prize.SpellCards.Count);
        else if (prize.HeroCards.Count > 0)
            _rewardText.Show(UI_NUMBER_HERO, prize.HeroCards.Count);
        else
            _rewardText.Show(EMPTY);
    }
}
