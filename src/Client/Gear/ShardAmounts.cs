/*
 * Builds a row of shard amounts and fills it either with plain numbers or as "owned/price". Add
 * creates the labels and keeps them with their rarity; Show and SetPriceText rewrite those same
 * labels.
 */
using Proto;

namespace Brightoak.UI;

/// <summary>A row with the common, rare and epic shards.</summary>
public sealed class ShardAmounts : Component
{
    private (Rarity Rarity, UiAmount Amount)[] _amounts = [];

    public static ShardAmounts Add(UiRect parent, float size = 56)
    {
        var row = parent.Row(Theme.GapLarge).Named("Shards");
        var shards = row.Object.Add<ShardAmounts>();
        shards._amounts = Array.ConvertAll<Rarity, (Rarity, UiAmount)>(
            [Rarity.Common, Rarity.Rare, Rarity.Epic],
            rarity =>
            {
                var amount = row.Amount(null, size, true);
                amount.Icon.Tinted(Color.White).Sprite = CardSpriteSettings.Default.GetShardsCardConfig(rarity).Sprite;
                return (rarity, amount);
            }
        );
        shards.Show(null);
        return shards;
    }

    public void Show(GearUpgradeMaterial? material)
    {
        foreach (var (rarity, amount) in _amounts)
            amount.Label.Text = material.Of(rarity).ToString();
    }

    /// <summary>Writes "owned/price" for the shards that the price asks for. Returns whether there are enough of all.</summary>
    public bool SetPriceText(GearUpgradeMaterial price, GearUpgradeMaterial? owned)
    {
        foreach (var (rarity, amount) in _amounts)
        {
            // A rarity with a price of 0 is hidden, and a later call with a price of 1 or more
            // shows it again.
            amount.Object.SetActive(price.Of(rarity) >= 1);
            amount.Set(0, owned.Of(rarity) >= price.Of(rarity)).Label.Text = $"{owned.Of(rarity)}/{price.Of(rarity)}";
        }
        // With a price of 20 common and 5 rare, owning 30 and 4 gives false, because one short
        // rarity is enough to fail.
        return _amounts.All(shard => owned.Of(shard.Rarity) >= price.Of(shard.Rarity));
    }
}
