namespace Session;

/// <summary>A failure callback's answer to whether the standard handling (restart or fatal error) should still run.</summary>
public enum OnFailureResult
{
    IgnoreError = 0,
    RestartGame = 1,
}
