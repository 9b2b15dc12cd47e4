namespace Brightoak;

/// <summary>Actions that wait for the main thread or for a later frame.</summary>
internal sealed class DelayedActions(Init init) : InitPart(init)
{
    private readonly record struct DelayedAction(int atFrame, Action action);

    private const int DelayedActionsBeforeWarning = 10;

    private readonly Lock _delayedActionsLock = new();
    private readonly List<DelayedAction> _delayedActions = [];

    /// <summary>Runs the action on the main thread, in the root's next update. May be called from any thread.</summary>
    public void AddDelayedAction(Action action)
    {
        lock (_delayedActionsLock)
            _delayedActions.Add(new DelayedAction(0, action));
    }

    public void AddDelayedAction(int frames, Action action)
    {
        lock (_delayedActionsLock)
        {
            _delayedActions.Add(new DelayedAction(Clock.Frame + frames, action));
            if (_delayedActions.Count > DelayedActionsBeforeWarning)
                Log.Init.Warning($"Init: too many delayed actions ({_delayedActions.Count})");
        }
    }

    public void RunDelayedActions()
    {
        lock (_delayedActionsLock)
        {
            for (var i = 0; i < _delayedActions.Count && !_init.IsShutDown; i++)
            {
                var (atFrame, action) = _delayedActions[i];
                if (Clock.Frame < atFrame)
                    continue;
                // Removed first, so that an action that throws does not run again.
                _delayedActions.RemoveAt(i--);
                action();
            }
        }
    }
}
