using Effects;

// Starting effects and tracking them until the act ends. On the server nothing is started.
public abstract partial class ActBase
{
    private List<VfxHandle>? _startedEffects;

    protected EffectPool? EffectPool => _character.ClientLevelScene?.Effects;

    public RootVfx? TriggerAndTrackVfx(CharacterGo target, VfxSetupDef? setup, Vec2 dir) =>
        Tweak(setup) is { IsSet: true } tweaked ? Track(EffectPool?.TriggerEffect(target, tweaked, dir)) : null;

    public RootVfx? TriggerAndTrackVfx(Vec2 pos, VfxSetupDef? setup, Vec2 dir) =>
        Tweak(setup) is { IsSet: true } tweaked ? Track(EffectPool?.TriggerEffect(pos, tweaked, dir)) : null;

    public RootVfx? TriggerAndTrackVfx(VfxSetupDef? setup, Vec2 dir) => TriggerAndTrackVfx(_character, setup, dir);

    public void TriggerAndTrackVfx(VfxSetupDef[]? vfxSetups, Vec2 dir)
    {
        foreach (var setup in vfxSetups ?? [])
            TriggerAndTrackVfx(setup, dir);
    }

    public void TriggerAndTrackVfx(Vec2 pos, VfxSetupDef[]? vfxSetups, Vec2 dir)
    {
        foreach (var setup in vfxSetups ?? [])
            TriggerAndTrackVfx(pos, setup, dir);
    }

    public RootVfx? StartEffect(string? effectName, Transform? parent, Vec2 pos, Vec2 dir, float diameter) =>
        string.IsNullOrEmpty(effectName) ? null : Track(EffectPool?.TriggerEffect(effectName, parent, pos, dir, diameter));

    public RootVfx? StartVfx(VfxRefDef effect, Transform? parent, Vec2 pos, Vec2 dir, float diameter, bool generateFullEffectId)
    {
        effect = _character.VisualTweaks?.TweakVfx(effect) ?? effect;
        if (_character.IsServer || !effect.IsSet)
            return null;
        return StartEffect(generateFullEffectId ? _character.GenerateEffectId(effect) : effect.ToString(), parent, pos, dir, diameter);
    }

    /// <summary>Stops the effects of this run that still play, or lets them run out.</summary>
    public void EndStartedVfx(bool killNow)
    {
        _character.AssertIsClient();
        if (_startedEffects is null)
            return;
        foreach (var effect in _startedEffects)
        {
            if (killNow)
                effect.Stop();
            else
                effect.RunToEnd();
        }
        _startedEffects.Clear();
    }

    private VfxSetupDef? Tweak(VfxSetupDef? setup) =>
        setup is not null && _character.VisualTweaks is { } tweaks ? tweaks.TweakVfx(setup) : setup;

    private RootVfx? Track(RootVfx? effect)
    {
        if (effect is not null)
            (_startedEffects ??= []).Add(new VfxHandle(effect));
        return effect;
    }
}
