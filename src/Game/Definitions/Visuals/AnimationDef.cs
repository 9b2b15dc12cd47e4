/// <summary>How a pose of a character runs.</summary>
public sealed class AnimationDef
{
    public static readonly AnimationDef Empty = new();

    public string Id = "";
    public string AnimationFileName = "";

    /// <summary>Frames a second.</summary>
    public float Fps = 10;

    /// <summary>The frame to show at each step; without any the pose's own frames run in their order.</summary>
    public int[] Frames = [];

    /// <summary>Directions to the right are drawn as mirrored ones to the left.</summary>
    public bool Mirror = true;

    public AnimationEvent[]? Events;
    public VfxSetupDef[] AttachedEffects = [];

    /// <summary>For each drawn direction the one whose attachment points hold.</summary>
    public int[] Directions = [];
}
