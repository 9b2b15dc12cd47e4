/*
 * Opens the result modals for other code and fills each from the finished battle's GameResult.
 */
using Proto;

public sealed partial class ClientInterface
{
    public Modal? ShowBattleResultModal(GameResult result) => BattleResultModal.Open().Setup(result);

    /// <summary>
    /// Without bot parameters the index passed on is -1, which can't be mistaken for the first bot,
    /// 0.
    /// </summary>
    public Modal? ShowBotBattleModal(GameResult result) =>
        BotBattleModeModal.Open().Setup(result.GameModeContext ?? new(), result.BotBattleParams?.BotIndex ?? -1);
}
