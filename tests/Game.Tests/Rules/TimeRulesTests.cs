/*
 * Checks the rules that depend on the clock: energy and ticket refills, account days, event
 * windows, banners and the daily dungeon reset. The sample clock stands at noon, and cases are
 * given as seconds before or after it. A test moves either the stored timestamps or
 * State.ServerTimeRaw, never waiting for real time. Most cases sit exactly on a boundary or one
 * second beside it, since the rules differ in whether the boundary itself counts.
 */
using Proto;
using static Proto.SpecialEvents.Types;

public class TimeRulesTests : RulesTest
{
    private const long Now = SampleState.Noon;

    /// <summary>
    /// One energy takes 270 seconds. After 1000 there are three refills, so 3 becomes 6 and the
    /// next is due in 4 * 270 - 1000 = 80. A rate of 1.5 turns 3 refills into 4.5, cut to 4. A time
    /// scale of 2 halves the interval to 135; a scale of 0 is ignored, and a huge one leaves an
    /// interval of one second. A modifier expiring right now no longer counts. Energy stops at 10,
    /// and a timer in the future gives no refill and a wait of at most 270.
    /// </summary>
    [Theory]
    [InlineData(1000, ModifierType.Invalid, 0f, 1, 6, 80)]
    [InlineData(1000, ModifierType.EnergyRechargeRate, 1.5f, 1, 7, 80)]
    [InlineData(1000, ModifierType.EnergyRechargeRate, 1.5f, 0, 6, 80)]
    [InlineData(270, ModifierType.EnergyTimeScale, 2f, 1, 5, 135)]
    [InlineData(1000, ModifierType.EnergyTimeScale, 0f, 1, 6, 80)]
    [InlineData(2, ModifierType.EnergyTimeScale, 1e9f, 1, 5, 1)]
    [InlineData(10000, ModifierType.Invalid, 0f, 1, 10, 260)]
    [InlineData(-540, ModifierType.Invalid, 0f, 1, 3, 270)]
    public void EnergyRechargesFromTheStoredTimer(long elapsed, ModifierType type, float value, long expiresIn, int energy, long nextIn)
    {
        Inventory.Wallet.Energy = 3;
        Inventory.EnergyTimerStarted = 1;
        Inventory.EnergyRefillTimer = Now - elapsed;
        State.Modifiers =
        [
            new Modifier
            {
                ModifierType = type,
                Value = value,
                ExpireAt = Now + expiresIn,
            },
        ];
        Assert.Equal((energy, nextIn), (Rules.Energy(), Rules.SecondsToNextEnergy()));
    }

    /// <summary>
    /// The predicted values include refills already due, the stored wait does not. After 7300
    /// seconds two tickets have come in and the next is 3500 away, while the stored timer has
    /// simply run out at 0. Refills stop at 5, but a balance of 7 is left alone and has no
    /// predicted wait. A timer 100 seconds ahead adds those to the hour.
    /// </summary>
    [Theory]
    [InlineData(2, 7300, 4, 3500, 0)]
    [InlineData(2, 7200, 4, 3600, 0)]
    [InlineData(4, 10800, 5, 3600, 0)]
    [InlineData(7, 100, 7, 0, 3500)]
    [InlineData(2, -100, 2, 3700, 3700)]
    public void TicketsRefillByTheHour(int stored, long elapsed, int amount, long predictedWait, long storedWait)
    {
        var rules = new TimedCurrencyRules
        {
            MaxCanOwn = 5,
            RechargeTimeSecs = 3600,
            CurrencyPerRefill = 1,
        };
        var balance = new TimedCurrency
        {
            Amount = stored,
            TimerStarted = 1,
            RefillTimer = Now - elapsed,
        };
        Assert.Equal(
            (amount, predictedWait, storedWait),
            (balance.PredictCurrentAmount(rules, Now), balance.PredictTimeToNextRefill(rules, Now), balance.GetTimeToNextRefill(rules, Now))
        );
        // Without rules there is nothing to refill by, so the stored amount comes back.
        Assert.Equal(stored, balance.PredictCurrentAmount(null, Now));
    }

    [Fact]
    public void AScheduledRefillKeepsTheLaterOnes()
    {
        Config.TimedCurrencies.Rules.Add(new TimedCurrencyRules { MaxCanOwn = 5 });
        Inventory.Wallet.TimedCurrency.Add(new TimedCurrency { Type = TimedCurrencyType.BotBattle, ScheduledRefills = { Now - 5, Now } });

        var balance = Rules.GetTimedCurrency(TimedCurrencyType.BotBattle)!;
        // Only the first refill is in the past; the one at exactly Now is not due yet.
        Assert.Equal((5, Now - 5), (balance.Amount, balance.RefillTimer));
        // The spent amount survives the next call, which shows that the first refill was used up
        // and that the balance returned is the stored one.
        balance.Amount = 1;
        Assert.Equal(1, Rules.GetTimedCurrency(TimedCurrencyType.BotBattle)!.Amount);
        State.ServerTimeRaw++;
        Assert.Equal(5, Rules.GetTimedCurrency(TimedCurrencyType.BotBattle)!.Amount);
    }

    /// <summary>
    /// Midnight is 43200 seconds from noon, and the day changes on that very second. An offset of
    /// one hour brings 40000 to 43600, past midnight for the player but not in UTC. Times before
    /// the first day must round down: -43201 is day -1, where plain division would give 0.
    /// </summary>
    [Theory]
    [InlineData(43199, 0, 0, 0)]
    [InlineData(43200, 0, 1, 1)]
    [InlineData(40000, 3600, 1, 0)]
    [InlineData(-43201, 0, -1, -1)]
    public void AccountDaysChangeAtMidnight(long elapsed, long utcOffset, int playerDay, int utcDay)
    {
        State.ServerTimeRaw += elapsed;
        State.UtcOffset = utcOffset;
        Assert.Equal((playerDay, utcDay), (Rules.GetPlayerEpochDays(), Rules.GetPlayerEpochDaysUTC()));
    }

    /// <summary>
    /// The end is exclusive for both lookups. The start is not: at its first second an event is
    /// already current but not yet the active mode.
    /// </summary>
    [Theory]
    [InlineData(-1, 1, true, true)]
    [InlineData(0, 1, true, false)]
    [InlineData(-1, 0, false, false)]
    public void AnEventRunsUntilJustBeforeItsEnd(long from, long to, bool current, bool active)
    {
        State.CurrentSpecialEvents =
        [
            new Event
            {
                Id = "e",
                ActiveState = ActiveState.CanRun,
                TimeValidity = Range(from, to),
                AreaScheduler = { new AreaScheduler { Id = 1 } },
            },
        ];
        Assert.Equal(
            (current, active),
            (Rules.GetCurrentSpecialEvent("e") is not null, Rules.GetCurrentActiveSpecialEventMode() is not null)
        );
        // An area is live only while its event is current and has a scheduler for it. Area 2 has
        // none.
        Assert.Equal(current, Rules.IsEventAreaLive("e", 1));
        Assert.False(Rules.IsEventAreaLive("e", 2));
        Assert.Equal(-1, Rules.GetWaveChallengeEnergyCost("unknown", 1));
    }

    /// <summary>
    /// The banner shows from 3600 seconds before the start until 60 after the end. With a run of
    /// 1000 seconds that is -3600 to 1060, both ends included.
    /// </summary>
    [Theory]
    [InlineData(-3601, false)]
    [InlineData(-3600, true)]
    [InlineData(0, true)]
    [InlineData(1060, true)]
    [InlineData(1061, false)]
    public void AnEventsBannerComesBeforeItAndOutlastsIt(long sinceItsStart, bool isShown)
    {
        State.CurrentSpecialEvents =
        [
            new Event
            {
                Id = "e",
                ActiveState = ActiveState.CanRun,
                TimeValidity = Range(-sinceItsStart, 1000 - sinceItsStart),
                BannerVisibility = new()
                {
                    HoursBefore = new() { Seconds = 3600 },
                    HoursAfter = new() { Seconds = 60 },
                },
            },
        ];
        Assert.Equal(isShown, Rules.GetEventBannersToShow(true).Count == 1);
    }

    /// <summary>
    /// Three completed floors put the player on floor 4. Once the day's end is reached, even to the
    /// second, the old floors no longer count and the quest is back at floor 1.
    /// </summary>
    [Theory]
    [InlineData(1, 4)]
    [InlineData(0, 1)]
    public void ADungeonQuestStartsOverWhenTheDayEnds(long dayEndsIn, int floor)
    {
        State.ElementalDungeonInfo = new() { TomorrowTimeStamp = Now + dayEndsIn };
        State.GameProgress.ElementalDungeon.CompletedFloors = 3;
        var levels = new LevelProgress
        {
            GameMode = LevelProgress.Types.GameMode.ElementalDungeon,
            ElementalParams = new() { FloorReached = 5 },
        };
        Assert.Equal((floor, 5), Rules.GetQuestProgress(new QuestGoal { Type = QuestType.LevelProgress, LevelProgress = levels }, null));
    }
}
