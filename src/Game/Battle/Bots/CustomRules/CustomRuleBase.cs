using Proto.Config;

namespace Bots;

/// <summary>A rule that bots within a range of skill have, and that they remember in some of their cycles.</summary>
public abstract class CustomRuleBase
{
    private bool _isEnabled;

    public abstract string Id { get; }
    public abstract float MinSkillLevel { get; }
    public abstract float MaxSkillLevel { get; }
    public abstract float UseProbability { get; }
    public bool IsUsedThisCycle { get; private set; }

    public virtual void Initialize(BotGameplayPersonality personality) =>
        _isEnabled = SkillGate.Enables(
            Id,
            personality.IncludedCustomRules,
            personality.ExcludedCustomRules,
            personality.SkillLevel,
            MinSkillLevel,
            MaxSkillLevel
        );

    public void Cycle() => IsUsedThisCycle = _isEnabled && Rng.Value() <= UseProbability;

    public void Log(ActionPickerLog.LogEntry entry) =>
        entry.AddLog($"Custom Rule: '{Id}' [ Enabled={_isEnabled}, UsedThisCycle={IsUsedThisCycle} ]");

    /// <summary>Called for each target that a spell is expected to hit.</summary>
    public virtual void ModifyActionScoreForTarget(ActionSource source, PlayerGo player, CharacterGo target, ref ActionScore score) { }

    /// <summary>Called once an action is aimed and scored.</summary>
    public virtual void ModifyActionResolution(
        ActionSource source,
        PlayerGo player,
        Rect visibleRect,
        ref BotAction action,
        ref ActionScore score
    ) { }
}
