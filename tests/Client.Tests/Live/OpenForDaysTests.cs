using Brightoak;
using Brightoak.Server;
using Brightoak.UI;
using Proto;
using Proto.Api.Session;

/// <summary>A game that nobody closes shows what a new login would, until the season's end asks for one.</summary>
public sealed class OpenForDaysTests : AppTest
{
    [Fact]
    public void Everything_follows_the_calendar()
    {
        DebugGlobals.EnableTutorials = false;
        StartServer(SampleAccount.Veteran);
        Launch();
        WaitForMenu();
        WaitUntilIdle();
        var content = Server.Server.Realm.Content;
        Server.Clock.Advance(TimeSpan.FromMinutes(1));
        // A whole day without a call would end the session.
        while (Player.SecondsToNextSeason() > TimeSpan.SecondsPerDay)
        {
            Server.Edit(static player => player.Inventory.Rewards.ScratchBonusState = 0b111);
            Server.Clock.Advance(TimeSpan.FromHours(12));
            Frames(10);
            WaitUntilIdle();

            var (now, stored) = (Server.Clock.UnixTime, Server.Player());
            var today = content.Dungeon(now);
            Assert.Equal((ElementalType)today.TodaysDungeon, Player.MetaGame.GetDailyElementalDungeonType());
            Assert.Equal(today.WeeksElementalTypes, Player.ElementalDungeonInfo.WeeksElementalTypes);
            Assert.Equal(2, Player.ActivePvpModes.Count(mode => mode.StartTime <= now && now < mode.StartTime + mode.Duration));
            Assert.NotNull(Player.MetaGame.GetAdBannerProgressById(Assert.Single(Player.MetaGame.GetActiveAdBanners()).Id));
            Assert.NotNull(Player.MetaGame.GetCurrentActiveSpecialEventMode());
            Assert.Equal(stored.Modifiers, Player.Modifiers.Where(modifier => now < modifier.ExpireAt));
            Assert.Equal(stored.Inventory.Rewards.ScratchBonusState, Player.Inventory.Rewards.ScratchBonusState);
            Assert.Equal(stored.Inventory.QuestInfo, Player.Inventory.QuestInfo);
        }
        Assert.Equal(1, Calls.Count(static call => call == "login"));
    }

    [Fact]
    public void A_session_that_has_ended_overnight_begins_anew()
    {
        Start(SampleAccount.Veteran);
        WaitUntilIdle();
        Server.Clock.Advance(TimeSpan.FromDays(2));
        Until(() => Calls.Count(static call => call == "login") == 2);
        WaitForMenu();
    }

    [Fact]
    public void After_a_login_on_another_device_the_game_doesnt_log_in_by_itself()
    {
        ExpectError("login from other device was detected");
        Start(SampleAccount.Veteran);
        WaitUntilIdle();
        var other = new OtherPlayer(Server, new(Server.PlayerId, Server.GuestId, Server.GuestAuthCode));
        Server.Clock.Advance(TimeSpan.FromMinutes(1));
        Until(() => Scenes.Active.Path == Globals.SWW_SCENE_PATH);
        Frames(100);
        other.Call<EmptyResponse>("ping", new EmptyRequest());
    }

    [Fact]
    public void The_home_page_counts_the_arena_keys_that_come_back()
    {
        StartServer(SampleAccount.Veteran);
        Server.Edit(static player => (player.Inventory.Rewards.ArenaModeKeyPool, player.Inventory.Rewards.ArenaModeTimerStarted) = (1, 0));
        Launch();
        WaitForMenu();
        WaitUntilIdle();
        Server.Clock.Advance(TimeSpan.FromSeconds(Player.ArenaKeys.SecondsToNextKeys));
        Frames(2);
        var keys = $"{1 + Player.MetaGameSetup.KeyRewards.ArenaPoolRechargeKeyCount}";
        Assert.Contains(keys, PartsOf<Label>(FindFirst<ArenaModeBanner>()!).Select(static label => label.Text));
    }
}
