// Where the squad wants its player's camera. The server works it out; clients smooth the zoom.
public sealed partial class HeroSquad
{
    private const float MinZoom = 0.6f;
    private const float IdealZoom = 1;
    private const float InCameraBand = 300;

    private static readonly Vec2 s_cameraFitMargin = new(100, 600);

    public Vec2 SquadCameraPos { get; private set; }

    /// <summary>Smaller values show more of the map.</summary>
    public float SquadCameraZoomTarget { get; private set; } = IdealZoom;
    public float SmoothedSquadZoomTarget { get; private set; } = IdealZoom;

    /// <summary>The lowest of the squad's rear and its members' targets.</summary>
    public Vec2 GetFurthestBackTargetPos()
    {
        var lowest = SquadRearPosition;
        foreach (var entry in _members)
        {
            if (entry.Hero.CurrentTarget is { } target && !target.IsDead() && target.Position.y < lowest.y)
                lowest = target.Position;
        }
        return lowest;
    }

    private void UpdateSquadCameraServer()
    {
        foreach (var entry in _members)
        {
            if (!Exists(entry.Hero) || entry.Hero.IsDead())
                entry.HasBeenInCamera = false;
            else
                entry.HasBeenInCamera |= MathF.Abs(SquadCameraPos.y - entry.Hero.Position.y) < InCameraBand / SquadCameraZoomTarget;
        }

        var (center, count) = AverageOf(IsWithSquad);
        if (count == 0)
            (center, count) = AverageOf(IsAlive);
        SquadCameraPos = count > 0 ? center : GameMode.GetTeamSpawnPoint(Team);

        var fit = BoundsOfSquad() is { } box ? CameraController.CamSize / (box.Size + s_cameraFitMargin) : Vec2.One * IdealZoom;
        SquadCameraZoomTarget = MathTools.Clamp(MathF.Min(fit.x, fit.y), MinZoom, IdealZoom);
    }

    // Zooms out faster than in.
    private void UpdateSquadCameraClient()
    {
        var gap = SquadCameraZoomTarget - SmoothedSquadZoomTarget;
        SmoothedSquadZoomTarget = MathTools.Clamp(SmoothedSquadZoomTarget + Clock.Delta * gap * (gap >= 0 ? 0.4f : 0.6f), 0.1f, 999);
    }
}
