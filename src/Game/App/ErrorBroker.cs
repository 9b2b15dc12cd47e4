/*
 * Turns an error into a localized message, a short code and a developer text, then takes one of
 * two paths. The Report methods go through ShowModal, which returns the opened modal for further
 * changes. The Fatal ones go through SomethingWentWrong and return its exception, so the caller's
 * own flow stops only if it throws that. SilentClientError takes neither path and only logs.
 */
using Proto;
using Session;
using static LocalizationGlobals;

/// <summary>
/// Reports all errors to the player. Codes begin with C for client errors, R for failed requests and S for errors that the server answered
/// with. The fatal operations return an exception for the caller to throw.
/// </summary>
public static partial class ErrorBroker
{
    public static Modal ReportClientError(ClientErrorCode clientErrorCode, string? devMessage) =>
        ShowModal(GetLocalizedKey(clientErrorCode), Code(clientErrorCode), devMessage);

    /// <summary>
    /// The client info fills the call id's place, so it appears on a line of its own below the
    /// code.
    /// </summary>
    public static Modal ReportClientError(ClientErrorCode clientErrorCode, string? clientInfo, string? devMessage) =>
        ShowModal(GetLocalizedKey(clientErrorCode), CombineErrorValues("C", (int)clientErrorCode, null, null, clientInfo), devMessage);

    /// <summary>
    /// A sub-code of 0 is still shown, as in C17-0, because only a null or empty string is dropped.
    /// </summary>
    public static Modal ReportClientError(ClientErrorCode clientErrorCode, int subCode, string? devMessage) =>
        ShowModal(
            GetLocalizedKey(clientErrorCode),
            CombineErrorValues("C", (int)clientErrorCode, null, subCode.ToString(), null),
            devMessage
        );

    public static ErrorMessageModal ReportClientNetworkError(
        ClientErrorCode clientErrorCode,
        string? devMessage,
        Action onRetry,
        Action? onClose
    )
    {
        var modal = ShowModal(GetLocalizedKey(clientErrorCode), Code(clientErrorCode), devMessage)
            .SetLocalizedButtonText(LocalizationEntries.UI_RETRY)
            .SetClickHandler(onRetry);
        modal.OnClosedCallback = onClose;
        // Has to follow ShowModal, which hides the close button; here the player may also leave
        // without retrying.
        modal.SetShowCloseButton(true);
        return modal;
    }

    /// <summary>Reports an error without showing it to the player.</summary>
    public static void SilentClientError(ClientErrorCode clientErrorCode, string? devMessage, Exception? exception = null)
    {
        // An error line, because a logged exception would be fatal.
        EngineLog.Write(LogLevel.Error, $"({Code(clientErrorCode)}) {devMessage}, exception={exception}");
        if (exception is not null)
            CrashReports.LogException(exception);
    }

    /// <summary>
    /// An empty user message counts as missing, like null, and gives way to the text for the code.
    /// </summary>
    public static Exception FatalClientError(ClientErrorCode clientErrorCode, string devMessage, string? userMessage = null) =>
        ShowException(
            string.IsNullOrEmpty(userMessage) ? GetLocalizedKey(clientErrorCode).GetLocalizedString() : userMessage,
            Code(clientErrorCode),
            devMessage
        );

    /// <summary>
    /// R codes number Session.Error and S codes Proto.Error, so R5 and S5 are unrelated.
    /// </summary>
    public static Modal ReportSessionRequestError(Session.Error error, ApiCallBase apiCall, string? devMessage) =>
        ShowModal(GetLocalizedKey(error), Code("R", (int)error, apiCall), $"{error}: '{devMessage}'");

    public static Exception FatalSessionRequestError(Session.Error error, ApiCallBase apiCall, string? devMessage) =>
        ShowException(GetLocalizedKey(error).GetLocalizedString(), Code("R", (int)error, apiCall), $"{error}: '{devMessage}'");

    /// <summary>
    /// The developer text is just the error's name here; the ResponseError overload adds the
    /// server's DevError.
    /// </summary>
    public static Modal ReportServerError(Proto.Error error, ApiCallBase apiCall) =>
        ShowModal(GetLocalizedKey(error), Code("S", (int)error, apiCall), error.ToString());

    public static ErrorMessageModal ReportServerError(ResponseError responseError, ApiCallBase apiCall) =>
        ShowModal(GetLocalizedKey(responseError.Error), Code("S", (int)responseError.Error, apiCall), Describe(responseError));

    /// <summary>
    /// Needs no call object; a null shorthand or call id is simply left out of the code.
    /// </summary>
    public static Exception FatalServerError(Proto.Error error, string? endpointShorthand, string? callId) =>
        ShowException(
            GetLocalizedKey(error).GetLocalizedString(),
            CombineErrorValues("S", (int)error, endpointShorthand, null, callId),
            error.ToString()
        );

    public static Exception FatalServerError(ResponseError responseError, ApiCallBase apiCall) =>
        ShowException(
            GetLocalizedKey(responseError.Error).GetLocalizedString(),
            Code("S", (int)responseError.Error, apiCall),
            Describe(responseError)
        );

    public static Exception FatalDevError(string format, params object[] args) => SomethingWentWrong.Show(format, args);

    /// <summary>The code that a player can quote, such as "C17-3", or "S15PUR" with the call's id on a second line.</summary>
    public static string CombineErrorValues(
        string errorPrefix,
        int errorCode,
        string? endpointShorthand,
        string? additionalErrorCode,
        string? callId
    ) =>
        $"{errorPrefix}{errorCode}{endpointShorthand}"
        + (string.IsNullOrEmpty(additionalErrorCode) ? "" : "-" + additionalErrorCode)
        + (string.IsNullOrEmpty(callId) ? "" : "\n" + callId);

    /// <summary>A battle server has no modals: there the error is only logged, and the result is null.</summary>
    public static ErrorMessageModal ShowModal(LocalizedKey messageKey, string errorCode, string? devMessage)
    {
        // The order matters: without an Init the right side is skipped and no modal is opened. An
        // Open that returns null ends in the log too.
        if (!Exists(Init.Instance) || ErrorMessageModal.Open() is not { } modal)
        {
            EngineLog.Write(LogLevel.Error, $"({errorCode}) {devMessage}");
            // The "!" silences the compiler but the result is still null, so code that uses the
            // returned modal relies on one having opened.
            return null!;
        }

        modal
            .SetLocalizedTitle(LocalizationEntries.UI_ERROR)
            .SetLocalizedMessage(messageKey)
            .SetDevMessage(devMessage)
            .SetErrorCode(errorCode)
            .SetShowCloseButton(false);
        return modal;
    }

    /// <summary>
    /// The code moves from second to first place in the inner call. All three arguments are
    /// strings, so the compiler would not notice a swap.
    /// </summary>
    public static Exception ShowException(string userMessage, string errorCode, string devMessage) =>
        SomethingWentWrong.ShowWithErrorCode(errorCode, userMessage, devMessage);

    /// <summary>For developers: opens the modal of every error that has a text, and of one unknown error of each kind.</summary>
    public static void ShowAllModals()
    {
        const string Shorthand = "DUMMY";
        foreach (var error in ClientErrorMessages.Keys.Append((ClientErrorCode)(-1)))
            ReportClientError(error, "");
        // ShowModal is called directly because the Report methods need a call object. The unknown
        // error's code reads R-1DUMMY.
        foreach (var error in RequestErrorMessages.Keys.Append((Session.Error)(-1)))
            ShowModal(GetLocalizedKey(error), CombineErrorValues("R", (int)error, Shorthand, null, null), $"{error}: ''");
        foreach (var error in SessionErrorMessages.Keys.Append((Proto.Error)(-1)))
            ShowModal(GetLocalizedKey(error), CombineErrorValues("S", (int)error, Shorthand, null, null), error.ToString());
    }

    /// <summary>
    /// Client codes carry no endpoint, sub-code or call id, so LoginError is just C7.
    /// </summary>
    private static string Code(ClientErrorCode error) => CombineErrorValues("C", (int)error, null, null, null);

    /// <summary>
    /// Without a CallId the code stays on one line.
    /// </summary>
    private static string Code(string prefix, int error, ApiCallBase apiCall) =>
        CombineErrorValues(prefix, error, apiCall.EndpointShorthand, null, apiCall.CallId);

    /// <summary>
    /// Used for the developer text only; the player's message comes from the error's localized key.
    /// </summary>
    private static string Describe(ResponseError error) => $"{error.Error}: {error.DevError}";
}
