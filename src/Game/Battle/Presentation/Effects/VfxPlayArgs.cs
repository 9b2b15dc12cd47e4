using Network;

namespace Effects;

/// <summary>For effects that look different to the player who caused them.</summary>
public sealed class VfxPlayArgs
{
    public ClientId InitiatingClient;
    public ClientId LocalClient;

    /// <summary>Whether the initiating player fights beside the local one.</summary>
    public bool IsFromPartner;

    /// <summary>What the camera shows now, in world units.</summary>
    public Rect CameraRect;
}
