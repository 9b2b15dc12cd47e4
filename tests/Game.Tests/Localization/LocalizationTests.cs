/*
 * Checks the way from a text id to what a label shows: choosing a locale, looking up the entry,
 * filling in arguments and turning emoji into sprite tags. The constructor registers an English
 * and a Hebrew locale before each test, and LocalizationService holds them along with the selected
 * one. Keys and labels read that shared selection, so a test sets it, or the stored choice, before
 * it asks for text.
 */
using System.Globalization;
using Brightoak;
using Morrowen.LocalizationExtension;
using static LocalizationEntries;
using static LocalizationGlobals;

public sealed class LocalizationTests : GameTest
{
    private readonly Locale _hebrew;

    public LocalizationTests()
    {
        Add(
            new Locale("en", "English"),
            new()
            {
                ["empty"] = "",
                ["ui:ok"] = "OK",
                ["ui:level_number"] = "Level {0}",
            }
        );
        // Hebrew translates ui:ok alone, so that any other id has to fall back to English. It is
        // also the one locale marked as ready to publish.
        _hebrew = Add(
            new Locale("he", "Hebrew")
            {
                IsRightToLeft = true,
                Metadata = new() { IsReadyToPublish = true },
            },
            new() { ["ui:ok"] = "אישור" }
        );
    }

    /// <summary>
    /// The arguments are 2.26 and 1. An index or name without an argument is dropped and makes the
    /// result incomplete, while stray braces, and a format that the number rejects, stay in the
    /// text as they are and still count as complete.
    /// </summary>
    [Theory]
    [InlineData("{1} of {0:0.#}", "1 of 2.3", true)]
    [InlineData("{1} {1:plural:hero|heroes}, {0:plural:spell|spells}", "1 hero, spells", true)]
    [InlineData("a{2}b{NAME}", "ab", false)]
    [InlineData("{{0}} { :-} {oops} {", "{0} { :-} {oops} {", true)]
    [InlineData("{1:Q}", "{1:Q}", true)]
    public void The_formatter_fills_what_it_can_and_never_throws(string pattern, string expected, bool complete)
    {
        Assert.Equal(expected, TextFormatter.Format(pattern, [2.26f, 1], CultureInfo.InvariantCulture, out var isComplete));
        Assert.Equal(complete, isComplete);
    }

    /// <summary>
    /// After "raw:" a slash no longer separates table from entry. Raw JSON is picked by language,
    /// then English, and gives an empty text if it has neither; raw text that fails to parse is
    /// shown as written.
    /// </summary>
    [Theory]
    [InlineData("GeneralTexts/ui:ok", "אישור")]
    [InlineData("ui:level_number", "Level 7")]
    [InlineData("raw:either/or {0}", "either/or 7")]
    [InlineData("""raw:{"en":"Hi","he":"שלום {0}"}""", "שלום 7")]
    [InlineData("""raw:{"en":"Hi"}""", "Hi")]
    [InlineData("""raw:{"de":"Hallo"}""", "")]
    [InlineData("raw:{not json}", "{not json}")]
    [InlineData("ui:nope", "No translation found for 'ui:nope' in GeneralTexts")]
    public void Ids_resolve_in_the_selected_language_or_else_in_English(string id, string expected)
    {
        LocalizationService.SelectedLocale = _hebrew;
        Assert.Equal(expected, LocalizedKey.FromFullId(id, "GeneralTexts", 7).GetLocalizedString());
    }

    [Fact]
    public void A_levels_file_can_name_a_text()
    {
        const string Key = """{ "Table": "GeneralTexts", "Entry": "ui:level_number", "Arguments": [7] }""";
        Assert.Equal("Level 7", Json.Read<LocalizedKey>(Key, "h.json").GetLocalizedString());
    }

    /// <summary>
    /// Two units switch to days at 86,400 seconds, but three units keep counting hours until two
    /// full days: 172,799 is 47 hours, 59 minutes and 59 seconds. Negative spans show just the
    /// seconds left over, so -90 gives -30.
    /// </summary>
    [Theory]
    [InlineData(-90, "time:seconds -30", "time:seconds -30")]
    [InlineData(3599, "time:minutes_seconds 59 59", "time:minutes_seconds 59 59")]
    [InlineData(86_400, "time:day_hours 1 0", "time:hour_minutes_seconds 24 0 0")]
    [InlineData(172_799, "time:day_hours 1 23", "time:hour_minutes_seconds 47 59 59")]
    [InlineData(172_800, "time:day_hours 2 0", "time:day_hour_minutes 2 0 0")]
    public void Durations_get_their_largest_units(long seconds, string inTwo, string inThree)
    {
        Assert.Equal(inTwo, $"{ToLocalizedTimeFormat(seconds, out var two).Entry} {string.Join(' ', two)}");
        Assert.Equal(inThree, $"{ToLocalizedTimeFormat3(seconds, out var three).Entry} {string.Join(' ', three)}");
    }

    [Fact]
    public void A_label_follows_the_language_except_while_it_shows_a_literal()
    {
        var label = NewUi("Label").Add<LocalizedRichText>();
        label.SetLocalizationReference(UI_OK);
        Assert.Equal("OK", label.Text);

        // A literal cuts the label off from its key; otherwise the change of language below would
        // overwrite the 42.
        label.SetNonLocalizedText("42");
        LocalizationService.SelectedLocale = _hebrew;
        Assert.Equal("42", label.Text);

        label.SetLocalizationReference(UI_OK);
        Assert.Equal("אישור", label.Text);
        // The label now follows the change by itself, with no further call on it.
        LocalizationService.SelectedLocale = LocalizationService.ProjectLocale;
        Assert.Equal("OK", label.Text);
    }

    [Fact]
    public void A_stored_choice_decides_the_first_language()
    {
        // The file has to be there before anything asks for the selected locale, since the first
        // lookup settles the language.
        File.WriteAllText(Path.Combine(App.DataFolder, "language.txt"), "he");
        var label = NewUi("Label").Add<LocalizedRichText>();

        Assert.Equal("אישור", label.PreprocessText(UI_OK.GetLocalizedString()));
        Assert.True(label.RightToLeft);
    }

    /// <summary>
    /// English is registered but not marked for publishing, so en-GB yields null just as the
    /// unknown "C" does.
    /// </summary>
    [Theory]
    [InlineData("he_IL.UTF-8", "he")]
    [InlineData("en-GB", null)]
    [InlineData("C", null)]
    public void The_system_language_picks_only_published_locales(string system, string? expected) =>
        Assert.Equal(expected, new FixedLanguage(system).GetStartupLocale(LocalizationService.AvailableLocales)?.Code);

    /// <summary>
    /// Both real characters and their written-out escapes are matched as a whole joined sequence. A
    /// lone first half has no sprite and stays, as does an escape with too few digits.
    /// </summary>
    [Theory]
    [InlineData("a\U0001F468\u200D\U0001F469b", "a<sprite name=\"1f468-200d-1f469\">b")]
    [InlineData(@"\U0001F468\u200D\U0001F469", "<sprite name=\"1f468-200d-1f469\">")]
    [InlineData("\U0001F468 \\u12", "\U0001F468 \\u12")]
    public void Whole_emoji_sequences_become_sprites(string? text, string expected)
    {
        // The sprite called "not-hex" shows that a name which is no code sequence does not upset
        // the search.
        EmojiSearchEngine.ParseEmojiCharSequence(new SpriteSet { Sprites = { new("not-hex"), new("1f468-200d-1f469") } }, ref text);
        Assert.Equal(expected, text);
    }

    [Fact]
    public void A_drawn_emoji_is_found_with_and_without_its_variation_selector()
    {
        var emoji = EmojiSpriteAsset.Instance;
        var text = "\u2764\uFE0F!";
        EmojiSearchEngine.ParseEmojiCharSequence(emoji, ref text);
        Assert.Equal("<sprite name=\"2764-fe0f\">!", text);
        // The sprite's name includes the selector fe0f, yet the bare code point must find it too.
        Assert.NotNull(emoji.Find(0x2764));
    }

    private static Locale Add(Locale locale, Dictionary<string, string> texts)
    {
        locale.AddTable("GeneralTexts", () => texts);
        LocalizationService.AddLocale(locale);
        return locale;
    }

    private sealed class FixedLanguage(string name) : CustomSystemLocaleSelector
    {
        public override SystemLanguage GetApplicationSystemLanguage() => SystemLanguages.Parse(name);
    }
}
