/*
 * Binds a label to a table entry and prepares its text for emoji and right-to-left scripts. The
 * setters change _stringReference and refresh it; while the label is enabled, StringChanged leads
 * to UpdateString, which sets Text. When installed as the label's Preprocessor, the object also
 * rewrites text through PreprocessText. A literal text sets a flag that makes UpdateString ignore
 * the bound entry until the next binding.
 */
using System.Text;
using Brightoak;
using Morrowen.LocalizationExtension;
using static LocalizationGlobals;

/// <summary>A label that shows an entry of a text table and follows the selected language.</summary>
public class LocalizedRichText : Label, ITextPreprocessor
{
    public bool _emojiSupport;
    /// <summary>
    /// Read only in OnWake, so setting it later has no effect.
    /// </summary>
    public bool _forceRtlSupport;

    private readonly LocalizedString _stringReference = new();
    private bool _useAsNonLocalizedText;
    private bool _rtlSupport;
    private StringBuilder? _finalRtlText;

    public LocalizedString StringReference => _stringReference;

    /// <summary>Shows a key's text with the given arguments; the key's own are not used. A null key changes nothing.</summary>
    public void SetLocalizationReference(LocalizedKey? key, params IList<object>? arguments)
    {
        if (key is not null)
            SetLocalizationReference(key.Table, key.Entry, arguments);
    }

    public void SetLocalizationReference(string table, string entry, params IList<object>? arguments)
    {
        // Arguments are compared by reference: a new list with equal values causes a refresh, but
        // a list changed in place does not.
        var isSame =
            table == _stringReference.Table && entry == _stringReference.Entry && ReferenceEquals(arguments, _stringReference.Arguments);
        // After a literal text even the same binding must be applied again, because Text still
        // holds the literal.
        if (isSame && !_useAsNonLocalizedText)
            return;

        // Cleared before the refresh, since UpdateString drops its value while the flag is set.
        _useAsNonLocalizedText = false;
        _stringReference.Table = table;
        _stringReference.Entry = entry;
        _stringReference.Arguments = arguments;
        _stringReference.RefreshString();
    }

    public void SetLocalizationEntry(string entry, params IList<object>? arguments) =>
        SetLocalizationReference(_stringReference.Table, entry, arguments);

    /// <summary>Shows the text of an id in the form that <see cref="LocalizedKey.FromFullId"/> reads.</summary>
    public void SetLocalizationReferenceWithTableFromEntry(string defaultTable, string entry, params IList<object>? arguments) =>
        SetLocalizationReference(LocalizedKey.FromFullId(entry, defaultTable, null), arguments ?? []);

    public void SetArguments(params IList<object>? arguments)
    {
        if (arguments is null)
            return;
        // Leaves the literal flag alone, so a literal text stays visible.
        _stringReference.Arguments = arguments;
        _stringReference.RefreshString();
    }

    /// <summary>Shows a literal text until the label is bound to an entry again.</summary>
    public void SetNonLocalizedText(string value)
    {
        _useAsNonLocalizedText = true;
        Text = value;
    }

    public virtual string? PreprocessText(string? text)
    {
        // Emoji come first because parsing may replace the text that the direction check and
        // shaping then read.
        if (_emojiSupport && RichText)
            EmojiSearchEngine.ParseEmojiCharSequence(Sprites, ref text);
        // Decided per text, so a text without right-to-left characters keeps its normal direction
        // even when support is on.
        RightToLeft = _rtlSupport && RtlShaper.HasRightToLeft(text);
        return RightToLeft ? GetRTLFixedText(text) : text;
    }

    public string? GetRTLFixedText(string? input)
    {
        if (string.IsNullOrEmpty(input))
            return input;

        _finalRtlText ??= new StringBuilder(2048);
        // The builder is reused between calls and must be cleared, or the previous text would
        // remain in front.
        RtlShaper.Fix(input, _finalRtlText.Clear());
        return string.Create(
            _finalRtlText.Length,
            _finalRtlText,
            static (reversed, shaped) =>
            {
                shaped.CopyTo(0, reversed, reversed.Length);
                // The shaped text is stored back to front, "abc" as "cba", to go with the
                // RightToLeft flag set in PreprocessText.
                reversed.Reverse();
            }
        );
    }

    protected override void OnWake()
    {
        // Must precede InitTextPreProcessor, which reads it. No selected locale counts as left to
        // right.
        _rtlSupport = _forceRtlSupport || LocalizationService.SelectedLocale?.IsRightToLeft == true;
        InitTextPreProcessor();
        base.OnWake();
    }

    protected override void OnEnabled()
    {
        InitTextPreProcessor();
        base.OnEnabled();
        if (_stringReference.IsEmpty)
        {
            _stringReference.Table = LOC_GENERAL_TEXTS;
            _stringReference.Entry = KEY_EMPTY;
        }
        // Paired with the removal in OnDisabled; without that, each new enabling would add another
        // call per change.
        _stringReference.StringChanged += UpdateString;
    }

    protected override void OnDisabled()
    {
        base.OnDisabled();
        _stringReference.StringChanged -= UpdateString;
    }

    protected override void TakeStateFrom(Component source)
    {
        base.TakeStateFrom(source);
        if (source is not LocalizedRichText other)
            return;
        SetLocalizationReference(other._stringReference.Table, other._stringReference.Entry, other._stringReference.Arguments);
        // Copied after the binding, because SetLocalizationReference clears the flag.
        _useAsNonLocalizedText = other._useAsNonLocalizedText;
        // If the base call copied a reference to the source label, point it back here; otherwise
        // the source's settings and buffer would process this label's text.
        if (Preprocessor == other)
            Preprocessor = this;
    }

    protected virtual void UpdateString(string value)
    {
        if (!_useAsNonLocalizedText)
            Text = value;
    }

    protected virtual void InitTextPreProcessor()
    {
        if ((_emojiSupport || _rtlSupport) && Preprocessor != this)
            Preprocessor = this;
    }
}
