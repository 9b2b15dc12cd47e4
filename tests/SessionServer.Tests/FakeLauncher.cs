using System.Threading.Channels;

namespace Brightoak.Server.Tests;

/// <summary>Battles that are up at once and end as the test says.</summary>
internal sealed class FakeLauncher : IBattleLauncher
{
    private readonly Channel<string[]?> _winners = Channel.CreateUnbounded<string[]?>();

    public bool FailsToStart { get; set; }

    public BattleOrder? LastOrder { get; private set; }

    /// <summary>What the next battle reports of its winners beyond their names.</summary>
    public GameResult? Feats { get; set; }

    /// <summary>The players who are there when a battle ends, or have loaded one that is called off.</summary>
    public IReadOnlyList<string> Witnesses { get; set; } = [];

    public void Finish(params string[] winnerIds) => _winners.Writer.TryWrite(winnerIds);

    /// <summary>Ends a battle that somebody did not join in time.</summary>
    public void CallOff() => _winners.Writer.TryWrite(null);

    public async Task Run(BattleOrder order, Action<int> listening, Action<GameResults?> finished, CancellationToken stop)
    {
        if (FailsToStart)
            return;
        LastOrder = order;
        listening(4000);
        if (await _winners.Reader.ReadAsync(stop) is not { } winners)
        {
            order.Witnessed!(Witnesses);
            finished(null);
            return;
        }
        var results = new GameResults { WinningPlayerIds = { winners } };
        if (Feats is not null)
            results.PlayerResults.Add(winners.Select(winner => new GameResult(Feats) { PlayerId = winner, DidWin = true }));
        Feats = null;
        order.Witnessed!(Witnesses);
        finished(results);
        // A second report must not count.
        finished(results);
    }
}
