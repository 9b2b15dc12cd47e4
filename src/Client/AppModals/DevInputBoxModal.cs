/*
 * Shows a title, a message and an input field, and hands the typed text to a callback. Build fills
 * in default captions, and the setters, each of which returns the modal, replace them in one chain
 * after Open. The OK button and submitting the field both end in OnOkPressed, which leaves the
 * modal open; the back key closes it without calling the callback.
 */
using Brightoak.UI;
using static LocalizationGlobals;

/// <summary>Asks for one line of text. It neither checks the text nor closes itself: the callback decides.</summary>
public class DevInputBoxModal : Modal, ITemplate
{
    /// <summary>
    /// Null until SetOnClick has run, and OK then does nothing.
    /// </summary>
    private Action<string>? _onClickAction;
    private InputField _inputField = null!;
    private LocalizedRichText _titleText = null!;
    private LocalizedRichText _bodyText = null!;
    private LocalizedRichText _okButtonText = null!;

    public static DevInputBoxModal Open() => OpenModal<DevInputBoxModal>();

    public void Build(UiRect root)
    {
        var body = Frame(null, out _titleText, tone: Tone.Blue);
        _bodyText = body.Body();
        _inputField = body.Input(LocalizationEntries.UI_ENTER_TEXT);
        // The submitted value is ignored, since OnOkPressed reads the field itself.
        _inputField.Submitted.Add(_ => OnOkPressed());
        _okButtonText = body.Button(ButtonRole.Confirm, LocalizationEntries.UI_OK, OnOkPressed).CaptionLabel();
    }

    /// <param name="buttonTextKey">An entry of the general table; empty keeps "OK".</param>
    public DevInputBoxModal SetLocalizedMessage(LocalizedKey titleKey, LocalizedKey messageKey, string? buttonTextKey = null)
    {
        _titleText.SetLocalizationReference(titleKey);
        _bodyText.SetLocalizationReference(messageKey);
        if (!string.IsNullOrEmpty(buttonTextKey))
            _okButtonText.SetLocalizationReference(LOC_GENERAL_TEXTS, buttonTextKey);
        return this;
    }

    public DevInputBoxModal SetMessage(string title, string message)
    {
        _titleText.SetNonLocalizedText(title);
        _bodyText.SetNonLocalizedText(message);
        return this;
    }

    public DevInputBoxModal SetOkButtonText(string text)
    {
        _okButtonText.SetNonLocalizedText(text);
        return this;
    }

    public DevInputBoxModal SetOnClick(Action<string>? onClick)
    {
        // Replaces the earlier callback instead of adding to it, so just the last one set is run.
        _onClickAction = onClick;
        return this;
    }

    public DevInputBoxModal SetInputCharacterLimit(int characters)
    {
        _inputField.Limit = characters;
        return this;
    }

    public void OnOkPressed() => _onClickAction?.Invoke(_inputField.Text);

    public override void OnBackPressed() => Close();

    protected override void OnStart()
    {
        base.OnStart();
        // Selects the field as soon as the base class has started the modal.
        Ui.Select(_inputField.Object);
    }
}
