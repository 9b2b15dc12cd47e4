using Brightoak;
using Brightoak.UI;

public sealed partial class ContinueModal : ITemplate
{
    private const string StoneArt = Globals.STONES_ATLAS + "[stone_resurrection]";

    // The panel holds back for a moment, so that the player sees the last hero fall.
    private readonly Curve _fadeInXCurve = Curve.Smooth((0, 0), (0.55f, 0), (0.8f, 1), (1, 1));
    private readonly Curve _fadeOutXCurve = Curve.Smooth((0, 0), (0.5f, 0.2f), (1, 1));
    private UiAmount _stones = null!;
    private UiBar _timeBar = null!;
    private ScalingButton _continueButton = null!;

    public void Build(UiRect root)
    {
        var body = Frame(AppTexts.General("battle:defeated"), tone: Tone.Purple);
        CloseButton!.Object.SetActive(false);
        var emblem = body.Box("Emblem").Height(230);
        emblem.Rays(330);
        emblem.Image(StoneArt, 210);
        body.Body(AppTexts.General("battle:continue_body"));
        var owned = body.PanelRow(PanelStyle.Inset).Hug();
        owned.Body(AppTexts.General("battle:stones_owned"));
        _stones = owned.Amount(StoneArt);
        _timeBar = body.Bar(Tone.Gold, 480, 26);
        var buttons = body.Row(Theme.GapLarge);
        buttons.Button(ButtonRole.Danger, AppTexts.General("battle:give_up"), OnCancel);
        _continueButton = buttons.Button(ButtonRole.Confirm, AppTexts.General("battle:revive"), OnContinue, icon: StoneArt);
    }
}
