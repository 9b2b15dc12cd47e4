namespace Brightoak;

/// <summary>A changeable reference to a text. Subscribers get the text at once, on every refresh and when the language changes.</summary>
public sealed class LocalizedString
{
    private Action<string>? _changed;

    public string Table { get; set; } = "";
    public string Entry { get; set; } = "";
    public IList<object>? Arguments { get; set; }
    public bool IsEmpty => string.IsNullOrWhiteSpace(Table) || string.IsNullOrWhiteSpace(Entry);

    public event Action<string> StringChanged
    {
        add
        {
            _changed += value;
            LocalizationService.Subscribe(this);
            value(GetLocalizedString());
        }
        remove
        {
            _changed -= value;
            if (_changed is null)
                LocalizationService.Unsubscribe(this);
        }
    }

    public string GetLocalizedString() => LocalizationService.GetString(Table, Entry, Arguments, argumentsMayFollow: true) ?? "";

    public void RefreshString() => _changed?.Invoke(GetLocalizedString());
}
