using System.Diagnostics.CodeAnalysis;

/// <summary>The client's queue of multi-frame steps. Only the head runs; when it is done, the next one starts in the same frame.</summary>
public sealed class GameActionSequencer
{
    private const int MaxNamesInText = 11;

    private readonly List<GameActionBase> _queue = [];
    private bool _started;
    private bool _isAbandoned;

    public bool IsRunning => _started;

    /// <summary>Whether an action of the type is running or waiting.</summary>
    public bool Contains<T>()
        where T : GameActionBase => _queue.Exists(static action => action is T);

    [return: NotNullIfNotNull(nameof(action))]
    public GameActionBase? Queue(GameActionBase? action)
    {
        if (action is null)
        {
            Log.GameActions.Error("Action was null");
            return null;
        }
        action.SetSequencer(this);
        _queue.Add(action);
        Log.GameActions.Log($"Game Action Sequencer append: {this}");
        return action;
    }

    /// <summary>Inserts an action in front of <paramref name="before"/>, or at the head. A running head resumes afterwards without a second start.</summary>
    public GameActionBase QueueFront(GameActionBase action, GameActionBase? before = null)
    {
        var index = before is null ? 0 : _queue.IndexOf(before);
        if (index >= 0 && _queue.Count > 0)
            return Insert(index, action);
        if (before is not null)
            Log.GameActions.Error($"QueueFront, action {before.PrettyName} not found in queue");
        action.SetSequencer(this);
        _queue.Insert(0, action);
        Log.GameActions.Log($"Game Action Queue: {this}");
        return action;
    }

    public GameActionBase QueueAfter(GameActionBase action, GameActionBase after)
    {
        var index = _queue.IndexOf(after);
        if (index >= 0)
            return Insert(index + 1, action);
        Log.GameActions.Error($"QueueAfter, action {after.PrettyName} not found in queue");
        return Queue(action);
    }

    /// <summary>Takes an action that has not started out of the queue.</summary>
    public void Remove(GameActionBase action)
    {
        if (!action.Started)
            _queue.Remove(action);
    }

    /// <summary>Starts running the queue, with the root's next update or right away. Does nothing if it is empty or already running.</summary>
    public void Start(bool startRightAway)
    {
        if (_started || _queue.Count == 0)
            return;
        Log.GameActions.Log($"Starting Game Action Sequencer: {this}");
        _started = true;
        if (startRightAway)
            Update();
    }

    public void Update()
    {
        while (_started && !_isAbandoned && _queue.Count > 0)
        {
            var action = _queue[0];
            if (!action.Started)
            {
                Log.GameActions.Log($"Game Action \"{action.PrettyName}\" starting. Queue is: {this}");
                action.Start();
            }
            if (_isAbandoned || action.OnTick())
                return;
            _queue.Remove(action);
            Log.GameActions.Log($"Game Action \"{action.PrettyName}\" completed. Remaining queue: {this}");
            if (_queue.Count > 0)
                continue;
            Log.GameActions.Log("Game Action Sequencer ran to end!");
            _started = false;
        }
    }

    public override string ToString()
    {
        var names = string.Join(" | ", _queue.Take(MaxNamesInText).Select(static action => action.PrettyName));
        if (_queue.Count <= MaxNamesInText)
            return $"[ {names} ]";
        Log.GameActions.Error("Too many game actions");
        return $"[ {names} | ";
    }

    /// <summary>Never runs an action again. An action may restart the game, and the rest of its queue must not run against the new root.</summary>
    internal void Abandon() => _isAbandoned = true;

    private GameActionBase Insert(int index, GameActionBase action)
    {
        action.SetSequencer(this);
        _queue.Insert(index, action);
        Log.GameActions.Log($"Game Action Sequencer adding at position {index}: {this}");
        return action;
    }
}
