/*
 * Shows the calendar slide with two day panels and opens the calendar when tapped. Build makes the
 * panels, and Setup fills them from the meta game and can be called again whenever the calendar
 * changes. Normally the panels show today and tomorrow. On the last day the first panel is hidden
 * and the second shows today instead.
 */
using Brightoak.UI;
using static LocalizationEntries;
using DailyBonus = Proto.Config.DailyBonusCalendar.Types.DailyBonus;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

/// <summary>The slide of the new player's calendar, with today's gift and tomorrow's.</summary>
public class BonusCalendarBanner : Component, ITemplate
{
    private AsyncImageLoader _backgroundImageLoader = null!;
    private ZQBadge _badge = null!;
    private SceneObject _todaysCheckMark = null!;
    private LocalizedRichText _infoText = null!;
    private SceneObject _todayRoot = null!;
    private LocalizedRichText _todayTitleText = null!;
    private LocalizedRichText _todayInfoText = null!;
    private LocalizedRichText _tomorrowText = null!;
    private LocalizedRichText _tomorrowTitleText = null!;
    private LocalizedRichText _tomorrowInfoText = null!;

    public ZQBadge Badge => _badge;

    public static int GetBadgeNewCount() => Init.Instance.MetaGame.ShowBonusCalendarBadge() ? 1 : 0;

    public static void OnButtonClick() => BonusCalendarModal.Open();

    public void Build(UiRect root)
    {
        var face = root.AsSlide(OnButtonClick, out _backgroundImageLoader).Face();
        var days = face.Row(10).Sized(450, 132).At(Anchor.TopLeft, 22, -20);
        // The heading is discarded because this panel always says "today". Only the second panel's
        // heading changes, so only that one is kept.
        _todayRoot = Day(out _, out _todayTitleText, out _todayInfoText).Object;
        Day(out _tomorrowText, out _tomorrowTitleText, out _tomorrowInfoText);
        _todaysCheckMark = face.Image("icon_check", 48).Tinted(Theme.GoodBright).At(Anchor.TopLeft, 18, -12).Object;
        _infoText = face.Text(TextRole.Number).FontSize(28).Sized(450, 40).At(Anchor.BottomLeft, 22, 13);
        _badge = face.Badge(false).At(Anchor.TopRight, -14, -14);

        UiRect Day(out LocalizedRichText heading, out LocalizedRichText title, out LocalizedRichText info)
        {
            var day = days.Panel(PanelStyle.Violet, 0).Grow().Height(132).Padding(10, 6, 10, 6);
            heading = day.Text(TextRole.Number, UI_TODAY).FontSize(24).Tinted(Theme.Gold).Height(30);
            title = day.Heading().FontSize(28).Height(36);
            info = day.Caption().Fitted().Height(52);
            return day;
        }
    }

    public void Setup()
    {
        var metaGame = Init.Instance.MetaGame;
        metaGame.GetTodayBonusCalendar(out var today, out var tomorrow);
        // Without a gift for today the slide stays as it was, and the badge gets no new getter.
        if (today is null)
            return;

        // The day index counts from 0 and the image names from 1, so index 0 loads
        // new_player_bonus_01.
        _backgroundImageLoader.LoadSpriteByAddress(Globals.GetBonusCalendarBannerImageAddress($"new_player_bonus_0{today.DayIndex + 1}"));
        _todaysCheckMark.SetActive(metaGame.IsDailyBonusCollected(today.DayIndex));
        _todayRoot.SetActive(tomorrow is not null);
        _tomorrowText.Show(tomorrow is null ? UI_TODAY : AppTexts.General("ui:banner_tomorrow"));
        ShowDay(today, _todayTitleText, _todayInfoText);
        // With no tomorrow the second panel repeats today's gift, matching the heading chosen
        // above and the hidden first panel.
        ShowDay(tomorrow ?? today, _tomorrowTitleText, _tomorrowInfoText);
        _infoText.Show(metaGame.ShowBonusCalendarBadge() ? UI_TAP_TO_COLLECT : UI_TAP_FOR_DETAILS);
        // Clearing first keeps a repeated Setup from stacking up one more getter each time.
        _badge.ClearAllGetters();
        _badge.AddNewGetter(GetBadgeNewCount);
    }

    private static void ShowDay(DailyBonus day, LocalizedRichText title, LocalizedRichText info)
    {
        var presentation = day.Collectable.Presentation;
        title.SetLocalizationReference(LOC_GENERAL_TEXTS, presentation.TitleText);
        // An empty info text is replaced by the key "empty", so the label gets a key in either
        // case.
        info.SetLocalizationReference(LOC_GENERAL_TEXTS, presentation.InfoText == "" ? "empty" : presentation.InfoText);
    }
}
