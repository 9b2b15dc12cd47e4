namespace Brightoak.Engine;

/// <summary>How a tween speeds up and slows down.</summary>
public enum Ease
{
    Linear,

    /// <summary>Goes to the end and back several times, once unless told otherwise; an even number ends at the start.</summary>
    Flash,
    InQuad,
    OutQuad,
    InOutQuad,
    InSine,
    OutSine,
    InOutSine,
    InCubic,
    OutCubic,
    InOutCubic,
    InCircular,
    OutCircular,
    InOutCircular,
    InExponential,
    OutExponential,
    InOutExponential,
    InBack,
    OutBack,
    InOutBack,
    InBounce,
    OutBounce,
    InOutBounce,
}
