/*
 * Reduces a prize to one image, a type, a name and sometimes an amount or a rarity. Build lays out
 * the image and the label, and each Setup then works in layers: SetIcon picks by the first
 * matching kind of reward, gear shards replace that choice, and a custom image address is loaded
 * last. The label is written at the end from what those steps left in RewardName and
 * _rewardAmount. Build has to run before Setup, which uses the loader and label it creates.
 */
using CharacterAssets;
using Proto;

namespace Brightoak.UI;

/// <summary>Sums a prize up in one image and a name; a single hero, spell or piece of gear is shown as itself. It can be given any size.</summary>
public class PrizeRewardVisual : Component, ITemplate
{
    public enum ERewardType
    {
        Chest = 0,
        Cards = 1,
        Gears = 2,
        Gems = 3,
        Gold = 4,
        GearCard = 5,
        SpellCard = 6,
        HeroCard = 7,
        Shard = 8,
    }

    public sealed class VisualOptions
    {
        public bool ShowText { get; set; } = true;
        public bool ShowSpecifiedCard { get; set; } = true;
        public string? CustomImageAddress { get; set; }

        /// <summary>Counts only without <see cref="ShowText"/>.</summary>
        public bool ShowAmount { get; set; }
    }

    private Label _rewardText = null!;
    /// <summary>
    /// Written by ShowAmount, so it holds digits for gems, gold and shards.
    /// </summary>
    private string _rewardAmount = "";

    public static Sprite? GoldCardSprite => CardSpriteSettings.Default.GoldCardSprite;
    public static Sprite? GemsCardSprite => CardSpriteSettings.Default.GemsCardSprite;

    public AsyncImageLoader ImageLoader { get; private set; } = null!;
    public ERewardType ShowedRewardRewardType { get; private set; }
    public string RewardName { get; private set; } = "";
    /// <summary>
    /// Set by the single hero and single spell cases, where a missing definition gives the default
    /// value.
    /// </summary>
    public Rarity RewardRarity { get; private set; }

    public void Build(UiRect root)
    {
        ImageLoader = root.Sized(140, 160).AsyncImage(140).Stretch(0, 0, 0, 16);
        _rewardText = root.Number().Outlined().FontSize(26).Stretch(-8, 0, -8, 0);
        // Keeps the label within 0.26 of the height, so its share holds at whatever size the
        // visual is given.
        _rewardText.Object.Rect.AnchorMax = new Vec2(1, 0.26f);
    }

    public void Setup(Prize? itemReward, VisualOptions? options = null)
    {
        if (itemReward is null)
            return;

        options ??= new VisualOptions();
        SetIcon(itemReward, options.ShowSpecifiedCard);
        // Has to follow SetIcon to win over it: a prize with 100 gold and 3 epic materials ends up
        // as Shard with the text "3".
        if (RewardVisual.ShardCardOf(itemReward) is { } shard)
            ShowAmount(ERewardType.Shard, shard.Amount, shard.Config?.Sprite);
        if (!string.IsNullOrEmpty(options.CustomImageAddress))
            ImageLoader.LoadSpriteByAddress(options.CustomImageAddress);
        _rewardText.Text =
            options.ShowText ? RewardName
            : options.ShowAmount ? _rewardAmount
            : "";
    }

    private void SetIcon(Prize prize, bool showSpecifiedCard)
    {
        // The first match wins, so the order is the priority: chest, cards, gems, gold, gear. A
        // prize with 50 gold and one gear piece shows the gold.
        switch (prize)
        {
            // Looks at the first chest, however many there are. If it has no definition, the cases
            // below are tried.
            case { ChestPrizes: [var first, ..] } when World.GetChestDef(first.Id) is { } chest:
                Name(ERewardType.Chest, new LocalizationGlobals.LocalizedKey("MetaGameTexts", chest.Title));
                ImageLoader.LoadSpriteByAddress(Globals.GetChestSpriteAddress(chest.ChestVisual));
                break;
            // Spells are not tested here: one hero with two spells still shows the hero, while two
            // heroes with one spell show as Cards.
            case { HeroCards: [var hero] } when showSpecifiedCard:
                var asset = NewCharacterAssets.Instance!.GetCharacterAsset(hero.Id, true);
                Name(ERewardType.HeroCard, asset?.LocalizedName);
                ImageLoader.SetStaticSprite(asset?.portrait);
                RewardRarity = World.GetHeroDef(hero.Id)?.Rarity ?? default;
                break;
            case { HeroCards.Count: 0, SpellCards: [var spell] } when showSpecifiedCard:
                Name(ERewardType.SpellCard, NewCharacterAssets.Instance!.GetSpellAsset(spell.TypeId)?.LocalizedName);
                ImageLoader.SetStaticSprite(NewCharacterAssets.Instance.GetSpellCardFront(spell.TypeId, true));
                RewardRarity = World.GetSpellDef(spell.TypeId)?.Rarity ?? default;
                break;
            // Reached by several cards, or by a single one when showSpecifiedCard is off. It sets
            // no image or name itself.
            case { HeroCards.Count: > 0 } or { SpellCards.Count: > 0 }:
                ShowedRewardRewardType = ERewardType.Cards;
                break;
            case { Gems: > 0 }:
                ShowAmount(ERewardType.Gems, prize.Gems, GemsCardSprite);
                break;
            case { Gold: > 0 }:
                ShowAmount(ERewardType.Gold, prize.Gold, GoldCardSprite);
                break;
            // A single piece without a definition drops to the Gears case.
            case { GearPieces: [var piece] } when showSpecifiedCard && World.GetGearDef(piece.Id) is { } gear:
                Name(ERewardType.GearCard, gear.LocalizedName);
                ImageLoader.LoadSpriteByAddress(Globals.GetGearSpriteAddress(gear));
                break;
            case { GearPieces.Count: > 0 }:
                ShowedRewardRewardType = ERewardType.Gears;
                break;
        }
    }

    private void Name(ERewardType type, LocalizationGlobals.LocalizedKey? name)
    {
        ShowedRewardRewardType = type;
        RewardName = name?.GetLocalizedString() ?? "";
    }

    /// <summary>
    /// Name and amount get the same digits, so ShowText and ShowAmount both print "250" for 250
    /// gold.
    /// </summary>
    private void ShowAmount(ERewardType type, int amount, Sprite? sprite)
    {
        ShowedRewardRewardType = type;
        RewardName = _rewardAmount = amount.ToString();
        ImageLoader.SetStaticSprite(sprite);
    }
}
