/*
 * Shows a soul's name, bonuses and fragment bar. Build creates the parts and Setup fills them, or
 * closes the modal when the soul has no definition to take the needed fragment count from.
 */
using Brightoak.UI;
using HeroSoul = Proto.Player.Inventory.Types.HeroSoul;

/// <summary>Shows a soul's bonuses and, unless it is only examined, how many of its fragments the player has.</summary>
public class InspectHeroSoulModal : Modal, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private SoulSummary _summary = null!;
    private UiRect _progressParent = null!;
    private UiBar _progress = null!;

    public static InspectHeroSoulModal Open() => OpenModal<InspectHeroSoulModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out _titleText, tone: Tone.Purple);
        _summary = body.Widget<SoulSummary>();
        _progressParent = body.Row();
        _progressParent.Heading(InspectorTexts.Fragments).FontSize(30);
        _progress = _progressParent.Bar(Tone.Purple, height: 46);
        body.Button(ButtonRole.Neutral, LocalizationEntries.UI_CLOSE, OnClosePressed);
    }

    public void Setup(HeroSoul heroSoul, InspectModalViewMode viewMode)
    {
        // Checked before anything is shown, because the bar below needs the definition's
        // FragmentsNeeded.
        if (Init.Instance.MetaGame.GetHeroSoulDef(heroSoul.Id) is not { } def)
        {
            Close();
            return;
        }

        _titleText.Show(LocalizationGlobals.HeroSoulName(heroSoul.Id));
        _summary.Show(heroSoul);
        // The bar's whole row, heading included, is hidden in examine mode and shown in every
        // other mode.
        _progressParent.Object.SetActive(viewMode != InspectModalViewMode.Examine);
        // Set even while hidden; a soul with 3 of 10 fragments passes 3 and 10.
        _progress.Set(heroSoul.CollectionCount, def.FragmentsNeeded);
    }

    public override void OnBackPressed() => OnClosePressed();
}
