using Brightoak.UI;
using static LocalizationGlobals;

// The frames with which a modal's builder begins. Each adds the canvas and the sliding panel.
public partial class Modal
{
    /// <summary>A paper panel with a title ribbon and a close button. Returns the column inside it.</summary>
    /// <param name="height">0 makes the panel as high as its content.</param>
    protected UiRect Frame(LocalizedKey? title, float height = 0, float width = Theme.ModalWidth, Tone tone = Tone.Red) =>
        Frame(title, out _, height, width, tone);

    /// <inheritdoc cref="Frame(LocalizedKey?, float, float, Tone)"/>
    protected UiRect Frame(
        LocalizedKey? title,
        out LocalizedRichText titleLabel,
        float height = 0,
        float width = Theme.ModalWidth,
        Tone tone = Tone.Red
    )
    {
        Object.Rect.MakeCanvas(Layers.UiModal);
        var panel = Object.Rect.Panel(PanelStyle.Framed, Theme.GapLarge).Width(width).Padding(40, 84, 40, 44).At(Anchor.Center, 0, -10);
        if (height > 0)
            panel.Height(height);
        panel.Object.Get<UiImage>()!.CatchesPointer = true;
        panel.Object.Get<LayoutGroup>()!.Align = ChildAlign.UpperCenter;

        panel.Ribbon(title, out titleLabel, tone, width - 130).At(Anchor.Top, 0, 38);
        CloseButton = panel.IconButton("icon_close", ButtonRole.Danger, 72).Named("Close").At(Anchor.TopRight, 10, 18);
        return panel;
    }

    /// <summary>A page that covers the screen, with a title ribbon and a close button. Returns the column below them.</summary>
    protected UiRect FullScreenFrame(LocalizedKey? title, string background = "bg_menu", Tone tone = Tone.Red) =>
        FullScreenFrame(title, out _, background, tone);

    /// <inheritdoc cref="FullScreenFrame(LocalizedKey?, string, Tone)"/>
    protected UiRect FullScreenFrame(
        LocalizedKey? title,
        out LocalizedRichText titleLabel,
        string background = "bg_menu",
        Tone tone = Tone.Red
    )
    {
        var panel = BareFrame();
        panel.Background(background).CatchesPointer = true;
        var body = panel.Column(Theme.GapLarge).Stretch(24, 140, 24, 32);
        panel.Ribbon(title, out titleLabel, tone, 560).At(Anchor.Top, 0, -20);
        CloseButton = panel.IconButton("icon_close", ButtonRole.Danger, 76).Named("Close").At(Anchor.TopRight, -16, -24);
        return body;
    }

    /// <summary>An empty panel of the screen's size, for modals that look like nothing else.</summary>
    protected UiRect BareFrame()
    {
        Object.Rect.MakeCanvas(Layers.UiModal);
        return Object.Rect.Box("Panel");
    }
}
