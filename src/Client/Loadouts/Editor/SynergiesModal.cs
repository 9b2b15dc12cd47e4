/*
 * Lists synergies as rows of an icon, a title and a description. Build creates the empty list when
 * the modal is made, and Setup fills it afterwards.
 */
using Brightoak.UI;
using static LocalizationGlobals;
using Synergy = Proto.Synergies.Types.Synergy;

/// <summary>Explains the synergies of a team.</summary>
public class SynergiesModal : Modal, ITemplate
{
    public UiRect ElementsListParent = null!;

    public static SynergiesModal Open() => OpenModal<SynergiesModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(LocalizationEntries.UI_SYNERGIES, tone: Tone.Purple);
        body.ScrollList(out ElementsListParent, style: PanelStyle.Inset).FitContent(860);
        EnterButton = body.Button(ButtonRole.Confirm, LocalizationEntries.UI_OK, OnClosePressed);
    }

    public void Setup(IEnumerable<Synergy> synergies)
    {
        // Removes the rows of an earlier call, so Setup can be repeated with another team. An
        // empty sequence leaves an empty list, and the row order is that of the argument.
        ElementsListParent.ClearChildren();
        foreach (var synergy in synergies)
        {
            var row = ElementsListParent.PanelRow();
            row.Image("icon_chain", 72);
            var texts = row.Column(0).Grow();
            texts.Heading(AppTexts.MetaGame(synergy.Title)).Left();
            texts.Body(AppTexts.MetaGame(synergy.Description)).Left();
        }
    }

    public override void OnBackPressed() => OnClosePressed();
}
