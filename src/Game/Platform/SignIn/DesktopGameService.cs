/// <summary>A desktop has no platform account: the sign-in succeeds without an identity, so the login is a guest login.</summary>
public sealed class DesktopGameService : IGameService
{
    public Proto.Platform Platform => Proto.Platform.Guest;
    public LocalizationGlobals.LocalizedKey ServiceName => LocalizationEntries.UI_GUEST_GAME_SERVICE;
    public string ApplicationId => "";
    public bool Ready => false;
    public string PlayerId => "";
    public string DisplayName => "";
    public bool LogoutSupported => false;

    public void Init(Action<bool, string> callback) => callback(true, "");

    public void GetAuthCode(Action<string, string> callback) => callback("", "There is no platform account on a desktop");

    public void Logout() { }
}
