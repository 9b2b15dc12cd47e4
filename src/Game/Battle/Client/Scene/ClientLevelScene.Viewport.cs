using Effects;
using LevelData;
using Network;

// Which part of the map is seen, and the conversions between screen pixels and level units.
public sealed partial class ClientLevelScene
{
    /// <summary>Wider screens get side bars.</summary>
    public const float MinAspect = 0.5625f;
    private const float CameraTileWidth = 9;

    /// <summary>The wanted centre of the view, before it is kept inside the map.</summary>
    public Vec2 CameraPos { get; set; }
    public Vec2 CameraFocalPos { get; set; }

    /// <summary>In level units, at zoom 1.</summary>
    public float VisibleMapWidth => CameraTileWidth * Map.RenderTileSize;

    /// <summary>The height of the band between the HUD's panels, in level units.</summary>
    public float VisibleMapHeight { get; private set; }

    public Rect CameraRect
    {
        get
        {
            var size = new Vec2(VisibleMapWidth, VisibleMapHeight);
            return new Rect((Vec2)Camera.Transform.LocalPosition - size / 2, size);
        }
    }

    public Vec2 ScreenToRootPoint(Vec2 screenPoint) =>
        WorldToRootPoint((Vec2)Camera.ScreenToWorld(new Vec3(screenPoint.x, screenPoint.y, 0)));

    public Vec2 WorldToRootPoint(Vec2 worldPoint) => (Vec2)Transform.ToLocal.MultiplyPoint(new Vec3(worldPoint.x, worldPoint.y, 0));

    public bool IsWorldPointInMapArea(Vec2 worldPoint) =>
        IsScreenPointInMapArea((Vec2)Camera.WorldToScreen(new Vec3(worldPoint.x, worldPoint.y, 0)));

    public bool IsScreenPointInMapArea(Vec2 screenPoint) => _bottomLayout.IsScreenPointInMapArea(screenPoint);

    public bool IsScreenPointInArea(Vec2 screenPoint, UiRect area) => area.Contains(screenPoint, _canvas.Camera ?? Init.Instance.UICamera);

    public VfxPlayArgs CreateVfxPlayArgs(ClientId initiatingClient) =>
        new()
        {
            InitiatingClient = initiatingClient,
            LocalClient = LocalPlayerClientId,
            IsFromPartner = IsPartner(GameMode.GetTeamIdForClientId(initiatingClient)),
            CameraRect = CameraRect,
        };

    /// <summary>Fits the map into the band between the HUD's panels, keeps the view inside the map and places the camera.</summary>
    public void CalcRootTransform(CameraController controller)
    {
        if (_levelGo?.Map is not { } map || _canvas.Camera is not { } uiCamera)
            return;
        var camera = Camera;
        var sideBar = MathF.Max(0, (1 - MinAspect * Screen.Height / Screen.Width) / 2);
        uiCamera.Viewport = camera.Viewport = new Rect(sideBar, camera.Viewport.y, 1 - 2 * sideBar, camera.Viewport.height);

        var zoom = controller.CurrentCameraZoom;
        var width = VisibleMapWidth / zoom;
        if (IsCurrentClientScene)
            camera.OrthoSize = width / camera.Aspect / 2;
        var pixelsPerUnit = camera.PixelHeight / (2 * camera.OrthoSize);
        var viewWidth = 2 * camera.OrthoSize * camera.Aspect;
        var scale = viewWidth / width;

        var band = _bottomLayout.CameraArea.WorldBounds;
        var lowerEdge = uiCamera.WorldToScreen(new Vec3(band.xMin, band.yMin, 0)).y;
        var upperEdge = uiCamera.WorldToScreen(new Vec3(band.xMin, band.yMax, 0)).y;
        var height = VisibleMapHeight = (upperEdge - lowerEdge) / pixelsPerUnit / scale;
        if (!IsCurrentClientScene)
            return;

        var unfoggedHeight = height * (1 - FoggedFraction());
        var x = KeepInside(CameraPos.x - width / 2, width, map.renderSize.x);
        var y = KeepInside(CameraPos.y - height / 2, unfoggedHeight, map.renderSize.y);
        var shaken = Shake(new Rect(x, y, width, unfoggedHeight), map.renderSize, MathF.Min(zoom, 1), out var tilt);
        camera.Transform.LocalPosition = new Vec3(
            viewWidth / 2 + Transform.LocalPosition.x + scale * shaken.x,
            camera.OrthoSize - lowerEdge / pixelsPerUnit + scale * shaken.y,
            camera.Transform.LocalPosition.z
        );
        camera.Transform.LocalRotation = Rotation.About(Vec3.Forward, tilt);
        _localPlayer?.ClientsLastVisibleCameraRect = new Rect(x, y, width, unfoggedHeight);
    }

    /// <summary>A map that is smaller than the view is centred.</summary>
    private static float KeepInside(float start, float length, float mapLength) =>
        length > mapLength ? (mapLength - length) / 2 : Math.Clamp(start, 0, mapLength - length);

    /// <summary>Returns the view's corner under the camera shake, which stops at the map's edges because nothing is drawn beyond them.</summary>
    private Vec2 Shake(Rect view, Vec2 mapSize, float strength, out float tilt)
    {
        Shock.CalculateCameraShake(out var shakeX, out var shakeY, out tilt);
        var spare = Vec2.Max(mapSize - view.Size, Vec2.Zero);
        var screenHeight = view.width / Camera.Aspect;
        var maxTilt = float.RadiansToDegrees(MathF.Min(spare.x / screenHeight, spare.y / view.width));
        tilt = Math.Clamp(tilt * strength, -maxTilt, maxTilt);

        // The view tilts about the middle of the screen, and its corners stick out.
        var overhang = new Vec2(screenHeight, view.width) * float.DegreesToRadians(MathF.Abs(tilt)) / 2;
        return new Vec2(
                KeepInside(view.xMin + shakeX * strength - overhang.x, view.width + 2 * overhang.x, mapSize.x),
                KeepInside(view.yMin + shakeY * strength - overhang.y, view.height + 2 * overhang.y, mapSize.y)
            ) + overhang;
    }

    private bool IsPartner(CombatMaths.TeamId team) =>
        _localPlayer is { } player
        && team is not CombatMaths.TeamId.None
        && team != player.Team
        && GameMode.GetTeamUiAttitude(player.Team, team) == CharacterGo.UiOwnerAttitude.Friendly;

    private float FoggedFraction() =>
        _localPlayer is { FowIsEnabled: true, FogOfWarConfiguration: { } fog } && fog.ShouldEnable()
            ? fog.CalcScreenHeightFractionCoveredByFow()
            : 0;

    private void FollowCameraController()
    {
        var controller = _localPlayer!.CameraOperator!.CameraController;
        CameraPos = controller.CameraPos;
        CameraFocalPos = controller.CameraFocalPos;
        CalcRootTransform(controller);
    }
}
