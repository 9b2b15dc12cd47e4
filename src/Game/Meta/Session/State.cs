namespace Session;

/// <summary>How far a call to the session server has come.</summary>
public enum State
{
    Pending = 0,
    Running = 1,
    Failed = 2,
    Success = 3,
}
