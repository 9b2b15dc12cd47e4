using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using MatchType = Proto.Api.Session.StartMatchmakingRequest.Types.MatchType;

public sealed class OnlineMatchTests : RoundTripTest
{
    [Fact]
    public void A_duel_is_played_and_watched_again_from_the_history()
    {
        const GameModeType mode = GameModeType.Basic2V2;
        Launch();
        WaitForMenu();
        ArenaModePanel.StartFlow(Player.ActivePvpModes.First(static active => active.GameMode == mode));
        ConfirmLoadout();
        WaitForLoadedBattle(mode);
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
        // Whoever saw the end isn't told of it again.
        Assert.Empty(Server.Player().PendingGameResults);
        ArenaHistoryModal.Open().Setup(Player.PlayerId!, true);
        WaitForModal<ArenaHistoryModal>();
        Frames(60);
        Click(All<ArenaHistoryMatchBar>().First(static bar => bar.ViewPlaybackButton.ActiveAndEnabled).ViewPlaybackButton);
        WaitForLoadedBattle(mode);
        Until(() => Scenes.Active.Path != Globals.LEVEL_SCENE_PATH, 20000);

        Assert.DoesNotContain(typeof(ErrorMessageModal), BackToMenu());
    }

    /// <summary>Long before its time is up, so that it holds no place.</summary>
    [Fact]
    public void A_match_that_its_player_left_is_lost()
    {
        const GameModeType mode = GameModeType.CastleConquest;
        Launch();
        WaitForMenu();
        ArenaModePanel.StartFlow(Player.ActivePvpModes.First(static active => active.GameMode == mode));
        ConfirmLoadout();
        WaitForLoadedBattle(mode);
        var trophies = Server.Player().Inventory.Player.Trophies;
        Seconds(2);
        Scene.DisconnectFromServer();
        Scene.CleanExit();
        Until(() => Server.Player().Inventory.Player.Trophies < trophies, TestBattle.StepsFor(40));
    }

    [Fact]
    public void A_friendly_match_is_joined_from_the_list()
    {
        Launch();
        WaitForMenu();
        FriendlyMatchListModal.Open().Setup(MatchType.ClanFriendly);
        WaitForModal<FriendlyMatchListModal>();
        Frames(60);
        Click(All<FriendlyMatchBar>().First(static bar => bar.ActiveAndEnabled).Object.GetInChildren<ScalingButton>()!);
        ConfirmLoadout();
        WaitForLoadedBattle(GameModeType.CastleConquest);

        Assert.Equal(Proto.GameModeContextType.FriendlyArenaMatch, Scene.GameplayConfig!.GameModeContext.ContextType);
        Until(() => !Root.IsModalOpen());
    }
}
