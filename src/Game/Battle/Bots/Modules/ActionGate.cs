namespace Bots;

/// <summary>A vote on whether to act: the sum of what the modules have entered, or the default while there is no entry.</summary>
public sealed class ActionGate(string id, int defaultValue) : ActionPickerModuleBase(id)
{
    public const int StrongPositive = 2;
    public const int WeakPositive = 1;
    public const int Neutral = 0;
    public const int WeakNegative = -1;
    public const int StrongNegative = -2;

    /// <summary>As a time: the entry stays until its owner replaces it.</summary>
    public const float Permanent = -1;

    private sealed class GateEntry(object identifier)
    {
        public readonly object identifier = identifier;
        public int value;
        public float timer;
        public bool permanent;

        public string GetIdentifierString() => ActionPickerLog.GetIdentifierString(identifier);
    }

    private readonly int _defaultValue = defaultValue;
    private readonly List<GateEntry> _entries = [];

    public int Value { get; private set; } = defaultValue;

    /// <summary>Sets the one entry that belongs to the identifier. A time of 0 changes nothing.</summary>
    public void SetValue(int value, object identifier, float time)
    {
        if (time == 0)
            return;
        var entry = _entries.Find(existing => existing.identifier == identifier);
        if (entry is null)
            _entries.Add(entry = new GateEntry(identifier));
        entry.value = value;
        entry.timer = time;
        entry.permanent = time < 0;
        Recalculate();
    }

    public override void Tick()
    {
        foreach (var entry in _entries)
        {
            if (!entry.permanent)
                entry.timer -= Ticker.Dt.Fixed;
        }
        if (_entries.RemoveAll(static entry => !entry.permanent && entry.timer <= 0) > 0)
            Recalculate();
    }

    public override void Log(ActionPickerLog.LogEntry entry)
    {
        foreach (var vote in _entries)
            entry.AddLog(
                vote.permanent
                    ? $"Permanent entry '{vote.GetIdentifierString()}' setting value to {vote.value}"
                    : $"Timed entry '{vote.GetIdentifierString()}' setting value to {vote.value} for {vote.timer}s"
            );
        entry.AddLog($"Gate value={Value}");
    }

    private void Recalculate() => Value = _entries.Count == 0 ? _defaultValue : _entries.Sum(static entry => entry.value);
}
