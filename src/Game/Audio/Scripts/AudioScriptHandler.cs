/// <summary>Creates one instance of every sound script and holds the actions that they name.</summary>
public sealed class AudioScriptHandler : Component
{
    private readonly Dictionary<string, Delegate> m_mappedActions = [];

    public Dictionary<string, Delegate> MappedActions => m_mappedActions;

    public void Init()
    {
        foreach (var type in typeof(AudioScript).Assembly.GetTypes())
        {
            if (!type.IsAbstract && type.IsSubclassOf(typeof(AudioScript)))
                ((AudioScript)Object.Add(type)).Init(this);
        }
    }
}
