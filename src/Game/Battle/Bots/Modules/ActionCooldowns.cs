/*
 * Slows a bot down by entering timed negative votes in gates. Cycle compares each source's
 * readiness with that of the last cycle and votes against a source that has just become ready,
 * while OnActionUsed votes against acting at all. Both draw a random time from ranges that the
 * constructor works out once. The entries belong to this module, so a new vote replaces its
 * earlier one in the same gate.
 */
using Proto.Config;

namespace Bots;

/// <summary>Gives a bot a reaction time: a pause after each action, and a wait before it uses what has just become ready.</summary>
public sealed class ActionCooldowns : ActionPickerModuleBase
{
    private readonly float _minPostActionCooldown;
    private readonly float _maxPostActionCooldown;
    private readonly float _minActionReadyWarmup;
    private readonly float _maxActionReadyWarmup;
    private readonly PlayerGo _player;

    /// <summary>Whether each source was ready at the last cycle.</summary>
    private readonly Dictionary<ActionSource, bool> _sourceStates = [];

    public ActionCooldowns(string id, PlayerGo player, BotGameplayPersonality personality, BotCalibration calibration)
        : base(id)
    {
        // A personality value of 0 or more is taken as it is, and a negative one means "by skill":
        // with 2 at minimum skill, 1 at maximum and a skill level of 0.5, the result is 1.5.
        float OwnOrBySkill(float own, float atMinSkill, float atMaxSkill) =>
            own >= 0 ? own : float.Lerp(atMinSkill, atMaxSkill, Math.Clamp(personality.SkillLevel, 0, 1));

        _player = player;
        _minPostActionCooldown = OwnOrBySkill(
            personality.MinPostActionCooldown,
            calibration.MinPostActionCooldownAtMinSkill,
            calibration.MinPostActionCooldownAtMaxSkill
        );
        _maxPostActionCooldown = OwnOrBySkill(
            personality.MaxPostActionCooldown,
            calibration.MaxPostActionCooldownAtMinSkill,
            calibration.MaxPostActionCooldownAtMaxSkill
        );
        _minActionReadyWarmup = OwnOrBySkill(
            personality.MinActionReadyWarmup,
            calibration.MinActionReadyWarmupAtMinSkill,
            calibration.MinActionReadyWarmupAtMaxSkill
        );
        _maxActionReadyWarmup = OwnOrBySkill(
            personality.MaxActionReadyWarmup,
            calibration.MaxActionReadyWarmupAtMinSkill,
            calibration.MaxActionReadyWarmupAtMaxSkill
        );
    }

    public override void Cycle()
    {
        foreach (var source in _player.BotActionPicker!.GetActionSources())
        {
            var isReady = source.IsReadyToUse(_player);
            // A source seen for the first time gets no warm-up, as there is no earlier state to
            // compare. If the gate has no other entry, its value drops from the default 1 to -1
            // until the time is up.
            if (isReady && _sourceStates.TryGetValue(source, out var wasReady) && !wasReady)
                source.ActionGate.SetValue(ActionGate.WeakNegative, this, Rng.Range(_minActionReadyWarmup, _maxActionReadyWarmup));
            _sourceStates[source] = isReady;
        }
    }

    public void OnActionUsed() =>
        _player.BotActionPicker!.OverallGate.SetValue(
            ActionGate.StrongNegative,
            this,
            Rng.Range(_minPostActionCooldown, _maxPostActionCooldown)
        );
}
