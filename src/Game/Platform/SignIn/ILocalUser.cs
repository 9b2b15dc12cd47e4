namespace Brightoak.Platform;

/// <summary>The account that a phone's game service has signed in. A port to a phone implements it.</summary>
public interface ILocalUser
{
    bool Authenticated { get; }
    string Id { get; }
    string UserName { get; }
    string State { get; }

    /// <summary>Shows the platform's sign-in and calls back with (success, error).</summary>
    void Authenticate(Action<bool, string> callback);
}
