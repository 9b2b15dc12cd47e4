using Brightoak.UI;
using static LocalizationGlobals;

/// <summary>
/// A title, a message and one or two buttons. The OK button gets its closing handler when the box starts, so a handler that is set right
/// after <see cref="Open"/> runs first and then the box closes. The second button never closes the box by itself.
/// </summary>
public class MessageBoxSmallModal : Modal, ITemplate
{
    public LocalizedRichText TitleText = null!;
    public LocalizedRichText BodyText = null!;
    public ScalingButton OKButton = null!;
    public ScalingButton Button2 = null!;

    private LocalizedRichText _okButtonText = null!;
    private LocalizedRichText _button2Text = null!;

    public static MessageBoxSmallModal Open() => OpenModal<MessageBoxSmallModal>();

    public virtual void Build(UiRect root)
    {
        var body = Frame(null, out TitleText, tone: Tone.Blue);
        BodyText = body.Body().MinHeight(130);
        var buttons = body.Row(Theme.GapLarge);
        Button2 = buttons.Button(ButtonRole.Neutral, LocalizationEntries.UI_CANCEL).Hidden();
        EnterButton = OKButton = buttons.Button(ButtonRole.Confirm, LocalizationEntries.UI_OK);
        _okButtonText = OKButton.CaptionLabel();
        _button2Text = Button2.CaptionLabel();
    }

    public MessageBoxSmallModal SetMessage(string message)
    {
        BodyText.SetNonLocalizedText(message);
        return this;
    }

    public MessageBoxSmallModal SetMessage(string title, string message)
    {
        TitleText.SetNonLocalizedText(title);
        return SetMessage(message);
    }

    public MessageBoxSmallModal SetButtonText(string text)
    {
        _okButtonText.SetNonLocalizedText(text);
        return this;
    }

    public MessageBoxSmallModal SetLocalizedTitle(LocalizedKey key, params IList<object>? arguments) => Bind(TitleText, key, arguments);

    public MessageBoxSmallModal SetLocalizedTitle(string entry, params IList<object>? arguments) =>
        Bind(TitleText, AppTexts.General(entry), arguments);

    public MessageBoxSmallModal SetLocalizedMessage(LocalizedKey key, params IList<object>? arguments) => Bind(BodyText, key, arguments);

    public MessageBoxSmallModal SetLocalizedMessage(string entry, params IList<object>? arguments) =>
        Bind(BodyText, AppTexts.General(entry), arguments);

    public MessageBoxSmallModal SetLocalizedButtonText(LocalizedKey key, params IList<object>? arguments) =>
        Bind(_okButtonText, key, arguments);

    public MessageBoxSmallModal SetLocalizedButtonText(string entry, params IList<object>? arguments) =>
        Bind(_okButtonText, AppTexts.General(entry), arguments);

    public MessageBoxSmallModal SetLocalizedButton2Text(LocalizedKey key, params IList<object>? arguments)
    {
        Button2.Object.SetActive(true);
        return Bind(_button2Text, key, arguments);
    }

    /// <summary>Earlier handlers of the second button stay.</summary>
    public MessageBoxSmallModal ShowButton2(string text, Action? handler)
    {
        _button2Text.SetNonLocalizedText(text);
        return AddButton2Handler(handler);
    }

    public MessageBoxSmallModal SetClickButton2Handler(Action? handler)
    {
        Button2.OnClick.Clear();
        return AddButton2Handler(handler);
    }

    /// <summary>Replaces all handlers that the OK button has now: once the box has started, that includes its closing.</summary>
    public MessageBoxSmallModal SetClickHandler(Action handler)
    {
        OKButton.OnClick.Clear();
        OKButton.OnClick.Add(handler);
        return this;
    }

    /// <summary>Takes entries of the general table. The arguments are the message's.</summary>
    public MessageBoxSmallModal SetupLocalized(string title, string message, string? okButton, params IList<object>? arguments) =>
        SetupLocalized(title, message, okButton, null, null, arguments);

    public MessageBoxSmallModal SetupLocalized(
        string title,
        string message,
        string? okButton,
        string? button2,
        Action? button2Handler,
        params IList<object>? arguments
    )
    {
        SetLocalizedTitle(title).SetLocalizedMessage(message, arguments);
        if (!string.IsNullOrEmpty(okButton))
            SetLocalizedButtonText(okButton);
        if (!string.IsNullOrEmpty(button2))
            SetLocalizedButton2Text(AppTexts.General(button2)).SetClickButton2Handler(button2Handler);
        return this;
    }

    public MessageBoxSmallModal SetOkButtonColor(Color col)
    {
        OKButton.SetColor(col);
        return this;
    }

    public MessageBoxSmallModal SetButton2Color(Color col)
    {
        Button2.SetColor(col);
        return this;
    }

    /// <summary>Keeps the Enter key from agreeing to what can't be undone.</summary>
    public MessageBoxSmallModal RequireClick()
    {
        EnterButton = null;
        return this;
    }

    public override void OnBackPressed()
    {
        if (!_closeButtonDisabled)
            OnClosePressed();
    }

    protected override void OnStart()
    {
        base.OnStart();
        OKButton.OnClick.Add(OnClosePressed);
    }

    private MessageBoxSmallModal Bind(LocalizedRichText label, LocalizedKey key, IList<object>? arguments)
    {
        label.SetLocalizationReference(key, arguments);
        return this;
    }

    private MessageBoxSmallModal AddButton2Handler(Action? handler)
    {
        Button2.Object.SetActive(true);
        if (handler is not null)
            Button2.OnClick.Add(handler);
        return this;
    }
}
