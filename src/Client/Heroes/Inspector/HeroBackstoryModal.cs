/*
 * Shows a hero's story as a scrolling list below the hero's name and card. Open gives a modal
 * without content, and Setup must follow to fill it from a HeroBackstory. Setup clears the list
 * before adding entries, so it can be called again for another hero.
 */
using Brightoak.UI;
using Proto.Config;
using static LocalizationGlobals;

/// <summary>Tells a hero's story in paragraphs and quotes.</summary>
public class HeroBackstoryModal : Modal, ITemplate
{
    private LocalizedRichText _heroNameText = null!;
    private CardBasic _portraitCard = null!;
    private UiRect _stackedContentRoot = null!;

    public static HeroBackstoryModal Open() => OpenModal<HeroBackstoryModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out _heroNameText, tone: Tone.Purple);
        _portraitCard = body.Card(200, CardParts.Name | CardParts.Emblems);
        body.ScrollList(out _stackedContentRoot, Theme.GapLarge, PanelStyle.Inset).FitContent(660);
        body.Button(ButtonRole.Neutral, LocalizationEntries.UI_CLOSE, OnClosePressed);
    }

    public void Setup(HeroBackstory backstory)
    {
        var card = CardSetup.CreateHeroCard(backstory.Hero, 0, 0);
        _heroNameText.Show(card.LocalizedName);
        _portraitCard.Setup(card);
        _portraitCard.SetEnableButtons(false);

        _stackedContentRoot.ClearChildren();
        foreach (var entry in backstory.Entries)
        {
            // Text wins if an entry has both kinds, and an entry with neither adds nothing. Quotes
            // are set apart by a violet panel and italics.
            if (entry.HasTextLocKeyId)
                _stackedContentRoot.Body(LocalizedKey.FromFullId(entry.TextLocKeyId, LOC_GENERAL_TEXTS)).Left();
            else if (entry.HasQuoteLocKeyId)
                _stackedContentRoot.Panel(PanelStyle.Violet).Body(LocalizedKey.FromFullId(entry.QuoteLocKeyId, LOC_GENERAL_TEXTS)).Style =
                    TextStyle.Italic;
        }
    }

    public override void OnBackPressed() => OnClosePressed();
}
