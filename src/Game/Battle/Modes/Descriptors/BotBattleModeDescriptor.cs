using Proto;

/// <summary>A rung of an event's ladder of computer opponents.</summary>
public abstract partial class BotBattleModeDescriptor : GameModeDescriptor
{
    public override bool IsMultiplayerMode() => false;

    public override void AddDescriptorSpecificResults(ref GameResult results, GameplayConfig gpConfig)
    {
        results.GameModeContext = gpConfig.GameModeContext;
        if (gpConfig.ParamsBotBattle is { } battle)
            results.BotBattleParams = new() { BotBattleId = battle.BotBattleId, BotIndex = battle.BotIndex };
    }
}
