/// <summary>Owns an object that lives for the whole process, and holds back work on it until it is initialized.</summary>
public class InitTemplateWrapper : Component
{
    protected SceneObject? _rawInstance;
    protected bool _pendingInitialization;

    private readonly List<Action> _initializationActions = [];

    public Template Template { get; set; } = null!;
    public bool Instantiated { get; private set; }

    protected virtual bool InstantiateWrappedTemplate => true;

    public void Instantiate()
    {
        if (Instantiated || !InstantiateWrappedTemplate)
            return;
        _rawInstance = Objects.Instantiate(Template);
        Instantiated = true;
        KeepAcrossScenes(Object);
        KeepAcrossScenes(_rawInstance);
        PrepareInstanceVariable();
    }

    /// <summary>Runs the action now if the instance exists and nothing else is waiting, otherwise after the initialization.</summary>
    public void AddInitializationAction(Action action)
    {
        if (Instantiated && !_pendingInitialization)
        {
            action();
            return;
        }
        _initializationActions.Add(action);
        _pendingInitialization = true;
    }

    protected override void OnUpdate()
    {
        if (!_pendingInitialization || !Instantiated || !IsReadyToInitialize() || !InitializeInternal())
            return;
        // Cleared first, because the actions use operations that do nothing while it is set.
        _pendingInitialization = false;
        var actions = _initializationActions.ToArray();
        _initializationActions.Clear();
        foreach (var action in actions)
            action();
    }

    protected virtual void PrepareInstanceVariable() { }

    protected virtual bool IsReadyToInitialize() => true;

    /// <summary>Called every frame until it returns true.</summary>
    protected virtual bool InitializeInternal() => true;
}
