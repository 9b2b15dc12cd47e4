/*
 * Plays the reveal of a new card on a timeline that swaps its back for its face. Wrap must come
 * first: it moves the face's children under a new front object and builds the back, halo, glow and
 * sparks around them. Setup picks the back by rarity and decides which side shows, and
 * PlaySequence resets the parts and runs the timeline up to ShowFace. The running sequence is kept
 * in _seq, so that Reset and destruction can stop it.
 */
using AudioWrappers.Core;
using Brightoak.UI;

/// <summary>The reveal of a card that the player has never owned: its back spins up, turns white and bursts into the face.</summary>
public class NewCardSequence : Component
{
    /// <summary>
    /// Covers the spin alone. The face already replaces the back at 2.85 seconds, shortly before
    /// the spin ends.
    /// </summary>
    public const float FlippingCardDuration = 3;

    /// <summary>
    /// Starts slowly and speeds up: after half the time only 0.24 of the turn is done, about 800 of
    /// 3330 degrees.
    /// </summary>
    private static readonly Curve _rotationCurve = Curve.Smooth((0, 0), (0.22f, 0.054f), (0.5f, 0.24f), (0.75f, 0.56f), (1, 1));

    // It ends at 0, where the card has its own size again.
    private static readonly Curve _punchScaleCurve = Curve.Smooth((0, 0), (0.62f, -0.13f), (0.76f, -0.1f), (0.88f, 0.17f), (1, 0));

    private SceneObject _face = null!;
    private ImageHost _backCardImage = null!;
    private CardHalo _halo = null!;
    private UiImage _cardGlowFrontImage = null!;
    private UiImage _backFlash = null!;
    private UiSparks _gather = null!;
    private UiSparks _newCardFoundVfx = null!;
    private Sequence? _seq;

    /// <summary>Moves what a card's face holds into a new sequence, which can then swap it for the back.</summary>
    public static NewCardSequence Wrap(UiRect face)
    {
        // The list is filled before the new box is added. Otherwise the box would count as one of
        // the parts and be moved into its own child.
        var parts = Enumerable.Range(0, face.ChildCount).Select(face.Child).ToList();
        var root = face.Box("Reveal");
        var front = root.Box("Front");
        parts.ForEach(part => part.SetParent(front, false));

        var sequence = root.Object.Add<NewCardSequence>();
        sequence._face = front.Object;
        sequence._halo = CardHalo.Add(root, 760);
        sequence._backCardImage = root.Images(0, 0, "CardBacks/common.png", "CardBacks/rare.png", "CardBacks/epic.png")
            .Named("Back")
            .Stretch();
        sequence._backFlash = sequence._backCardImage.Object.Rect.Background("rounded");
        sequence._cardGlowFrontImage = front.Background("rounded").Stretch(-2);
        // Both effects hang on the face and not on the root, so the punch that scales the root
        // leaves the particles at their size.
        sequence._gather = UiSparks.Add(face, UiSparks.Gather, "Gather");
        sequence._newCardFoundVfx = UiSparks.Add(face, UiSparks.Confetti, "Confetti");
        return sequence;
    }

    public void Setup(bool showAsNewCard, CardSetup cardModel)
    {
        // The sprites were added in the order common, rare, epic, so a rarity value of 1 picks
        // index 0. Keep that order in Wrap.
        _backCardImage.SelectSpriteByIndex((int)cardModel.Rarity - 1);
        _face.SetActive(!showAsNewCard);
        _backCardImage.Object.SetActive(showAsNewCard);
        _cardGlowFrontImage.Object.SetActive(showAsNewCard);
        _halo.Object.SetActive(showAsNewCard);
    }

    public void Reset(bool visible)
    {
        // The old sequence has to stop first, or its tweens would overwrite the values set below.
        // The argument affects only the halo's alpha; the back is shown and the face hidden in
        // both cases.
        _seq?.Kill();
        _face.SetActive(false);
        _backCardImage.Object.SetActive(true);
        _backCardImage.Transform.LocalRotation = Rotation.None;
        _backFlash.Color = Color.White.WithAlpha(0);
        _cardGlowFrontImage.Color = Color.White;
        foreach (var light in (UiImage[])[_halo.BackGlowCardImage, _halo.FrontSparkleImage, _halo.BackSparkleImage])
            light.Color = light.Color.WithAlpha(visible ? 1 : 0);
    }

    public void PlaySequence()
    {
        // Reset leaves the root's scale alone, so a punch that was cut short is undone here.
        Transform.LocalScale = Vec3.One;
        Reset(false);
        _halo.FrontSparkleImage.Color = Color.White.WithAlpha(0.2f);
        AudioWrapper.Instance?.PostEvent("play_ui_progress_card_unlock");
        // The punch runs from 2.25 to 2.95 seconds. Its curve peaks at 0.88 of that, at about
        // 2.87, so the card is largest just after the face has appeared at 2.85. With a target of
        // 4, the peak of 0.17 means a scale of 1 + 3 * 0.17 = 1.51.
        _seq = new Sequence()
            .Insert(0, Tween.Turn(_backCardImage.Transform, new Vec3(0, 3330, 0), FlippingCardDuration).Eased(_rotationCurve))
            .Insert(0.65f, Tween.Alpha(_halo.BackGlowCardImage, 1, 2.3f))
            .Join(() => _halo.BackSparkleImage.ZQTweenShowOutBack(2.3f))
            .Join(Tween.Alpha(_halo.FrontSparkleImage, 1, 2.3f))
            .Join(Tween.Alpha(_backFlash, 1, 2.1f).Eased(Ease.InCubic))
            .Insert(0.9f, _gather.Play)
            .Insert(1.65f, _gather.Play)
            .Insert(2.25f, Tween.LocalScale(Transform, 4, 0.7f).Eased(_punchScaleCurve))
            .Insert(2.8f, _newCardFoundVfx.Play)
            .Insert(2.85f, ShowFace)
            .Join(Tween.Alpha(_cardGlowFrontImage, 0, 0.9f))
            // Dimmer rays leave the texts readable that follow.
            .Join(Tween.Alpha(_halo.FrontSparkleImage, 0.25f, 0.9f).Delayed(0.15f))
            .Join(Tween.Alpha(_halo.BackGlowCardImage, 0.5f, 0.9f).Delayed(0.15f))
            .Insert(2.9f, CameraShake);
    }

    public void CameraShake() => Init.Instance.GetTopModal(true)?.CameraShake();

    protected override void OnDestroyed() => _seq?.Kill();

    private void ShowFace()
    {
        _backCardImage.Object.SetActive(false);
        _face.SetActive(true);
    }
}
