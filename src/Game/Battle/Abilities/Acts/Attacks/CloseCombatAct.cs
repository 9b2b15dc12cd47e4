/// <summary>A melee hit on everybody who stood in the ability's area when the swing began.</summary>
public sealed class CloseCombatAct : AttackActBase
{
    private readonly CloseCombatAbilityDef _def;
    private AimResult _processedAim;

    public CloseCombatAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
        : base("Close Combat", character, abilityDef, tagsToPassAlong)
    {
        _def = abilityDef.CloseCombat!;
        // Clients leave the target list null, so code in this act that uses it has to stay behind
        // an IsServer check.
        if (character.IsServer)
            _targetList = new MultiTargetList(character);
        if (_def.ImpactEffect is { IsSet: true } impactEffect)
            _autoImpact = new AutoImpactComponent(character, this, impactEffect);
    }

    private Combat.PowerTags MeleeTags => _tagsToPassAlong | Combat.PowerTags.Melee;

    public override string GetDebugString() => DescribeTimeline() + DescribeTargetList();

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        StartTimeline();
        if (!TryProcessAim(out _processedAim))
            return;
        Trigger(TriggerType.ActStart);
        if (_character.IsServer)
        {
            // Victims are picked and booked here, when the swing begins. Strike later empties this
            // list without looking at the area again, so nobody who walks in meanwhile is added.
            CollectTargets(_processedAim, CatchAreaOf(_processedAim));
            _targetList!.Populate(_targetsListCache, _def.Power, MeleeTags);
        }
        else
        {
            ShowSwing();
        }
        // The area has served its purpose once the list is filled, so the aim kept for the power
        // time carries just the position and direction.
        _processedAim = _processedAim.CopyWithCustomCatchArea(CatchArea.None);
    }

    public override void End()
    {
        base.End();
        _character.Renderer?.SetCharacterOffsetY(0);
    }

    protected override void TickAttack()
    {
        if (IsPowerDue())
            ExecutePower();
        if (EndedDuringStep)
            return;
        CompleteAtEndOfPose();
        FaceDirection(_processedAim.Direction);
    }

    private void ShowSwing()
    {
        // An offset needs exactly two numbers, otherwise it counts as zero. It is turned by the
        // server angle minus 90 degrees, in radians: at 90 it stays as configured, at 180 it turns
        // by a quarter circle.
        var offset = _def.TempEffectOffset is [var x, var y] ? new Vec2(x, y) : Vec2.Zero;
        offset = MathTools.Rotate2D(offset, (_character.ServerAngle - 90) / MathTools.RadToDeg);
        var effect = StartAbilityEffect(offset, _def.EffectIgnoreDir ? Vec2.Zero : _processedAim.Direction);
        if (effect is not null && _def.MirrorEffectWithCharacter && _character.Renderer is { IsMirrored: true })
            effect.Transform.LocalScale = effect.Transform.LocalScale with { x = -effect.Transform.LocalScale.x };
        TriggerAndTrackVfx(_def.StartEffect, _processedAim.Direction);
        PostSound(_def.AttackSound, "_ability.CloseCombat.AttackSound");
    }

    private void ExecutePower()
    {
        _powerHasBeenExecuted = true;
        if (_character.IsServer)
        {
            // With a target restriction, a swing that found nobody is cancelled before the effect
            // and trigger of the power time. Without one it goes on, and Strike resolves the power
            // on no target.
            if (TargetRestrictions != AimFilterDef.AimTargetRestrictions.None && _targetList!.Count == 0)
            {
                Cancel();
                return;
            }
            Strike();
            if (EndedDuringStep)
                return;
        }
        TriggerAndTrackVfx(_def.PowerTimeEffect, _processedAim.Direction);
        Trigger(TriggerType.ExecuteCloseCombat);
    }

    private void Strike()
    {
        MarkStartOfAttack(_timer);
        StartPowerCluster();
        if (_targetList!.Count == 0)
            Resolve(null, _processedAim, _def.Power, 0, MeleeTags);
        // A hit can end the act, so the loop tests for that before it takes the next entry. An
        // entry that Consume turns down is skipped.
        while (!EndedDuringStep && _targetList.Count > 0)
        {
            CharacterGo? target = null;
            uint booking = 0;
            if (_targetList.Consume(ref target, ref booking))
                Hit(target!, booking);
        }
        if (!_character.IsDead())
            AddChargeIfEarned();
    }

    private void Hit(CharacterGo target, uint booking)
    {
        // The aim moves to the victim's own position but keeps the direction of the swing.
        Resolve(target, AimAt(target.Position, _processedAim.Direction), _def.Power, booking, MeleeTags);
        if (EndedDuringStep)
            return;
        _autoImpact?.Add(target);
        // Hitpoints are read after the main power has resolved. A victim at 0 or below sets off
        // the kill power at its position, with no target and no booking.
        if (_def.OnKillPower is not null && target.Hitpoints <= 0)
            Resolve(null, AimAt(target.Position, _processedAim.Direction), _def.OnKillPower, 0, MeleeTags);
    }
}
