/*
 * Builds the developer exception window: a red banner along the top and, below it, a dialog with a
 * small and a large layout. Build creates the tree once and stores the parts that the rest of the
 * class later fills, shows or hides. The canvas and the dialog both start hidden, and the log
 * handler turns them on when an error arrives. The buttons lead straight to the handlers that
 * ignore errors or switch layout.
 */
using Brightoak.UI;

public sealed partial class ExceptionHandlerWindow : ITemplate
{
    public UiCanvas Canvas = null!;
    public Label Text = null!;
    public Label LogText = null!;
    public Label VersionText = null!;
    public Label TopText = null!;
    public UiRect ModalGroup = null!;
    public UiImage Backdrop = null!;
    public UiRect SmallVersion = null!;
    public UiRect LargeVersion = null!;
    public Label SmallVersionText = null!;

    public void Build(UiRect root)
    {
        var screen = root.Box("Canvas").Hidden();
        Canvas = screen.MakeCanvas(Layers.UiModal);
        // Keeps the window above the busy spinner, which could otherwise cover the buttons while
        // something is loading.
        Canvas.SortingOrder = BusySpinner.SortingOrder + 100;
        var banner = screen.Box("Banner").Sized(Theme.ScreenWidth, 40).At(Anchor.Top);
        banner.Wash(Theme.Bad);
        TopText = banner.PlayerText().Fitted();

        // Hidden apart from the canvas, because the banner can stay up while the dialog is closed.
        ModalGroup = screen.Box("Dialog").Hidden();
        Backdrop = ModalGroup.Wash(Color.Black);
        SmallVersion = ModalGroup.Panel(PanelStyle.Dark).Width(740).At(Anchor.Bottom, 0, 14);
        SmallVersionText = SmallVersion.PlayerText().Height(120).Fitted();
        var choices = SmallVersion.Row();
        AddButton(choices, "Details", OnShowLarge);
        AddButton(choices, "Ignore", OnIgnoreOnce);

        LargeVersion = ModalGroup.Panel(PanelStyle.Dark).Stretch(14, 54, 14, 14);
        Text = LargeVersion.PlayerText().Height(140).Fitted();
        VersionText = LargeVersion.Literal(TextRole.Caption).Left();
        LargeVersion.ScrollList(out var log);
        LogText = log.Literal(TextRole.Caption).Left();
        var buttons = LargeVersion.Row();
        AddButton(buttons, "Ignore once", OnIgnoreOnce);
        AddButton(buttons, "Ignore this", OnIgnoreThis);
        AddButton(buttons, "Ignore all", OnDisableAll);
    }

    private static void AddButton(UiRect row, string caption, Action onClick) =>
        row.Button(ButtonRole.Neutral, null, onClick, ButtonSize.Small).CaptionLabel().SetNonLocalizedText(caption);
}
