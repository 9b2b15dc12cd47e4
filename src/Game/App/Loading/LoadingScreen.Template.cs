using Brightoak;
using Brightoak.UI;

public sealed partial class LoadingScreen : ITemplate
{
    /// <summary>Below the modals, because errors and the intro's chest open during a load.</summary>
    private const int SortingOrder = 400;

    public void Build(UiRect root)
    {
        _hints = InitScene.Hints;
        root.MakeCanvas(Layers.UiModal).SortingOrder = SortingOrder;
        var screen = root.Box("Screen").Hidden();
        _loadingSceneRoot = screen.Object;
        _loadingSceneCanvasGroup = screen.Group();
        screen.Background("bg_valley").CatchesPointer = true;
        screen.EdgeShade(Anchor.Bottom, 620);
        _loadingSceneScreenShotRaw = screen.Box("Screenshot").Object.Add<UiTexture>();
        _loadingSceneScreenShotRaw.Enabled = false;

        var hint = screen.Panel(PanelStyle.Framed).Width(660).Padding(48).At(Anchor.Bottom, 0, 260);
        _hintRoot = hint.Object;
        _hintIcon = hint.Image(null, 160).Tinted(Color.White);
        _hintTitle = hint.Heading();
        _hintDivider = hint.Divider();
        _hintBody = hint.Body();

        var rings = screen.Box("Rings").Sized(96, 96).At(Anchor.Bottom, 0, 140);
        _spinner = rings.Image("spinner", 96);
        _spinner2 = rings.Image("spinner", 54).Tinted(Theme.Gold);
        var bar = screen.Bar(Tone.Gold, 520).At(Anchor.Bottom, 0, 86);
        _loadingSceneProgressBarImage = bar.Front;
        _initProgressBarImage = bar.Object.Rect.Box("Second track").Stretch(4).Background(Tone.Green.In("bar"));

        screen.Tag(AppTexts.General("app:online_battle"), out var plate, Tone.Blue);
        // In the corner, because the start scene has its title at the top.
        _cloudGameGroup = plate.At(Anchor.TopLeft, 40, -40).Object;
    }
}
