/*
 * Remembers, for each action source and hierarchy level, the highest total score seen and a second
 * peak that fades with time. OnActionScoreCalculated raises both peaks, Tick lowers the fading
 * one, and GetScoringResult grades a score by its share of it. As the peak fades, the same score
 * earns a better grade, so a bot doesn't wait for ever for a moment as good as its best.
 */
using Proto.Config;
using Grade = Proto.Config.BotGameplayPersonality.Types.HistoricalScoringResult;

namespace Bots;

/// <summary>Grades a score against the best that the same spell scored lately, so that a bot holds it back for a better moment.</summary>
public sealed class ActionHistoricalScoring(BotCalibration calibration)
    : ActionPickerExtensionModuleBase(BotExtensionModule.HistoricalScoring)
{
    private sealed class HistoricalScores
    {
        public float highestTotalScore;
        public float decayingHighestTotalScore;
    }

    private readonly OrderedDictionary<(ActionSource Source, int HierarchyLevel), HistoricalScores> _historicalScores = [];

    public override float MinSkillLevel => calibration.HistoricalScoringMinSkillLevel;
    public override float MaxSkillLevel => calibration.HistoricalScoringMaxSkillLevel;

    public void OnActionScoreCalculated(ActionSource source, int hierarchyLevel, ActionScore score)
    {
        if (!IsEnabled)
            return;
        if (!_historicalScores.TryGetValue((source, hierarchyLevel), out var record))
            _historicalScores[(source, hierarchyLevel)] = record = new HistoricalScores();
        // A new record starts at 0, so negative totals leave both peaks there.
        record.highestTotalScore = MathF.Max(record.highestTotalScore, score.TotalScore);
        record.decayingHighestTotalScore = MathF.Max(record.decayingHighestTotalScore, score.TotalScore);
    }

    public Grade GetScoringResult(ActionSource source, int hierarchyLevel, ActionScore score)
    {
        // Without a record there is nothing to compare with, and ActionResolver accepts this
        // grade.
        if (!_historicalScores.TryGetValue((source, hierarchyLevel), out var record))
            return Grade.Invalid;
        // With a faded peak of 200, a score of 150 has a share of 0.75: Average if the fractions
        // are 0.8 for good and 0.5 for average.
        var share = score.TotalScore / record.decayingHighestTotalScore;
        return share >= calibration.HistoricalScoringFractionForGood ? Grade.Good
            : share >= calibration.HistoricalScoringFractionForAverage ? Grade.Average
            : Grade.Poor;
    }

    public override void Tick()
    {
        // A step of 0.1 seconds at 0.05 per second keeps 0.995 of the peak. The clamp stops a long
        // step or a high rate from turning it negative.
        var kept = 1 - Math.Clamp(Ticker.Dt.Fixed * calibration.HistoricalScoringDecayFractionPerSecond, 0, 1);
        foreach (var record in _historicalScores.Values)
            record.decayingHighestTotalScore *= kept;
    }

    public override void Log(ActionPickerLog.LogEntry entry)
    {
        foreach (var (key, record) in _historicalScores)
            entry.AddLog($"Action: {key}, MaxScore: {record.highestTotalScore}, DecayingScore: {record.decayingHighestTotalScore}");
    }
}
