/*
 * Lists an event's bosses and marks those already defeated. Setup gets the event and the progress
 * from its caller and makes the rows from the template, so Build has to run first.
 */
using Brightoak.UI;

/// <summary>All bosses of an event, in the order in which they are fought.</summary>
public class InspectMegaBossesModal : Modal, ITemplate
{
    private readonly List<MegaBossLevelBox> _bars = [];
    private LocalizedRichText _subtitleText = null!;
    private MegaBossLevelBox _bossBarTemplate = null!;

    public static InspectMegaBossesModal Open() => OpenModal<InspectMegaBossesModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(LocalizationEntries.UI_MEGA_BOSSES);
        _subtitleText = body.Heading();
        body.ScrollList(out var list, style: PanelStyle.Inset).FitContent(900);
        _bossBarTemplate = list.Widget<MegaBossLevelBox>();
    }

    public void Setup(
        LocalizationGlobals.LocalizedKey subtitle,
        Proto.Config.MegaBossEvent bossEvent,
        Proto.Player.Progress.MegaBossProgress? megaBossProgress
    )
    {
        _subtitleText.Show(subtitle);
        // Bosses before the current one count as defeated: with a CurrentBossIndex of 2, rows 0
        // and 1 get the mark. Without progress the comparison with null is false, so no row gets
        // it.
        _bars.ShowRows(
            _bossBarTemplate,
            bossEvent.Levels.Index(),
            (bar, boss) => bar.Setup(boss.Item, boss.Index < megaBossProgress?.CurrentBossIndex)
        );
    }

    public override void OnBackPressed() => Close();
}
