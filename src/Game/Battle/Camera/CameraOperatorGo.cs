/*
 * Owns a player's CameraController and keeps it in step between server and clients. Server logic
 * writes its wishes into the shared state, which the server applies on each tick and clients apply
 * when an update arrives. Both then advance their own controller in Tick, so the camera position
 * itself isn't sent. ResetCameraController must run before the camera does anything, as the first
 * controller has no mode.
 */
using Network;

/// <summary>Carries a player's camera. The server runs it too, because bots and aim assist only consider what the player can see.</summary>
public sealed class CameraOperatorGo : NetworkBehaviour, Ticker.ITickable
{
    private readonly CameraControllerState _state = new();

    public override SyncCircle SyncCircle => SyncCircle.Inf;
    public CameraController CameraController { get; private set; } = new(Vec2.One);

    public CameraControllerState ServerSideExternalCameraControllerState
    {
        get
        {
            AssertIsServer();
            return _state;
        }
    }

    /// <summary>
    /// Restarts with the level's camera path, its camera setup, the mode's, or by following the squad, whichever comes first.
    /// </summary>
    public void ResetCameraController(PlayerGo playerToFollow)
    {
        var map = LevelScene.LevelGo!.Map;
        var mode = LevelScene.GameMode;
        var start = mode.GetTeamSpawnPoint(playerToFollow.Team);
        // A fresh controller forgets lock, zoom and targets, but _state survives and is applied to
        // it again. References to the old controller go stale.
        var controller = CameraController = new CameraController(map.renderSize);
        if (map.cameraPath.Count >= 2)
        {
            Log.Camera.Log("Setting camera PATH from level data");
            controller.SetFollowPath(map.cameraPath, playerToFollow.Squad, start, map.cameraSmoothing);
        }
        else if (
            !mode.SetCameraFromLevelSetup(controller, playerToFollow)
            && !mode.SetCameraMode(controller, playerToFollow)
            && controller.CurrentMode == CameraController.Mode.None
        )
        {
            controller.SetFollowSquad(playerToFollow.Squad, mode.GetMirrorWorldTeamDirectionVector(playerToFollow.Team), start);
            Log.Camera.Log($"Setting default camera mode {controller.CurrentMode} as fallback");
        }
        controller.SetFogOfWarSettings(playerToFollow.FogOfWarConfiguration, IsClient ? LevelScene.Camera : null);
        // Comes last because placing the camera clears a pending snap.
        controller.SnapOnce();
    }

    public bool ShouldTick() => Exists(this) && Object.ActiveInHierarchy;

    public void Tick()
    {
        if (IsServer)
            CameraController.SetCameraState(_state);
        CameraController.Tick();
    }

    /// <summary>
    /// Nothing is sent at spawn; the whole state travels in PackUpdate.
    /// </summary>
    public override void PackSpawn(TypedBinaryWriter w) { }

    public override void UnpackSpawn(TypedBinaryReader r) { }

    /// <summary>
    /// Packing also runs the zoom countdown of the state, so it isn't free of side effects.
    /// </summary>
    public override void PackUpdate(TypedBinaryWriter w) => _state.PackUpdate(w);

    public override void UnpackUpdate(TypedBinaryReader r)
    {
        _state.UnpackUpdate(r);
        CameraController.SetCameraState(_state);
    }

    public void DebugDraw()
    {
        var view = CameraController.CurrentCameraRect;
        var center = view.Center + SceneOffset;
        Color color = IsServer ? DebugTools.yellow : DebugTools.purple;
        DebugTools.DrawCircle(center, 50, color);
        DebugTools.Draw2DCross(center, 50, color);
        DebugTools.Draw2DRect(center, view.Size, color);
        foreach (var toCorner in (ReadOnlySpan<Vec2>)[view.Size * 0.5f, view.Size * MathTools.PosNeg * 0.5f])
            DebugTools.DrawLine(center - toCorner, center + toCorner, color);
    }

    protected override void OnUpdate()
    {
        if (DebugGlobals.ShowCamera)
            DebugDraw();
    }
}
