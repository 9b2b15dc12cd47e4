namespace Morrowen.Utils.Runtime.Extensions;

public static class EventTriggerExtensions
{
    /// <summary>Adds a listener beside those that are there.</summary>
    public static void AddTrigger(this EventTrigger trigger, EventKind eventId, Action<PointerEvent> action)
    {
        var entry = new EventTrigger.Entry(eventId);
        entry.Callback.Add(e => action((PointerEvent)e));
        trigger.Entries.Add(entry);
    }

    /// <summary>Adds a listener that ignores the event's data.</summary>
    public static void AddTrigger(this EventTrigger trigger, EventKind eventId, Action action)
    {
        var entry = new EventTrigger.Entry(eventId);
        entry.Callback.Add(_ => action());
        trigger.Entries.Add(entry);
    }
}
