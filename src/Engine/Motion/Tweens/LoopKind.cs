namespace Brightoak.Engine;

/// <summary>What a tween does after each round.</summary>
public enum LoopKind
{
    /// <summary>Jumps back to the start.</summary>
    Restart,

    /// <summary>Runs backwards every other round.</summary>
    Yoyo,
}
