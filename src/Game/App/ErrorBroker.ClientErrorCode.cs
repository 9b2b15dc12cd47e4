public static partial class ErrorBroker
{
    /// <summary>
    /// The number is part of the code that players see, so renumbering a member changes what they
    /// quote: NetworkError is C8. ShowAllModals uses -1 as an unknown error, so no member may take
    /// that number.
    /// </summary>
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
}
