/*
 * Holds the scheduled notifications in a list and rewrites the whole JSON file after a change, so
 * the schedule outlives the process. The list is read once, when the instance is created, and the
 * file is not read again. An entry leaves the list by being cancelled or by being found due in
 * OnForeground, which logs it.
 */
using System.Text.Json;
using Brightoak.Platform;

namespace Brightoak.Notification;

/// <summary>Stands in for the device's notifications: the schedule is kept in the data folder, and one that has come due is only logged.</summary>
public sealed class LocalNotificationsPlatform : IGameNotificationsPlatform
{
    private sealed record Entry : IGameNotification
    {
        public int? Id { get; set; }
        public string? Title { get; set; }
        public string? Body { get; set; }
        public string? Subtitle { get; set; }
        public string? Group { get; set; }
        public int? BadgeNumber { get; set; }
        public DateTimeOffset? DeliveryTime { get; set; }
        public bool Scheduled { get; set; }
        public string? SmallIcon { get; set; }
        public string? LargeIcon { get; set; }
        public string? Data { get; set; }
    }

    public const string FileName = "notifications.json";

    private readonly List<Entry> _schedule = Read();

    public IGameNotification CreateNotification() => new Entry();

    public void ScheduleNotification(IGameNotification notification)
    {
        // The cast accepts only objects made by CreateNotification here; another implementation of
        // the interface throws InvalidCastException.
        var entry = (Entry)notification;
        entry.Scheduled = true;
        _schedule.Add(entry);
        Write();
    }

    public void CancelNotification(int id)
    {
        if (_schedule.RemoveAll(entry => entry.Id == id) > 0)
            Write();
    }

    public void CancelAllScheduledNotifications()
    {
        _schedule.ForEach(static entry => entry.Scheduled = false);
        _schedule.Clear();
        Write();
    }

    public IGameNotification? GetLastRespondedNotification() => null;

    public void OnForeground()
    {
        var now = MathTools.TimeProvider.GetUtcNow();
        // A comparison with a null delivery time is false, so the negation makes an entry without
        // a time count as due at once.
        var due = _schedule.FindAll(entry => !(entry.DeliveryTime > now));
        foreach (var entry in due)
            Log.Notifications.Log($"Notification [{entry.Data}] came due: {entry.Title}");
        // Entry is a record, so Contains compares by value. An equal copy has the same delivery
        // time and is therefore due as well.
        if (_schedule.RemoveAll(due.Contains) > 0)
            Write();
    }

    private void Write() => DataFile.WriteLines(FileName, [JsonSerializer.Serialize(_schedule)]);

    private static List<Entry> Read()
    {
        try
        {
            // Write produces exactly one line, so any other line count yields an empty schedule.
            // Null elements are dropped because the other methods dereference each entry.
            return DataFile.ReadLines(FileName) is [var json]
                ? JsonSerializer.Deserialize<List<Entry>>(json)?.FindAll(static entry => entry is not null) ?? []
                : [];
        }
        catch (JsonException)
        {
            Log.Notifications.Warning($"Discarded the damaged {FileName}");
            return [];
        }
    }
}
