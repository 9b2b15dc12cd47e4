namespace Brightoak.Platform;

/// <summary>The game-services client of an Android phone.</summary>
public interface IGameServicesClient
{
    ILocalUser LocalUser { get; }

    /// <summary>The one-time code that came with the sign-in.</summary>
    string ServerAuthCode { get; }

    /// <summary>Configures the client to request a server auth code, and makes it the platform's social back end.</summary>
    void Activate();

    void GetAnotherServerAuthCode(Action<string?> callback);
    void SignOut();
}
