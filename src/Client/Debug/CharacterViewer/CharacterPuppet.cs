using CharacterAssets;
using Effects;
using Proto;
using static CharacterGo;

/// <summary>
/// Shows developers one character outside a battle: every pose, frame, direction and skin, the ground that it walks on, its shapes and
/// the points where effects sit. Space plays and pauses, the arrows go through the frames, R begins again.
/// </summary>
public sealed partial class CharacterPuppet : Component
{
    /// <summary>The ground repeats itself after this distance.</summary>
    private const float GroundPeriod = 100;

    /// <summary>Directions count against the clock from the top of the screen.</summary>
    private const int TowardsViewer = 4;

    public SpriteDrawer shadowrender = null!;
    public Slider ScrubUI = null!;
    public Slider AngleUI = null!;
    public Slider HealthBarOffsetSlider = null!;
    public Transform Ground = null!;
    public Transform ParentForCenterOffset = null!;
    public DropDown CharacterSelector = null!;
    public DropDown SkinSelector = null!;
    public DropDown PoseSelector = null!;
    public Label CollisionHelpText = null!;
    public Transform DefaultEffectParent = null!;
    public Label FrameLabel = null!;

    private CharacterTypeId _characterType = CharacterTypeId.None;
    private string? _skinName;
    private CharacterDef? _charDef;
    private CharacterRenderer? _charRender;
    private EffectPool _effectPool = null!;
    private List<CharacterAsset> _characters = [];
    private readonly List<string> _availableAnims = [];
    private string? _pose;
    private float _fps = 10,
        _stride = 100;
    private CharacterDef.CharacterSize _sizeCat = CharacterDef.CharacterSize.Medium;
    private float _centerOffsetY,
        _shadowY,
        _healthBarY;
    private float _zoom = 1;

    /// <summary>The direction asked for; -1 leaves it to the angle.</summary>
    private int _angle = TowardsViewer;

    private Vec2 _movement;
    private bool _animating,
        _enableLoop,
        _enableStride,
        _enableCollision;

    /// <summary>Set while the viewer itself moves a slider.</summary>
    private bool _scrubUIHack,
        _angleUIHack;

    private bool _charactersInited;

    /// <summary>The character that the next viewer opens with; the first one if unset.</summary>
    public static string? FirstCharacter { get; set; }

    public float Stride
    {
        set => _stride = value;
    }

    /// <summary>Changes the definition, for everybody who uses it.</summary>
    public float FPS
    {
        set
        {
            _fps = value;
            AnimationOf(_pose).Fps = value;
            ApplyPose();
        }
    }

    public bool EnableStride
    {
        get => _enableStride;
        set => _enableStride = value;
    }
    public bool EnableCollision
    {
        get => _enableCollision;
        set => _enableCollision = value;
    }

    public bool EnableLoop
    {
        get => _enableLoop;
        set
        {
            _enableLoop = value;
            ApplyPose();
        }
    }

    /// <summary>The distance that one second of the walk covers when a whole cycle covers one stride.</summary>
    private float WalkSpeed => MathF.Floor(_stride / (_charRender!.NumFrames / _fps));

    public void OnCharacterSelect(int index)
    {
        _characterType = _characters[CharacterSelector.Value].typeId;
        ReloadSelectedCharacter();
    }

    public void OnSkinSelect(int index) => SetSkin(index == 0 ? null : AssetInUse()!.AlternativeSkins[index - 1].Id);

    public void OnPoseSelect(int index)
    {
        if (index >= 0 && index < _availableAnims.Count)
            SetPose(_availableAnims[index]);
    }

    public void OnSizeSelect(int size) => _sizeCat = (CharacterDef.CharacterSize)size;

    /// <summary>The scrubber was moved: the ground goes back by the distance that the frames walk.</summary>
    public void SetFrame()
    {
        if (_scrubUIHack || _charRender is null)
            return;
        if (_enableStride && _pose == AnimationId.Walk || _pose == AnimationId.CombatRun)
            _movement -= MathTools.FromAngle(_charRender.Angle, 1) * (WalkSpeed * (ScrubUI.Value - _charRender.SequenceIndex) / _fps);
        _charRender.SetSequenceIndex((int)ScrubUI.Value);
        _animating = false;
    }

    public void SetDirection()
    {
        if (!_angleUIHack)
            _angle = (int)AngleUI.Value;
    }

    public void SetCenterOffset(float dx, float dy)
    {
        ParentForCenterOffset.LocalPosition = new Vec3(dx, dy, 0);
        _centerOffsetY = dy;
    }

    public void SetShadowOffsetY(float value)
    {
        _shadowY = value;
        _charRender?.SetShadowOffsetY(value);
    }

    public void SetHealthBarOffsetY(float value) => _healthBarY = value;

    public void SetZoom()
    {
        _zoom = _zoom <= 1 ? 3 : 1;
        Camera.Main!.OrthoSize = MathTools.RemapClamped(_zoom, 1, 3, 512, 180);
    }

    /// <summary>Plays or pauses. Buildings stand still.</summary>
    public void Restart()
    {
        if (!_animating)
            _charRender?.SetSequenceIndex(-1);
        _animating = !_animating && _charDef?.ArcheType == ArcheType.Character;
    }

    public void OnReload() => Scenes.Load(CharacterViewerScene.Address, true);

    private CharacterAsset? AssetInUse() => NewCharacterAssets.Instance!.GetCharacterAsset(_characterType, true);

    private AnimationDef AnimationOf(string? pose) =>
        pose is not null && _charDef?.AnimationTable?.GetValueOrDefault(pose) is { } known ? known : new AnimationDef();
}
