namespace Session;

/// <summary>How a request to the session server ended.</summary>
public enum Error
{
    Ok = 0,
    Unknown = 1,
    NotAuthenticated = 2,
    LoginConflict = 3,
    IoError = 4,
    Aborted = 5,
    Timeout = 6,
}
