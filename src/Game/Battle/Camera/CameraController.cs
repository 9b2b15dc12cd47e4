/*
 * Keeps a camera's mode, target and zoom, and turns them into a position and a visible rectangle.
 * The Set methods choose a mode and its target, and Tick then advances the camera by one step.
 * Most modes chase their target smoothly, while Locked and FollowPath glide with the x and y
 * interpolators. A lock is laid over the current mode and gives it back when released.
 * SetCameraState brings in the requests of the game logic and may be called repeatedly with the
 * same state.
 */
using FogOfWar = Proto.Vantor.AppConfiguration.Types.Game.Types.FogOfWar;

/// <summary>Decides where a player's camera looks and how far it is zoomed. Positions are in level units.</summary>
public sealed partial class CameraController(Vec2 mapExtents)
{
    public enum Mode
    {
        None = 0,
        Fixed = 1,
        FollowCharacter = 2,
        FollowSquadFixedX = 3,
        FollowSquad = 4,
        FollowSquadFront = 5,
        FollowSquadBack = 6,
        FollowSquadBackAndTargets = 7,
        FollowPath = 8,
        Locked = 9,
        SquadCamera = 10,
        FollowGroup = 11,
    }

    /// <summary>
    /// Height divided by width of CamSize: 1246.403 / 900.
    /// </summary>
    public const float AR = 1.3848921f;

    private const float ViewWidth = 900;
    private const float ViewHeightPerWidth = 1.7777778f;

    /// <summary>The part of the view that the HUD leaves free, at zoom 1.</summary>
    public static readonly Vec2 CamSize = new(ViewWidth, 1246.403f);

    private readonly TimedInterpolator _xInterpolator = new();
    private readonly TimedInterpolator _yInterpolator = new();
    private readonly TimedInterpolator _zoomInterpolator = new();
    private readonly Vec2 _mapExtents = mapExtents;
    private Mode _modeBeforeLock;
    /// <summary>
    /// Besides being the goal, this is the memory of the last step: Fixed and Locked return it
    /// unchanged, and Chase compares it with the new target to detect jumps.
    /// </summary>
    private Vec2 _targetPos;
    private CharacterGo? _targetCharacter;
    private HeroSquad? _targetSquad;
    private List<CharacterGo> _targetCharacters = [];
    private Vec2 _leadingDir;
    private float _leadingDist = 375;
    private float _leadingDistOffset;

    /// <summary>The share of the distance to the target that is covered in a second.</summary>
    private float _smoothFactor = 1.5f;
    private FogOfWar? _fogOfWarSettings;
    private Camera? _screenCamera;
    private Vec2 _currentCameraFocalPosOffset;
    private bool _snap;
    private bool _isZooming;
    /// <summary>
    /// False until the first state is applied, which makes a new controller jump to its place
    /// instead of travelling there.
    /// </summary>
    private bool _hasAppliedState;

    public Mode CurrentMode { get; private set; }

    /// <summary>Not clamped to the map, unlike <see cref="CurrentCameraRect"/>.</summary>
    public Vec2 CameraPos { get; set; }

    /// <summary>The centre of what the fog of war leaves visible.</summary>
    public Vec2 CameraFocalPos
    {
        get => CameraPos + _currentCameraFocalPosOffset;
        // Moves CameraPos so that the getter returns the given value under the present offset.
        // When the offset changes, CameraPos stays and the focal point shifts.
        set => CameraPos = value - _currentCameraFocalPosOffset;
    }

    /// <summary>2 shows half the width.</summary>
    public float CurrentCameraZoom { get; private set; } = 1;
    public Rect CurrentCameraRect { get; private set; }
    public float LeadingDist => _leadingDist + _leadingDistOffset;

    /// <summary>Without a camera, as on the server, the screen is taken to be 9:16.</summary>
    public void SetFogOfWarSettings(FogOfWar? settings, Camera? screenCamera = null)
    {
        _fogOfWarSettings = settings;
        _screenCamera = screenCamera;
    }

    /// <summary>The next step jumps straight to the target.</summary>
    public void SnapOnce() => _snap = true;

    /// <summary>
    /// Clears a pending snap, so SnapOnce has to be called after this, not before.
    /// </summary>
    public void PositionCameraAt(Vec2 target)
    {
        CameraFocalPos = _targetPos = target;
        _snap = false;
    }

    public bool IsLocked() => CurrentMode == Mode.Locked;

    public void LockCamera(Vec2 pos)
    {
        // Locking twice must not store Locked as the mode to return to, or the camera could never
        // be released.
        if (!IsLocked())
            _modeBeforeLock = CurrentMode;
        CurrentMode = Mode.Locked;
        // The glide starts from where the camera is now. The squad, character and direction are
        // left alone, so that UnlockCamera only has to restore the mode.
        SetInterpolators(CameraFocalPos);
        _targetPos = pos;
    }

    public void UnlockCamera()
    {
        if (IsLocked())
            CurrentMode = _modeBeforeLock;
    }

    public void SetZoomValue(float value, float time)
    {
        // Starts from the zoom shown now, so a new request in the middle of a zoom continues
        // without a leap.
        _zoomInterpolator.SetPosition(CurrentCameraZoom);
        _zoomInterpolator.SetDestinationWithSpeedAndTime(value, 0, time);
        CurrentCameraZoom = _zoomInterpolator.GetCurrentValue();
        _isZooming = true;
    }

    public void SetLeadingDistOffset(float offset) => _leadingDistOffset = offset;

    public void ResetLeadingDistOffset() => _leadingDistOffset = 0;

    public void SetFixedMode(Vec2 pos)
    {
        // Follow clears the direction and the line below removes the distance, so Chase adds no
        // lead to the fixed point. The camera isn't placed there but moves to it over the next
        // steps.
        Follow(Mode.Fixed);
        _targetPos = pos;
        _leadingDist = 0;
    }

    public void SetFollowCharacter(CharacterGo character)
    {
        Follow(Mode.FollowCharacter);
        _targetCharacter = character;
    }

    public void SetFollowGroup(IEnumerable<CharacterGo> characters, Vec2 start)
    {
        Follow(Mode.FollowGroup);
        // Copied into a new list, so characters that join the caller's collection later aren't
        // followed.
        _targetCharacters = [.. characters];
        PositionCameraAt(start);
    }

    /// <summary>
    /// Keeps the mode and replaces what it follows. In Mode.None the camera stays idle.
    /// </summary>
    public void SetSquadParameters(HeroSquad squad, Vec2 leadingDir, Vec2 start) => FollowSquad(CurrentMode, squad, leadingDir, start);

    public void SetFollowSquadFixedX(HeroSquad squad, Vec2 leadingDir, Vec2 start) =>
        FollowSquad(Mode.FollowSquadFixedX, squad, leadingDir, start);

    public void SetFollowSquad(HeroSquad squad, Vec2 leadingDir, Vec2 start) => FollowSquad(Mode.FollowSquad, squad, leadingDir, start);

    public void SetFollowSquadFront(HeroSquad squad, Vec2 leadingDir, Vec2 start) =>
        FollowSquad(Mode.FollowSquadFront, squad, leadingDir, start);

    public void SetFollowSquadBack(HeroSquad squad, Vec2 leadingDir, Vec2 start) =>
        FollowSquad(Mode.FollowSquadBack, squad, leadingDir, start);

    public void SetFollowSquadBackAndTargets(HeroSquad squad, Vec2 leadingDir, Vec2 start) =>
        FollowSquad(Mode.FollowSquadBackAndTargets, squad, leadingDir, start);

    public void SetUseSquadCamera(HeroSquad squad, Vec2 leadingDir, Vec2 start) => FollowSquad(Mode.SquadCamera, squad, leadingDir, start);

    /// <summary>A zoom that is asked for while another runs starts when the state is next applied.</summary>
    public void SetCameraState(CameraControllerState? state)
    {
        // A controller without a mode ignores the state and doesn't count it as the first one, so
        // the initial snap is still to come.
        if (state is null || CurrentMode == Mode.None)
            return;
        _snap |= !_hasAppliedState;
        _hasAppliedState = true;
        if (!state.IsLocked)
            UnlockCamera();
        else if (!IsLocked())
            LockCamera(state.LockedPosition);
        // The same state arrives again and again, so a zoom that is already reached or under way
        // must not be restarted.
        if (state.ZoomValue != CameraControllerState.NoZoom && state.ZoomValue != CurrentCameraZoom && !_isZooming)
            SetZoomValue(state.ZoomValue, state.TimeToZoom);
        _leadingDistOffset = state.LeadingDistOffset;
    }

    public void SetCameraModeFromDef(CameraSetupDef camDef, HeroSquad squad, Vec2 leadDir, Vec2 pos)
    {
        if (camDef.Mode == CameraSetupDef.CameraMode.Fixed)
            SetFixedMode(pos);
        else if (camDef.Mode != CameraSetupDef.CameraMode.None)
            FollowSquad(ToSquadMode(camDef.Mode), squad, leadDir, pos);
        // Has to follow the mode change, because SetFixedMode sets the distance to 0. A negative
        // offset keeps the present distance, while 0 is a real value; for the smooth factor and
        // the zoom, 0 also means "keep".
        if (camDef.Offset >= 0)
            _leadingDist = camDef.Offset;
        if (camDef.SmoothFactor > 0)
            _smoothFactor = camDef.SmoothFactor;
        if (camDef.ZoomValue <= 0)
            return;
        Log.Camera.LogFormat("Setting camera zoom {0} from level/mode setup", camDef.ZoomValue);
        SetZoomValue(camDef.ZoomValue, Math.Clamp(camDef.TimeToZoom, 0, 100));
    }

    /// <summary>
    /// Fixed and None are handled by the caller and would throw here.
    /// </summary>
    private static Mode ToSquadMode(CameraSetupDef.CameraMode mode) =>
        mode switch
        {
            CameraSetupDef.CameraMode.SquadFixedX => Mode.FollowSquadFixedX,
            CameraSetupDef.CameraMode.SquadCenter => Mode.FollowSquad,
            CameraSetupDef.CameraMode.SquadFront => Mode.FollowSquadFront,
            CameraSetupDef.CameraMode.SquadBack => Mode.FollowSquadBack,
            CameraSetupDef.CameraMode.SquadCamera => Mode.SquadCamera,
            CameraSetupDef.CameraMode.SquadBackAndTargets => Mode.FollowSquadBackAndTargets,
            _ => throw new ArgumentOutOfRangeException(nameof(mode), mode, null),
        };

    private void FollowSquad(Mode mode, HeroSquad squad, Vec2 leadingDir, Vec2 start)
    {
        // Must come first, since it wipes the squad and direction that are set next.
        Follow(mode);
        _targetSquad = squad;
        _leadingDir = leadingDir;
        PositionCameraAt(start);
    }

    /// <summary>
    /// Drops the targets of the previous mode, so none of them leaks into the new one. Callers fill
    /// in their own afterwards.
    /// </summary>
    private void Follow(Mode mode)
    {
        CurrentMode = mode;
        _leadingDir = Vec2.Zero;
        _targetCharacter = null;
        _targetSquad = null;
        _targetCharacters = [];
    }
}
