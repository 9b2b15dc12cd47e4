/// <summary>The triggers of the level's current map. They exist on the server only.</summary>
public sealed class TriggerList(LevelGo level)
{
    private readonly List<LevelTrigger> _triggers = [];
    private readonly LevelGo _level = level;

    /// <summary>The tags that <c>TriggerCondition</c> effects have signalled to <c>RemotelyTriggered</c> conditions.</summary>
    private readonly HashSet<string> _remoteSignals = [];

    public void Create()
    {
        _level.AssertIsServer();
        foreach (var setup in _level.Map.triggers)
            _triggers.Add(new LevelTrigger(_level, setup, _remoteSignals));
        LevelTriggerLogger.Initialize(_triggers.Count);
    }

    public void Tick()
    {
        foreach (var trigger in _triggers)
            trigger.Tick();
    }

    public void DebugDraw()
    {
        if (!DebugGlobals.ShowTriggers)
            return;
        foreach (var trigger in _triggers)
            trigger.DebugDraw();
    }
}
