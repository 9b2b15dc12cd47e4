namespace Brightoak.Engine;

public enum AudioResult
{
    Success = 1,
    Fail = 2,
    UnknownName = 3,
}
