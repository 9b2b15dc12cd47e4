namespace Brightoak.Engine;

/// <summary>Calls listeners for the events of its object, kind by kind. It handles only the kinds that it has entries for.</summary>
public sealed class EventTrigger : Component
{
    public sealed class Entry(EventKind kind)
    {
        public EventKind Kind { get; } = kind;
        public Signal<ControlEvent> Callback { get; } = new();
    }

    public List<Entry> Entries { get; } = [];

    internal bool Takes(EventKind kind)
    {
        foreach (var entry in Entries)
        {
            if (entry.Kind == kind)
                return true;
        }
        return false;
    }

    internal void Raise(EventKind kind, ControlEvent e)
    {
        for (var i = 0; i < Entries.Count; i++)
        {
            if (Entries[i].Kind == kind)
                Entries[i].Callback.Raise(e);
        }
    }
}
