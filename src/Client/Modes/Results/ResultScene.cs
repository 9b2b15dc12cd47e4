using Brightoak.UI;
using LocalizedKey = LocalizationGlobals.LocalizedKey;

/// <summary>What the scenes after a won and a lost battle share: their layout and their audio state.</summary>
public abstract class ResultScene : SceneRoot
{
    private const float EmblemSize = 340;

    private bool _isClosed;

    protected static Player Player => Init.Instance.Player;

    public void OnClose()
    {
        if (_isClosed)
            return;
        _isClosed = true;
        GlobalAudioHandler.Instance?.SetTransitionState(onEnter: false, cleanUp: true, stopStinger: true);
    }

    /// <summary>Builds the scenery with a title and a line of text, and returns the column for the buttons.</summary>
    /// <param name="emblem">A square in the scene's centre, for the caller to fill.</param>
    protected static UiRect BuildFrame(UiRect root, bool won, string titleEntry, LocalizedKey text, out UiRect title, out UiRect emblem)
    {
        root.MakeCanvas();
        var stage = root.Scenery();
        stage.Image(won ? "bg_victory" : "bg_defeat").Stretch();
        stage.Clouds(130, 400, won ? Color.White : Color.FromHex("D9A6C8"));
        if (won)
        {
            root.Rays(820).At(Anchor.Center, 0, 220);
            AddCheeringHeroes(root.Box("Heroes").Sized(Theme.ScreenWidth, Theme.ScreenHeight).At(Anchor.Center));
        }
        else
        {
            root.Wash(Theme.Ink.WithAlpha(0.45f));
            stage.Leaves(9);
        }
        emblem = root.Box("Emblem").Sized(EmblemSize, EmblemSize).At(Anchor.Center, 0, won ? 220 : 90).Arriving(0.25f);
        title = root.Ribbon(AppTexts.General(titleEntry), won ? Tone.Gold : Tone.Purple, 620).At(Anchor.Top, 0, -190).Arriving(0);
        var note = root.Panel(PanelStyle.Shade).Width(620).At(Anchor.Center, 0, won ? -350 : -210).Arriving(0.5f);
        note.Body(text);
        return root.Column(Theme.GapLarge).Width(620).At(Anchor.Bottom, 0, 90).Arriving(0.7f);
    }

    protected override void OnStart() => GlobalAudioHandler.Instance?.SetTransitionState(onEnter: true, isFullscreen: true);

    protected override void OnDestroyed() => OnClose();

    // They can't stand on the scenery, which is enlarged in a tall window and would push the outer two off the screen.
    private static void AddCheeringHeroes(UiRect stage)
    {
        const float hops = 10;
        stage.Puppet("raol_cheer", 96, 882, hops, returns: true);
        stage.Puppet("adaline_cheer", 672, 882, hops * 0.93f, returns: true);
        stage.Puppet("raebert_cheer", 226, 922, hops * 0.9f, returns: true);
        stage.Puppet("dagmyr_cheer", 542, 922, hops * 0.96f, returns: true);
        stage.Puppet("otho_cheer", 384, 948, hops * 0.85f, returns: true);
    }
}
