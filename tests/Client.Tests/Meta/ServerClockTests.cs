public sealed class ServerClockTests : AppTest
{
    private sealed class WrongClock(TimeProvider right) : TimeProvider
    {
        public override DateTimeOffset GetUtcNow() => right.GetUtcNow().AddHours(-3);
    }

    [Fact]
    public void TheNextReplyMendsTheTimeThatTheClientHasLost()
    {
        Start();
        var time = Player.ServerTimeRaw;
        Assert.Equal(Server.Clock.UnixTime, time);

        MathTools.TimeProvider = new WrongClock(Server.Clock);
        Root.UpdateUnixTime(true);
        Assert.NotEqual(time, Player.ServerTimeRaw);
        Player.SetPendingNotifications();
        Until(() => Player.ServerTimeRaw == time);
    }
}
