/*
 * Drives a dying character with one timer that Run resets and Tick advances. The server turns
 * dying into dead when the animation time is over, while a client shows the death effect after its
 * own delay. If the definition asks for removal, RemoveBody hides the body on clients and finally
 * sets IsReadyToDie. IsDone stays false, so whoever owns the act has to watch IsReadyToDie or
 * switch acts.
 */
using Network;

/// <summary>Plays the death and times the removal of the body. It never ends by itself.</summary>
public sealed class DeathAct(CharacterGo character) : ActBase("Death", character)
{
    /// <summary>
    /// Seconds before the body may be completed; server and client both count to it.
    /// </summary>
    public const float SERVER_DEATH_ACT_TIMEOUT = 3;
    /// <summary>
    /// Keeps a body on screen briefly even when its animation time is zero.
    /// </summary>
    private const float MinVisibleTime = 0.15f;

    private float _timer;
    private float _animTime;
    private bool _completed;
    private bool _hasSetVisible;
    private bool _hasSetDeath;
    private bool _hasShownEfect;

    public bool IsReadyToDie => _completed;

    public override bool IsDone() => false;

    public override void Run(ActParameters actParams)
    {
        base.Run(actParams);
        _character.EnableCollision(false);
        if (_character.Def.AnimationTable!.ContainsKey(CharacterGo.AnimationId.Death))
            _animTime = _character.SetAnimation(CharacterGo.AnimationId.Death);
        _timer = 0;
        _completed = false;
        _hasSetVisible = false;
        _hasSetDeath = false;
        _hasShownEfect = false;
    }

    public override void Tick()
    {
        // A revive may reach a client before the switch to the next act does.
        if (_character.IsClient && !_character.IsDead())
            return;
        // Tested before the timer advances, so an animation time of zero makes the character dead
        // in the first step. The flag limits the transition to one per run.
        if (_character.IsServer && !_hasSetDeath && _timer >= _animTime)
        {
            _hasSetDeath = true;
            _character.TransitionFromDyingToDead();
        }
        _timer += Ticker.Dt.Fixed;
        if (_character.IsClient && !_hasShownEfect && _timer >= _character.Def.DeathEffectDelay)
            ShowDeathEffect();
        // A 4 second animation delays removal to 4 seconds, beyond the 3 second timeout.
        if (_character.Def.RemoveCharacterOnDeath && _timer >= _animTime)
            RemoveBody();
        _character.EvolveOnDeathComponent?.Tick();
    }

    public override void PackUpdate(TypedBinaryWriter w) { }

    public override void UnpackUpdate(TypedBinaryReader r) { }

    private void ShowDeathEffect()
    {
        _hasShownEfect = true;
        if (_character.Def.RenderOnGroundAfterDeath)
            _character.Renderer.RenderingLayer = "Dead Characters";
        // The general death effect steps in when the character's own one yields nothing.
        if (_character.Visuals.PlayBodyEffect(_character.Def.DeathEffect) is null)
            _character.Visuals.PlayBodyEffect(GlobalEffectId.CharacterDeath);
        _character.TriggerDeathFlash();
    }

    private void RemoveBody()
    {
        if (_character.IsClient && !_hasSetVisible && _timer > MinVisibleTime)
        {
            _hasSetVisible = true;
            _character.SetVisible(false);
        }
        if (_completed || _timer < SERVER_DEATH_ACT_TIMEOUT)
            return;
        // An evolve component holds back completion until it is done; without one the timeout is
        // enough.
        _completed = _character.EvolveOnDeathComponent?.IsDone() ?? true;
        if (_character.IsClient)
            _character.Object.SetActive(false);
    }
}
