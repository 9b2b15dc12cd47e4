using Brightoak.UI;
using static LocalizationGlobals;

/// <summary>A title, a long message that can scroll, and one button.</summary>
public class MessageBoxLargeModal : Modal, ITemplate
{
    public ScrollView ScrollRect = null!;
    public LocalizedRichText TitleText = null!;
    public LocalizedRichText BodyText = null!;
    public LocalizedRichText ButtonText = null!;
    public ScalingButton OKButton = null!;

    public static MessageBoxLargeModal Open() => OpenModal<MessageBoxLargeModal>().SetScrollable(false);

    public virtual void Build(UiRect root)
    {
        var body = Frame(null, out TitleText, tone: Tone.Blue);
        ScrollRect = body.ScrollList(out var content, style: PanelStyle.Inset).FitContent(820);
        BodyText = content.Body().MinHeight(200);
        EnterButton = OKButton = body.Button(ButtonRole.Confirm, LocalizationEntries.UI_OK);
        ButtonText = OKButton.CaptionLabel();
    }

    public MessageBoxLargeModal SetScrollable(bool scrollable)
    {
        ScrollRect.Vertical = scrollable;
        ScrollRect.Get<UiImage>()?.Enabled = scrollable;
        return this;
    }

    public virtual MessageBoxLargeModal SetMessage(string title, string message)
    {
        TitleText.SetNonLocalizedText(title);
        BodyText.SetNonLocalizedText(message);
        return this;
    }

    public MessageBoxLargeModal SetLocalizedTitle(LocalizedKey key, params IList<object>? arguments)
    {
        TitleText.SetLocalizationReference(key, arguments);
        return this;
    }

    public virtual MessageBoxLargeModal SetLocalizedMessage(LocalizedKey key, params IList<object>? arguments)
    {
        BodyText.SetLocalizationReference(key, arguments);
        return this;
    }

    /// <summary>Takes full ids; those without a table are entries of the general table.</summary>
    public virtual MessageBoxLargeModal SetLocalizedMessage(string title, string message)
    {
        TitleText.SetLocalizationReferenceWithTableFromEntry(LOC_GENERAL_TEXTS, title);
        BodyText.SetLocalizationReferenceWithTableFromEntry(LOC_GENERAL_TEXTS, message);
        return this;
    }

    public MessageBoxLargeModal SetLocalizedButtonText(LocalizedKey key, params IList<object>? arguments)
    {
        ButtonText.SetLocalizationReference(key, arguments);
        return this;
    }

    /// <summary>Once the box has started, the handler replaces its closing.</summary>
    public MessageBoxLargeModal SetClickHandler(Action handler)
    {
        OKButton.OnClick.Remove(OnClosePressed);
        OKButton.OnClick.Add(handler);
        return this;
    }

    public override void OnBackPressed() => OnClosePressed();

    protected override void OnStart()
    {
        base.OnStart();
        OKButton.OnClick.Add(OnClosePressed);
    }
}
