using Brightoak.Content.Configuration;
using Proto;
using Proto.Api;
using Proto.Config;
using Proto.Vantor;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;

namespace Brightoak.Desktop;

/// <summary>Sets up a battle of any mode without the session server's start call.</summary>
public static class SampleBattles
{
    private const int WavesPerFloor = 5;

    /// <summary>The rung of the bot ladders from which the seats are filled. It has the same level in every ladder.</summary>
    private const int Rung = 1;

    public static IEnumerable<GameModeType> Modes => Enum.GetValues<GameModeType>().Where(static mode => mode != 0);

    /// <param name="map">Null for the mode's usual map.</param>
    public static GameplayConfig CreateConfig(GameModeType mode, string? map, int seed, GameConfiguration configuration)
    {
        var path = map ?? GetUsualMap(mode);
        var level = configuration.Campaign.Pois.SelectMany(static area => area.Levels).FirstOrDefault(level => level.LevelPath == path);
        var config = new GameplayConfig
        {
            Mode = mode,
            DifficultyOfLevel = 1,
            LevelPath = path,
            LevelRef = level?.FullLevelRef ?? "",
            MapLoaderConfig = new() { Seed = seed },
            GameModeContext = new() { ContextType = GameModeContextType.NormalContext },
        };
        switch (mode)
        {
            case GameModeType.WaveChallenge:
                config.ParamsWaveChallenge = new() { WavesPerFloor = WavesPerFloor };
                break;
            case GameModeType.ElementalDungeon:
                config.ParamsElementalDungeon = new() { DungeonId = configuration.ElementalDungeons.DungeonSets[0].Id, Floor = 1 };
                break;
            case GameModeType.MegaBoss:
                config.ParamsMegaBoss = new()
                {
                    BossId = EventModeTable.SoloBoss,
                    ProgressType = GameProgressLocation.Event,
                    HpFraction = 1,
                };
                break;
        }
        return config;
    }

    /// <summary>Gives every free seat to a bot. The bots bring different squads of the same level.</summary>
    public static void FillSeats(GameServerStartArgs args, GameConfiguration configuration, AppConfiguration? appConfiguration)
    {
        var config = args.GameConfig;
        var ladders = configuration.BotBattles.BotBattleEvents;
        while (args.Players.Count < CountSeats(config.Mode))
        {
            var bot = ladders[(int)((uint)(args.Players.Count + config.MapLoaderConfig.Seed) % ladders.Count)].Levels[Rung];
            var seat = GameServerStartArgs.CreateBotPlayer(
                bot.BotName,
                bot.BotLevel,
                true,
                bot.PlayerIconId,
                bot.PlayerIconFrameId,
                GameModeList.Shared.GetDescriptor(config.Mode)!.GetLoadoutId(config),
                bot.BotTeam,
                bot.BotPersonalityTemplate,
                configuration,
                appConfiguration?.Game
            );
            seat.PlayerId = $"bot{args.Players.Count}";
            args.Players.Add(seat);
        }
    }

    private static string GetUsualMap(GameModeType mode) =>
        mode switch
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
            GameModeType.EventsModeLevel => "last_free_city/b",
            _ => "last_free_city/a",
        };

    private static int CountSeats(GameModeType mode) =>
        mode switch
        {
            GameModeType.Basic2V2 => 4,
            GameModeType.BotBattleCastleConquest or GameModeType.BotBattleRaceMode => 2,
            _ => GameModeList.Shared.IsMultiplayerMode(mode) ? 2 : 1,
        };
}
