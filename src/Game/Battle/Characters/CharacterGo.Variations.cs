// Other forms of the character, with their own stats, poses and regular attack.
public abstract partial class CharacterGo
{
    /// <summary>From 1 to 0 while a timed variation runs.</summary>
    public float SpecialCountdown => _variationTimeLength > 0 ? MathF.Max(_variationTimeLeft, 0) / _variationTimeLength : 1;

    public CharacterDef.TargetableType TargetableSpecialAbilityType => _def.GetTargetableSpecialAbilityType(_curVariation);

    public CharacterVariationsDef? GetCurVariation() => _curVariation;

    public CharacterVariationsDef? GetVariationForId(string? variationId)
    {
        foreach (var variation in _def.CharacterVariations)
        {
            if (variation.Id == variationId)
                return variation;
        }
        return null;
    }

    /// <param name="time">Seconds until the character transforms back; 0 for never.</param>
    public void SetVariation(CharacterVariationsDef? variation, float time)
    {
        _curVariation = variation;
        _variationTimeLength = time;
        _variationTimeLeft = time;
        _waitingToTransform = time > 0;
        if (IsClient)
        {
            IsSpecialCountdown = variation?.IsDefault() == false;
            if (_healthbar is not null)
                SetupHealthBar();
        }
        UpdateVariationStats();
    }

    public void UpdateVariationStats()
    {
        if (IsServer)
        {
            var max = RecalculateMaxHitpoints();
            _health.SetNewCapacityButKeepHealthFraction(max);
            ServerLevelScene.Combat.RemoveAllBookingsBy(this);
            ClearImpactsAndRemoteControl();
            _targetFinder.Clear();
        }
        SetupVariationActions();
    }

    public void SetupVariationActions()
    {
        if (FindVariationAttack() is not { } act)
            return;
        _actSlots[ActSlotId.RegularAttack] = act;
        act.OverrideTagsToPassAlong(Combat.PowerTags.RegularAttack);
        _regularAttack = act.Def;
    }

    public AnimationId GetCharacterVariationPose(AnimationId pose)
    {
        if (_curVariation is not { } variation)
            return pose;
        var name = pose.ToString() switch
        {
            nameof(AnimationId.Stand) => variation.StandAnim,
            nameof(AnimationId.Walk) => variation.WalkAnim,
            nameof(AnimationId.Attack) => variation.AttackAnim,
            nameof(AnimationId.Special) => variation.SpecialAnim,
            nameof(AnimationId.Death) => variation.DeathAnim,
            nameof(AnimationId.CombatStand) => variation.CombatStandAnim,
            nameof(AnimationId.CombatRun) => variation.CombatRunAnim,
            _ => null,
        };
        return string.IsNullOrEmpty(name) ? pose : new AnimationId(name);
    }

    private AttackActBase? FindVariationAttack() =>
        _curVariation is null ? null : _actions?.GetValueOrDefault(_curVariation.RegularAttackId.ToLowerInvariant());

    /// <summary>Runs in pauses too. Every character waits for what would hold up a hero, whatever its own strategy.</summary>
    private void TickVariationTimer()
    {
        if (_curVariation is null || !_waitingToTransform)
            return;
        _variationTimeLeft -= Ticker.Dt.Fixed;
        if (_variationTimeLeft >= 0 || ResolveBrainPriorityHero(BrainId.Transform) != BrainId.Transform)
            return;
        ActivateBrain(BrainId.Transform, false, "Transform back");
        _waitingToTransform = false;
    }

    private void ResetToDefaultVariation()
    {
        if (Array.FindLast(_def.CharacterVariations, static variation => variation.IsDefault()) is { } standard)
            SetVariation(standard, 0);
        else
            UpdateVariationStats();
    }
}
