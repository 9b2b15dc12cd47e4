namespace Brightoak.Engine;

/// <summary>What can be done to a playing event.</summary>
public enum AudioAction
{
    Stop,
    Pause,
    Resume,
}
