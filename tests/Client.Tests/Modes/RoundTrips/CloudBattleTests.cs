using System.Net;
using Brightoak.Server;
using Google.Protobuf;
using Proto;
using Proto.Api;
using Proto.Api.Session;
using Proto.Api.Session.Campaign.V2;
using Proto.Matchmaker;
using static Proto.GameplayConfig.Types.GameModeType;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

/// <summary>A session server may run a solo battle on a battle server. Ours never does, so its two replies are scripted.</summary>
public sealed class CloudBattleTests : RoundTripTest
{
    private const string MatchId = "cloud";

    [Theory]
    [InlineData(GameModeType.Campaign)]
    [InlineData(EventsModeLevel)]
    [InlineData(WaveChallenge)]
    [InlineData(MegaBoss)]
    [InlineData(BotBattleRaceMode)]
    public void A_solo_battle_is_played_on_a_battle_server_and_its_result_fetched(GameModeType mode)
    {
        Launch();
        WaitForMenu();
        var route = RouteOf(mode);
        route.Enter();
        var config = WaitForModal<LoadoutV2Modal>().Battle!.Clone();
        using var stop = new CancellationTokenSource();
        var battle = StartBattleServer(config, stop.Token, out var seat);
        try
        {
            Intercept = path =>
                path == "get_pending_game_result" ? Reply(Result())
                : path.EndsWith("_start") || path.EndsWith("/start_level") ? Reply(StartReply(config, seat))
                : null;
            ConfirmLoadout();
            WaitForLoadedBattle(mode);
            Assert.True(Scene.IsRemoteServer);
            PlayToTheEnd();
            var screens = ClickBackToMenu();

            Assert.Single(Calls, "get_pending_game_result");
            Assert.DoesNotContain(Calls, static path => path.EndsWith("_end") || path.EndsWith("/end_level"));
            Assert.Equal(route.Screens, screens.Intersect(route.Screens));
        }
        finally
        {
            stop.Cancel();
            // Not awaited, because the engine must stay on this thread.
            SpinWait.SpinUntil(() => battle.IsCompleted);
        }
    }

    private static IMessage StartReply(GameplayConfig config, PlayerAssignment seat) =>
        config.Mode switch
        {
            GameModeType.Campaign => new CampaignStartLevelResponse
            {
                Assignment = seat,
                NewInventory = Player.Inventory,
                Cookie = new()
                {
                    SignedData = new()
                    {
                        ServerInCloud = true,
                        LevelRef = config.LevelRef,
                        Difficulty = 1,
                    },
                },
            },
            EventsModeLevel => new EventsModeStartLevelResponse
            {
                Assignment = seat,
                NewInventory = Player.Inventory,
                Cookie = new() { SignedData = new() { ServerInCloud = true } },
            },
            WaveChallenge => new WaveChallengeModeStartResponse
            {
                Assignment = seat,
                Cookie = new() { SignedData = new() { ServerInCloud = true } },
            },
            MegaBoss => new MegaBossStartResponse
            {
                Assignment = seat,
                MegaBossHpFraction = 1,
                MegaBossCookie = new() { SignedData = new() { ServerInCloud = true } },
            },
            _ => new BotBattleModeStartResponse
            {
                Assignment = seat,
                GameplayConfig = config,
                Cookie = new() { SignedData = new() { ServerInCloud = true } },
            },
        };

    private Task StartBattleServer(GameplayConfig config, CancellationToken stop, out PlayerAssignment seat)
    {
        config.ParamsMegaBoss?.HpFraction = 1;
        var args = GameServerStartArgs.CreateForGameplayConfig(config).Clone();
        args.MatchId = MatchId;
        args.Players[0].PlayerId = Player.PlayerId;
        args.Players[0].GameConfiguration = Server.Server.Realm.Published.ForBattleServers;

        var port = new TaskCompletionSource<int>();
        var order = new BattleOrder(args, IPAddress.Loopback, App.DataFolder, Path.Combine(App.DataFolder, "recording"));
        var battle = Task.Run(() => Launcher.Run(order, port.SetResult, static _ => { }, stop), stop);
        Assert.Equal(0, Task.WaitAny([port.Task, battle], stop));
        seat = new()
        {
            AuthCookie = args.Players[0].AuthCookie,
            Assignment = new()
            {
                MatchId = MatchId,
                ServerAddress = ByteString.CopyFrom(IPAddress.Loopback.GetAddressBytes()),
                ServerPort = port.Task.Result,
                Extensions = new() { MatchConfig = config },
            },
        };
        return battle;
    }

    private PendingGameResultResponse Result()
    {
        Assert.True(SpinWait.SpinUntil(() => Launcher.Results is not null, TimeSpan.FromSeconds(30)));
        var result = Launcher.Results!.PlayerResults[0].Clone();
        result.GameModeContext = Scene.GameplayConfig!.GameModeContext;
        result.Reward = new()
        {
            CampaignRewards = new()
            {
                ChestWon = new() { ChestId = Brightoak.Content.Configuration.ChestTable.Level, Gold = 5 },
            },
        };
        return new()
        {
            Result = result,
            NewInventory = Player.Inventory,
            CampaignProgress = Player.GameProgress.Campaign,
            SpecialEventProgress = Player.MetaGame.GetEventProgress(result.GameModeContext?.SpecialEventParams?.EventId ?? ""),
        };
    }
}
