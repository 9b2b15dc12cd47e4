using System.Security.Cryptography;
using Google.Protobuf;
using Proto;
using Proto.Api;
using GameModeType = Proto.GameplayConfig.Types.GameModeType;
using Participant = Proto.Api.GameServerStartArgs.Types.Player;

public static class GameServerStartArgsExtensions
{
    private const int CookieLength = 7;

    extension(GameServerStartArgs)
    {
        /// <summary>Returns the start of a battle that runs in this process. It shares the player's inventory and progress, so the battle must not write to them.</summary>
        public static GameServerStartArgs CreateForGameplayConfig(GameplayConfig gpConfig)
        {
            if (
                gpConfig.Mode
                is GameModeType.MeetInTheMiddle
                    or GameModeType.Basic2V2
                    or GameModeType.CastleConquest
                    or GameModeType.RaceMode
                    or GameModeType.CoopCampaign
            )
                throw new InvalidOperationException("Development only feature!");

            var player = Init.Instance.Player;
            var args = new GameServerStartArgs { GameConfig = gpConfig, Players = { CreateHuman(player) } };
            if (gpConfig.Mode is GameModeType.BotBattleCastleConquest or GameModeType.BotBattleRaceMode)
                args.Players.Add(CreateOpponent(player, gpConfig));
            return args;
        }
    }

    private static Participant CreateHuman(Player player) =>
        new()
        {
            Developer = player.Developer || player.AllowCheats,
            PlayerId = "local",
            AuthCookie = ByteString.CopyFromUtf8(RandomNumberGenerator.GetHexString(CookieLength)),
            DisplayName =
                player.SaveGame.Dev?.Login?.Name is { Length: > 0 } name ? name
                : player.DisplayName is { Length: > 0 } own ? own
                : "Nobody",
            Inventory = player.Inventory,
            Progress = player.GameProgress,
            AppGameConfiguration = player.AppConfiguration?.Game,
        };

    private static Participant CreateOpponent(Player player, GameplayConfig config)
    {
        var battle = config.ParamsBotBattle;
        var level =
            player.MetaGame.GetBotBattleEvent(battle.BotBattleId)?.Levels.ElementAtOrDefault(battle.BotIndex)
            ?? throw new InvalidOperationException($"Bot battle '{battle.BotBattleId}' has no level {battle.BotIndex}");
        var loadoutId = config.Mode == GameModeType.BotBattleRaceMode ? LoadoutId.BotBattleRaceMode : LoadoutId.BotBattleCastleConquest;
        return GameServerStartArgs.CreateBotPlayer(
            level.BotName,
            level.BotLevel,
            true,
            level.PlayerIconId,
            level.PlayerIconFrameId,
            loadoutId,
            level.BotTeam,
            level.BotPersonalityTemplate,
            player.GameConfiguration,
            player.AppConfiguration?.Game
        );
    }
}
