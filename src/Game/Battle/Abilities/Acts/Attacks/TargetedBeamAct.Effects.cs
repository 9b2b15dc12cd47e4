/*
 * Shows the beam on a client once the target list has arrived from the server, then steers the
 * effects on every tick. StartPowerTimeEffects reads _targetsListCache, so the list must be filled
 * before it runs. It fills either the shared effects or one ray for each target, depending on
 * VfxBehavior, and UpdatePowerTimeEffects turns whichever exist. EndEffects stops them and resets
 * the flag, which lets the next run start its own.
 */
using Effects;

// The client's rays, and the effects on their targets.
public sealed partial class TargetedBeamAct
{
    private sealed class TargetVfxTracker(CharacterGo target, VfxSetupDef def, RootVfx? vfx)
    {
        public readonly CharacterGo Target = target;
        public readonly VfxSetupDef Def = def;
        public readonly VfxHandle Vfx = new(vfx);
        public readonly QuadVfx? QuadVfx = vfx?.GetFirstComponentInChildrenCached<QuadVfx>();
        /// <summary>
        /// Set by AimRay once the ray has been placed. From then on an unattached ray is only
        /// turned, and its ends stay as they were set.
        /// </summary>
        public bool HadFirstTick;
    }

    private readonly List<VfxHandle> _powerTimeEffects = [];
    private readonly List<TargetVfxTracker> _powerTimeTargetEffects = [];
    private readonly List<TargetVfxTracker> _characterEffects = [];
    private bool _powerTimeEffectsTriggered;

    private void StartPowerTimeEffects()
    {
        _powerTimeEffectsTriggered = true;
        // With one ray each, two setups and three targets give six tracked rays and no shared
        // effect; otherwise the same setups give two shared effects. CharacterEffects are started
        // on each existing target in both cases.
        var oneRayEach = _def.VfxBehavior == TargetedBeamVfxBehavior.TowardsEachTarget;
        foreach (var setup in oneRayEach ? [] : _def.PowerTimeEffects ?? [])
            _powerTimeEffects.Add(new VfxHandle(TriggerAndTrackVfx(setup, _processedAim.Direction)));
        foreach (var target in _targetsListCache)
        {
            if (!Exists(target))
                continue;
            foreach (var setup in oneRayEach ? _def.PowerTimeEffects ?? [] : [])
                _powerTimeTargetEffects.Add(new TargetVfxTracker(target, setup, TriggerAndTrackVfx(setup, _processedAim.Direction)));
            foreach (var setup in _def.CharacterEffects ?? [])
                _characterEffects.Add(new TargetVfxTracker(target, setup, TriggerAndTrackVfx(target, setup, Vec2.Zero)));
        }
    }

    private void UpdatePowerTimeEffects()
    {
        foreach (var effect in _powerTimeEffects)
            effect.Playing?.SetDirection(
                _def.VfxBehavior == TargetedBeamVfxBehavior.TowardsTargetsCentroid ? DirectionToTargets() : _processedAim.Direction
            );
        foreach (var ray in _powerTimeTargetEffects)
            AimRay(ray);
        if (_def.CharacterVfxBehavior != TargetedBeamCharacterVfxBehavior.TowardsSource)
            return;
        foreach (var tracker in _characterEffects)
        {
            if (Exists(tracker.Target))
                tracker.Vfx.Playing?.SetDirection(_character.Position - tracker.Target.Position);
        }
    }

    private void AimRay(TargetVfxTracker ray)
    {
        // Leaving here doesn't set HadFirstTick, so a ray that isn't playing yet still gets its
        // ends on the first tick on which it is.
        if (!Exists(ray.Target) || ray.Vfx.Playing is not { } vfx)
            return;
        // An attached quad follows both the character and the target on each tick. An unattached
        // one gets its ends on its first tick only.
        if (ray.QuadVfx is not null && (ray.Def.AttachToCharacter || !ray.HadFirstTick))
            ray.QuadVfx.SetEnds(RayOrigin(ray.Def), ray.Target.Position);
        else
            vfx.SetDirection(ray.Target.Position - _character.Position);
        ray.HadFirstTick = true;
    }

    private Vec2 RayOrigin(VfxSetupDef setup)
    {
        // Without a renderer there is no attachment point to ask for, so the ray starts at the
        // character's own position.
        if (!setup.AttachToCharacter || _character.Renderer is not { } renderer)
            return _character.Position;
        var lift = setup.MatchCharacterOffsetWhileAttached ? renderer.CharOffsetY : 0;
        return _character.Position + renderer.GetAttachmentPointOffset(setup.AttachPoint) + new Vec2(0, lift);
    }

    private void EndEffects()
    {
        EndStartedVfx(false);
        _powerTimeEffects.Clear();
        _powerTimeTargetEffects.Clear();
        _characterEffects.Clear();
        _powerTimeEffectsTriggered = false;
    }
}
