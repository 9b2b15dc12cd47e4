namespace Brightoak.Engine;

/// <summary>The callbacks that a caller wants for an event.</summary>
[Flags]
public enum AudioNotice
{
    None = 0,
    EndOfEvent = 1,
}
