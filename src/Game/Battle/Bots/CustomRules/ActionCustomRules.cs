using Proto.Config;

namespace Bots;

/// <summary>Corrections to the general scoring and aiming for particular spells and modes. A later rule sees what earlier ones did.</summary>
public sealed class ActionCustomRules : ActionPickerModuleBase
{
    private readonly List<CustomRuleBase> _customRules =
    [
        new RaceModeBlastSpellScoring(),
        new RaceModeSummonSpellAiming(),
        new CastleConquestAntiHealScoring(),
        new RaceModeSpeedScoring(),
        new RaceModeSideEffectScoring(),
    ];

    public ActionCustomRules(string id, BotGameplayPersonality personality)
        : base(id) => _customRules.ForEach(rule => rule.Initialize(personality));

    public IEnumerable<CustomRuleBase> GetRulesUsedThisCycle() => _customRules.Where(static rule => rule.IsUsedThisCycle);

    public override void Cycle() => _customRules.ForEach(static rule => rule.Cycle());

    public override void Log(ActionPickerLog.LogEntry entry) => _customRules.ForEach(rule => rule.Log(entry));
}
