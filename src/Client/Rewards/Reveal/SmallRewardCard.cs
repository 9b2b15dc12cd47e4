/*
 * Shows a small prize card by tweening it up from nothing. ShowCard hides the parts, then scales
 * and fades the card in after its delay and lets the name and amount follow. SkipToEnd finishes
 * that at once, and SnapToShown gives the base class the same end state.
 */
using AudioWrappers.Core;
using Brightoak.UI;

/// <summary>One card of a prize that is shown all at once.</summary>
public class SmallRewardCard : RevealCard
{
    private const float ShowSeconds = 0.35f;

    public override void Build(UiRect root) => BuildRevealCard(root, CardParts.Reward, 150);

    public override void ShowCard(float delay)
    {
        PrepareCardToShow(false);
        _showSeq = new Sequence()
            .Insert(
                delay,
                Tween.LocalScale(_cardRoot.Transform, 1, ShowSeconds).Eased(Ease.OutBack, TweenExtensions.SHOW_OUT_BACK_OVERSHOOT)
            )
            .Join(Tween.Alpha(_canvasGroup, 1, ShowSeconds))
            .Append(Tween.Alpha(_cardNameText!, 1, 0.2f))
            .Join(Tween.Alpha(_cardAmountText!, 1, 0.2f));
        _showSeq.Completed += () => _isCardVisible = true;
        AudioWrapper.Instance?.PostEvent("play_ui_reward_gain", 0.8f);
        // Needed because HideCard leaves the object inactive.
        Object.SetActive(true);
    }

    public void PrepareCardToShow(bool show)
    {
        // One number serves as scale and alpha: 1 is the finished card, 0 hides it.
        var shown = show ? 1 : 0;
        _cardRoot.Transform.LocalScale = Vec3.One * shown;
        _canvasGroup.Alpha = shown;
        SetAlpha(_cardNameText, shown);
        SetAlpha(_cardAmountText, shown);
    }

    public void SkipToEnd()
    {
        _showSeq?.Complete();
        // Set here too, because without a sequence no Completed handler would do it.
        _isCardVisible = true;
        SnapToShown();
    }

    protected override void SnapToShown() => PrepareCardToShow(true);
}
