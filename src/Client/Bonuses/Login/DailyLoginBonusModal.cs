/*
 * Shows the login prizes in a grid, with either a collect button or a countdown below. Setup,
 * which the caller runs after Open, derives each box's state from the player's collect index and
 * SecondsLeft. OnUpdate watches the same time, and runs Setup again when a countdown ends.
 */
using Brightoak.UI;
using static LocalizationEntries;

/// <summary>The cycle of prizes of which the player collects one a day.</summary>
public class DailyLoginBonusModal : Modal, ITemplate
{
    private const int Columns = 3;
    private const float Gap = 12;

    /// <summary>How much higher than the others the last day is.</summary>
    private const float ExtraHeight = 74;

    private readonly List<DailyLoginBonusBox> _dailyLoginBoxes = [];
    private DailyLoginBonusBox _dailyLoginBonusBoxTemplate = null!;
    private ClockTimer _nextRewardTimer = null!;
    private SceneObject _timerParent = null!;
    private ScalingButton _collectButton = null!;

    public IReadOnlyList<DailyLoginBonusBox> Boxes => _dailyLoginBoxes;

    private static Player Player => Init.Instance.Player;
    /// <summary>
    /// Zero or less means that the next prize is due.
    /// </summary>
    private static long SecondsLeft => Player.Inventory.Rewards.DailyBonusCanCollectAt - Player.ServerTimeRaw;

    public static DailyLoginBonusModal Open() => OpenModal<DailyLoginBonusModal>();

    public void Build(UiRect root)
    {
        var body = Frame(UI_LOGIN_BONUS_TITLE, tone: Tone.Purple);
        body.Body(UI_LOGIN_BONUS_SUBTITLE);
        body.ScrollGrid(out var days, DailyLoginBonusBox.Width, DailyLoginBonusBox.Height, Columns, Gap, PanelStyle.Inset)
            .Height(768 + ExtraHeight);
        _dailyLoginBonusBoxTemplate = days.Widget<DailyLoginBonusBox>();
        var footer = body.Box("Footer").Height(100);
        // Calling Collect on each box is enough, because those that aren't due ignore it.
        _collectButton = footer.Button(ButtonRole.Confirm, UI_COLLECT, () => _dailyLoginBoxes.ForEach(static box => box.Collect()));
        var countdown = footer.Box("Countdown");
        _timerParent = countdown.Object;
        _nextRewardTimer = countdown.Timer(UI_LOGIN_BONUS_CLOCK, width: 290);
    }

    public void Setup()
    {
        var calendar = Player.MetaGameSetup.DailyLoginBonus ?? new();
        // Counts from 0: the boxes before it are collected, and the one at it is due once the wait
        // is over.
        var next = Player.Inventory.Rewards.DailyBonusCollectIndex;
        // While the wait lasts, an index past the last prize is kept, so a finished card shows all
        // its days as collected. Once due it wraps: with 7 prizes, 7 becomes 0 and the first box
        // can be collected.
        var isDue = SecondsLeft < 1;
        // At midnight a new card begins, even if the server hasn't sent the inventory since.
        if (isDue && next >= calendar.Prizes.Count)
            next = 0;
        _dailyLoginBoxes.ShowRows(
            _dailyLoginBonusBoxTemplate,
            calendar.Prizes.Index(),
            (box, day) =>
                box.Setup(
                    day.Index + 1,
                    day.Index < next,
                    isDue && day.Index == next,
                    day.Item,
                    calendar.UsedBoxes.ElementAtOrDefault(day.Index)
                )
        );
        // Widens the last box over the free cells of its line. 7 prizes leave 7 % 3 = 1 in the
        // last line, so 2 cells of 186 + 12 give 396. With 6, the outer remainder turns 3 into 0
        // and nothing is added. Without prizes there is no box to enlarge.
        _dailyLoginBoxes
            .LastOrDefault()
            ?.Enlarge((Columns - calendar.Prizes.Count % Columns) % Columns * (DailyLoginBonusBox.Width + Gap), ExtraHeight);
        ShowCountdown(!isDue);
    }

    public override void OnBackPressed() => Close();

    /// <summary>
    /// A countdown that is still visible when no time is left marks the moment the wait ended.
    /// Setup then hides it, so it isn't run again on the next frame.
    /// </summary>
    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (SecondsLeft is > 0 and var left)
        {
            ShowCountdown(true);
            _nextRewardTimer.UpdateTimer(left);
        }
        else if (_timerParent.ActiveSelf)
            Setup();
    }

    /// <summary>
    /// The two share the footer, so exactly one of them is shown.
    /// </summary>
    private void ShowCountdown(bool shown)
    {
        _timerParent.SetActive(shown);
        _collectButton.SetShown(!shown);
    }
}
