/// <summary>Starts the analytics and crash-report service. Reports wait in a queue until it is ready.</summary>
public sealed class AnalyticsBackendInit : Component
{
    public enum InitState
    {
        Initializing = 0,
        Ready = 1,
        Failed = 2,
    }

    static AnalyticsBackendInit() => EngineHost.OnReset(static () => State = InitState.Initializing);

    public static InitState State { get; private set; }

    protected override void OnStart()
    {
        if (State == InitState.Ready)
            return;
        Log.Init.Log("Initializing the analytics service");
        MainThread.Post(CheckDependencies);
    }

    // The local service only needs a folder to write to.
    private static void CheckDependencies()
    {
        var available = Directory.Exists(App.DataFolder);
        Log.Init.Log($"Analytics service available: {available}");
        if (!available)
            Log.Init.Error("Could not resolve all dependencies of the analytics service: the data folder is missing");
        State = available ? InitState.Ready : InitState.Failed;
    }
}
