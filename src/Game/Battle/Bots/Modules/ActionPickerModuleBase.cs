namespace Bots;

/// <summary>A piece of a bot's decision making. It is ticked every fixed step and cycled after every decision.</summary>
public abstract class ActionPickerModuleBase(string id)
{
    public string Id => id;

    public virtual void Tick() { }

    public virtual void Cycle() { }

    public virtual void Log(ActionPickerLog.LogEntry entry)
    {
        foreach (var module in GetSubModules())
            module.Log(entry.CreateSubEntry(module));
    }

    public virtual IEnumerable<ActionPickerModuleBase> GetSubModules() => [];

    /// <summary>Depth first, parents before their children.</summary>
    public IEnumerable<ActionPickerModuleBase> GetNestedSubModules() =>
        GetSubModules().SelectMany(static module => module.GetThisAndNestedSubModules());

    public IEnumerable<ActionPickerModuleBase> GetThisAndNestedSubModules() => GetNestedSubModules().Prepend(this);
}
