namespace Online;

/// <summary>The native request for an identity-verification signature.</summary>
public static class GameCenterSignature
{
    public delegate void OnSucceeded(
        string publicKeyUrl,
        ulong timestamp,
        string signature,
        string salt,
        string playerId,
        string alias,
        string bundleId
    );

    public delegate void OnFailed(string reason);

    static GameCenterSignature() => EngineHost.OnReset(static () => Native = null);

    /// <summary>Null on every platform but iOS.</summary>
    public static Action<OnSucceeded, OnFailed>? Native { get; set; }

    public static void Generate(OnSucceeded onSucceeded, OnFailed onFailed)
    {
        if (Native is null)
            onFailed("GameCenter authentication is only available for iOS");
        else
            Native(onSucceeded, onFailed);
    }
}
