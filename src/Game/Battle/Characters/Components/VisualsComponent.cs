/*
 * Builds and updates the sprite, health bar, ground marks and effects of a character.
 * CreateRenderer makes the drawers and then the CharacterRenderer that draws with them, and
 * SetupHealthBar gives bar and marks their owner's colours. After that UpdateHealthBar and
 * UpdateGroundMarks keep them current, UnpackCurse follows the curse flag sent to the client, and
 * the other calls play single effects. Without a client scene the drawers and EffectPool stay
 * null, and null checks skip the drawing.
 */
using CharacterAssets;
using Effects;
using Network;
using static CharacterGo;

/// <summary>What a client shows. Nothing here changes the simulation, and all of it is safe on a client that draws nothing.</summary>
public sealed class VisualsComponent(CharacterGo character) : CharacterComponentBase(character)
{
    private const float SideMarkAlpha = 0.8f;

    // The drawers are null on a server and on a client that draws nothing.
    private CharacterRenderer _charRender = null!;
    private SpriteDrawer? _renderer;
    private SpriteDrawer? _shadowRenderer;
    private SpriteDrawer? _targetedReticule;
    private SpriteDrawer? _chargeIndicator;
    private SpriteDrawer? _chargeIndicatorOutline;
    private HealthBar? _healthbar;
    private UiOwnerTypes _uiOwnerType;
    private UiOwnerAttitude _uiOwnerAttitude;
    private UiSpecialGfx _uiSpecialGfx;
    private string _appearEffectOverride = "";
    /// <summary>
    /// The side of the last damage number, handed back to NumberPlace.Find when it picks the next
    /// one.
    /// </summary>
    private NumberPlace.Side _numberSide;
    /// <summary>
    /// The flag as last received, so that UnpackCurse can tell a change from a repeat.
    /// </summary>
    private bool _isCursed;
    private VfxHandle _cursedVfx;
    private VfxHandle _chargeReadyFX;
    /// <summary>
    /// What was last asked for the bar, kept apart from the character's visibility. Without it,
    /// SetVisible(true) would bring back a bar that had been switched off.
    /// </summary>
    private bool _showHealthBar;
    /// <summary>
    /// Phase of the pulse of a full charge ring, in radians.
    /// </summary>
    private float flash = 1;

    /// <summary>A ring under the feet in the colour of the character's side. Buildings have none.</summary>
    private SpriteDrawer? _sideMark;

    /// <summary>On both sides, but only a client's loads sprites.</summary>
    public CharacterRenderer Renderer
    {
        get => _charRender;
        internal set => _charRender = value;
    }
    public HealthBar? HealthBar => _healthbar;
    public SceneObject? CharacterSpriteRoot => _renderer?.Object;

    /// <summary>Null wherever characters aren't drawn.</summary>
    public SpriteDrawer? Sprite
    {
        get => _renderer;
        internal set => _renderer = value;
    }

    /// <summary>False while an ability hides the character, and after its death.</summary>
    public bool IsVisible => _renderer is not { ActiveAndEnabled: false };
    public UiOwnerTypes UiOwnerType => _uiOwnerType;
    public UiOwnerAttitude UiOwnershipAttitude => _uiOwnerAttitude;

    /// <summary>Null wherever no effects are shown.</summary>
    public EffectPool? EffectPool => _character.ClientLevelScene?.Effects;

    private static bool DarkensNonTargets => Proto.SaveGame.Load().Dev?.DarkenNonTargets ?? false;

    public string AppearEffectOverride
    {
        get => _appearEffectOverride;
        set => _appearEffectOverride = value;
    }

    public void ShowHealthAndLevelBar(bool show)
    {
        // The definition wins: a character with DisableHealthBar gets no bar even when one is
        // asked for.
        _showHealthBar = show && !_character.Def.DisableHealthBar;
        _healthbar?.SetVisible(_showHealthBar);
    }

    public string GenerateEffectId(string abilityEffect) => NewCharacterAssets.GenerateEffectId(_character.Def.CharTypeId, abilityEffect);

    /// <summary>
    /// An override is used as given, while the definition's effect goes through the visual tweaks
    /// first.
    /// </summary>
    public string GetAppearEffectPath() =>
        _appearEffectOverride != "" ? _appearEffectOverride : Tweaked(_character.Def.AppearEffect).ToString();

    /// <summary>Plays an effect of the definition where the character stands, at the size of its body.</summary>
    public RootVfx? PlayBodyEffect(VfxRefDef effect)
    {
        // Tweaked before the check, so the tweak has the last word on whether anything plays.
        effect = Tweaked(effect);
        return effect.IsSet
            ? EffectPool?.TriggerEffect(effect.ToString(), _character.Position, _character.SizeComponent.GetCharacterAreaDiameter())
            : null;
    }

    public RootVfx? PlayBodyEffect(GlobalEffectId effect) =>
        EffectPool?.TriggerEffect(effect, _character.Position, _character.SizeComponent.GetCharacterAreaDiameter());

    public void TriggerAppearAffect()
    {
        if (EffectPool is not { } pool)
            return;
        // Only the general effect depends on the camera view. A path from the override or the
        // definition plays wherever the character appears.
        if (GetAppearEffectPath() is { Length: > 0 } path)
            pool.TriggerEffect(path, _character.Position, _character.SizeComponent.GetCharacterAreaDiameter());
        else if (CameraVisibilityTools.CharacterIsInCameraView(_character, 100))
            PlayBodyEffect(GlobalEffectId.CharacterAppear);
    }

    public void SetVisible(bool visible)
    {
        if (_renderer is null)
            return;
        // Includes inactive children and reaches the sprite, whose state IsVisible reads, as well
        // as the side mark. The charge rings are switched too, until UpdateChargeIndicator decides
        // about them again. The reticule is left out because ShowReticule controls it.
        foreach (var drawer in _character.Object.AllInChildren<Drawer>(inactive: true))
        {
            // The health bar switches its own parts, below.
            if (drawer == _targetedReticule || drawer.Object.GetInParents<HealthBar>() is not null)
                continue;
            // A particle drawer is switched only if it has a ParticleSystemVfx that is meant to be
            // rendered; others keep their state.
            if (drawer is not ParticleDrawer || drawer.Get<ParticleSystemVfx>() is { NonRendered: false })
                drawer.Enabled = visible;
        }
        // The bar needs both: a visible character and a bar that was asked for.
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
        // Only for the character of the player at this client; one without an owner gives no
        // flash.
        if (_character.OwningPlayer is { IsLocalPlayer: true })
            _character.ClientLevelScene?.FlashDeathOverlay();
    }

    /// <summary>Hands the character's effects to the scene, so that they outlive it and return to their pool.</summary>
    public void RemoveEffectInstances()
    {
        if (_character.ClientLevelScene is not { } scene)
            return;
        foreach (var effect in _character.Object.AllInChildren<RootVfx>(inactive: true))
        {
            effect.Transform.SetParent(scene.EffectParent);
            effect.RunToEnd();
        }
    }

    public void DisplayDamageText(float value, DamageTextType dtt)
    {
        if (value <= 0 || !ClientLevelScene.DisplayDamageFloatingTexts)
            return;
        // At the health bar, which hangs over the head of small and tall alike.
        var anchor = _healthbar?.Transform ?? _character.Transform;
        // Stays zero for the other kinds of text, which then start right at the anchor.
        Vec2 offset = default;
        if (dtt is DamageTextType.Damage or DamageTextType.CritDamage or DamageTextType.CritHeal)
        {
            var isCritical = dtt != DamageTextType.Damage;
            _numberSide = NumberPlace.Find(_character, _numberSide, isCritical);
            // StartOf gives a position, and the text wants a distance from its anchor: a start at
            // (130, 90) with the anchor at (100, 80) gives (30, 10).
            offset = NumberPlace.StartOf(_character, _numberSide, isCritical) - (Vec2)anchor.Position;
        }
        // The fraction is cut off, but a hit never shows as 0: 7.9 becomes 7 and 0.4 becomes 1.
        _character.ClientLevelScene?.DisplayDamageText(anchor, Math.Max((int)value, 1), _uiOwnerAttitude, dtt, offset);
    }

    /// <summary>Warms the effect pool for the spells that the ability casts.</summary>
    public void AddPredictedAbilityEffectUsage(AbilityDef ability)
    {
        if (_character.ClientLevelScene is not { } scene)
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
            // An incantation can cast several powers, so all are asked for; the other kinds give
            // one. A kind the ability lacks yields a single null, which the test below drops.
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
        // CreateVisuals makes the two together, so they are either both there or both missing.
        if (_chargeIndicator is not { } ring || _chargeIndicatorOutline is not { } outline)
            return;
        var isPsion = _character.Def.ChargeCapacity > 0 && _character.HasTrait(Proto.CharacterTrait.Psions);
        ring.Enabled = isPsion || _character.IsPlayerControlled && Proto.SaveGame.Load().Dev is { EnableDragHeroAbilities: true };
        // The outline marks the size of a full charge and is needed only while the ring still
        // grows towards it.
        outline.Enabled = ring.Enabled && !_character.IsSpecialAbilityReady();
        if (!ring.Enabled)
            return;

        var size = _character.Def.ChargeIndicatorSize;
        outline.Transform.LocalScale = new Vec3(size, size, 1);
        // At size 2 and a quarter of the charge the ring has scale 0.5; at full charge it fills
        // the outline.
        ring.Transform.LocalScale = new Vec3(size * _character.ChargeNormalised, size * _character.ChargeNormalised, 1);
        if (!_character.IsSpecialAbilityReady())
        {
            // The charge has been used or lost, so the ready effect must not go on.
            _chargeReadyFX.RunToEnd();
            return;
        }

        flash += 2 * Clock.Delta;
        // The sine is about 0.48 at both 2.64 and 0.5, so the jump back can't be seen. In between
        // it rises to 1, and the ring never fades out completely.
        if (flash > 2.64f)
            flash = 0.5f;
        ring.Color = ring.Color.WithAlpha(MathF.Sin(flash));
        // Checked each time, because a new effect would otherwise start with every update while
        // the ability is ready.
        if (_chargeReadyFX.Playing is null)
            _chargeReadyFX = new VfxHandle(PlayAttached(EffectPool?.BorrowEffect(GlobalEffectId.CharacterAbilityReady)));
    }

    public void UpdateHealthBar()
    {
        _healthbar?.UpdateProgress(_character.Hitpoints, _character.MaxHitpoints, _character.Armor, _character.Health.ArmorCapacity);
        _healthbar?.UpdateSideEffect(_character.SideEffectComponent.DisplayedSideEffects);
    }

    private void ShowReticule(bool show)
    {
        // With DarkensNonTargets on, the reticule is neither shown nor hidden here, and marking
        // the target is left to the CharacterRenderer.
        if (_targetedReticule is not null && !DarkensNonTargets)
            _targetedReticule.Enabled = show;
    }

    public void PlayPassiveVfx(PassiveDef passive)
    {
        if (EffectPool is not { } pool)
            return;
        // The first source that is filled decides: the list of setups, then the single effect,
        // then the general one. If the tweaks drop every setup of the list, nothing plays, as the
        // later sources are not tried.
        if (passive.VfxToPlay is { Length: > 0 } setups)
        {
            foreach (var setup in setups)
            {
                if (_character.VisualTweaks!.TweakVfx(setup) is { } tweaked)
                    pool.TriggerEffect(_character, tweaked, _character.Forward);
            }
        }
        else if (Tweaked(passive.Vfx) is { IsSet: true } effect)
            PlayAttached(pool.BorrowEffect(effect.ToString()));
        else
            pool.TriggerEffect(GlobalEffectId.CharacterPassiveBonusTrigger, _character, Vec2.Zero, -1);
    }

    /// <summary>
    /// Parented to the character, so the effect moves with it. A null effect passes straight
    /// through, which spares callers a check when there is no pool.
    /// </summary>
    private RootVfx? PlayAttached(RootVfx? effect)
    {
        effect?.Transform.SetParent(_character.Transform, false);
        effect?.Play(Vec2.Zero);
        return effect;
    }

    /// <summary>
    /// Without tweaks, or when they return null, the effect stays as it was.
    /// </summary>
    private VfxRefDef Tweaked(VfxRefDef effect) => _character.VisualTweaks?.TweakVfx(effect) ?? effect;

    private void CreateVisuals()
    {
        // Leaves every drawer field null if there is no client scene or the bar's template can't
        // be had. The rest of the class relies on these being set or missing together, apart from
        // the side mark.
        if (_character.ClientLevelScene is null || Assets.BuiltIn<Template>(HealthBar.Template) is not { } barTemplate)
            return;
        _renderer = New("Sprite", _character.Transform).Add<SpriteDrawer>();
        _renderer.SortingLayer = "Characters";
        _shadowRenderer = CharacterShadow.Make(_renderer);
        _healthbar = Instantiate(barTemplate, _character.Transform).Get<HealthBar>();
        if (_character.Def.ArcheType == ArcheType.Character)
        {
            // The colour is provisional; SetupHealthBar replaces it with that of the character's
            // side.
            _sideMark = CreateGroundMark("Side", "Art/fx_foothold", SideColors.Opponent);
            _sideMark.Transform.LocalPosition = new Vec3(0, 0, 1);
            // Scaled to the body and flattened to lie on the ground: a diameter of 100 gives 0.5
            // in width and 0.275 in height.
            _sideMark.Transform.LocalScale = new Vec3(1, 0.55f, 1) * (_character.SizeComponent.GetCharacterAreaDiameter() / 200);
            // From now on it is hidden and shown with the sprite.
            _sideMark.Enabled = true;
        }
        _targetedReticule = CreateGroundMark("Reticule", "Art/fx_ring", new Color(1, 0.35f, 0.25f));
        // The divisor differs from the side mark's, so a diameter of 84 gives 0.5 here.
        _targetedReticule.Transform.LocalScale = Vec3.One * (_character.SizeComponent.GetCharacterAreaDiameter() / 168);
        _chargeIndicator = CreateGroundMark("Charge", "Art/fx_circle", new Color(0.7f, 0.45f, 1, 0.6f));
        _chargeIndicatorOutline = CreateGroundMark("Charge outline", "Art/fx_circle_plain", new Color(0.7f, 0.45f, 1));
    }

    public void SetupHealthBar()
    {
        // Kept in fields because DisplayDamageText needs the attitude later. A change of owner or
        // variation shows only after this method has run again.
        _uiOwnerType = CharacterClientGo.GetUiOwnerType(_character);
        _uiOwnerAttitude = CharacterClientGo.GetUiOwnerAttitude(_character);
        _uiSpecialGfx = CharacterClientGo.GetUiSpecialGfx(_character);
        // Coloured before the check for a bar, since the marks do not depend on it.
        _sideMark?.Color = SideColors.Of(_character);
        _targetedReticule?.Color = SideColors.Of(_character);
        if (_healthbar is null)
            return;
        var showsCharge =
            _character.SpecialAbility is { DisplayChargeProgress: true } || _character.Def.RegularAttack is { DisplayChargeProgress: true };
        _character.SizeComponent.GetHealthBarOffsets(out var offsetY, out var positionScale);
        var config = HealthBarConfig.Create(
            _character.LevelStruct.HealthBarDisplayLevel,
            _uiOwnerType,
            _uiOwnerAttitude,
            _uiSpecialGfx,
            _character.Def.GetHealthBarType(_character.GetCurVariation()),
            offsetY,
            positionScale,
            showsCharge,
            _character.IsObserver
        );
        config.teamColor = SideColors.OfHeroFrame(_character);
        _healthbar.Setup(config);
        // Also clears _showHealthBar, so a later SetVisible(true) leaves the bar hidden.
        if (_character.Def.DisableHealthBar)
            ShowHealthAndLevelBar(false);
    }

    public void ShowGhostTargeted(bool isCursed)
    {
        // An effect that is still playing is kept, so repeated calls with true do not stack a
        // second one on it.
        if (!isCursed)
            _cursedVfx.Stop();
        else if (_cursedVfx.Playing is null)
            _cursedVfx = new VfxHandle(EffectPool?.TriggerEffect(GlobalEffectId.CharacterGhostTargeted, _character, Vec2.Zero, 200));
    }

    public void UpdateGroundMarks()
    {
        var isDead = _character.IsDead();
        // Comes before the return for the dead, or the mark would stay under a corpse. For the
        // living it fades with the sprite: a renderer alpha of 0.5 gives 0.4.
        _sideMark?.Color = _sideMark.Color.WithAlpha(isDead ? 0 : SideMarkAlpha * _charRender.Alpha);
        if (isDead)
            return;
        UpdateChargeIndicator();
        _character.ClientLevelScene?.AttackArrows.Watch(_character);
    }

    /// <summary>The effect itself returns to its pool with all others.</summary>
    public void ForgetCurse()
    {
        // If this stayed true, the next curse received would look like a repeat and start no
        // effect.
        _isCursed = false;
        _cursedVfx = default;
    }

    public void UnpackCurse(TypedBinaryReader r)
    {
        // Read on every call, even if nothing changed, so that the reader stands at the next value
        // afterwards.
        var isCursed = r.ReadBool();
        if (isCursed != _isCursed)
            ShowGhostTargeted(isCursed);
        _isCursed = isCursed;
    }

    private SpriteDrawer CreateGroundMark(string name, string sprite, Color color)
    {
        var mark = New(name, _character.Transform).Add<SpriteDrawer>();
        mark.Sprite = Assets.BuiltIn<Sprite>(sprite);
        mark.Color = color;
        mark.SortingLayer = "World UI Below Characters";
        // Hidden until its owner method turns it on: ShowReticule for the reticule,
        // UpdateChargeIndicator for the charge rings, CreateVisuals for the side mark.
        mark.Enabled = false;
        return mark;
    }

    public void CreateRenderer()
    {
        // Only the starting value; SetupHealthBar takes it back for definitions that disable the
        // bar.
        _showHealthBar = true;
        // Has to come before the CharacterRenderer, which is handed the sprite and shadow drawers
        // made here. Where nothing is drawn it receives null for both.
        CreateVisuals();
        _charRender = new CharacterRenderer(
            _character,
            _character.TypeId,
            _character.SkinName,
            _character.Transform,
            _character.SizeComponent.GetRenderedScale(),
            _renderer,
            _shadowRenderer,
            _character.IsClient,
            EffectPool
        );
        _charRender.SetShadowOffsetY(_character.Def.ShadowOffsetY);
    }

    /// <summary>
    /// Needs CreateRenderer first, as _charRender is null until that method or the Renderer setter
    /// has filled it.
    /// </summary>
    public void SetupColor()
    {
        _charRender.SetPrimaryColor(ColorTools.ColorFromString(_character.Def.Color, Color.White));
        _character.ClientLevelScene?.SetCharacterColor(_character);
    }
}
