/*
 * Builds one button per language from a hidden template. Setup has to follow Open, and once only,
 * since it adds buttons without removing earlier ones. A click stores the new locale, runs the
 * callback and restarts the game, in that order.
 */
using Brightoak;
using Brightoak.UI;
using Morrowen.LocalizationExtension;

/// <summary>Lists the published languages, and restarts the game in the one that is chosen.</summary>
public class SelectLanguageModal : Modal, ITemplate
{
    private UiRect _viewRoot = null!;
    private ScalingButton _languageTemplateButton = null!;

    public static SelectLanguageModal Open() => OpenModal<SelectLanguageModal>();

    public void Build(UiRect root)
    {
        Frame(AppTexts.General("ui:language"), width: 600, tone: Tone.Blue).ScrollList(out _viewRoot).FitContent(900);
        // Dimming is off so that the current language, whose button is disabled, keeps its full
        // colours and stands out by its gold caption.
        _languageTemplateButton = _viewRoot.Widget<ScalingButton>(
            static (button, _) => button.Styled(ButtonRole.Neutral, null).Width(440)._dimIfNotInteractable = false
        );
    }

    /// <param name="callback">Runs after a language was chosen, before the restart.</param>
    public void Setup(Action? callback)
    {
        _languageTemplateButton.Object.SetActive(false);
        foreach (var locale in LocalizationService.AvailableLocales.Where(static locale => locale.Metadata?.IsReadyToPublish == true))
        {
            var button = Instantiate(_languageTemplateButton, _viewRoot);
            // The template was switched off before it was copied, so each copy has to be switched
            // on.
            button.Object.SetActive(true);
            button.CaptionLabel().SetNonLocalizedText(locale.DisplayName());
            button.Interactable = locale != LocalizationService.SelectedLocale;
            button.CaptionLabel().Color = button.Interactable ? Color.White : Theme.Gold;
            button.OnClick.Add(() =>
            {
                // Set first, so that the callback and the restart both find the new locale.
                LocalizationService.SelectedLocale = locale;
                callback?.Invoke();
                Init.RestartGame(true);
            });
        }
    }

    public override void OnBackPressed() => Close();
}
