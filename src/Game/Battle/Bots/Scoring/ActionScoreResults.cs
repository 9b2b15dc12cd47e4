namespace Bots;

/// <summary>The scored actions of one cycle, in the order in which they were added.</summary>
public sealed class ActionScoreResults
{
    private readonly OrderedDictionary<ActionSource, (ActionScore Score, BotAction Action)> _scoreDict = [];

    public void Reset() => _scoreDict.Clear();

    public void Add(ActionSource source, ActionScore score, BotAction action) => _scoreDict.Add(source, (score, action));

    public IEnumerable<ActionSource> GetSources() => _scoreDict.Keys;

    public void GetScore(ActionSource source, out ActionScore score, out BotAction action) =>
        (score, action) = _scoreDict.GetValueOrDefault(source);

    /// <summary>The highest positive total among the accepted sources. The earlier one wins a tie.</summary>
    public (ActionSource Source, ActionScore Score, BotAction Action)? FindBest(Func<ActionSource, bool> accepts)
    {
        (ActionSource Source, ActionScore Score, BotAction Action)? best = null;
        foreach (var (source, (score, action)) in _scoreDict)
        {
            if (score.TotalScore > (best?.Score.TotalScore ?? 0) && accepts(source))
                best = (source, score, action);
        }
        return best;
    }
}
