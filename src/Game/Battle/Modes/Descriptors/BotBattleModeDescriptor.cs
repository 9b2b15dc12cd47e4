using Proto;

/// <summary>The rungs of an event's ladder of bot opponents, fought by the rules of a two-player mode.</summary>
public abstract partial class BotBattleModeDescriptor : GameModeDescriptor
{
    public override bool IsMultiplayerMode() => false;

    public override void AddDescriptorSpecificResults(ref GameResult results, GameplayConfig gpConfig)
    {
        base.AddDescriptorSpecificResults(ref results, gpConfig);
        results.GameModeContext = gpConfig.GameModeContext;
        if (gpConfig.ParamsBotBattle is { } rung)
            results.BotBattleParams = new() { BotBattleId = rung.BotBattleId, BotIndex = rung.BotIndex };
    }
}
