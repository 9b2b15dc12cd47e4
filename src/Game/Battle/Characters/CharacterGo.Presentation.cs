/*
 * Turns the character's state into what a client sees and hears about it: effects, the health bar,
 * the target reticule, floating texts and the charge ring. Effects go through EffectPool, which is
 * null where nothing is shown, so those calls then end without doing anything. Effects named by
 * definitions pass through Tweaked or VisualTweaks before they play, while global effects play as
 * they are. _showHealthBar remembers whether the bar is wanted, and SetVisible reads it, so that
 * showing the character does not bring back a bar that was turned off.
 */
using CharacterAssets;
using Effects;

// What a client shows. Nothing here changes the simulation, and all of it is safe on a client that draws nothing.
public abstract partial class CharacterGo
{
    /// <summary>On both sides, but only a client's loads sprites.</summary>
    public CharacterRenderer Renderer => _charRender;
    public HealthBar? HealthBar => _healthbar;
    public SceneObject? CharacterSpriteRoot => _renderer?.Object;
    public UiOwnerTypes UiOwnerType => _uiOwnerType;
    public UiOwnerAttitude UiOwnershipAttitude => _uiOwnerAttitude;

    /// <summary>Null wherever no effects are shown.</summary>
    public EffectPool? EffectPool => ClientLevelScene?.Effects;

    /// <summary>
    /// Off when the save has no developer settings. While it is on, ShowReticule leaves the
    /// reticule as it is, and only the renderer marks the target.
    /// </summary>
    private static bool DarkensNonTargets => Proto.SaveGame.Load().Dev?.DarkenNonTargets ?? false;

    public virtual void SetupHealthBar() => throw new NotImplementedException("Only clients have health bars");

    public void ShowHealthAndLevelBar(bool show)
    {
        // The wish is stored as well as applied, because SetVisible needs it later. A definition
        // that disables the bar wins over the caller, so true is then stored as false.
        _showHealthBar = show && !_def.DisableHealthBar;
        _healthbar?.SetVisible(_showHealthBar);
    }

    public string GenerateEffectId(string abilityEffect) => NewCharacterAssets.GenerateEffectId(_def.CharTypeId, abilityEffect);

    /// <summary>
    /// An override on the character wins and is returned untweaked; only the definition's effect
    /// goes through the visual tweaks.
    /// </summary>
    public string GetAppearEffectPath() => _appearEffectOverride != "" ? _appearEffectOverride : Tweaked(_def.AppearEffect).ToString();

    /// <summary>Plays an effect of the definition where the character stands, at the size of its body.</summary>
    public RootVfx? PlayBodyEffect(VfxRefDef effect)
    {
        // Tweaked first and tested afterwards, so that IsSet judges the effect that would really
        // play. The result is null when that effect is unset or there is no pool.
        effect = Tweaked(effect);
        return effect.IsSet ? EffectPool?.TriggerEffect(effect.ToString(), Position, SizeComponent.GetCharacterAreaDiameter()) : null;
    }

    public RootVfx? PlayBodyEffect(GlobalEffectId effect) =>
        EffectPool?.TriggerEffect(effect, Position, SizeComponent.GetCharacterAreaDiameter());

    public void TriggerAppearAffect()
    {
        if (EffectPool is not { } pool)
            return;
        // An effect with a path plays wherever the character stands. Without one the global appear
        // effect takes its place, but only if the character is in the camera's view.
        if (GetAppearEffectPath() is { Length: > 0 } path)
            pool.TriggerEffect(path, Position, SizeComponent.GetCharacterAreaDiameter());
        else if (CameraVisibilityTools.CharacterIsInCameraView(this, 100))
            PlayBodyEffect(GlobalEffectId.CharacterAppear);
    }

    public void SetVisible(bool visible)
    {
        if (_renderer is null)
            return;
        // Inactive children are included, so that a part which becomes active later already has
        // the right state. The reticule is left out because ShowReticule decides about it.
        foreach (var drawer in Object.AllInChildren<Drawer>(inactive: true))
        {
            // The health bar switches its own parts, below.
            if (drawer == _targetedReticule || drawer.Object.GetInParents<HealthBar>() is not null)
                continue;
            // Plain drawers follow the flag. A particle drawer follows it only if it has a
            // ParticleSystemVfx that is not marked NonRendered; otherwise it keeps its state, so
            // that showing the character does not switch on particles that are not to be drawn.
            if (drawer is not ParticleDrawer || drawer.Get<ParticleSystemVfx>() is { NonRendered: false })
                drawer.Enabled = visible;
        }
        _healthbar?.SetVisible(visible && _showHealthBar);
    }

    public void SetTargetVfx()
    {
        ShowReticule(true);
        _charRender.SetTargetVfx();
    }

    public void ClearTargetVfx()
    {
        _charRender.ClearTargetVfx();
        ShowReticule(false);
    }

    public void SetNotTargeted() => _charRender.SetNotTargeted();

    public void ClearNotTargeted() => _charRender.ClearNotTargeted();

    public void TriggerDeathFlash()
    {
        // A character without an owner, or with an owner who is not the local player, does not
        // flash the screen.
        if (OwningPlayer is { IsLocalPlayer: true })
            ClientLevelScene?.FlashDeathOverlay();
    }

    /// <summary>Hands the character's effects to the scene, so that they outlive it and return to their pool.</summary>
    public void RemoveEffectInstances()
    {
        if (ClientLevelScene is not { } scene)
            return;
        foreach (var effect in Object.AllInChildren<RootVfx>(inactive: true))
        {
            effect.Transform.SetParent(scene.EffectParent);
            effect.RunToEnd();
        }
    }

    public void DisplayDamageText(float value, DamageTextType dtt)
    {
        // The number is cut down to a whole one but shown as at least 1: 12.9 appears as 12 and
        // 0.4 as 1. Zero and negative values show nothing.
        if (value > 0 && ClientLevelScene.DisplayDamageFloatingTexts)
            ClientLevelScene?.DisplayDamageText(Transform, Math.Max((int)value, 1), _uiOwnerAttitude, dtt);
    }

    /// <summary>Warms the effect pool for the spells that the ability casts.</summary>
    public void AddPredictedAbilityEffectUsage(AbilityDef ability)
    {
        if (ClientLevelScene is not { } scene)
            return;
        foreach (
            var kind in (ReadOnlySpan<IAbilityDefSpecialisation?>)
                [
                    ability.RangedCombat,
                    ability.CloseCombat,
                    ability.Incantation,
                    ability.Suicide,
                    ability.GoldenFist,
                    ability.Charge,
                    ability.Beam,
                ]
        )
        {
            // An incantation can hold several powers, while the other kinds give one. A kind that
            // the ability lacks yields a single null, which the test below drops along with powers
            // whose spell id is 0.
            foreach (var power in kind is IncantationAbilityDef ? kind.GetAllPowerDefs() : [kind?.GetPowerDef()])
            {
                if (power is not null && power.SpellId != 0)
                    scene.AddPredictedSpellUsage(power.SpellId, 1);
            }
        }
    }

    /// <summary>Draws the charge ring, which psions always have and heroes only with a developer option.</summary>
    public void UpdateChargeIndicator()
    {
        if (_chargeIndicator is not { } ring || _chargeIndicatorOutline is not { } outline)
            return;
        var isPsion = _def.ChargeCapacity > 0 && HasTrait(Proto.CharacterTrait.Psions);
        ring.Enabled = isPsion || _isPlayerControlled && Proto.SaveGame.Load().Dev is { EnableDragHeroAbilities: true };
        outline.Enabled = ring.Enabled && !IsSpecialAbilityReady();
        if (!ring.Enabled)
            return;

        // The outline has the full size and the ring grows towards it with the charge: at size 2
        // and charge 0.5 the ring is scaled to 1.
        var size = _def.ChargeIndicatorSize;
        outline.Transform.LocalScale = new Vec3(size, size, 1);
        ring.Transform.LocalScale = new Vec3(size * _chargeNormalised, size * _chargeNormalised, 1);
        if (!IsSpecialAbilityReady())
        {
            _chargeReadyFX.RunToEnd();
            return;
        }

        // The angle runs from 0.5 to 2.64 at 2 per second, about 1.07 seconds for a sweep. Its
        // sine climbs from 0.48 to 1 and falls back to 0.48, so the jump back to 0.5 does not show
        // and the ring never fades out completely.
        flash += 2 * Clock.Delta;
        if (flash > 2.64f)
            flash = 0.5f;
        ring.Color = ring.Color.WithAlpha(MathF.Sin(flash));
        // Borrowed only when the last one no longer plays; otherwise each update would hang
        // another effect on the character.
        if (_chargeReadyFX.Playing is null)
            _chargeReadyFX = new VfxHandle(PlayAttached(EffectPool?.BorrowEffect(GlobalEffectId.CharacterAbilityReady)));
    }

    protected void UpdateHealthBar()
    {
        _healthbar?.UpdateProgress(_health.Hitpoints, _health.Capacity, _armor.Hitpoints, _armor.Capacity);
        _healthbar?.UpdateSideEffect(SideEffectComponent.DisplayedSideEffects);
    }

    private void ShowReticule(bool show)
    {
        if (_targetedReticule is not null && !DarkensNonTargets)
            _targetedReticule.Enabled = show;
    }

    private void ShowCriticalHit(in Combat.DamageStruct damage)
    {
        if (ClientLevelScene is not { } scene)
            return;
        // An unreduced hit shakes violently and plays a sound. A reduced one above
        // MinCriticalDamage shakes moderately, and one at or below it counts as immune and does
        // not shake. The option hides only the texts, not the shock.
        if (!damage.CriticalDamageReduced)
        {
            scene.Shock.AddShock(Shock.Magnitude.Violent);
            SoundsComponent?.OnCharacterTakeCriticalHit();
            return;
        }
        var showText = !Proto.SaveGame.Load().Options.HideSideEffectImmunityFloatingText;
        if (damage.CriticalDamage > MinCriticalDamage)
        {
            if (showText)
                scene.DisplayCritResistantText(Transform);
            scene.Shock.AddShock(Shock.Magnitude.Moderate);
        }
        else if (showText)
            scene.DisplayCritImmuneText(Transform);
    }

    private void PlayPassiveVfx(PassiveDef passive)
    {
        if (EffectPool is not { } pool)
            return;
        // The first source that exists decides: the list of setups, then the single effect, then
        // the global one. A setup that is tweaked to null is skipped, and a list whose setups are
        // all skipped plays nothing, since the later sources are not tried.
        if (passive.VfxToPlay is { Length: > 0 } setups)
        {
            foreach (var setup in setups)
            {
                if (VisualTweaks!.TweakVfx(setup) is { } tweaked)
                    pool.TriggerEffect(this, tweaked, Forward);
            }
        }
        else if (Tweaked(passive.Vfx) is { IsSet: true } effect)
            PlayAttached(pool.BorrowEffect(effect.ToString()));
        else
            pool.TriggerEffect(GlobalEffectId.CharacterPassiveBonusTrigger, this, Vec2.Zero, -1);
    }

    /// <summary>
    /// Null passes straight through, so callers can hand in the result of a borrow without testing
    /// it.
    /// </summary>
    private RootVfx? PlayAttached(RootVfx? effect)
    {
        effect?.Transform.SetParent(Transform, false);
        effect?.Play(Vec2.Zero);
        return effect;
    }

    /// <summary>
    /// The effect stays unchanged when the tweak gives null or there is no VisualTweaks, which
    /// CreateComponents makes only on clients.
    /// </summary>
    private VfxRefDef Tweaked(VfxRefDef effect) => VisualTweaks?.TweakVfx(effect) ?? effect;
}
