/// <summary>The platform account to which the session server ties the game account. In callbacks an empty error text means success.</summary>
public interface IGameService
{
    Proto.Platform Platform { get; }
    LocalizationGlobals.LocalizedKey ServiceName { get; }
    string ApplicationId { get; }

    /// <summary>Whether the service holds a signed-in identity.</summary>
    bool Ready { get; }
    string PlayerId { get; }
    string DisplayName { get; }
    bool LogoutSupported { get; }

    /// <summary>Signs in and calls back once with (success, error), possibly on another thread.</summary>
    void Init(Action<bool, string> callback);

    /// <summary>Calls back with (auth code, error), possibly on another thread.</summary>
    void GetAuthCode(Action<string, string> callback);

    void Logout();
}
