namespace Brightoak.Server;

internal static class Vouchers
{
    public static AcceptVoucherResponse Accept(PlayerRecord player, AcceptVoucherRequest request)
    {
        var code = request.VoucherCode.Trim().ToUpperInvariant();
        var voucher = player.Realm.Content.Vouchers.GetValueOrDefault(code) ?? throw new Refusal(Error.VoucherUnknownCode);
        Refusal.If(player.Doc.RedeemedVouchers.Any(redeemed => redeemed.Code == code), Error.VoucherAlreadyUsed);
        Refusal.If(player.Level < voucher.Filter?.MinPlayerLevel, Error.VoucherRequirementNotMet);

        var prize = NextPrize(voucher, player.Db.Number($"SELECT taken FROM vouchers WHERE code = {code}"));
        player.Db.Execute($"INSERT INTO vouchers VALUES ({code}, 1) ON CONFLICT DO UPDATE SET taken = taken + 1");
        player.Doc.RedeemedVouchers.Add(new DbPlayer.Types.RedeemedVouchers { Code = code, RedeemedAt = player.Now });
        return new() { Prize = prize, Reward = { player.Grant(prize, ChestSource.Unknown) } };
    }

    /// <summary>The payouts are used up in their order.</summary>
    private static Prize NextPrize(VoucherPayouts voucher, long taken) =>
        voucher.Payouts.FirstOrDefault(payout => (taken -= payout.StockInitial) < 0)?.Prize ?? throw new Refusal(Error.VoucherNoStock);
}
