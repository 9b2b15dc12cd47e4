namespace Brightoak.Engine;

public enum MonitorLevel
{
    Message = 1,
    Error = 2,
}
