using Ticker;

// What runs every step and every frame.
public abstract partial class CharacterGo
{
    private bool IsLevelPaused => LevelGo.CurrentPauseMode != LevelGo.PauseMode.NotPaused;

    public bool ShouldTick() => _hasStarted && Exists(this) && Object.ActiveInHierarchy;

    public void Tick()
    {
        if (_currentBrain is not null)
        {
            if (_currentBrain.EnableTargetFinder)
                _targetFinder.Tick();
            _currentBrain.Tick();
        }
        TickStance();
        _currentAct?.Tick();
        if (IsServer)
            TurnTowardsTargetAngle();
        TickPosition();
        SideEffectComponent.Tick();
        if (!IsLevelPaused)
            TickUnpaused();
        if (IsServer)
            TickVariationTimer();
    }

    /// <summary>Moves the scene object to where the character is.</summary>
    protected abstract void TickPosition();

    protected override void OnStart() => _hasStarted = true;

    protected override void OnUpdate()
    {
        if (!Exists(LevelScene.LevelGo))
            return;
        _currentAct?.FrameUpdate();
        if (IsLevelPaused)
            return;
        StagedFight?.Update();
        if (IsClient)
            SizeComponent.Update();
    }

    protected override void OnLateUpdate() => _charRender.Update();

    protected override void OnDestroyed()
    {
        if (_collisionAddedGuard)
            EnableCollision(false);
    }

    private void TurnTowardsTargetAngle()
    {
        var difference = MathTools.ModAngle(_targetAngle - _serverAngle);
        if (difference > 180)
            difference -= 360;
        _serverAngle += difference * Math.Clamp(Dt.Fixed * _turnSpeed, 0, 1);
    }

    private void TickUnpaused()
    {
        Impacts.Tick();
        Pulls.Tick();
        RemoteControl.Tick();
        SizeComponent.Tick();
        if (_attackRecoveryTime > 0 && !Has(CombatMaths.SideEffectId.BlockAttackRecovery))
            _attackRecoveryTime -= Dt.Fixed;
        if (IsClient)
            return;

        Timers.Tick();
        if (!IsDead())
            Footing.Tick();
        if (!IsDead())
            TickDrains();
        if (!IsDead() && CalculateChargeRate() is > 0 and var rate)
            AddCharge(rate * Dt.Fixed);
    }
}
