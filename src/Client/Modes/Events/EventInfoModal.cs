/*
 * Shows a title above a scrollable text. Callers open the modal and then call one of the Setup
 * overloads; those for events and mini events look up their texts and pass them to the general
 * one.
 */
using Brightoak.UI;
using static LocalizationGlobals;

/// <summary>The description of an event, or the rules of one of its modes.</summary>
public class EventInfoModal : Modal, ITemplate
{
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _descriptionText = null!;

    public static EventInfoModal Open() => OpenModal<EventInfoModal>();

    public void Build(UiRect root)
    {
        _tapOutsideToClose = true;
        var body = Frame(null, out _titleText, tone: Tone.Blue);
        body.ScrollList(out var content).FitContent(860);
        _descriptionText = content.Body();
        EnterButton = body.Button(ButtonRole.Confirm, LocalizationEntries.UI_OK, Close);
    }

    public void Setup(Proto.SpecialEvents.Types.Event item) => Setup(AppTexts.MetaGame(item.Title), AppTexts.MetaGame(item.Description));

    public void Setup(Proto.LiveOps.MiniEvents.Types.MiniEvent item) =>
        Setup(AppTexts.MetaGame(item.Banner.Title), AppTexts.MetaGame(item.Banner.Description));

    /// <summary>
    /// The arguments belong to the description, while the title is shown as it is. EventModeModal
    /// passes those of its rules text separately, next to the key.
    /// </summary>
    public void Setup(LocalizedKey title, LocalizedKey description, params IList<object>? arguments)
    {
        _titleText.Show(title);
        _descriptionText.SetLocalizationReference(description, arguments);
    }

    public override void OnBackPressed() => Close();
}
