using System.Globalization;
using Proto;

// The server's clock and what follows from it. All times are Unix seconds.
public sealed partial class Player
{
    private const long ClockToleranceSeconds = 10;
    private const long AutosaveSeconds = 300;

    /// <summary>The server's time at login plus the time that has passed since. Corrections of this machine's clock don't change it.</summary>
    public long ServerTimeRaw => _clock.ServerTime;

    public long ServerTimeClientAhead => ServerTimeRaw + ClockToleranceSeconds;
    public long ServerTimeClientBehind => ServerTimeRaw - ClockToleranceSeconds;

    /// <summary>Server time shifted so that reading it as UTC gives the player's calendar day.</summary>
    public long ServerPlayerTimeRaw => ServerTimeRaw + UtcOffset;

    public long ServerPlayerTimeClientAhead => ServerTimeClientAhead + UtcOffset;
    public long ServerPlayerTimeClientBehind => ServerTimeClientBehind + UtcOffset;
    public int UtcOffset => _clock.UtcOffset;
    public TimeZoneInfo PlayerTimeZone => _clock.PlayerTimeZone;

    public Modifier? EnergyTimeScaleModifier => MetaGame.EnergyTimeScaleModifier;
    public long EnergyRechargeTime => MetaGame.EnergyRechargeTime;

    /// <summary>Once a frame: steps the session client, counts today's play time and saves now and then.</summary>
    public void Update()
    {
        SessionClient.Update();
        SaveGame.PlayTime.SecondsPlayedToday += Clock.Delta;
        var now = ServerClock.ClientTime;
        if (now >= SaveGame.PlayTime.ResetAtTime)
        {
            SaveGame.ResetPlayTime();
            SaveGame.Save();
        }
        if (now >= SaveGame.LastSaveLocalTime + AutosaveSeconds)
            SaveGame.Save();
        FollowSleep(now);
    }

    /// <summary>
    /// Asks for the server's time if this machine's clock has jumped, as it does after a sleep. Otherwise a player who is back would be sold
    /// energy that has refilled meanwhile.
    /// </summary>
    private void FollowSleep(long clientTime)
    {
        var ahead = clientTime - ServerClock.SteadyTime;
        if (Math.Abs(ahead - _clientAhead) <= ClockToleranceSeconds)
            return;
        _clientAhead = ahead;
        if (IsLoggedIn && !Init.ClientInterface.IsInLevelScene)
            FollowInventory();
    }

    internal void FollowServerTime(long serverTime, long sentAt) => _clock.Follow(serverTime, sentAt);

    public float GetSecondsSinceLogin() => _clock.SecondsSinceLogin;

    public int Energy() => MetaGame.Energy();

    public int MaxEnergy() => Inventory.Wallet.MaxEnergy;

    public long SecondsToNextEnergy() => MetaGame.SecondsToNextEnergy();

    /// <summary>Shows energy before the server has confirmed it; the next inventory replaces the amount.</summary>
    public void TentativelyAddEnergy(int energy) => Inventory.Wallet.Energy += energy;

    public TimedCurrency? GetTimedCurrency(TimedCurrencyType timedCurrencyType) => MetaGame.GetTimedCurrency(timedCurrencyType);

    public Proto.Config.TrophyProgress.Types.Item.Types.Bonus? GetTrophyBonus() => MetaGame.GetTrophyBonus();

    /// <summary>Returns -1 if no next season is announced.</summary>
    public long SecondsToNextSeason() =>
        GameConfiguration?.Season?.NextSeasonTimestamp is { } start ? Math.Max(start.Seconds - ServerTimeRaw, 0) : -1;

    public string GetPlayerLocalServerTime() =>
        DateTimeOffset.FromUnixTimeSeconds(ServerPlayerTimeRaw).ToString("dd-MMM-yyyy HH:mm:ss", CultureInfo.InvariantCulture);
}
