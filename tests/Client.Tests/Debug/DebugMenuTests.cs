using Brightoak.UI;

public class DebugMenuTests : AppTest
{
    private sealed class Menu : DebugModalBase<DebugOptionsPage>
    {
        public List<string> Events { get; } = [];

        public static Menu Open() => OpenModal<Menu>();

        protected override DebugOptionsPage GetContextEnumValue() => DebugOptionsPage.Context;

        protected override void SetupPages()
        {
            base.SetupPages();
            AddPage("Empty", DebugOptionsPage.Context);
            var tutorials = AddPage("Tutorials", DebugOptionsPage.Tutorials);
            tutorials.AddButton("Reset tutorials", () => Events.Add("reset"));
            tutorials.AddButton("Skip fight", () => Events.Add("skip")).MustTags(LevelSceneTag);
            tutorials.AddEnumButton(day => $"Day {day}", DayOfWeek.Friday, day => Events.Add($"{day}"), DayOfWeek.Saturday);
            tutorials.AddEnumButton(
                kind => $"Stuck {kind}",
                DateTimeKind.Utc,
                kind => Events.Add($"{kind}"),
                Enum.GetValues<DateTimeKind>()
            );
            var shop = AddPage("Shop", DebugOptionsPage.Shop);
            shop.AddButtonCheck("Free offers", false, on => Events.Add($"free {on}"));
            shop.AddSlider(
                value => $"Discount {value:0}",
                0,
                100,
                10,
                value => Events.Add($"discount {Math.Round(value / 10) * 10}"),
                false
            );
        }
    }

    private readonly Menu _menu;

    public DebugMenuTests()
    {
        UiTemplates.AddModal<Menu>();
        Start();
        Menu.Open();
        _menu = WaitForModal<Menu>();
        Frames(3);
    }

    [Fact]
    public void An_empty_page_gives_way_to_the_next_shown_one_whose_controls_answer()
    {
        Assert.Null(Button("Empty"));
        Assert.Null(Button("Skip fight"));

        Press("Reset tutorials");
        Press("Day Friday");
        Press("Stuck Utc");
        Press("Shop");
        Press("Free offers");
        Click(_menu.Object.GetInChildren<DebugSliderRow>()!.Slider);

        Assert.Equal(["reset", "Sunday", "Utc", "free True", "discount 50"], _menu.Events);
        Assert.Null(Button("Reset tutorials"));
    }

    [Fact]
    public void The_search_forgives_typing_errors_and_obeys_the_filter()
    {
        var search = _menu.Object.GetInChildren<InputField>()!;

        search.Text = "tutoral";
        Assert.NotNull(Button("Reset tutorials"));
        Assert.Null(Button("Day Friday"));
        search.Text = "skip";
        Assert.Null(Button("Skip fight"));

        Press("Filter on");
        search.Text = "skip fite";
        Assert.NotNull(Button("Skip fight"));
    }

    private ScalingButton? Button(string caption)
    {
        Frames(3);
        var buttons = _menu.Object.AllInChildren<ScalingButton>();
        return buttons.Find(button => button.Object.GetInChildren<LocalizedRichText>()?.Text == caption);
    }

    private void Press(string caption) => Click(Button(caption)!);
}
