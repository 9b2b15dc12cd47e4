using System.Collections;
using Brightoak.Content.Configuration;
using Proto;
using Proto.Api;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

namespace Brightoak.Desktop;

/// <summary>A battle that is entered directly, without a start call or a reward. It always runs on the embedded server, with bots in the other seats.</summary>
/// <param name="Level">A map's id; null for the mode's usual map.</param>
public sealed record DevBattle(GameModeType Mode, string? Level = null, int Seed = 1, bool AutoPlay = false)
{
    private static Player Player => Init.Instance.Player;

    /// <summary>Logs in to a throw-away account and starts the battle from the main menu.</summary>
    public void Open(string account)
    {
        const string Sample = "battle";
        AppSamples.Add(Sample, Start, account);
        DevScenes.TryOpen(Sample);
    }

    /// <summary>Starts the battle in a game that is logged in.</summary>
    public void Start()
    {
        var config = CreateConfig();
        ClientLevelScene.LoadScene(
            new ClientLevelScene.StartArgs
            {
                GameplayConfig = config,
                ClientFlow = new GameModeClientFlow { GameplayConfig = config },
                ServerStartArgs = CreateSeats(config),
            }
        );
        if (AutoPlay)
            Init.Instance.Run(SwitchOnAutoPlay());
    }

    private GameplayConfig CreateConfig()
    {
        var path =
            Level
            ?? Mode switch
            {
                GameModeType.SchoolLevel => MapIds.School,
                GameModeType.MeetInTheMiddle => MapIds.MeetInTheMiddle,
                GameModeType.MagicTower => MapIds.Tower,
                GameModeType.Basic2V2 => MapIds.TwoVersusTwo,
                GameModeType.WaveChallenge => MapIds.Waves,
                GameModeType.CastleConquest or GameModeType.BotBattleCastleConquest => MapIds.Castle,
                GameModeType.RaceMode or GameModeType.BotBattleRaceMode => MapIds.Race,
                GameModeType.EndlessRunner => MapIds.Endless,
                GameModeType.ElementalDungeon => MapIds.Dungeon,
                GameModeType.MegaBoss => MapIds.Boss,
                _ => "last_free_city/a",
            };
        var level = Player
            .GameConfiguration!.Campaign.Pois.SelectMany(static area => area.Levels)
            .FirstOrDefault(level => level.LevelPath == path);
        var config = Mode switch
        {
            GameModeType.MagicTower => GameplayConfig.CreateMagicTower(Mode, 0),
            _ => new GameplayConfig
            {
                Mode = Mode,
                DifficultyOfLevel = 1,
                LevelRef = level?.FullLevelRef ?? "",
            },
        };
        config.LevelPath = path;
        config.MapLoaderConfig = new MapLoaderConfig { Seed = Seed };
        config.GameModeContext = new GameModeContext { ContextType = GameModeContextType.NormalContext };
        config.Dev = new() { DevMode = true };
        return config;
    }

    private GameServerStartArgs CreateSeats(GameplayConfig config)
    {
        var args = GameServerStartArgs.CreateForGameplayConfig(GameplayConfig.CreateDummy());
        args.GameConfig = config;
        var descriptor = GameModeList.Shared.GetDescriptor(Mode)!;
        var seats = Mode switch
        {
            GameModeType.Basic2V2 => 4,
            GameModeType.BotBattleCastleConquest or GameModeType.BotBattleRaceMode => 2,
            _ => descriptor.IsMultiplayerMode() ? 2 : 1,
        };
        var bots = Player.GameConfiguration!.BotBattles.BotBattleEvents.SelectMany(static battle => battle.Levels);
        foreach (var bot in bots.Skip(1).Take(seats - 1))
        {
            var seat = GameServerStartArgs.CreateBotPlayer(
                bot.BotName,
                bot.BotLevel,
                true,
                bot.PlayerIconId,
                bot.PlayerIconFrameId,
                descriptor.GetLoadoutId(config),
                bot.BotTeam,
                bot.BotPersonalityTemplate,
                Player.GameConfiguration,
                Player.AppConfiguration?.Game
            );
            seat.PlayerId = $"bot{args.Players.Count}";
            args.Players.Add(seat);
        }
        return args;
    }

    private static IEnumerator SwitchOnAutoPlay()
    {
        yield return Wait.Until(static () => ClientLevelScene.Instance?.IsAsyncInitComplete() == SceneRoot.InitCompleteResult.Ready);
        var scene = ClientLevelScene.Instance!;
        if (scene.SetNewAutoPlayState(true))
            yield break;
        scene.LocalPlayer!.ClientUseBotInArena = true;
        scene.LocalPlayer.SetUpBotObjects();
    }
}
