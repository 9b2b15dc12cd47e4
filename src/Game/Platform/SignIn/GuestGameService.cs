/// <summary>A guest account that the session server has created. Its login uses the saved guest id and code, never this service.</summary>
public sealed class GuestGameService(string playerId, string displayName) : IGameService
{
    public Proto.Platform Platform => Proto.Platform.Guest;
    public LocalizationGlobals.LocalizedKey ServiceName => LocalizationEntries.UI_GUEST_GAME_SERVICE;
    public string ApplicationId => "";
    public bool Ready => true;
    public string PlayerId => playerId;
    public string DisplayName => displayName;

    /// <summary>A guest may choose a name later, where players have names.</summary>
    public bool LogoutSupported => GameService.SignIn == GameService.SignInKind.Named;

    public static bool IsSupported() => true;

    public void Init(Action<bool, string> callback) => throw new NotImplementedException("A guest does not sign in");

    public void GetAuthCode(Action<string, string> callback) =>
        throw new NotImplementedException("A guest's auth code is in the save game");

    public void Logout() => GameService.HasLoggedOut = true;
}
