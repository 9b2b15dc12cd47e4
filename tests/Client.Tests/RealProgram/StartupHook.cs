using System.Runtime.Loader;

/// <summary>
/// The runtime calls this before the game's own entry point when <see cref="GameProcess"/> names this assembly in
/// <c>DOTNET_STARTUP_HOOKS</c>. So the tests get their player into the program as it is shipped, with no test code in it.
/// </summary>
internal static class StartupHook
{
    public const string HooksVariable = "DOTNET_STARTUP_HOOKS";
    public const string ScriptVariable = "BRIGHTOAK_TEST_SCRIPT";
    public const string CacheVariable = "XDG_DATA_HOME";

    public static void Initialize()
    {
        // Battle servers and the art worker get no player.
        Environment.SetEnvironmentVariable(HooksVariable, null);
        AssemblyLoadContext.Default.Resolving += static (context, name) =>
            Path.Combine(AppContext.BaseDirectory, name.Name + ".dll") is var path && File.Exists(path)
                ? context.LoadFromAssemblyPath(path)
                : null;
        // Loading this assembly has pointed the game at the folders of the tests.
        if (Environment.GetEnvironmentVariable(CacheVariable) is { } home)
            App.CacheFolder = Directory.CreateDirectory(Path.Combine(home, "Brightoak")).FullName;
        ScriptedPlayer.Start(Environment.GetEnvironmentVariable(ScriptVariable)!);
    }
}
