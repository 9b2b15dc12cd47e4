/*
 * Moves the modal's chest from one animation to the next. DropChest starts with the fall and
 * OpenChest directly with the opening; after that OnChestAnimationCompleted chooses what follows,
 * and the first card comes when the opening ends. OnChestEvent ties sounds, dust and burst to
 * moments inside the animations. ShootCard makes the chest react to a card, and CardsLeft decides
 * whether it goes on idling and drawing attention or ends depleted.
 */
using AudioWrappers.Core;
using Brightoak;
using Brightoak.UI;
using Proto;
using static Brightoak.UI.ChestSkeleton;

// The chest's animations, and the badge that counts the cards left in it.
public partial class OpenChestModal
{
    public enum ChestSound
    {
        Open = 0,
        Appear = 1,
    }

    private static readonly MinMaxRange _attentionDelay = new(2.5f, 3.5f);
    /// <summary>
    /// The badge grows past its size to 1.3 and dips to 0.8 before it settles at 1.
    /// </summary>
    private static readonly Curve s_badgePop = Curve.Smooth((0, 0), (0.5f, 1.3f), (0.75f, 0.8f), (1, 1));

    private void DropChest(ChestVisual visual)
    {
        SetChestVisual(visual);
        Play(CHEST_ANIMATION_FALL_DOWN);
    }

    private void OpenChest(ChestVisual visual)
    {
        SetChestVisual(visual);
        Play(CHEST_ANIMATION_OPEN);
    }

    private void SetChestVisual(ChestVisual visual)
    {
        // The skeleton is rebuilt only for another visual. The null check covers the first chest,
        // whose visual may equal the field's initial value.
        if (_chest.Skeleton is null || visual != _chestType)
            _chest.Skeleton = ChestSkeleton.Create(visual);
        _chestType = visual;
    }

    /// <summary>
    /// Looks in the current skeleton, so SetChestVisual must have run before.
    /// </summary>
    private void Play(string animation, bool looping = false) => _chest.Play(_chest.Skeleton!.FindAnimation(animation), looping);

    private void OnChestAnimationCompleted(TrackEntry entry)
    {
        switch (entry.Animation?.Name)
        {
            // This case has to stand before the plain one for the same animation. If the reward
            // isn't there when the chest has landed, only a flag is set and the opening doesn't
            // start here.
            case CHEST_ANIMATION_FALL_DOWN when _waitingForReward:
                _needToOpenChest = true;
                break;
            case CHEST_ANIMATION_FALL_DOWN:
                Play(CHEST_ANIMATION_OPEN);
                break;
            case CHEST_ANIMATION_OPEN:
                ShowNextCard(true);
                break;
            case CHEST_ANIMATION_CLICK or CHEST_ANIMATION_ATTENTION_1 or CHEST_ANIMATION_ATTENTION_2:
                // Idle and depleted are looped and have no case here, so they run until another
                // call to Play.
                Play(CardsLeft > 0 ? CHEST_ANIMATION_IDLE : CHEST_ANIMATION_DEPLETED, true);
                break;
        }
    }

    private void OnChestEvent(TrackEntry entry, SkeletonEvent moment)
    {
        switch (moment.Name)
        {
            case CHEST_ANIMATION_EVENT_LAND:
                ChestSounds.Play(_chestType, ChestSound.Appear);
                _dust.Play();
                CameraShake();
                break;
            case CHEST_ANIMATION_EVENT_OPEN_CHEST:
                ChestSounds.Play(_chestType, ChestSound.Open);
                // This event comes 0.18 before the burst, so the badge is already growing when the
                // lid gives way.
                ShowCardsCount();
                break;
            case CHEST_ANIMATION_EVENT_BURST:
                Burst();
                break;
        }
    }

    private void Burst()
    {
        _fountain.Play();
        _coins.Play();
        _motes.Play();
        CameraShake();
        // The flash is set to its peak and fades from there, while the shockwave spreads to 5 and
        // is gone at the moment it reaches that size.
        _burstFlash.Color = _burstFlash.Color.WithAlpha(0.6f);
        Tween.Alpha(_burstFlash, 0, 0.35f);
        _shockwave.Color = Theme.Gold;
        Tween.LocalScale(_shockwave.Transform, 5, 0.6f).Eased(Ease.OutQuad);
        Tween.Alpha(_shockwave, 0, 0.6f);
    }

    /// <summary>The whole stage announces a rare or epic card while it is still in the air.</summary>
    private void LightStage(Rarity? rarity)
    {
        var color = rarity switch
        {
            Rarity.Rare => Color.FromHex("2F8CF0"),
            Rarity.Epic => Color.FromHex("E03FD8"),
            _ => RewardStage.PlainLight,
        };
        // Ends the tween of the previous card, so that two colours don't compete for the light
        // when cards follow quickly.
        Tween.KillOf(_stageLight);
        Tween.Color(_stageLight, color, 0.35f);
    }

    /// <summary>
    /// The angle comes from the clock and not from the last angle, so the speed doesn't depend on
    /// the frame rate. A skeleton without the bone is skipped.
    /// </summary>
    private static void TurnFlash(SkeletonView chest) => chest.FindBone(CHEST_BONE_FLASH_ROTATE)?.Rotation = Clock.Time * -12;

    private void ShootCard()
    {
        AudioWrapper.Instance?.PostEvent("play_ui_reward_chest_item_fly");
        // Without a chest a card has its sound only, as the rest acts on the chest and its badge.
        if (_isWithoutChest)
            return;
        Play(CHEST_ANIMATION_CLICK);
        ScheduleAttention();
        RefreshCardsCount();
        _fountain.Play();
        if (CardsLeft > 0)
            _motes.Play();
        else
            _motes.RunToEnd();
    }

    private void DrawAttention()
    {
        // Sets the next time right away, so that one due moment leads to one move.
        ScheduleAttention();
        Play(Rng.Range(0f, 1f) > 0.5f ? CHEST_ANIMATION_ATTENTION_2 : CHEST_ANIMATION_ATTENTION_1);
    }

    /// <summary>
    /// Counts from now, so a card that is shot also puts the next move off: at time 10 it falls
    /// between 12.5 and 13.5. With no cards left it is Never.
    /// </summary>
    private void ScheduleAttention() =>
        _nextAttentionTime = CardsLeft > 0 ? Clock.Time + Rng.Range(_attentionDelay.Min, _attentionDelay.Max) : Never;

    private void ShowCardsCount() =>
        _cardsCountSeq = new Sequence()
            .Append(Tween.LocalScale(_cardsCountImage.Transform, 1, 0.5f).Eased(s_badgePop))
            .Insert(0.1f, Tween.Alpha(_cardsCountcanvasGroup, 1, 0.45f));

    private void RefreshCardsCount()
    {
        // The pop from ShowCardsCount may still be running. It is stopped, and alpha and scale are
        // set to their end values, because a killed sequence leaves them halfway. The number
        // changes at 0.175, after the flash has begun at 0.13, and is read from CardsLeft at that
        // moment.
        _cardsCountSeq?.Kill();
        _cardsCountcanvasGroup.Alpha = 1;
        _cardsCountImage.Transform.LocalScale = Vec3.One;
        _cardsCountSeq = new Sequence()
            .Insert(0.1f, Tween.PunchScale(_cardsCountImage.Transform, Vec3.One * 0.3f, 0.3f, 1, 0))
            .Insert(0.13f, Flashes.To(_cardsCountImage, 0.7f))
            .Insert(0.175f, () => _cardsCountText.Text = CardsLeft.ToString())
            .Insert(0.37f, Flashes.To(_cardsCountImage, 0));
    }

    private void HideCardsCount()
    {
        // Otherwise a running pop could raise the alpha again during the fade.
        _cardsCountSeq?.Kill();
        Tween.Alpha(_cardsCountcanvasGroup, 0, 0.2f);
    }
}
