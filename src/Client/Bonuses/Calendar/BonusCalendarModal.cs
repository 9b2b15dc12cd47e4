/*
 * Lists the configured bonus days as rows of a scrolling list. Open calls Setup itself, so the
 * caller has nothing more to do, and each row then handles its own state and collecting.
 */
using Brightoak.UI;

/// <summary>The gifts for the first days of an account. A day that has passed stays collectable.</summary>
public class BonusCalendarModal : Modal, ITemplate
{
    private readonly List<BonusCalendarItem> _items = [];
    private BonusCalendarItem _itemTemplate = null!;

    public IReadOnlyList<BonusCalendarItem> Items => _items;

    public static BonusCalendarModal Open()
    {
        var modal = OpenModal<BonusCalendarModal>();
        modal.Setup();
        return modal;
    }

    public void Build(UiRect root)
    {
        Frame(AppTexts.General("live:calendar_title"), 1200, tone: Tone.Green).ScrollList(out var days, 10, PanelStyle.Inset);
        _itemTemplate = days.Widget<BonusCalendarItem>();
    }

    public void Setup()
    {
        // A missing calendar gives an empty list.
        var days = Init.Instance.Player.GameConfiguration.DailyBonusCalendar?.Bonuses ?? [];
        // Days without a collectable are left out, as a row would stop its setup early on them.
        _items.ShowRows(_itemTemplate, days.Where(static day => day.Collectable is not null), static (item, day) => item.Setup(day));
    }

    public override void OnBackPressed() => Close();
}
