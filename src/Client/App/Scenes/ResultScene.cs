using Brightoak.UI;

/// <summary>What the scenes after a won and a lost battle share: their layout and their audio state.</summary>
public abstract class ResultScene : SceneRoot
{
    private bool _isClosed;

    protected static Player Player => Init.Instance.Player;

    public void OnClose()
    {
        if (_isClosed)
            return;
        _isClosed = true;
        GlobalAudioHandler.Instance?.SetTransitionState(onEnter: false, cleanUp: true, stopStinger: true);
    }

    /// <summary>Builds the scenery with an emblem and a line of text, and returns the column for the buttons.</summary>
    protected static UiRect BuildFrame(UiRect root, bool won, string emblem, string text, out UiRect title)
    {
        root.MakeCanvas();
        root.Background(won ? "bg_meadow" : "bg_dusk");
        if (won)
        {
            root.Rays(820).At(Anchor.Center, 0, 220);
            root.Image(emblem, 300).At(Anchor.Center, 0, 220);
            root.Image("Images/cheering_heroes.png", Theme.ScreenWidth, 400).At(Anchor.Center, 0, -90);
        }
        else
        {
            root.Wash(Theme.Ink.WithAlpha(0.45f));
            root.Image(emblem, 340).At(Anchor.Center, 0, 90);
        }
        title = root.Ribbon(AppTexts.General(won ? "app:victory" : "app:defeat"), won ? Tone.Gold : Tone.Purple, 620)
            .At(Anchor.Top, 0, -190);
        root.Panel(PanelStyle.Shade).Width(620).At(Anchor.Center, 0, won ? -350 : -210).Body(AppTexts.General(text));
        return root.Column(Theme.GapLarge).Width(620).At(Anchor.Bottom, 0, 90);
    }

    protected override void OnStart() => GlobalAudioHandler.Instance?.SetTransitionState(onEnter: true, isFullscreen: true);

    protected override void OnDestroyed() => OnClose();
}
