namespace Brightoak.Platform;

/// <summary>Stands in for a social network's SDK: it remembers its settings and talks to nobody.</summary>
public static class SocialSdk
{
    static SocialSdk() =>
        EngineHost.OnReset(static () =>
        {
            IsInitialized = false;
            DataProcessingOptions = [];
        });

    public static bool IsInitialized { get; internal set; }
    public static IReadOnlyList<string> DataProcessingOptions { get; internal set; } = [];
}
