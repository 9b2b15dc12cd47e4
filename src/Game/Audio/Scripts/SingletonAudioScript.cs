/// <summary>A sound component of which there is one, reachable from everywhere.</summary>
public abstract class SingletonAudioScript<T> : Component
    where T : SingletonAudioScript<T>, new()
{
    private const string ManagerName = "AudioManager";

    private static T? m_Instance;

    /// <summary>Null in a run without audio, and early during start-up.</summary>
    public static T? Instance => Exists(m_Instance) ? m_Instance : m_Instance = FindFirst<T>();

    public static T GetOrCreate()
    {
        if (Instance is { } known)
            return known;
        if (FindByName(ManagerName) is { } manager)
        {
            m_Instance = manager.Add<T>();
            EngineLog.Write(LogLevel.Log, $"{manager.Name} instantiated in AudioManager.");
            return m_Instance;
        }
        var own = New($"{typeof(T).Name} (SingletonAudioScript)");
        m_Instance = own.Add<T>();
        EngineLog.Write(LogLevel.Warning, $"Could not find AudioManager. Creating a new instance of {own.Name}.");
        return m_Instance;
    }
}
