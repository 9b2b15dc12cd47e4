using Proto.Api.Session;

/// <summary>The server's clock and the player's time zone, as a login has brought them. All times are Unix seconds.</summary>
internal sealed class ServerClock
{
    private const int MaxZoneOffsetMinutes = 14 * 60;

    private readonly long _serverTimeOffset;
    private readonly double _secondsSinceStartupAtLogin;

    public ServerClock() { }

    public ServerClock(LoginResponse resp, long clientTime)
    {
        _secondsSinceStartupAtLogin = Clock.RealTime;
        _serverTimeOffset = clientTime - resp.ServerNow;
        UtcOffset = resp.UtcOffset;

        // A time zone only takes whole minutes within 14 hours.
        var minutes = Math.Clamp(Math.Round(UtcOffset / 60.0), -MaxZoneOffsetMinutes, MaxZoneOffsetMinutes);
        PlayerTimeZone = TimeZoneInfo.CreateCustomTimeZone("PTZ", TimeSpan.FromMinutes(minutes), "Player Time zone", "Player Time zone");
    }

    // A call that ends in a fatal error destroys the root in the middle of an update.
    public static long ClientTime =>
        Exists(Init.Instance) ? Init.Instance.GetUnixTime() : MathTools.TimeProvider.GetUtcNow().ToUnixTimeSeconds();

    public long ServerTime => ClientTime - _serverTimeOffset;
    public float SecondsSinceLogin => (float)(Clock.RealTime - _secondsSinceStartupAtLogin);
    public int UtcOffset { get; }
    public TimeZoneInfo PlayerTimeZone { get; } = TimeZoneInfo.Utc;
}
