/// <summary>The colours of a character and of its shadow, and the looks of its states, which fade in and out.</summary>
internal sealed class CharacterLook
{
    private const float SHADOW_ALPHA = 0.78125f;

    /// <summary>Shares of a look that come or go in a second.</summary>
    private const float FrozenFadeSpeed = 5;

    private const float EnragedFadeStep = 0.1f;

    private static readonly int _colorShaderPropId = Shaders.PropertyId("_Color"),
        _enragedFadeShaderPropId = Shaders.PropertyId("_EnragedFade"),
        _colorRemapTexturePropId = Shaders.PropertyId("_RemapTex"),
        s_frozenMatId = Shaders.PropertyId("_FrozenMat"),
        s_frozenFadeId = Shaders.PropertyId("_FrozenFade");

    private readonly SpriteDrawer? _charRender,
        _shadowRender;

    private Color _color = Color.White,
        _shadowColor = new(0, 0, 0, SHADOW_ALPHA);
    private float _alphaLerpFrom = -1,
        _alphaToLerpTo = -1,
        _alphaLerpTimer,
        _alphaLerpTime;

    private bool _frozen,
        _chilled,
        _ghostly,
        _enraged;

    /// <summary>These stay set while the look of a state that is over fades away.</summary>
    private bool _renderFrozen,
        _renderGhostly,
        _renderEnraged;

    private float _frozenFade,
        _enragedFade;
    private Texture? _colorRemapTexture;

    /// <summary>
    /// Each character needs a material of its own, because the status looks are its keywords. An earlier character's are forgotten.
    /// </summary>
    public CharacterLook(SpriteDrawer? charRender, SpriteDrawer? shadowRender)
    {
        _charRender = charRender;
        _shadowRender = shadowRender;
        if (charRender is not null)
        {
            charRender.Material = new Material("Sprite");
            SetKeyword("SOFT", true);
            charRender.Params.Clear();
        }
        shadowRender?.Params.Set(_colorShaderPropId, _shadowColor);
    }

    // Ice and a ghost's look end each other when they begin. The end of one leaves the other alone.
    public bool Frozen
    {
        get => _frozen;
        set
        {
            if (value)
                _ghostly = _renderGhostly = false;
            _frozen = value;
            _renderFrozen |= value;
        }
    }

    public bool Chilled
    {
        get => _chilled;
        set
        {
            if (value)
                _ghostly = _renderGhostly = false;
            _chilled = value;
            _renderFrozen |= value;
        }
    }

    public bool Ghostly
    {
        get => _ghostly;
        set
        {
            if (value)
                _frozen = _renderFrozen = _chilled = false;
            _ghostly = value;
            _renderGhostly |= value;
        }
    }

    public bool Enraged
    {
        get => _enraged;
        set
        {
            _enraged = value;
            _renderEnraged |= value;
        }
    }

    /// <summary>Recolours the character.</summary>
    public Texture? ColorRemapTexture
    {
        get => _colorRemapTexture;
        set
        {
            _colorRemapTexture = value;
            SetKeyword("REMAPTEXTURE", Exists(value));
        }
    }

    public bool Targeted { get; set; }
    public bool NotTargeted { get; set; }
    public float Alpha => _color.a;

    public void SetPrimaryColor(Color color) => _color = color;

    public void SetAlpha(float alpha)
    {
        _color.a = alpha;
        _shadowColor.a = alpha * SHADOW_ALPHA;
    }

    public void LerpToAlpha(float fromAlpha, float toAlpha, float time)
    {
        SetAlpha(time <= 0 ? toAlpha : fromAlpha);
        _alphaLerpFrom = fromAlpha;
        _alphaToLerpTo = toAlpha;
        _alphaLerpTimer = 0;
        _alphaLerpTime = MathF.Max(time, 0);
    }

    public void Update()
    {
        UpdateAlpha();
        UpdateShaderVfx();
    }

    private void UpdateAlpha()
    {
        if (_alphaLerpTime <= 0)
            return;
        _alphaLerpTimer += Clock.Delta;
        SetAlpha(_alphaLerpFrom + (_alphaToLerpTo - _alphaLerpFrom) * MathF.Min(1, _alphaLerpTimer / _alphaLerpTime));
        if (_alphaLerpTimer >= _alphaLerpTime)
            _alphaLerpTimer = _alphaLerpTime = 0;
    }

    private void UpdateShaderVfx()
    {
        if (_charRender is null)
            return;
        var shadowColor = _shadowColor;
        if (_renderFrozen || _renderGhostly)
            UpdateIce(_charRender, ref shadowColor);
        if (_renderEnraged)
            UpdateRage(_charRender);

        var color = _color;
        if (Targeted)
            color += new Color(0.2f, 0.2f, 0.2f, 0);
        if (NotTargeted)
            color = Color.Grey;

        // Equal values change nothing in the drawers.
        _charRender.Params.Set(_colorShaderPropId, color);
        _shadowRender?.Params.Set(_colorShaderPropId, shadowColor);
        if (Exists(_colorRemapTexture))
            _charRender.Params.Set(_colorRemapTexturePropId, _colorRemapTexture);
    }

    private void UpdateIce(SpriteDrawer drawer, ref Color shadowColor)
    {
        var isOn = _chilled || _frozen || _ghostly;
        _frozenFade = Math.Clamp(_frozenFade + (isOn ? FrozenFadeSpeed : -FrozenFadeSpeed) * Clock.Delta, 0, 1);
        if (!isOn && _frozenFade <= 0)
        {
            _renderFrozen = _renderGhostly = false;
            SetKeyword("FROZEN", false);
            SetKeyword("GHOSTLY", false);
            return;
        }
        if (_renderGhostly)
            shadowColor.a *= 1 - _frozenFade;
        SetKeyword(_renderFrozen ? "FROZEN" : "GHOSTLY", true);
        drawer.Params.Set(s_frozenMatId, new Color(1, 0, 0, 1));
        drawer.Params.Set(s_frozenFadeId, _frozenFade);
    }

    /// <summary>Fades in and out in ten updates, however long they are.</summary>
    private void UpdateRage(SpriteDrawer drawer)
    {
        _enragedFade = Math.Clamp(_enragedFade + (_enraged ? EnragedFadeStep : -EnragedFadeStep), 0, 1);
        _renderEnraged = _enraged || _enragedFade > 0;
        SetKeyword("ENRAGED", _renderEnraged);
        if (_renderEnraged)
            drawer.Params.Set(_enragedFadeShaderPropId, _enragedFade);
    }

    private void SetKeyword(string name, bool on) => _charRender?.Material?.SetKeyword(name, on);
}
