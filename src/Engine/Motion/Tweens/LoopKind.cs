namespace Brightoak.Engine;

/// <summary>What a tween does after each loop.</summary>
public enum LoopKind
{
    /// <summary>Jumps back to the start.</summary>
    Restart,

    /// <summary>Runs backwards every other loop.</summary>
    Yoyo,
}
