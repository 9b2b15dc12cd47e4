/// <summary>Summons characters after a delay.</summary>
public sealed class SummonMagic(MagicInstanceGo magicInstance, SummonMagicDef def) : MagicBase(magicInstance, def.Power)
{
    private readonly SummonMagicDef _summonMagicDef = def;
    private float _timer;
    private bool _done;
    private bool _clearedTargetVfx;

    public override bool IsDone() => _done;

    public override float GetProgressNorm() => Progress(_timer, _summonMagicDef.Delay);

    /// <summary>
    /// Both sides count the delay, but the summoning is left to the server. It happens once,
    /// because _done ends all later steps.
    /// </summary>
    public override void Tick()
    {
        if (_done)
            return;
        _timer += Ticker.Dt.Fixed;
        _done = _timer >= _summonMagicDef.Delay;
        if (_done && IsServer)
            _magicInstance.ServerLevelScene.Summons.SummonCharacters(_magicInstance, _summonMagicDef);
    }

    /// <summary>
    /// Goes by the timer that Tick advances and clears the target markers in the first frame after
    /// the delay, once per spell.
    /// </summary>
    public override void FrameUpdate()
    {
        if (_clearedTargetVfx || _timer < _summonMagicDef.Delay)
            return;
        _clearedTargetVfx = true;
        ClearTargetMarkers();
    }
}
