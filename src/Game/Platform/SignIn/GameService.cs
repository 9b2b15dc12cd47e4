/// <summary>Chooses the platform sign-in.</summary>
public static class GameService
{
    static GameService() => EngineHost.OnReset(static () => UseDeveloperSignIn = false);

    /// <summary>Sign in with a developer name and password instead of as a guest (<c>./play --developer</c>).</summary>
    public static bool UseDeveloperSignIn { get; set; }

    public static IGameService GetGameService() =>
        AndroidGameService.IsSupported() ? new AndroidGameService(AndroidGameService.Client!)
        : UseDeveloperSignIn ? new DummyGameService()
        : new DesktopGameService();
}
