/*
 * Shows two grids of soul icons, one for the tier the player has and one for the tier after it,
 * inside the frame of the large message box. Build lays out the dialog and assigns the text,
 * scroll and button fields it inherits; Setup has to follow OpenModal, since it fills the grids
 * and picks the title. The inherited message setters are overridden so that they change the title
 * at most.
 */
using Brightoak.UI;
using Proto;
using static LocalizationEntries;

/// <summary>Lists the souls of the player's tier and of the next one.</summary>
public class SoulTierInfoModal : MessageBoxLargeModal
{
    /// <summary>As the next tier: there is none.</summary>
    public const int IsMaxLevelTierValue = -1;

    private UiRect _availableContentParent = null!;
    private UiRect _nextSoulTierParent = null!;
    private UiRect _nextContentParent = null!;

    public static SoulTierInfoModal OpenModal() => OpenModal<SoulTierInfoModal>();

    public override void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(UI_SOUL_TIER_INFO_TITLE, out TitleText, tone: Tone.Purple);
        BodyText = body.Caption(UI_SOUL_TIER_INFO_SUBTITLE);
        ScrollRect = body.ScrollList(out var content, style: PanelStyle.Inset).FitContent(780);
        content.Heading(UI_AVAILABLE_SOULS);
        _availableContentParent = content.Grid(104, 104, 5, Theme.GapSmall);
        _nextSoulTierParent = content.Column();
        _nextSoulTierParent.Heading(UI_NEXT_TIER_SOULS);
        _nextContentParent = _nextSoulTierParent.Grid(104, 104, 5, Theme.GapSmall);
        EnterButton = OKButton = body.Button(ButtonRole.Confirm, UI_OK);
        ButtonText = OKButton.CaptionLabel();
    }

    /// <summary>
    /// Can run again on an open dialog, because both grids are emptied before they are filled.
    /// </summary>
    public void Setup(int availableSoulsTier, int nextSoulTier, bool newTierReached)
    {
        var next = Init.Instance.MetaGame.GetSoulsInTier(nextSoulTier);
        InstantiateSoulIcons(Init.Instance.MetaGame.GetSoulsInTier(availableSoulsTier), _availableContentParent);
        InstantiateSoulIcons(next, _nextContentParent);
        // The heading and grid of the next tier share this parent, so both vanish together. The
        // length of the list decides, not a comparison with IsMaxLevelTierValue.
        _nextSoulTierParent.Object.SetActive(next.Count > 0);
        TitleText.Show(newTierReached ? UI_NEW_SOUL_TIER : UI_SOUL_TIER_INFO_TITLE);
    }

    // The souls take the place of a message, so only a title can be set.
    public override MessageBoxLargeModal SetMessage(string title, string message) => SetLocalizedMessage(title, message);

    /// <summary>
    /// The message is dropped here, and the title is taken as an entry of the general texts.
    /// </summary>
    public override MessageBoxLargeModal SetLocalizedMessage(string title, string message)
    {
        TitleText.SetLocalizationReferenceWithTableFromEntry(LOC_GENERAL_TEXTS, title);
        return this;
    }

    public override MessageBoxLargeModal SetLocalizedMessage(LocalizationGlobals.LocalizedKey key, params IList<object>? arguments) => this;

    private static void InstantiateSoulIcons(List<HeroSoulId> souls, UiRect parent)
    {
        // Without this, a second Setup would append its icons to those of the first.
        parent.ClearChildren();
        foreach (var id in souls)
            parent.Box().Backed(PanelStyle.Dark).AsyncImage(92).LoadSpriteByAddress(Globals.GetHeroSoulIcon(id));
    }
}
