/// <summary>Chooses the platform sign-in.</summary>
public static class GameService
{
    public enum SignInKind
    {
        Guest,

        /// <summary>By name and password, so that friends on one server can find each other (<c>./play --connect</c>).</summary>
        Named,

        /// <summary>The same, with a choice of servers (<c>./play --developer</c>).</summary>
        Developer,
    }

    static GameService() =>
        EngineHost.OnReset(static () =>
        {
            SignIn = SignInKind.Guest;
            HasLoggedOut = false;
        });

    public static SignInKind SignIn { get; set; }

    /// <summary>Set until the next sign-in by name, so that a guest is asked for one.</summary>
    public static bool HasLoggedOut { get; set; }

    public static IGameService GetGameService() =>
        AndroidGameService.IsSupported() ? new AndroidGameService(AndroidGameService.Client!)
        : SignIn == SignInKind.Guest ? new DesktopGameService()
        : new DummyGameService();
}
