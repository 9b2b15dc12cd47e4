using Brightoak.Platform;

public sealed class PlatformRuleTests : GameTest
{
    private sealed class Phone : IGameServicesClient, ILocalUser
    {
        public bool Authenticated { get; set; }
        public string Id => "id";
        public string UserName => "name";
        public string State => "online";
        public ILocalUser LocalUser => this;
        public string ServerAuthCode => "first";

        public void Activate() { }

        public void Authenticate(Action<bool, string> callback) => callback(Authenticated = true, "");

        public void GetAnotherServerAuthCode(Action<string?> callback) => callback("fresh");

        public void SignOut() => Authenticated = false;
    }

    [Theory]
    [InlineData("""{"accessToken": "s3cret""")]
    [InlineData("""{"accessToken": s3cret}""")]
    [InlineData("""{"accessToken": "s3cret", "player": 7}""")]
    [InlineData("""{"accessToken": "s3cret"}""")]
    [InlineData("""["s3cret"]""")]
    public void ABadLoginPayloadIsFatalAndNeverQuoted(string payload)
    {
        TestRoot.Make();

        var exception = Assert.Throws<SomethingWentWrongException>(() => Init.Vantor.SetLoginPayload(payload));

        Assert.EndsWith("(C15)", exception.Message);
        Assert.DoesNotContain("s3cret", Assert.Single(ClaimErrors()));
    }

    [Fact]
    public void ThePhonesSignInCodeIsHandedOutOnce()
    {
        var service = new AndroidGameService(new Phone());
        List<string> codes = [];
        service.Init((success, _) => Assert.True(success));

        service.GetAuthCode((code, _) => codes.Add(code));
        service.GetAuthCode((code, _) => codes.Add(code));

        Assert.Equal(["first", "fresh"], codes);
    }

    [Fact]
    public void GameCenterFailsInALaterFrameWhereItIsNotAvailable()
    {
        TestRoot.Make();
        string? failure = null;
        new AppleGameCenter(new Phone()).Init((_, error) => failure = error);
        Assert.Null(failure);

        Frames();

        Assert.Equal("GameCenter authentication is only available for iOS", failure);
    }

    [Theory]
    [InlineData("", "2030-01-07T23:00:00Z")]
    [InlineData("1.02:00:00", "2030-01-09T01:00:00Z")]
    [InlineData("0|20:00:00", "2030-01-08T18:00:00Z")]
    [InlineData("soon", null)]
    public void ReminderOffsetsUseThePlayersCalendar(string offset, string? expected)
    {
        var zone = TimeZoneInfo.CreateCustomTimeZone("test", TimeSpan.FromHours(2), "", "");

        var time = ZelHeroNotificationManager.ApplyOffset(DateTimeOffset.Parse("2030-01-07T23:00:00Z"), offset, zone);

        Assert.Equal(expected is null ? null : DateTimeOffset.Parse(expected), time);
    }

    [Theory]
    [InlineData(5 << 10, "0.005")]
    [InlineData(716 << 10, "0.716")]
    [InlineData((1 << 20) - 1, "0.999")]
    [InlineData((15 << 20) + (700 << 10), "15")]
    public void DownloadSizesReadAsMegabytes(long bytes, string text) => Assert.Equal(text, Init.FormatMegabytes(bytes));

    [Fact]
    public void ProfilingCountsFramesAndKeepsEventsForTheirPeriod()
    {
        var profiling = new Profiling();
        profiling.ResetCounters(false, "menu");
        profiling.LoadingEvent("early");
        foreach (var seconds in Enumerable.Repeat(0.01605f, 98).Concat([0.05005f, 0.25f]))
            profiling.Update(seconds);

        var report = profiling.GetReport();
        profiling.ResetCounters(true, "level");

        Assert.Equal((2, 98, 1), (report.JankyFrames, report.FpsCounts[1], report.FpsCounts[10]));
        Assert.Equal(99.9f, report.Deltatime99Percentile, 0.01f);
        Assert.Equal(16, report.Deltatime95Percentile, 0.01f);
        Assert.Null(report.Events);
        Assert.Equal("early", Assert.Single(profiling.GetReport().Events!).Title);
    }
}
