using System.Globalization;
using Proto;
using Proto.Api.Session;

// The server's clock and what follows from it. All times are Unix seconds.
public sealed partial class Player
{
    private const long ClockToleranceSeconds = 10;
    private const long AutosaveSeconds = 300;
    private const int MaxZoneOffsetMinutes = 14 * 60;

    private long _serverTimeOffset;
    private double _secondsSinceStartupAtLogin;

    /// <summary>The server's time at login plus the time that has passed on this machine since.</summary>
    public long ServerTimeRaw => ClientTime - _serverTimeOffset;

    public long ServerTimeClientAhead => ServerTimeRaw + ClockToleranceSeconds;
    public long ServerTimeClientBehind => ServerTimeRaw - ClockToleranceSeconds;

    /// <summary>Server time shifted so that reading it as UTC gives the player's calendar day.</summary>
    public long ServerPlayerTimeRaw => ServerTimeRaw + UtcOffset;

    public long ServerPlayerTimeClientAhead => ServerTimeClientAhead + UtcOffset;
    public long ServerPlayerTimeClientBehind => ServerTimeClientBehind + UtcOffset;
    public int UtcOffset { get; private set; }
    public TimeZoneInfo PlayerTimeZone { get; private set; } = TimeZoneInfo.Utc;
    public long CreateTimeUtc { get; set; }
    public DateTime CreateTimeInPlayerTime { get; set; }

    public Modifier? EnergyTimeScaleModifier => MetaGame.EnergyTimeScaleModifier;
    public long EnergyRechargeTime => MetaGame.EnergyRechargeTime;

    // A call that ends in a fatal error destroys the root in the middle of an update.
    private static long ClientTime =>
        Exists(Init.Instance) ? Init.Instance.GetUnixTime() : MathTools.TimeProvider.GetUtcNow().ToUnixTimeSeconds();

    /// <summary>Once a frame: steps the session client, counts today's play time and saves now and then.</summary>
    public void Update()
    {
        SessionClient.Update();
        SaveGame.PlayTime.SecondsPlayedToday += Clock.Delta;
        var now = ClientTime;
        if (now >= SaveGame.PlayTime.ResetAtTime)
        {
            SaveGame.ResetPlayTime();
            SaveGame.Save();
        }
        if (now >= SaveGame.LastSaveLocalTime + AutosaveSeconds)
            SaveGame.Save();
    }

    public float GetSecondsSinceLogin() => (float)(Clock.RealTime - _secondsSinceStartupAtLogin);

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

    private void InstallClock(LoginResponse resp, long clientTime)
    {
        _secondsSinceStartupAtLogin = Clock.RealTime;
        _serverTimeOffset = clientTime - resp.ServerNow;
        UtcOffset = resp.UtcOffset;

        // A time zone only takes whole minutes within 14 hours.
        var minutes = Math.Clamp(Math.Round(UtcOffset / 60.0), -MaxZoneOffsetMinutes, MaxZoneOffsetMinutes);
        PlayerTimeZone = TimeZoneInfo.CreateCustomTimeZone("PTZ", TimeSpan.FromMinutes(minutes), "Player Time zone", "Player Time zone");
        CreateTimeUtc = resp.CreateTime;
        CreateTimeInPlayerTime = TimeZoneInfo.ConvertTimeFromUtc(DateTime.UnixEpoch.AddSeconds(CreateTimeUtc), PlayerTimeZone);
    }
}
