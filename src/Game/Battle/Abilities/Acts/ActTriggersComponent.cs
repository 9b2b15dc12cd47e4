using Network;

/// <summary>Matches the moments that an attack reports against its ability's triggers and plays them, at once or delayed.</summary>
public sealed class ActTriggersComponent : ActComponent
{
    private record struct DelayedTrigger(TriggeredActComponentDef Trigger, float Timer);

    private readonly VfxComponent? _vfx;
    private readonly SfxComponent? _sfx;
    private readonly YOffsetComponent? _yOffset;
    private readonly TriggeredActComponentBase[] _components;
    private readonly TriggeredActComponentDef[] _triggers;
    private readonly List<DelayedTrigger> _delayedTriggers = [];
    private readonly HashSet<object> _alreadyTriggered = [];

    public ActTriggersComponent(TriggeredActComponentDef[] triggers, CharacterGo character, ActBase actBase)
        : base(character, actBase)
    {
        _triggers = triggers;
        foreach (var trigger in triggers)
        {
            if (trigger.Vfx is not null)
                _vfx ??= new VfxComponent(character, actBase);
            if (trigger.Sfx is not null)
                _sfx ??= new SfxComponent(character, actBase);
            if (trigger.YOffset is not null)
                _yOffset ??= new YOffsetComponent(character, actBase);
        }
        _components = [.. new TriggeredActComponentBase?[] { _vfx, _sfx, _yOffset }.OfType<TriggeredActComponentBase>()];
    }

    public IEnumerable<TriggeredActComponentBase> GetAllTriggeredComponents() => _components;

    public void Trigger(TriggerType type)
    {
        foreach (var trigger in _triggers)
        {
            if (trigger.TriggerOn != type)
                continue;
            if (trigger.Delay > 0)
                _delayedTriggers.Add(new DelayedTrigger(trigger, trigger.Delay));
            else
                Fire(trigger);
        }
    }

    /// <summary>Each caller fires at most one such moment in a run.</summary>
    public void TriggerOnce(TriggerType type, object? caller)
    {
        if (caller is null || _alreadyTriggered.Add(caller))
            Trigger(type);
    }

    public void Run() => Reset();

    public void Tick()
    {
        for (var i = 0; i < _delayedTriggers.Count; i++)
        {
            var delayed = _delayedTriggers[i];
            delayed.Timer -= Ticker.Dt.Fixed;
            _delayedTriggers[i] = delayed;
            if (delayed.Timer <= 0)
                Fire(delayed.Trigger);
        }
        _delayedTriggers.RemoveAll(static delayed => delayed.Timer <= 0);
        foreach (var component in _components)
            component.Tick();
    }

    /// <summary>Delayed triggers that aren't due yet are dropped.</summary>
    public void End()
    {
        foreach (var component in _components)
            component.End();
        Reset();
    }

    public void PackUpdate(TypedBinaryWriter w)
    {
        foreach (var component in _components)
            component.PackUpdate(w);
    }

    public void UnpackUpdate(TypedBinaryReader r)
    {
        foreach (var component in _components)
            component.UnpackUpdate(r);
    }

    private void Reset()
    {
        _delayedTriggers.Clear();
        _alreadyTriggered.Clear();
    }

    private void Fire(TriggeredActComponentDef trigger)
    {
        if (trigger.Vfx is not null)
            _vfx?.Run(trigger);
        if (trigger.Sfx is not null)
            _sfx?.Run(trigger);
        if (trigger.YOffset is not null)
            _yOffset?.Run(trigger);
    }
}
