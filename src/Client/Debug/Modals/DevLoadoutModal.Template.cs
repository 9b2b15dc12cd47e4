/*
 * Lays out the loadout editor: a summary with the formation preview, the scrolling list of heroes
 * and spells, and the buttons. Build only creates the widgets and keeps references to them;
 * RebuildLayout and the Show methods fill them later.
 */
using Brightoak.UI;

public sealed partial class DevLoadoutModal : ITemplate
{
    private const float FormationAreaSize = 150;
    /// <summary>
    /// The preview spans 16 formation units, so one unit is 150 / 16 = 9.375 wide.
    /// </summary>
    private const float FormationScale = FormationAreaSize / 16;

    private UiRect _contentRoot = null!;
    private DevLoadoutEntry _checkboxTemplate = null!;
    private ToggleGroup _leaderToggles = null!;
    private Label _statsText = null!;
    private Label _formationText = null!;
    private UiRect _formationSlotArea = null!;
    private UiImage[] _formationSlots = null!;
    private UiImage _strongElementImage = null!;
    private UiImage _superiorElementImage = null!;

    public void Build(UiRect root)
    {
        var body = Frame(DevText.Of("Developer loadout"), height: 1200, tone: Tone.Blue);
        var summary = body.Row().Height(FormationAreaSize);
        var texts = summary.Column().Grow();
        _statsText = texts.Literal(TextRole.Body, "").Left();
        _formationText = texts.Literal(TextRole.Caption, "").Left();
        _formationSlotArea = summary.Box("Formation").Sized(FormationAreaSize, FormationAreaSize);
        // One marker for each hero that a squad can have. They are made once, then moved, shown or
        // hidden as the formation changes.
        _formationSlots = [.. Enumerable.Range(0, SquadSize).Select(_ => _formationSlotArea.Image("circle", 24, 24))];

        body.ScrollList(out _contentRoot, style: PanelStyle.Inset);
        _leaderToggles = _contentRoot.Object.Add<ToggleGroup>();
        // A loadout may go without a leader, so the last crown can be switched off too.
        _leaderToggles.AllowNone = true;
        // Kept outside _contentRoot, because RebuildLayout clears that and still needs the
        // template to copy.
        _checkboxTemplate = body.Widget<DevLoadoutEntry>().Hidden();

        var elements = body.Row();
        elements.DevButton("Strong", OnStrongElementButtonClicked);
        _strongElementImage = elements.Image(null, 48, 48);
        elements.DevButton("Superior", OnSuperiorElementButtonClicked);
        _superiorElementImage = elements.Image(null, 48, 48);
        var actions = body.Row();
        actions.DevButton("No elements", OnResetElementalOverrides);
        actions.DevButton("Randomize", OnRandomize);
        actions.DevButton("Reset", OnReset, ButtonRole.Danger);
    }
}
