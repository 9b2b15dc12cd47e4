/*
 * Translates the error codes of three sources into the keys of the messages for them. The maps
 * stay separate because each has its own code type, and a caller picks the map that fits the code
 * it holds. They are shared static dictionaries: readonly fixes the reference, not the contents,
 * so an entry changed at run time changes for every reader.
 */
using static ErrorBroker;

public static partial class LocalizationGlobals
{
    /// <summary>
    /// Several codes may share a message: LoginError and VantorLoginError both give "err:login".
    /// The indexer form lets a repeated code overwrite the earlier line silently instead of
    /// throwing.
    /// </summary>
    public static readonly Dictionary<ClientErrorCode, LocalizedKey> ClientErrorMessages = new()
    {
        [ClientErrorCode.FailedToConnectToMultiplayerServer] = General("err:multiplayer_server"),
        [ClientErrorCode.GameServiceLoginFailed] = General("err:game_service"),
        [ClientErrorCode.LoginError] = General("err:login"),
        [ClientErrorCode.VantorLoginError] = General("err:login"),
        [ClientErrorCode.ConnectionToMultiplayerServerLost] = General("err:multiplayer_server_lost"),
        [ClientErrorCode.FileSystemError] = General("err:access_file_server"),
        [ClientErrorCode.LoginErrorTemp] = General("err:login_temp"),
        [ClientErrorCode.SyncError] = General("err:out_of_sync"),
        [ClientErrorCode.IapPreparationError] = General("err:problem_purchase"),
        [ClientErrorCode.IapPurchaseError] = General("err:purchase_error"),
        [ClientErrorCode.IapPurchaseTempError] = General("err:purchase_not_completed"),
        [ClientErrorCode.IapSystemNotAvailable] = General("err:iap_system_unavailable"),
        [ClientErrorCode.IapNetworkError] = General("err:iap_network_error"),
        [ClientErrorCode.IapSystemDisabled] = General("err:iap_system_disabled"),
    };

    /// <summary>
    /// Only four codes are listed, and indexing with another throws KeyNotFoundException;
    /// TryGetValue avoids that.
    /// </summary>
    public static readonly Dictionary<Session.Error, LocalizedKey> RequestErrorMessages = new()
    {
        [Session.Error.NotAuthenticated] = General("err:login"),
        [Session.Error.LoginConflict] = General("err:already_logged"),
        [Session.Error.IoError] = General("err:network_error"),
        [Session.Error.Aborted] = General("err:request_aborted"),
    };

    /// <summary>
    /// Five purchase and product codes collapse into "err:purchase_error", so the key alone can't
    /// reveal which one occurred.
    /// </summary>
    public static readonly Dictionary<Proto.Error, LocalizedKey> SessionErrorMessages = new()
    {
        [Proto.Error.NoRunningMatch] = General("err:match_not_started"),
        [Proto.Error.InvalidLevelLoadout] = General("err:card_selection"),
        [Proto.Error.PurchaseTempError] = General("err:purchase_error"),
        [Proto.Error.PurchaseReceiptError] = General("err:purchase_error"),
        [Proto.Error.PurchaseError] = General("err:purchase_error"),
        [Proto.Error.TemporarilyDisabled] = General("err:feature_disabled"),
        [Proto.Error.MisconfiguredProductError] = General("err:purchase_error"),
        [Proto.Error.ProductExpiredError] = General("err:product_not_available"),
        [Proto.Error.ProductConstraintsNotSatisfiedError] = General("err:purchase_error"),
        [Proto.Error.ReceiptForUnknownProduct] = General("err:unknown_receipt_message"),
    };
}
