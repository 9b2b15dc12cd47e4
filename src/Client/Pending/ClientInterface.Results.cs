using Proto;

// TODO: open and set up BattleResultModal and BotBattleModeModal (bot index -1 without bot_battle_params).
public sealed partial class ClientInterface
{
    public Modal? ShowBattleResultModal(GameResult result) => null;

    public Modal? ShowBotBattleModal(GameResult result) => null;
}
