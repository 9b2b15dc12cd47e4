using Brightoak.Platform;
using Brightoak.Server;
using Proto.Tutorial;

public sealed class PlatformTests : AppTest
{
    private static string[] Events => File.ReadAllLines(Path.Combine(App.DataFolder, LocalEventLog.FileName));

    [Theory]
    [InlineData(true)]
    [InlineData(false)]
    public void ARewardedAdPaysHoweverItsCardIsClosed(bool waits)
    {
        Start();
        Init.Vantor.RegisterAdPlacement("reward");
        List<bool> tokens = [];
        Assert.True(Init.Vantor.ShowRewardAd("reward", token => tokens.Add(token is not null)));
        Frames(10);
        Assert.True(Init.Vantor.AnyAdIsShowing());

        if (!waits)
            Click(SystemSheet.Current!.Buttons[0]);
        Frames(35 * 4);

        Assert.Equal([true], tokens);
        Assert.True(Init.Vantor.IsAdReady("reward"));
        Assert.False(SystemSheet.IsShowing);
    }

    [Fact]
    public void TheFunnelReportsOnlyForwardAndEndsOnTheServer()
    {
        Start(SampleAccount.Newcomer);
        var funnel = Root.Onboarding!;
        foreach (
            var step in (OnboardingStepId[])
                [OnboardingStepId.ContinueFromLoadoutAction, OnboardingStepId.Story3, OnboardingStepId.ContinueFromLoadoutAction]
        )
            funnel.OnGenericStepCompleted(step);
        Assert.True(funnel.IsOnRails);
        funnel.OnGenericStepCompleted(OnboardingStepId.IntroLevel2Start);
        Assert.False(new OnboardingFunnel().IsOnRails);

        funnel.OnGenericStepCompleted(OnboardingStepId.IntroLevel3GetReward);
        Until(() => Player.SessionClient.GetQueueSize() == 0);

        Assert.False(funnel.IsOnboardingOngoing);
        Assert.True(Server.Player().Inventory.HasStickyBit(Proto.Player.Inventory.Types.ClientStickyBitsType.OnboardingCompleted));
        Assert.Single(Events, line => line.Contains("ContinueFromLoadoutAction"));
        Assert.DoesNotContain(Events, line => line.Contains("Story3"));
    }

    [Fact]
    public void ASupportRequestIsSavedWithoutTheAccessToken()
    {
        Start();
        // Only a report about a player carries the chat.
        SupportDeskWrapper.Instance!.AddChatTextFieldValue("rude words");
        var settings = SettingsModal.Open(SettingsModal.Mode.Support);
        Press("Report a problem");
        settings.Close();
        Frames(5);

        Mouse.Type("my chest is stuck");
        Mouse.Tap(Key.Enter);
        Frames(20);
        Assert.Equal("Saved on this computer. Nothing was sent.", SystemSheet.Current!.Message);
        Mouse.Tap(Key.Escape);
        Frames(5);
        Assert.False(SystemSheet.IsShowing || Root.IsModalOpen());

        SupportDeskWrapper.Instance.ShowRequestList();

        Assert.Contains("my chest is stuck", SystemSheet.Current.Message);
        var saved = File.ReadAllText(Path.Combine(App.DataFolder, LocalSupportDesk.FileName));
        Assert.Contains("LastVantorID", saved);
        Assert.DoesNotContain("rude words", saved);
        Assert.DoesNotContain(Init.Vantor.Session!.GetAccessToken().GetToken(), saved);
    }

    [Fact]
    public void AudioTimeIsReportedAndAnEmptyPerformancePeriodCanBeWritten()
    {
        Start();
        Player.SaveGame.Options.MuteSfx = true;
        Frames(35 * 62);
        Profiling.Instance!.ResetCounters(false, "empty");
        Profiling.Instance.SelfReportBadExperience("test");
        Profiling.Instance.CollectSceneStats();

        Assert.Contains(
            "\"avg_sfx_volume\":\"0\",\"avg_music_volume\":\"100\"",
            Assert.Single(Events, line => line.Contains("audio_session"))
        );
        Assert.Contains(Events, line => line.Contains("\"janky_pct\":\"NaN\""));
    }
}
