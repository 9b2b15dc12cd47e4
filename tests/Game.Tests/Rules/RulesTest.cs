/*
 * Base for the rule tests: it wires a PlayerRules to an in-memory SampleState and gives short
 * names to the parts that tests change. Rules reads that same state, so a test can alter Config or
 * Inventory right up to the call. The test framework creates a new instance for each case, which
 * keeps changes from leaking between them.
 */
using Brightoak.Rules;
using Google.Protobuf.WellKnownTypes;
using Proto;
using Proto.Player.Progress;

public abstract class RulesTest
{
    /// <summary>
    /// State takes both roles the constructor asks for. Property initializers run before this body,
    /// so State and Logged already exist.
    /// </summary>
    protected RulesTest() => Rules = new PlayerRules(State, State, Logged.Add);

    protected SampleState State { get; } = new();
    protected PlayerRules Rules { get; }
    protected List<string> Logged { get; } = [];
    protected Proto.Config.GameConfiguration Config => State.GameConfiguration;
    protected DynamicMetaGameSetup Setup => Config.DynamicMetaGameSetup;
    protected Proto.Player.Inventory Inventory => State.Inventory;

    /// <summary>A range relative to <see cref="SampleState.Noon"/>.</summary>
    protected static TimeRange Range(long from, long to) =>
        new()
        {
            From = new Timestamp { Seconds = SampleState.Noon + from },
            To = new Timestamp { Seconds = SampleState.Noon + to },
        };

    /// <summary>
    /// Appends without looking for an earlier entry of the same level. The returned entry is the
    /// stored one, so a caller can go on setting fields on it.
    /// </summary>
    protected UnlockedLevelProgress SetProgress(string levelRef, int completedBits)
    {
        var entry = new UnlockedLevelProgress { LevelRef = levelRef, BestDifficultyCompleted = completedBits };
        State.GameProgress.Campaign.UnlockedLevelProgress.Add(entry);
        return entry;
    }

    /// <summary>
    /// Levels are numbered from 0: "wood" with 12 writes wood0 to wood11.
    /// </summary>
    protected void Complete(string area, int levels, int completedBits = 1)
    {
        for (var i = 0; i < levels; i++)
            SetProgress(area + i, completedBits);
    }
}
