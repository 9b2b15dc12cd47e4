/*
 * Builds the fatal-error scene from nothing: its camera, pointer input, canvas, message panel and
 * footer. BuildScene creates the objects and calls Build, which fills the private label and button
 * fields; OnStart in the other half of the class then writes the texts, so Build has to come
 * first.
 */
using Brightoak.UI;

public sealed partial class SomethingWentWrong : ITemplate
{
    public void Build(UiRect root)
    {
        root.MakeCanvas();
        root.Background("bg_night");
        root.Wash(Theme.Ink.WithAlpha(0.45f));
        var panel = root.Panel(PanelStyle.Framed, Theme.GapLarge).Width(Theme.ModalWidth).Padding(40, 84, 40, 44).At(Anchor.Center);
        panel.Ribbon(AppTexts.General("app:fatal_title")).At(Anchor.Top, 0, 38);
        _friendlyMsgText = panel.Literal(TextRole.Body).MinHeight(110);
        _friendlyErrorCodeText = panel.PlayerText(TextRole.Caption);
        // The lambda reads _onButton at the click, not now, because OnStart may replace the
        // restart with a retry.
        _friendlyButton = panel.Button(ButtonRole.Confirm, AppTexts.General("app:restart"), () => _onButton());

        var footer = root.Column().Width(720).At(Anchor.Bottom, 0, 24);
        _friendlyDevMsgText = footer.PlayerText(TextRole.Caption);
        _versionText = footer.PlayerText(TextRole.Caption);
    }

    internal static void BuildScene()
    {
        var camera = Init.MakeMainCamera();
        camera.LayerMask = Layers.Mask(Layers.Ui);
        New("Pointer").Add<PointerModule>();
        var root = NewUi(nameof(SomethingWentWrong));
        root.Add<SomethingWentWrong>().Build(root.Rect);
        root.Get<UiCanvas>()!.Camera = camera;
    }
}
