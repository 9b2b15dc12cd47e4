using Brightoak.Server;
using Proto.Api.Session;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

public sealed class OnlineModeTests : ModeFlowTest
{
    [Fact]
    public void A_duel_is_played_and_watched_again_from_the_history()
    {
        const GameModeType mode = GameModeType.Basic2V2;
        StartWithoutGuidance(SampleAccount.Veteran);
        ArenaModePanel.StartFlow(Player.ActivePvpModes.First(static active => active.GameMode == mode));
        ConfirmLoadout();
        WaitForBattle(mode);
        Seconds(2);
        Scene.LocalPlayer!.ConcedeDefeat();
        Until(() => Scenes.Active.Path != Globals.LEVEL_SCENE_PATH);
        Assert.Equal([typeof(BattleResultModal)], BackToMenu());

        // The recording is complete only once the battle server has exited.
        Until(
            () =>
            {
                var history = Player.SessionClient.GetArenaMatchHistory(new() { PlayerId = Player.PlayerId });
                WaitUntilIdle();
                return history.Response.PlayableMatches is [true, ..];
            },
            1
        );
        ArenaHistoryModal.Open().Setup(Player.PlayerId!, true);
        WaitForModal<ArenaHistoryModal>();
        Frames(60);
        Click(All<ArenaHistoryMatchBar>().First(static bar => bar.ViewPlaybackButton.ActiveAndEnabled).ViewPlaybackButton);
        WaitForBattle(mode);
        Until(() => Scenes.Active.Path != Globals.LEVEL_SCENE_PATH, 20000);

        Assert.DoesNotContain(typeof(ErrorMessageModal), BackToMenu());
    }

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
    public void A_friendly_match_is_joined_from_the_list()
    {
        StartWithoutGuidance(SampleAccount.Veteran);
        FriendlyMatchListModal.Open().Setup(MatchType.ClanFriendly);
        WaitForModal<FriendlyMatchListModal>();
        Frames(60);
        Click(All<FriendlyMatchBar>().First(static bar => bar.ActiveAndEnabled).Object.GetInChildren<ScalingButton>()!);
        ConfirmLoadout();
        WaitForBattle(GameModeType.CastleConquest);

        Assert.Equal(Proto.GameModeContextType.FriendlyArenaMatch, Scene.GameplayConfig!.GameModeContext.ContextType);
        Until(() => !Root.IsModalOpen());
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
