/*
 * Switches a character between the variations of its definition and counts a timed one down to the
 * change back. SetVariation stores the form and its time, then UpdateVariationStats rescales
 * health and clears targeting on the server, and SetupVariationActions installs the form's regular
 * attack on both sides. TickVariationTimer asks for the Transform brain when the time is up.
 * PackUpdate and UnpackUpdate carry the form and its times to the client, and must keep the same
 * field order.
 */
using Network;
using static CharacterGo;

/// <summary>Other forms of a character, with their own stats, poses and regular attack.</summary>
public sealed class VariationsComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private CharacterVariationsDef? _curVariation;
    private float _variationTimeLeft;
    private float _variationTimeLength;
    /// <summary>
    /// Cleared as soon as the Transform brain has been activated, so each timed variation asks for
    /// it only once.
    /// </summary>
    private bool _waitingToTransform;

    /// <summary>From 1 to 0 while a timed variation runs.</summary>
    public float SpecialCountdown => _variationTimeLength > 0 ? MathF.Max(_variationTimeLeft, 0) / _variationTimeLength : 1;

    public CharacterDef.TargetableType TargetableSpecialAbilityType => _character.Def.GetTargetableSpecialAbilityType(_curVariation);

    public CharacterVariationsDef? GetCurVariation() => _curVariation;

    public CharacterVariationsDef? GetVariationForId(string? variationId)
    {
        foreach (var variation in _character.Def.CharacterVariations)
        {
            if (variation.Id == variationId)
                return variation;
        }
        return null;
    }

    /// <param name="time">Seconds until the character transforms back; 0 for never.</param>
    public void SetVariation(CharacterVariationsDef? variation, float time)
    {
        // Has to be stored before UpdateVariationStats, because FindVariationAttack reads it from
        // here.
        _curVariation = variation;
        _variationTimeLength = time;
        _variationTimeLeft = time;
        _waitingToTransform = time > 0;
        if (_character.IsClient)
        {
            // Comparing with false makes a null variation count like the default one: both turn
            // the countdown off.
            _character.IsSpecialCountdown = variation?.IsDefault() == false;
            if (_character.HealthBar is not null)
                _character.SetupHealthBar();
        }
        UpdateVariationStats();
    }

    public void UpdateVariationStats()
    {
        if (_character.IsServer)
        {
            // The server alone does this part. Bookings, impacts and the current target date from
            // before the change and are dropped.
            _character.Health.RescaleHealth();
            _character.ServerLevelScene.Combat.RemoveAllBookingsBy(_character);
            _character.ClearImpactsAndRemoteControl();
            _character.TargetFinder.Clear();
        }
        SetupVariationActions();
    }

    public void SetupVariationActions()
    {
        // Without a variation, or without an act for its attack id, the regular attack already
        // installed stays.
        if (FindVariationAttack() is not { } act)
            return;
        _character.Acts.InstallAct(ActSlotId.RegularAttack, act);
        act.OverrideTagsToPassAlong(Combat.PowerTags.RegularAttack);
        _character.RegularAttack = act.Def;
    }

    public AnimationId GetCharacterVariationPose(AnimationId pose)
    {
        if (_curVariation is not { } variation)
            return pose;
        // Compared by name, since an AnimationId is built from a string. A pose outside these
        // seven, or one the variation leaves empty, is returned unchanged.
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

    public AttackActBase? FindVariationAttack() =>
        _curVariation is null ? null : _character.Acts.FindGenericAct(_curVariation.RegularAttackId);

    /// <summary>Runs in pauses too. Every character waits for what would hold up a hero, whatever its own strategy.</summary>
    public void TickVariationTimer()
    {
        if (_curVariation is null || !_waitingToTransform)
            return;
        // Goes on below zero while another brain holds up the change, and the test is repeated at
        // each tick. SpecialCountdown cuts the negative rest off at 0.
        _variationTimeLeft -= Ticker.Dt.Fixed;
        if (_variationTimeLeft >= 0 || _character.ResolveBrainPriorityHero(BrainId.Transform) != BrainId.Transform)
            return;
        _character.ActivateBrain(BrainId.Transform, false, "Transform back");
        _waitingToTransform = false;
    }

    public void ResetToDefaultVariation()
    {
        // Time 0 starts no new countdown. Without a default variation the current one stays, and
        // only its stats and attack are set up again.
        if (Array.FindLast(_character.Def.CharacterVariations, static variation => variation.IsDefault()) is { } standard)
            SetVariation(standard, 0);
        else
            UpdateVariationStats();
    }

    public void PackUpdate(TypedBinaryWriter w)
    {
        // Tells the reader whether the id and the two times follow at all.
        w.WriteBool(_curVariation is not null);
        if (_curVariation is null)
            return;
        w.WriteString(_curVariation.Id);
        w.WriteFloat(_variationTimeLength);
        w.WriteFloat(_variationTimeLeft);
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        if (!r.ReadBool())
        {
            if (_curVariation is null)
                return;
            Log.Characters.Log(
                $"Character SID {_character.SyncedObjectId} '{_character.TypeId}' variation switch - server has no variation but client has '{_curVariation.Id}'",
                _character
            );
            SetVariation(GetVariationForId("default"), 0);
            return;
        }
        var id = r.ReadString();
        // SetVariation runs only on a change of form, so that an ordinary update does not set up
        // the health bar and attack again.
        if (id != _curVariation?.Id)
        {
            Log.Characters.Log(
                $"Character SID {_character.SyncedObjectId} '{_character.TypeId}' variation switch - server has variation '{id}' but client has '{_curVariation?.Id ?? "None"}'",
                _character
            );
            SetVariation(GetVariationForId(id), 0);
        }
        // The switch above passed time 0, so a form received this way never asks for the Transform
        // brain here. The times only feed SpecialCountdown, which then moves with each update.
        _variationTimeLength = r.ReadFloat();
        _variationTimeLeft = r.ReadFloat();
    }

    /// <summary>
    /// Sets the field alone; unlike SetVariation it touches neither health, targets nor the
    /// installed attack. It becomes null if the definition has no default variation.
    /// </summary>
    public void SetupVariation() =>
        _curVariation = Array.Find(_character.Def.CharacterVariations, static variation => variation.IsDefault());
}
