/// <summary>The one place through which a player hears that something went wrong.</summary>
public static partial class ErrorBroker
{
    public enum ClientErrorCode
    {
        NoError = 0,
        GenericError = 1,
        IncompleteResponse = 2,
        LevelFailedToLoad = 3,
        FailedToConnectToMultiplayerServer = 4,
        ResourceError = 5,
        GameServiceLoginFailed = 6,
        LoginError = 7,
        NetworkError = 8,
        ConnectionToMultiplayerServerLost = 9,
        FileSystemError = 10,
        LoginErrorTemp = 11,
        SyncError = 12,
        LocalSyncError = 13,
        SceneFailedToLoad = 14,
        VantorLoginError = 15,
        IapPreparationError = 16,
        IapPurchaseError = 17,
        IapSystemNotAvailable = 18,
        IapPurchaseAsyncOccurence = 19,
        IapPurchaseTempError = 20,
        IapNetworkError = 21,
        IapSystemDisabled = 22,
    }

    /// <summary>Reports an error that the running scene cannot outlive. The caller throws what it gets.</summary>
    public static Exception FatalClientError(ClientErrorCode clientErrorCode, string devMessage)
    {
        ReportClientError(clientErrorCode, devMessage);
        return new InvalidOperationException(devMessage);
    }

    public static void ReportClientError(ClientErrorCode clientErrorCode, string devMessage) =>
        EngineLog.Write(LogLevel.Error, $"(C{(int)clientErrorCode}) {devMessage}");

    /// <summary>Reports an error that players need not hear of.</summary>
    public static void SilentClientError(ClientErrorCode clientErrorCode, string devMessage, Exception? exception = null)
    {
        ReportClientError(clientErrorCode, devMessage);
        if (exception is not null)
            EngineLog.Write(exception);
    }
}
