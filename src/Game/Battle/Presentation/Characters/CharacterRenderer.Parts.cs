using Effects;
using static CharacterGo;

// Forwards to the renderer's parts.
public sealed partial class CharacterRenderer
{
    public bool IsReady() => _spriteArrivalStates != Arrival.Waiting;

    public float AtlasScale => _sprites?.AtlasScale ?? 1;
    public float CharOffsetY => _charOffsetY;
    internal float Lift => _allowTransformChanges ? _charOffsetY : 0;

    public CharacterSpritesMeta GetMeta() => _spritesMeta;

    public CharacterSpritesMeta.Pose GetPoseMeta() => _poseMeta;

    // The pose.
    public AnimationId Pose => _currentPose;
    public AnimationDef AnimDef => _clock.AnimDef;
    public int FrameIndex => _clock.FrameIndex;
    public int NumFrames => _clock.NumFrames;
    public int SequenceIndex => _clock.SequenceIndex;
    public int NumFramesInSequence => _clock.NumFramesInSequence;
    public float CurrentTimescale => _clock.Timescale;
    public bool LoopingRequested => _clock.AllowsLoop;
    public bool FirstLoopDone => _clock.Loop > 0;
    public bool IsShowingLastFrame => NumFramesInSequence == SequenceIndex + 1;

    // Seconds, and frames a second.
    public float OriginalDuration => NumFramesInSequence / AnimDef.Fps;
    public float ScaledDuration => NumFramesInSequence / AnimDef.Fps / CurrentTimescale;
    public float ScaledFps => AnimDef.Fps * CurrentTimescale;

    /// <summary>A character that is stunned, frozen or shaken by a hit keeps its sprite, while the animation time advances.</summary>
    public bool ShouldUpdatePose => !Stunned && !Frozen && !_hits.IsShaking;

    public void SetTimeScale(float scale) => _clock.Timescale = scale;

    public void SetAnimate(bool animate) => Animating = animate;

    /// <summary>Shows one step of the sequence until -1 resumes the animation.</summary>
    public void SetSequenceIndex(int seqIdx) => _clock.SetSequenceIndex(seqIdx);

    // Where it looks.
    public int NumAngles => _facing.NumAngles;
    public int DirectionIndex => _facing.DirectionIndex;
    public int LastRequestedDirection => _facing.RequestedDirection;
    public bool IsMirrored => _charRender is { FlipX: true };
    public float Angle => _facing.Angle;
    internal bool IsTowardsRight => _facing.IsTowardsRight;

    public void SetAngle(float angle) => _facing.SetAngle(angle);

    /// <summary>A direction overrides the angle; -1 returns to the angle.</summary>
    public void SetDirection(int dir) => _facing.SetDirection(dir);

    public int CalcDirectionFromAngle(float angle) => _facing.CalcDirectionFromAngle(angle);

    /// <summary>Counted from the first direction, not from the right.</summary>
    public float CalcAngleFromDirection(int direction) => _facing.CalcAngleFromDirection(direction);

    // Its looks.
    public bool Stunned { get; set; }
    public bool Frozen
    {
        get => _look.Frozen;
        set => _look.Frozen = value;
    }
    public bool Chilled
    {
        get => _look.Chilled;
        set => _look.Chilled = value;
    }
    public bool Ghostly
    {
        get => _look.Ghostly;
        set => _look.Ghostly = value;
    }
    public bool Enraged
    {
        get => _look.Enraged;
        set => _look.Enraged = value;
    }

    /// <summary>Recolours the character.</summary>
    public Texture? ColorRemapTexture
    {
        get => _look.ColorRemapTexture;
        set => _look.ColorRemapTexture = value;
    }
    public float Alpha => _look.Alpha;

    public void SetTargetVfx() => _look.Targeted = true;

    public void ClearTargetVfx() => _look.Targeted = false;

    public void SetNotTargeted() => _look.NotTargeted = true;

    public void ClearNotTargeted() => _look.NotTargeted = false;

    public void SetPrimaryColor(Color color) => _look.SetPrimaryColor(color);

    public void SetAlpha(float alpha) => _look.SetAlpha(alpha);

    public void LerpToAlpha(float fromAlpha, float toAlpha, float time) => _look.LerpToAlpha(fromAlpha, toAlpha, time);

    /// <summary>Lets the character flash and shakes it along the direction of a blow. A second blow prolongs the shaking.</summary>
    public void TriggerHitImpact(Vec2 angle, float impactStrength) => _hits.Trigger(angle, impactStrength);

    // Its effects.
    public RootVfx? PlayEffect(VfxSetupDef? setup, Vec2 direction) => _effects.Start(setup, direction, false);

    public void PlayEffects(VfxSetupDef[] setups)
    {
        foreach (var setup in setups)
            _effects.Start(setup, Vec2.Zero, false);
    }

    /// <summary>Ends every effect with the same path at the same point.</summary>
    public void StopEffect(VfxSetupDef setup) => _effects.Stop(setup);

    public void StopEffects(VfxSetupDef[] setups)
    {
        foreach (var setup in setups)
            _effects.Stop(setup);
    }

    /// <summary>At once, without their ends.</summary>
    public void StopAllAttachedVfx() => _effects.StopAll();

    public RootVfx? StartAttachedVfx(VfxSetupDef? setup, Vec2 dir, bool playFromAnimDef) => _effects.Start(setup, dir, playFromAnimDef);
}
