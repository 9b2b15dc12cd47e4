using Proto.Config;

namespace Bots;

/// <summary>A rule whose settings stand in the code. A personality can only change how often it is used.</summary>
public abstract class HardCodedCustomRuleBase(string id, float minSkillLevel) : CustomRuleBase
{
    private float _useProbability;

    public override string Id => id;
    public override float MinSkillLevel => minSkillLevel;
    public override float MaxSkillLevel => 1;
    public override float UseProbability => _useProbability;
    protected virtual float HardCodedUseProbability => 1;

    public override void Initialize(BotGameplayPersonality personality)
    {
        base.Initialize(personality);
        _useProbability = personality.CustomRuleOverrides.LastOrDefault(entry => entry.CustomRuleId == id && entry.UseProbabilityOverride >= 0)?.UseProbabilityOverride ?? HardCodedUseProbability;
    }
}
