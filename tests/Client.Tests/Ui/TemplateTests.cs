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

    private sealed class Broken : Modal, ITemplate
    {
        public Label Forgotten = null!;

        public void Build(UiRect root) => Frame(new LocalizedKey(LOC_GENERAL_TEXTS, "ui:no_such_text")).Image("zzz_qqq");
    }
}
