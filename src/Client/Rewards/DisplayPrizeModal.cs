/*
 * Runs the popup that presents a prize. Build creates the panel, the effects and a hidden card
 * template, and must come before Setup, which copies that template for the cards, lays them out
 * and starts the animation. Screen taps and the back button both lead to OnTap, which decides
 * between skipping and closing. Closing hides the cards, and destruction stops the sequence.
 */
using Brightoak.UI;
using Proto;

/// <summary>Shows all cards of a prize at once. The first tap completes the animation, and the next closes.</summary>
public class DisplayPrizeModal : Modal, ITemplate
{
    private const float SmallPanelHeight = 600;
    private const float LargePanelHeight = 720;

    private readonly List<SmallRewardCard> _cards = [];
    private UiSparks _collectingEnergyVfx = null!;
    private UiSparks _burst = null!;
    private UiImage _sparkleImage = null!;
    private UiRect _panelRectTransform = null!;
    private UiRect _prizeContentsRoot = null!;
    private SmallRewardCard _rewardCardTemplate = null!;
    private Sequence? _showSeq;

    public static DisplayPrizeModal Open() => OpenModal<DisplayPrizeModal>();

    public void Build(UiRect root)
    {
        var screen = BareFrame();
        screen.Blocker();
        _panelRectTransform = screen.Image("panel_violet", 680, SmallPanelHeight).Object.Rect;
        _sparkleImage = _panelRectTransform.Rays(560);
        // Keeps the rays out of sight until the sequence grows them or a tap sets them to full
        // size.
        _sparkleImage.Transform.LocalScale = Vec3.Zero;
        _collectingEnergyVfx = UiSparks.Add(_panelRectTransform, UiSparks.Gather, "Gather");
        _burst = UiSparks.Add(_panelRectTransform, UiSparks.Confetti, "Burst");
        _panelRectTransform.Ribbon(LocalizationEntries.UI_REWARDS, Tone.Gold).At(Anchor.Top, 0, 38);
        _panelRectTransform
            .Text(TextRole.Number, LocalizationEntries.UI_TAP_TO_CONTINUE)
            .Tinted(Theme.MutedOnDark)
            .At(Anchor.Bottom, 0, 24);
        _prizeContentsRoot = _panelRectTransform.Box("Cards");
        _rewardCardTemplate = screen.Widget<SmallRewardCard>().Hidden();
    }

    public DisplayPrizeModal Setup(Prize prize)
    {
        List<CardSetup> cards = [];
        CardUtils.GenerateCardsFromPrize(prize, CardSpriteSettings.Default, cards);
        CardUtils.GenerateCardTemplates(
            cards,
            CardUtils.DefaultCardSettings,
            () => Instantiate(_rewardCardTemplate, _prizeContentsRoot),
            _cards
        );
        // Up to three cards use the small panel, which leaves 600 - 180 = 420 for the rows; from
        // four on it is 720 - 180 = 540.
        var height = _cards.Count < 4 ? SmallPanelHeight : LargePanelHeight;
        _panelRectTransform.Height(height);
        CardRows.Arrange(_cards, new Vec2(620, height - 180), 180);
        if (_cards is [var only])
            only.Transform.LocalScale = Vec3.One * 1.4f;

        // The rays start at 1.2 and take 0.3, so they are full at 1.5. The cards are started
        // separately below and are not part of this sequence, which is why OnTap has to finish
        // both.
        _showSeq = new Sequence()
            .Append(_collectingEnergyVfx.Play)
            .Insert(1.05f, CameraShake)
            .Join(_burst.Play)
            .Insert(1.2f, Tween.LocalScale(_sparkleImage.Transform, 1, 0.3f));
        _cards.ForEach(card => card.ShowCard(1.15f));
        return this;
    }

    public override void OnBackPressed() => OnTap();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Without UI focus a tap is ignored.
        if (CheckTapOnScreen() && HasUiFocus)
            OnTap();
    }

    protected override void OnClosing()
    {
        base.OnClosing();
        _cards.ForEach(card => card.HideCard(true));
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        _showSeq?.Kill();
    }

    private void OnTap()
    {
        // Keeps a tap during closing from calling Close again.
        if (IsClosing)
            return;
        // The first card stands for all of them. A prize without cards has nothing to skip, so the
        // first tap closes.
        if (_cards is [] or [{ IsCardVisible: true }, ..])
        {
            Close();
            return;
        }

        // Kill comes before the scale is set, so the tween can't overwrite it. A killed sequence
        // doesn't finish its steps, so the final look is set by hand.
        _showSeq?.Kill();
        _sparkleImage.Transform.LocalScale = Vec3.One;
        _collectingEnergyVfx.Stop();
        _cards.ForEach(card => card.SkipToEnd());
    }
}
