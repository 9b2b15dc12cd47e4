using Proto.Ui;
using static LocalizationGlobals;

/// <summary>
/// Applies the server's descriptions of texts and images to an authored template. A missing widget is never an error. A missing record hides
/// its widget, unless a fallback flag says that the authored content is meaningful.
/// </summary>
public abstract partial class UiTemplateController : Component
{
    /// <summary>The one argument of every text that the controller binds, so that texts can write {HERO_NAME}.</summary>
    protected readonly Dictionary<string, object> _smartTextArgs = [];

    public UiRect RectTransform => Object.Rect;

    /// <summary>The button of a template that can be pressed as a whole.</summary>
    public ScalingButton? BannerAsButton => Get<ScalingButton>();

    /// <summary>Whether the player has pressed the buy action. The hosting modal then closes.</summary>
    public bool HasBeenActivated { get; set; }

    /// <summary>Applies the record.</summary>
    public abstract void MatchTemplate();

    /// <summary>Refreshes what follows live data, such as price and stock.</summary>
    public abstract void MatchChanges();

    /// <summary>Runs every frame.</summary>
    public abstract void MatchConstantChanges();

    public void SetupText(Label? label, UiTemplateText? text, bool textFieldObjectContainsFallback = false)
    {
        if (label is null || !ShowIfDescribed(label, text, textFieldObjectContainsFallback))
            return;
        if (label is LocalizedRichText localized)
            BindEntry(localized, text.Text);
        else
            label.Text = text.Text;
        SetColor(label, text.Color);
    }

    public void SetupTextEx(LocalizedRichText? label, UiTemplateTextEx? text, bool textFieldObjectContainsFallback = false)
    {
        if (label is null)
            return;
        if (textFieldObjectContainsFallback)
            label.SetArguments([_smartTextArgs]);
        if (!ShowIfDescribed(label, text, textFieldObjectContainsFallback))
            return;
        SetupRectTransform(label.Object.Rect, text.RectTransform);
        if (text.Text != "" || !textFieldObjectContainsFallback)
            BindEntry(label, text.Text, GetTable(text.LocTable, LocalizationTable.Metagame));
        SetColor(label, text.Color);
        if (text.FontSize > 0)
        {
            label.AutoSize = text.FontSizeMin > 0;
            label.FontSize = label.MaxSize = text.FontSize;
            label.MinSize = text.FontSizeMin;
        }
        // The two enums share their names, but not their numbers.
        if (Enum.IsDefined(text.Alignment) && Enum.TryParse<TextAlign>(text.Alignment.ToString().Replace("TextAlign", ""), out var align))
            label.Align = align;
        if (text.Rotation != 0)
            label.Transform.LocalRotation = Rotation.FromEuler(0, 0, text.Rotation);
    }

    public static void SetupRectTransform(UiRect rect, Proto.Math.RectTransform? placement)
    {
        if (placement is null)
            return;
        rect.Pivot = ToVector(placement.Pivot) ?? rect.Pivot;
        rect.AnchorMin = ToVector(placement.AnchorMin) ?? rect.AnchorMin;
        rect.AnchorMax = ToVector(placement.AnchorMax) ?? rect.AnchorMax;
        rect.AnchoredPosition = ToVector(placement.Pos) ?? rect.AnchoredPosition;
        if (ToVector(placement.Size) is { x: > 0, y: > 0 } size)
            rect.SizeDelta = size;
    }

    public void SetupSticker(UiStickerInfo? sticker, AsyncImageLoader? image, Label? label)
    {
        if (sticker?.Image is null || image is null || label is null)
        {
            HideSticker(image, label);
            return;
        }
        SetupImage(image, sticker.Image);
        SetupText(label, new UiTemplateText { Text = sticker.Text });
        label.Transform.LocalRotation = Rotation.FromEuler(0, 0, sticker.TextRotation);
        if (sticker.FontSize > 0)
            label.FontSize = label.MaxSize = sticker.FontSize;
    }

    public void SetupStickerEx(UiStickerInfoEx? sticker, AsyncImageLoader? image, LocalizedRichText? label)
    {
        if (sticker?.Image is null || image is null || label is null)
        {
            HideSticker(image, label);
            return;
        }
        SetupImage(image, sticker.Image);
        SetupTextEx(label, sticker.Text);
    }

    protected override void OnUpdate() => MatchConstantChanges();

    protected void BindEntry(LocalizedRichText? label, string entry, string table = LocalizationEntries.LOC_METAGAME_TEXTS)
    {
        if (entry == "")
            label?.SetLocalizationReference(LocalizationEntries.EMPTY);
        else
            label?.SetLocalizationReference(table, entry, [_smartTextArgs]);
    }

    /// <summary>A colour that can't be read changes nothing.</summary>
    protected static void SetColor(UiGraphic? graphic, string html)
    {
        if (TextColors.TryParse(html, out var color))
            graphic?.Color = color;
    }

    protected static Vec2? ToVector(Proto.Math.Vec2? vector) => vector is null ? null : new Vec2(vector.X, vector.Y);

    private static bool ShowIfDescribed(
        Component widget,
        [System.Diagnostics.CodeAnalysis.NotNullWhen(true)] object? record,
        bool containsFallback
    )
    {
        if (record is not null || !containsFallback)
            widget.Object.SetActive(record is not null);
        return record is not null;
    }

    private static void HideSticker(AsyncImageLoader? image, Label? label)
    {
        image?.Object.SetActive(false);
        label?.Object.SetActive(false);
    }
}
