using Brightoak.Server;
using Proto.Api.Session;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

public sealed class OnlineModeTests : ModeFlowTest
{
    [Fact]
    public void The_map_shows_a_waiting_partner_with_whom_the_player_is_then_matched()
    {
        DebugGlobals.EnableTutorials = false;
        StartServer(SampleAccount.Veteran, static options => options with { BotWait = TimeSpan.FromMinutes(5) });
        Launch();
        WaitForMenu();
        var world = Show<CampaignPanel>();
        var map = world.PreparePoiPanel(world.AreaButtons[0].Poi!);
        Click(Show<MapPanel>().CoOpButton);
        var level = map.LevelButtons[^1];

        var partner = new OtherPlayer(Server);
        var key = Google.Protobuf.ByteString.CopyFromUtf8("coop/1/" + level.LevelDef.FullLevelRef);
        partner.Call<StartMatchmakingResponse>("mm/start", new StartMatchmakingRequest { PvpModeKey = key });
        Until(() => level.ShowsCoopSign, 1);
        Assert.Single(map.LevelButtons, static button => button.ShowsCoopSign);

        Click(level.Button);
        ConfirmLoadout();
        Until(() => Calls.Contains("mm/start"));
        Assert.Contains(
            partner.Id,
            Server.Server.Realm.Transact(() =>
                Server.Server.Realm.Matchmaker.MatchOf(Server.PlayerId)!.Players.Select(static seat => seat.PlayerId).ToList()
            )
        );
    }

    [Fact]
    public void Cancelling_a_friendly_match_withdraws_its_invitation()
    {
        DebugGlobals.EnableTutorials = false;
        StartServer(SampleAccount.Veteran, static options => options with { BotWait = TimeSpan.FromMinutes(5) });
        Launch();
        WaitForMenu();
        FriendlyMatchSetupModal.Open().Setup(MatchType.ClanFriendly);
        var setup = WaitForModal<FriendlyMatchSetupModal>();
        var buttons = setup.Object.AllInChildren<ScalingButton>();
        Click(buttons.First(static button => button.Object.Rect.Size.x > 600));
        ConfirmLoadout();
        var search = WaitForModal<MatchMakingModal>();
        Until(() => Server.Player().ChatData.MatchmakingMsgIds.Count > 0);

        Click(search.CancelButton);
        Until(() => !Root.IsModalOpen());
        WaitUntilIdle();

        Assert.Empty(Server.Player().ChatData.MatchmakingMsgIds);
    }
}
