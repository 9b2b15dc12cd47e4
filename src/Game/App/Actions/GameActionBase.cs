/// <summary>A step of a flow that may take many frames. The <see cref="GameActionSequencer"/> runs one at a time.</summary>
public abstract class GameActionBase
{
    private const string NamePrefix = "GameAction";

    private GameActionSequencer? _sequencer;

    protected GameActionBase()
    {
        var name = GetType().Name;
        PrettyName = name.StartsWith(NamePrefix, StringComparison.Ordinal) ? name[NamePrefix.Length..] : name;
    }

    /// <summary>The action's name in the log.</summary>
    public string PrettyName { get; set; }

    public bool Started { get; private set; }

    private GameActionSequencer Sequencer =>
        _sequencer ?? throw new InvalidOperationException($"The action {PrettyName} has not been queued");

    public void SetSequencer(GameActionSequencer sequencer) => _sequencer = sequencer;

    public void Start()
    {
        if (Started)
            return;
        Started = true;
        OnStart();
    }

    /// <summary>Runs once, when the action first reaches the head of the queue.</summary>
    public abstract void OnStart();

    /// <summary>Runs once a frame from then on, beginning in the same frame. Returns true while the action is still running.</summary>
    public abstract bool OnTick();

    /// <summary>Inserts an action directly in front of this one.</summary>
    public GameActionBase QueueFront(GameActionBase action) => Sequencer.QueueFront(action, this);

    /// <summary>Inserts an action directly after this one, so of two such calls the later action runs first.</summary>
    public GameActionBase QueueAfter(GameActionBase action) => Sequencer.QueueAfter(action, this);

    public GameActionBase QueueAfter(GameActionBase action, GameActionBase after) => Sequencer.QueueAfter(action, after);

    /// <summary>Appends an action to the end of this action's queue.</summary>
    public GameActionBase Queue(GameActionBase action) => Sequencer.Queue(action);
}
