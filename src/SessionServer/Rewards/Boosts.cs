namespace Brightoak.Server;

/// <summary>The modifiers that a mini event gives a player for as long as it runs.</summary>
internal static class Boosts
{
    /// <summary>Clients compute with these themselves, so these begin only when the client hears of the mini event.</summary>
    private static readonly ModifierType[] s_predictedByClients =
    [
        ModifierType.ExpeditionTimeScale,
        ModifierType.EnergyTimeScale,
        ModifierType.EnergyRechargeRate,
        ModifierType.KeysMultiplier,
    ];

    public static void Renew(PlayerRecord player, bool clientIsTold)
    {
        var modifiers = player.Doc.Modifiers;
        modifiers.RemoveAll(modifier => modifier.ExpireAt <= player.Now);
        foreach (var modifier in player.Rules.GetMiniEventModifiers())
            if (clientIsTold || !s_predictedByClients.Contains(modifier.ModifierType))
                modifiers.AddOnce(modifier);
    }

    /// <summary>Returns 1 without a modifier. If a transaction is named, only a modifier that includes it counts.</summary>
    public static float Boost(this PlayerRecord player, ModifierType type, InventoryTransactionType? within = null) =>
        Find(player, type, within)?.Value ?? 1;

    public static int Boosted(this PlayerRecord player, int amount, ModifierType type, InventoryTransactionType? within = null) =>
        (int)(amount * player.Boost(type, within));

    public static int BoostedEssence(this PlayerRecord player, int amount, TokenType type) =>
        Find(player, ModifierType.EssenceMultiplier, InventoryTransactionType.ElementalDungeon) is { } modifier
        && (modifier.Filters is not { ElementsTokenType: [_, ..] types } || types.Contains(type))
            ? (int)(amount * modifier.Value)
            : amount;

    private static Modifier? Find(PlayerRecord player, ModifierType type, InventoryTransactionType? within) =>
        player.Rules.GetActiveModifierByType(type, within is { } transaction ? [transaction] : null);
}
