/// <summary>A trap: waits until somebody is in the spell's reach, then strikes everybody there once.</summary>
public sealed class TriggerMagic(MagicInstanceGo magicInstance, TriggerMagicDef def) : MagicBase(magicInstance, def.Power)
{
    private readonly TriggerMagicDef _triggerMagicDef = def;
    private float _timer;
    private bool _done;

    public override bool IsDone() => _done;

    public override float GetProgressNorm() => Progress(_timer, _triggerMagicDef.Timeout);

    /// <summary>
    /// Clients are done at once, so only the server watches for targets and counts the timeout.
    /// </summary>
    public override void Begin() => _done = !IsServer;

    public override void Tick()
    {
        if (_done)
            return;
        _timer += Ticker.Dt.Fixed;
        FindTargetsForSpell(_targets);
        // One target is enough to spring the trap, and everybody found in that step is struck. If
        // time runs out with nobody there, the loop has nothing to do and the trap ends without a
        // strike.
        _done = _targets.Count > 0 || _timer >= _triggerMagicDef.Timeout;
        foreach (var target in _targets)
        {
            _pendingCharacterVfx.Add(target);
            StartPowerCluster();
            Resolve(target, InstanceAim, Power);
        }
        _targets.Clear();
    }
}
