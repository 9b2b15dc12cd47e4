using Morrowen.Utils.Runtime.Services;

/// <summary>Holds the services that live from a login until the root is destroyed.</summary>
public static class Dizodo
{
    static Dizodo() => EngineHost.OnReset(DestroyAll);

    public static ServiceDefinition<SunsetService> Sunset { get; } = new();

    public static void DestroyAll() => Sunset.DestroyService();
}
