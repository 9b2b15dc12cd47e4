namespace Brightoak.Server;

/// <summary>Runs battle servers.</summary>
public interface IBattleLauncher
{
    /// <summary>Runs one battle, and completes when its server has gone. A server that fails calls one or both callbacks not at all.</summary>
    /// <param name="listening">Gets the port once the level is loaded.</param>
    /// <param name="finished">Gets the results, or null if the battle never began because somebody did not join it in time.</param>
    /// <param name="stop">Ends the battle without results.</param>
    Task Run(BattleOrder order, Action<int> listening, Action<GameResults?> finished, CancellationToken stop);
}
