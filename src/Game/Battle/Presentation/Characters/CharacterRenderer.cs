using CharacterAssets;
using Morrowen.Utils.Runtime.Extensions;
using static CharacterGo;
using EffectPool = Effects.EffectPool;

/// <summary>
/// Turns the state of a character into the sprite shown in each frame. Angles are in degrees: 0 is to the right, 90 up the screen.
/// Directions are numbered from the one that looks up, counter-clockwise; those to the right are usually drawn as mirrored ones to
/// the left. The owner calls <see cref="Update"/> once a frame.
/// </summary>
public sealed partial class CharacterRenderer
{
    private readonly record struct FrameMatchPair(AnimationId Previous, AnimationId Current);

    private sealed record PoseRequest(AnimationId Pose, AnimationDef AnimDef, float TimeScale = 1, bool Loop = true, bool Force = false);

    /// <summary>The loading state of the sprites.</summary>
    private enum Arrival
    {
        Waiting,
        Arrived,
        SetUp,
    }

    /// <summary>Characters are drawn somewhat smaller than they are meant to be seen.</summary>
    private const float DisplayScale = 1 / 0.85f;

    private static readonly HashSet<AnimationId> s_randomizeStartingFrame = [AnimationId.Stand, AnimationId.CombatStand];

    /// <summary>Transitions between these poses keep the phase of the cycle.</summary>
    private static readonly FrameMatchPair[] s_frameMatchPairs =
    [
        new(AnimationId.CombatRun, AnimationId.Walk),
        new(AnimationId.Walk, AnimationId.CombatRun),
    ];

    private readonly CharacterGo? _character;
    private readonly SpriteDrawer? _charRender,
        _shadowRender;
    private readonly Transform _effectParent;
    private readonly EffectPool? _effectPool;
    private readonly bool _allowTransformChanges;
    private readonly CharacterSpritesMeta _spritesMeta;
    private readonly float _oriScale;

    private CharacterSprites? _sprites,
        _spritesNotSetup;
    private Arrival _spriteArrivalStates;
    private PoseRequest? _lastPoseRequest;
    private float _characterScale,
        _attachmentPointScale = 1;
    private float _charOffsetY,
        _shadowOffsetY;

    /// <summary>The listeners of the poses' named events.</summary>
    public readonly Dictionary<string, AnimationEventElement> animationEvents = [];

    /// <summary>Whether time passes for the pose.</summary>
    public bool Animating;

    /// <param name="character">Null outside battles.</param>
    /// <param name="allowTransformChanges">False on a server, where only the times of poses matter.</param>
    /// <param name="effectPool">Without one no effects are played.</param>
    public CharacterRenderer(
        CharacterGo? character,
        Proto.CharacterTypeId typeId,
        string? skinName,
        Transform effectParent,
        float characterScale,
        SpriteDrawer? charRender,
        SpriteDrawer? shadowRender,
        bool allowTransformChanges,
        EffectPool? effectPool
    )
    {
        _character = character;
        _effectParent = effectParent;
        _characterScale = characterScale;
        _effectPool = effectPool;
        _charRender = charRender;
        _shadowRender = shadowRender;
        _allowTransformChanges = allowTransformChanges;
        var catalogue = NewCharacterAssets.Instance ?? throw new InvalidOperationException("There is no catalogue of characters yet");
        var asset =
            catalogue.GetCharacterAsset(typeId, true) ?? throw new ArgumentException($"There is no character {typeId}", nameof(typeId));
        _spritesMeta = catalogue.GetCharacterSpritesMeta(typeId);
        _oriScale = charRender?.Transform.LocalScale.x ?? 1;
        PrepareMaterials();
        SetShadowOffsetY(0);

        var atlas = asset.atlasName;
        ColorRemapTexture = asset.ColorRemapTexture;
        foreach (var skin in asset.AlternativeSkins)
        {
            if (skin.Id != skinName)
                continue;
            if (skin.AtlasName != "")
                atlas = skin.AtlasName;
            ColorRemapTexture = skin.ColorRemapTexture;
        }
        // A battle character that is not drawn, as on a server, needs no sprites.
        if (character is null || charRender is not null)
            catalogue.GetCharacterSpritesByAddress(typeId, atlas, OnSpritesLoaded);
    }

    public bool IsReady() => _spriteArrivalStates != Arrival.Waiting;

    public float AtlasScale => _sprites?.AtlasScale ?? 1;
    public float CharOffsetY => _charOffsetY;

    public CharacterSpritesMeta GetMeta() => _spritesMeta;

    public CharacterSpritesMeta.Pose GetPoseMeta() => _poseMeta;

    /// <summary>The sorting layer of the character.</summary>
    public string RenderingLayer
    {
        get => _charRender?.SortingLayer ?? "";
        set
        {
            if (_charRender is not null)
                _charRender.SortingLayer = value;
        }
    }

    public void SetScale(float characterScale)
    {
        _characterScale = characterScale;
        if (_sprites is null)
            return;
        _attachmentPointScale = characterScale / _oriScale * DisplayScale;
        if (_charRender is null)
            return;
        var scale = characterScale / AtlasScale * _oriScale * DisplayScale;
        _charRender.Transform.LocalScale = new Vec3(scale, scale, 1);
    }

    public void SetCharacterOffsetY(float y)
    {
        if (_charRender is null)
            return;
        _charOffsetY = y;
        if (_allowTransformChanges)
            _charRender.Transform.SetLocalXY(0, y);
    }

    /// <summary>Lifts the sprite, which its shadow would follow, and leaves the shadow on the ground.</summary>
    public void SetLeapHeight(float y)
    {
        SetCharacterOffsetY(y);
        if (_charRender is not null)
            SetShadowOffsetY((_character?.Def.ShadowOffsetY ?? 0) - y / _charRender.Transform.LocalScale.y);
    }

    public void SetShadowOffsetY(float y)
    {
        if (_shadowRender is null)
            return;
        _shadowOffsetY = y;
        if (_allowTransformChanges)
            _shadowRender.Transform.LocalPosition = new Vec3(0, y, 0);
    }

    public void SetCenterOffsetForPuppet(float dx, float dy)
    {
        if (_allowTransformChanges && _charRender is not null)
            _charRender.Transform.SetLocalXY(dx, dy);
    }

    public void SetVisible(bool visible)
    {
        _charRender?.Object.SetActive(visible);
        _shadowRender?.Object.SetActive(visible);
    }

    public void Update()
    {
        if (_spriteArrivalStates == Arrival.Arrived)
            SetUpSprites();
        if (_spriteArrivalStates == Arrival.Waiting)
            return;
        if (Animating)
            _poseTimer += Clock.Delta * _currentTimescale;
        UpdateAlpha();
        UpdateShaderVfx();
        UpdateHitFlash();
        UpdateHitShake();
        if (ShouldUpdatePose)
            UpdatePose();
        UpdateAttachedVfxAll();
    }

    private void OnSpritesLoaded(CharacterSprites sprites)
    {
        _spritesNotSetup = sprites;
        _spriteArrivalStates = Arrival.Arrived;
    }

    private void SetUpSprites()
    {
        _spriteArrivalStates = Arrival.SetUp;
        _sprites = _spritesNotSetup!;
        SetScale(_characterScale);

        var pose = _sprites.GetPoseSprites(_currentPose);
        _numAngles = pose.Directions.Length;
        _numberOfFramesInCurrentPose = _numberOfFramesInCurrentSequence = pose.Directions[0].Sprites.Length;
        if (_lastPoseRequest is { } asked)
        {
            _lastPoseRequest = null;
            SetPose(asked.Pose, asked.AnimDef, asked.TimeScale, asked.Loop, asked.Force);
            return;
        }
        if (_charRender is not null)
            _charRender.Sprite = pose.GetSprite(0, 0);
        if (_shadowRender is not null)
            _shadowRender.Sprite = pose.GetSprite(0, 0);
    }
}
