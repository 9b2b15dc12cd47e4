using Proto.Api.Session;

/// <summary>What carries over to the next login. The process keeps it when the game restarts.</summary>
internal static class NextLogin
{
    static NextLogin() =>
        EngineHost.OnReset(static () =>
        {
            ClearOneTimeChoices();
            ClearTempRedirect();
        });

    // Sent once.
    public static bool CancelsAccountDeletion { get; set; }
    public static bool TakesNewName { get; set; }
    public static LoginRequest.Types.PickDocument PickDocument { get; set; }

    // What a reply has demanded.
    public static string? ServerUrl { get; set; }
    public static string? VantorAppId { get; set; }

    public static void AddOneTimeChoices(LoginRequest req)
    {
        req.CancelAccountDeletion = CancelsAccountDeletion;
        req.NameMustExist = !TakesNewName;
        req.PickDocument = PickDocument;
        ClearOneTimeChoices();
    }

    public static void ClearTempRedirect()
    {
        ServerUrl = null;
        VantorAppId = null;
    }

    private static void ClearOneTimeChoices()
    {
        CancelsAccountDeletion = false;
        TakesNewName = false;
        PickDocument = LoginRequest.Types.PickDocument.PickInvalid;
    }
}
