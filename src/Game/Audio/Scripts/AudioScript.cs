/// <summary>Adds named actions to the one map of all sound scripts.</summary>
public abstract class AudioScript : Component
{
    private AudioScriptHandler m_audioScriptHandler = null!;

    public Dictionary<string, Delegate> MappedActions => m_audioScriptHandler.MappedActions;

    public void Init(AudioScriptHandler handler)
    {
        // Stored before MapActions runs, because mapping writes into the handler's dictionary.
        m_audioScriptHandler = handler;
        MapActions();
    }

    protected abstract void MapActions();

    /// <summary>
    /// The argument type's short name becomes the key, so two actions for the same type need custom
    /// names.
    /// </summary>
    protected void MapAction<T>(Action<T> action) => MapAction(action, typeof(T).Name);

    /// <summary>
    /// Add throws on a name that is already taken, so names must be unique across all scripts.
    /// </summary>
    protected void MapAction<T>(Action<T> action, string customActionName) => MappedActions.Add(customActionName, action);
}
