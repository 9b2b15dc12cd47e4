using Brightoak.UI;
using static LocalizationGlobals;

/// <summary>Tells the player of an error, with a code to quote. Developer accounts also see the technical reason.</summary>
public class ErrorMessageModal : Modal, ITemplate
{
    public LocalizedRichText TitleText = null!;
    public LocalizedRichText BodyText = null!;
    public ScalingButton OKButton = null!;
    public Label DevMessageText = null!;
    public LocalizedRichText ErrorCodeText = null!;

    protected override bool ClosesWithoutCloseButton => true;

    public static ErrorMessageModal Open() => OpenModal<ErrorMessageModal>(true);

    public void Build(UiRect root)
    {
        // Lets clicks through a tutorial's input gate.
        Object.Add<TutorialUiElement>();
        var body = Frame(LocalizationEntries.UI_ERROR, out TitleText);
        BodyText = body.Body().MinHeight(110);
        var details = body.Column(0);
        ErrorCodeText = details.Caption(LocalizationEntries.ERR_ERROR_CODE);
        DevMessageText = details.PlayerText(TextRole.Caption).Tinted(Theme.Bad);
        DevMessageText.Enabled = false;
        EnterButton = OKButton = body.Button(ButtonRole.Confirm, LocalizationEntries.UI_OK);
    }

    public ErrorMessageModal SetLocalizedTitle(LocalizedKey key, params IList<object>? arguments)
    {
        TitleText.SetLocalizationReference(key, arguments);
        return this;
    }

    public ErrorMessageModal SetLocalizedTitleToNotice() => SetLocalizedTitle(LocalizationEntries.UI_TITLE_NOTICE);

    public ErrorMessageModal SetLocalizedMessage(LocalizedKey key, params IList<object>? arguments)
    {
        BodyText.SetLocalizationReference(key, arguments);
        return this;
    }

    public ErrorMessageModal SetLocalizedButtonText(LocalizedKey key, params IList<object>? arguments)
    {
        OKButton.CaptionLabel().SetLocalizationReference(key, arguments);
        return this;
    }

    /// <summary>The handler runs beside the closing.</summary>
    public ErrorMessageModal SetClickHandler(Action handler)
    {
        OKButton.OnClick.Add(handler);
        return this;
    }

    public ErrorMessageModal SetErrorCode(string code)
    {
        ErrorCodeText.SetArguments(code.EscapeRichText());
        return this;
    }

    public ErrorMessageModal SetDevMessage(string? text)
    {
        EngineLog.Write(LogLevel.Log, "Error modal dev message set: " + text);
        DevMessageText.Enabled = Init.Instance.Player?.Developer == true;
        if (DevMessageText.Enabled)
            DevMessageText.Text = "Dev: " + text;
        return this;
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        OKButton.OnClick.Add(OnClosePressed);
        EngineLog.Write(
            LogLevel.Log,
            $"Showing error modal: Error Code '{ErrorCodeText.Text}', Message '{BodyText.Text}', DevMessage '{DevMessageText.Text}'."
        );
    }
}
