/*
 * Plays the old variation's way out, swaps the variation, plays the new one's way in and then
 * completes. The server picks both variations in Run and sends their ids with each update; until a
 * client has them, its TickAttack does nothing but warn. TickAttack then moves through the phases
 * by means of _startedAnimations and _transformed, with _animTime holding the time on _timer at
 * which the current pose ends. TransformInto makes the actual change between the two poses.
 */
using Network;

/// <summary>Changes the character into its other variation, or back into the default one.</summary>
public sealed class TransformAct(CharacterGo character, AbilityDef abilityDef, Combat.PowerTags tagsToPassAlong)
    : AttackActBase("Transform", character, abilityDef, tagsToPassAlong)
{
    private readonly TransformAbilityDef _def = abilityDef.Transform!;
    private bool _transformed;
    private bool _startedAnimations;
    private bool _warnedOfMissingVariations;
    private Vec2 _destination;

    // Chosen by the server. A client can't tell them itself, because it may already have received the new variation.
    private CharacterVariationsDef? _fromVariation;
    private CharacterVariationsDef? _toVariation;

    public override bool CanBeInterrupted() => _done;

    public override void Run(ActParameters runParams)
    {
        base.Run(runParams);
        // Left over from an earlier run, the pair would let a client start before the server's new
        // choice arrives.
        _fromVariation = null;
        _toVariation = null;
        _transformed = false;
        _startedAnimations = false;
        _warnedOfMissingVariations = false;
        if (!TryProcessAim(out var aim))
            return;
        _destination = aim.Position;
        Trigger(TriggerType.ActStart);
        if (_character.IsServer)
            ChooseVariations();
    }

    // The ids are in every state, for clients that first see the character in the middle of the act.
    public override void PackUpdate(TypedBinaryWriter w)
    {
        base.PackUpdate(w);
        // The leading flag tells the reader whether two ids follow. UnpackUpdate must read them in
        // the same order, from and then to.
        if (_fromVariation is null || _toVariation is null)
        {
            w.WriteBool(false);
            return;
        }
        w.WriteBool(true);
        w.WriteString(_fromVariation.Id);
        w.WriteString(_toVariation.Id);
    }

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        base.UnpackUpdate(r);
        if (!r.ReadBool())
            return;
        // An id without a matching variation gives null, and TickAttack then goes on waiting.
        _fromVariation = _character.GetVariationForId(r.ReadString());
        _toVariation = _character.GetVariationForId(r.ReadString());
    }

    protected override void TickAttack()
    {
        if (_fromVariation is null || _toVariation is null)
        {
            WarnOfMissingVariations();
            return;
        }
        if (!_startedAnimations)
        {
            _startedAnimations = true;
            // Time is counted from the moment the variations are known, not from Run, so a client
            // that gets them late still plays the whole first pose.
            _timer = 0;
            _animTime = PlayPose(_fromVariation.TransformOut);
            ShowEffect(_toVariation.IsDefault() ? _def.AbilityTransformBackEffect : _def.AbilityTransformStartEffect);
        }
        // With an out pose of 0.8 s, a tick at 0.82 s transforms. An in pose of 0.5 s then moves
        // _animTime to 1.32 s, and the first tick after that completes the act.
        if (_timer <= _animTime)
            return;
        if (_transformed)
            Complete();
        else
            TransformInto(_toVariation);
    }

    private void ChooseVariations()
    {
        _fromVariation = _character.GetCurVariation();
        // Any variation but the default leads back to the default, and the default leads to the
        // configured one. A missing current variation also takes the second path, but is refused
        // by the check below.
        _toVariation = _character.GetVariationForId(_fromVariation?.IsDefault() == false ? "default" : _def.TransformedVariationId);
        if (_fromVariation is not null && _toVariation is not null)
            return;
        Log.Combat.Error(
            $"Character type {_character.TypeId} needs the variations 'default' and '{_def.TransformedVariationId}' to transform"
        );
        Cancel();
    }

    private void WarnOfMissingVariations()
    {
        // TickAttack comes here on each tick while it waits, so the warning is limited to one for
        // each run.
        if (_warnedOfMissingVariations)
            return;
        _warnedOfMissingVariations = true;
        Log.Combat.Warning(
            $"Character SID {_character.SyncedObjectId} '{_character.TypeId}' started ticking TransformAct before the variations had been synced"
        );
    }

    private void TransformInto(CharacterVariationsDef variation)
    {
        var back = variation.IsDefault();
        _transformed = true;
        // Clients don't set the variation themselves; they only play the poses and effects around
        // the change.
        if (_character.IsServer)
            _character.SetVariation(variation, back ? 0 : _def.TimeInState);
        // Only the change away from the default moves the character to the aimed point. On the way
        // back it stays where it is.
        if (!back)
        {
            _character.Position = _destination;
            ShowEffect(_def.AbilityTransformEndEffect);
        }
        if (_character.IsServer)
        {
            MarkStartOfAttack(_timer);
            _powerHasBeenExecuted = true;
            // Resolved after the variation and position have changed, so the power meets the
            // character in its new state.
            Combat.ResolvePower(
                _character,
                _character.Level,
                _character,
                OwnAim,
                back ? _def.TransformBackPower : _def.Power,
                0,
                _tagsToPassAlong
            );
            // The power may have ended the act, in which case neither the second pose nor the
            // trigger may follow.
            if (EndedDuringStep)
                return;
        }
        // _timer isn't reset between the poses, so the length of the second is added to the
        // current time.
        _animTime = _timer + PlayPose(variation.TransformIn);
        Trigger(back ? TriggerType.TransformBack : TriggerType.Transform);
    }

    private void ShowEffect(VfxRefDef effect) => StartVfx(effect, _character.Transform, Vec2.Zero, _character.Forward, -1, false);
}
