/// <summary>Calls back when a character's health drops through a threshold. Server only.</summary>
public sealed class RuleTriggerComponent : CharacterComponentBase
{
    public enum TriggerType
    {
        TakeDamageWhenCrossedThreshold = 0,
    }

    public delegate void EffectCallback();

    public sealed class Condition
    {
        /// <summary>
        /// A rule fires once unless this is raised; zero keeps it from firing.
        /// </summary>
        public int MaxTriggerCount = 1;
        public TriggerType Trigger;

        /// <summary>A fraction of the maximum health.</summary>
        public float Threshold;
    }

    /// <summary>
    /// The count belongs to the installation, so rules that share a Condition use up their firings
    /// separately.
    /// </summary>
    private sealed class Rule(Condition condition, EffectCallback callback)
    {
        public readonly Condition Condition = condition;
        public readonly EffectCallback Callback = callback;
        public int TriggerCount;
    }

    // Replaced on every change, so that callbacks may install and remove rules.
    private Rule[] _rules = [];

    public RuleTriggerComponent(CharacterGo character)
        : base(character) => character.AssertIsServer();

    /// <summary>
    /// Installing the same callback twice gives two rules, each with its own count.
    /// </summary>
    public void InstallRule(Condition condition, EffectCallback cb) => _rules = [.. _rules, new Rule(condition, cb)];

    /// <summary>Removes every rule with this callback.</summary>
    public void RemoveRule(EffectCallback cb) => _rules = Array.FindAll(_rules, rule => rule.Callback != cb);

    public void OnTakeDamage(Combat.DamageParcel parcel, CharacterGo target, float healthPctBefore, float healthPctAfter, bool killed)
    {
        // Walks the array as it was when the damage arrived, so a rule installed by a callback
        // waits for the next hit.
        foreach (var rule in _rules)
        {
            var condition = rule.Condition;
            if (condition.Trigger != TriggerType.TakeDamageWhenCrossedThreshold || rule.TriggerCount >= condition.MaxTriggerCount)
                continue;
            var crossed = healthPctBefore >= condition.Threshold && healthPctAfter < condition.Threshold;
            // Covers a threshold of zero, which health that stops at zero can't drop below. From
            // 0.2 to 0, crossed is false but emptied is true.
            var emptied = healthPctBefore > 0 && healthPctAfter <= 0 && condition.Threshold <= 0;
            if (!crossed && !emptied)
                continue;
            // Counted before the callback, so that damage dealt inside it can't fire a used-up
            // rule again.
            rule.TriggerCount++;
            rule.Callback();
        }
    }
}
