/*
 * Puts one LevelUpCard on an empty stage with a tap hint below it, and plays the card's level-up.
 * Setup binds the card and starts the show; the callback it passes fades the hint in and sets
 * _isLevelUpSequenceDone. OnUpdate turns a tap into OnBackPressed, which reads that flag to choose
 * between skipping and closing.
 */
using AudioWrappers.Core;
using Brightoak.UI;

/// <summary>Shows a hero or spell levelling up. The first tap skips to the end, and the next closes.</summary>
public class CardLevelUpModal : Modal, ITemplate
{
    private LevelUpCard _card = null!;
    private LocalizedRichText _tapToContinue = null!;
    private bool _isLevelUpSequenceDone;

    public static CardLevelUpModal Open() => OpenModal<CardLevelUpModal>();

    public void Build(UiRect root)
    {
        _useDefaultFade = false;
        var screen = BareFrame();
        RewardStage.Add(screen);
        screen.Blocker();
        _card = screen.Widget<LevelUpCard>().At(Anchor.Center, 0, 240);
        _card.Transform.LocalScale = Vec3.One * 1.3f;
        _tapToContinue = screen
            .Text(TextRole.Number, LocalizationEntries.UI_TAP_TO_CONTINUE)
            .Tinted(Color.White.WithAlpha(0))
            .At(Anchor.Center, 0, -615);
    }

    public CardLevelUpModal Setup(CardSetup card)
    {
        _isLevelUpSequenceDone = false;
        _card.Setup(card, CardLayoutOption.ShowMaxLevel(false));
        _card.ShowCard(
            0.05f,
            () =>
            {
                Tween.Alpha(_tapToContinue, 0.47f, 0.5f).Delayed(0.4f);
                _isLevelUpSequenceDone = true;
            }
        );
        return this;
    }

    public override void OnBackPressed()
    {
        // Skipping completes the card's sequence, which runs the callback from Setup and so sets
        // the flag. That is why the next press closes.
        if (_isLevelUpSequenceDone)
            Close();
        else
            _card.SkipToEnd();
        AudioWrapper.Instance?.PostEvent("util_stop_ui_levelup");
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        if (CheckTapOnScreen() && HasUiFocus)
            OnBackPressed();
    }
}
