namespace Brightoak.Content.Sound;

/// <summary>The words in an event's name: "play_ui_gen_button_back" and "playUiBack" hold "back" alike.</summary>
internal sealed class EffectWords
{
    private readonly HashSet<string> _words = [];

    public EffectWords(string name)
    {
        var start = 0;
        for (var i = 0; i <= name.Length; i++)
        {
            var isBetween = i == name.Length || !char.IsAsciiLetterOrDigit(name[i]);
            if (!isBetween && !(i > start && char.IsAsciiLetterUpper(name[i]) && char.IsAsciiLetterLower(name[i - 1])))
                continue;
            if (i > start)
                _words.Add(name[start..i].ToLowerInvariant());
            start = isBetween ? i + 1 : i;
        }
    }

    public bool Has(params ReadOnlySpan<string> words)
    {
        foreach (var word in words)
        {
            if (_words.Contains(word))
                return true;
        }
        return false;
    }
}
