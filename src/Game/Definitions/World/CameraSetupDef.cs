/// <summary>How a level or a mode wants the camera to follow. Negative values keep the camera's own.</summary>
public sealed class CameraSetupDef
{
    public enum CameraMode
    {
        None = 0,
        SquadFixedX = 1,
        SquadCenter = 2,
        SquadFront = 3,
        SquadBack = 4,
        Fixed = 5,
        SquadCamera = 6,
        SquadBackAndTargets = 7,
    }

    public CameraMode Mode;
    public float ZoomValue = -1;
    public float TimeToZoom;

    /// <summary>How far the camera looks ahead.</summary>
    public float Offset = -1;
    public float SmoothFactor = -1;
}
