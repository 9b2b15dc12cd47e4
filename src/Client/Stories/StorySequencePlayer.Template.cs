/*
 * Creates the player's widgets and ties the two buttons to the run. Build has to come before the
 * first page is shown, since the other methods use these fields without a null check.
 */
using Brightoak.UI;

public partial class StorySequencePlayer : ITemplate
{
    private ButtonBase _continueAreaButton = null!;
    private ButtonBase _skipButton = null!;
    private UiImage _fadeOverlay = null!;
    private UiImage _stepImage = null!;
    private LocalizedRichText _textBoxText = null!;
    private Label _clickToContinueText = null!;

    public void Build(UiRect root)
    {
        _stepImage = root.Image(null).Stretch().CoveringScreen();
        _stepImage.PreserveAspect = false;
        // Stays hidden until SetStepContents meets the page that has leaves.
        var leaves = root.Scenery().Hidden();
        leaves.Leaves(26);
        _leaves = leaves.Object;
        _continueAreaButton = root.Blocker().Object.Add<InvisibleButton>().WithSound(ButtonBase.Sfx.None);
        _continueAreaButton.OnClick.Add(PlayerInitiatedSkipStep);
        // The hint is half transparent, and could not be read on a bright page.
        root.EdgeShade(Anchor.Bottom, 380);

        _textBoxText = root.Panel(PanelStyle.Framed).Sized(728, 250).At(Anchor.Bottom, 0, 76).Body().FontSize(32).Fitted().Grow();
        // Starts invisible, and OnUpdate raises the alpha when the player waits.
        _clickToContinueText = root.Title(LocalizationEntries.UI_TAP_TO_CONTINUE)
            .FontSize(34)
            .At(Anchor.Bottom, 0, 20)
            .Tinted(Color.White.WithAlpha(0));
        // Begins black, so that FadingInStart can uncover the first page.
        _fadeOverlay = root.Wash(Color.Black);
        _skipButton = root.Button(ButtonRole.Neutral, LocalizationEntries.UI_SKIP, OnSkipPressed, ButtonSize.Small)
            .At(Anchor.TopRight, -20, -20);
    }
}
