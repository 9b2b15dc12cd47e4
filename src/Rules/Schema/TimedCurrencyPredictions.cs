/// <summary>What a self-refilling balance is at a server time. Without rules, or with a stopped timer, nothing refills.</summary>
public static class TimedCurrencyPredictions
{
    extension(TimedCurrency balance)
    {
        /// <summary>Returns the seconds until the stored interval ends, even for a full balance.</summary>
        public long GetTimeToNextRefill(TimedCurrencyRules? rules, long now) =>
            balance.TimerStarted == 0 || rules is null ? 0 : Math.Max(0, balance.RefillTimer + rules.RechargeTimeSecs - now);

        public int PredictCurrentAmount(TimedCurrencyRules? rules, long now)
        {
            if (balance.TimerStarted == 0 || rules is null || balance.Amount >= rules.MaxCanOwn || rules.RechargeTimeSecs == 0)
                return balance.Amount;
            var refills = (now - balance.RefillTimer) / rules.RechargeTimeSecs;
            return (int)Math.Min(balance.Amount + rules.CurrencyPerRefill * refills, rules.MaxCanOwn);
        }

        /// <summary>Returns the seconds until the next refill, or 0 if the stored amount is full.</summary>
        public long PredictTimeToNextRefill(TimedCurrencyRules? rules, long now)
        {
            if (balance.TimerStarted == 0 || rules is null || balance.Amount >= rules.MaxCanOwn)
                return 0;
            var elapsed = now - balance.RefillTimer;
            return rules.RechargeTimeSecs == 0 ? -elapsed : rules.RechargeTimeSecs - elapsed % rules.RechargeTimeSecs;
        }
    }
}
