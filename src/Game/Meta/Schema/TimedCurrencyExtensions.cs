using Proto;

/// <summary>What a self-refilling balance is now. Screens ask every frame, so nothing here allocates.</summary>
public static class TimedCurrencyExtensions
{
    private static Player Player => Init.Instance.Player;

    extension(TimedCurrency balance)
    {
        public TimedCurrencyRules? GetRules() =>
            (TimedCurrencyRules?)(balance.CachedRules ??= Player.GameConfiguration.FindTimedCurrencyRules(balance.RulesUsed));

        public long GetTimeToNextRefill() => balance.GetTimeToNextRefill(balance.GetRules(), Player.ServerTimeRaw);

        public int PredictCurrentAmount() => balance.PredictCurrentAmount(balance.GetRules(), Player.ServerTimeRaw);

        public long PredictTimeToNextRefill() => balance.PredictTimeToNextRefill(balance.GetRules(), Player.ServerTimeRaw);
    }
}
