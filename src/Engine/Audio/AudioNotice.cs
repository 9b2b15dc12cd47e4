namespace Brightoak.Engine;

/// <summary>What a caller wants to be told about an event.</summary>
[Flags]
public enum AudioNotice
{
    None = 0,
    EndOfEvent = 1,
}
