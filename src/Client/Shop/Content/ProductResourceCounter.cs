using Brightoak.UI;
using Proto;
using ChestContents = Proto.Chest.Types.ChestContents;
using RandomCardType = Proto.ProductCounterAnchor.Types.RandomCards.Types.CardType;

/// <summary>A number such as "x5" that the server places over a product's image, for one resource of its content.</summary>
public class ProductResourceCounter : Component, ITemplate
{
    private Label _counterText = null!;
    private Label _shadowText = null!;

    public void Build(UiRect root)
    {
        root.Sized(220, 60);
        _shadowText = root.Number().FontSize(46).Tinted(Theme.Ink).Stretch(3, 4, -3, -4);
        _counterText = root.Number().FontSize(46);
    }

    public void SetupProduct(ProductContent content, ProductCounterAnchor anchor)
    {
        var count = Count(content.ChestContent, anchor);
        _counterText.Enabled = _shadowText.Enabled = count is not null;
        if (count is not var (min, max))
            return;
        SetAmount(min, max, default, default);
        anchor.Trs?.ApplyTo(Object.Rect);
    }

    public void SetAmount(int amount, Color textColor, Color shadowColor) => SetAmount(amount, amount, textColor, shadowColor);

    /// <summary>A fully transparent black keeps the authored colour.</summary>
    public void SetAmount(int min, int max, Color textColor, Color shadowColor)
    {
        _counterText.Text = _shadowText.Text = min == max ? $"x{min}" : $"x{min}-{max}";
        if (textColor != default)
            _counterText.Color = textColor;
        if (shadowColor != default)
            _shadowText.Color = shadowColor;
    }

    private static (int Min, int Max)? Count(ChestContents? contents, ProductCounterAnchor anchor) =>
        anchor switch
        {
            { Essence: { } essence } => RewardTools.CountEssence(contents, essence.Element, essence.Purity),
            { RandomCards: { CardType: RandomCardType.Spells } cards } => RewardTools.CountRandomSpellCards(contents, cards.Rarity),
            { RandomCards: { CardType: RandomCardType.Heroes } cards } => RewardTools.CountRandomHeroCards(contents, cards.Rarity),
            { RandomCards: { } cards } => RewardTools.CountRandomCards(contents, cards.Rarity),
            { HasGold: true } => RewardTools.CountGold(contents),
            { GearShards: { } shards } => RewardTools.CountGearShards(contents, shards.Rarity),
            { HeroCard.CharacterId: CharacterTypeId.None } => Exactly(contents?.FixedReward?.HeroCards.FirstOrDefault()?.Count ?? 0),
            { HeroCard: { } hero } => Exactly(RewardTools.CountHeroCards(contents, hero.CharacterId)),
            { HasGems: true } => RewardTools.CountGems(contents),
            { HasEnergyAbsolute: true } => Exactly(RewardTools.CountEnergy(contents)),
            { HasEnergyMultiple: true } => Exactly(RewardTools.CountEnergyMultiplier(contents)),
            { RandomGear: { } gear } => RewardTools.CountRandomGearPieces(contents, gear.Rarity),
            _ => null,
        };

    private static (int, int) Exactly(int amount) => (amount, amount);
}
