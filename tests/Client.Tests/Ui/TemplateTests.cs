using System.Reflection;
using Brightoak;
using Brightoak.Desktop;
using Brightoak.UI;
using static LocalizationGlobals;

public sealed class TemplateTests : AppTest
{
    [Fact]
    public void Every_template_has_its_fields_texts_and_art()
    {
        var problems = ScreenCheck.CheckTemplates();
        Assert.True(problems.Count == 0, string.Join('\n', problems));
    }

    [Fact]
    public void The_check_finds_the_mistakes_of_a_broken_template()
    {
        UiTemplates.AddModal<Broken>();
        Assert.Equal(3, ScreenCheck.CheckTemplates().Count(problem => problem.Contains(nameof(Broken))));
    }

    // A label of the interface gets its text with the screen that shows it; the template check and strict mode watch those.
    [Fact]
    public void Every_key_of_the_catalogue_and_of_the_maps_has_a_text()
    {
        var keys = typeof(LocalizationEntries)
            .GetFields()
            .Concat(typeof(LocalizationGlobals).GetFields(BindingFlags.Static | BindingFlags.Public | BindingFlags.NonPublic))
            .Select(field => field.GetValue(null))
            .SelectMany(value => value is System.Collections.IDictionary map ? map.Values.Cast<object?>() : [value])
            .OfType<LocalizedKey>();
        Assert.Empty(
            keys.Where(key => !key.Entry.StartsWith("ui:") && LocalizationService.FindEntry(key.Table, key.Entry) is null)
                .Select(key => key.Entry)
        );
    }

    private sealed class Broken : Modal, ITemplate
    {
        public Label Forgotten = null!;

        public void Build(UiRect root) => Frame(new LocalizedKey(LOC_GENERAL_TEXTS, "ui:no_such_text")).Image("zzz_qqq");
    }
}
