using Brightoak.ZelPooling;

namespace Brightoak.UI;

public partial class ClockTimer
{
    private void TurnHand()
    {
        if (_clockHand is null)
            return;
        _clockHandAnim ??= CreateHandAnimation();
        _clockHandAnim.Update();
        _clockHand.LocalRotation = Rotation.FromEuler(0, 0, -_clockHandAnim.GetValue(0));
    }

    // A quarter turn in half a second, then half a second of rest.
    private static TimelineAnim CreateHandAnimation()
    {
        var animation = new TimelineAnim(loop: true);
        animation.AddKey(0, 0, 0);
        for (var second = 1; second <= 4; second++)
        {
            animation.AddKey(0, second - 0.5f, second * 90, Easing.BounceEaseout);
            animation.AddKey(0, second, second * 90);
        }
        animation.Start();
        return animation;
    }

    private void AnimateIn()
    {
        var bar = _clock is null ? Transform : _timerBar;
        bar.LocalScale = new Vec3(0, 1, 1);
        _animation = new Sequence().Insert(0.3f, Tween.LocalScale(bar, 1, 0.4f).Eased(Ease.OutBack));
        if (_clock is null)
            return;
        _clock.LocalScale = Vec3.Zero;
        _animation.Insert(0, Tween.LocalScale(_clock, 1, 0.45f).Eased(Ease.OutBack));
    }

    private void AnimateOut(bool returnToPool)
    {
        _animation = new Sequence();
        _animation.Completed += () => FinishHide(returnToPool);
        if (_clock is not null)
        {
            _animation.Insert(0, Tween.LocalScale(_timerBar, new Vec3(0, 1, 1), 0.7f).Eased(Ease.InOutBack));
            _animation.Insert(0.3f, Tween.LocalScale(_clock, 0, 0.7f).Eased(Ease.InOutBack));
            return;
        }

        _sizeBeforeHide = Object.Rect.SizeDelta;
        _animation.Insert(0, Tween.Size(Object.Rect, Vec2.Zero, 0.3f)).Insert(0, Tween.Alpha(_timerText, 0, 0.2f));
        if (_infoText is not null)
            _animation.Insert(0, Tween.Alpha(_infoText, 0, 0.2f));
    }

    private void FinishHide(bool returnToPool)
    {
        Object.SetActive(false);
        StopAnimation();
        if (returnToPool)
            ZQPoolManager.Release(Object);
    }

    /// <summary>Ends the running animation and undoes what it has changed.</summary>
    private void StopAnimation()
    {
        if (_animation is null)
            return;
        _animation.Kill();
        _animation = null;
        (_clock is null ? Transform : _timerBar).LocalScale = Vec3.One;
        _clock?.LocalScale = Vec3.One;
        if (_sizeBeforeHide is not { } size)
            return;

        _sizeBeforeHide = null;
        Object.Rect.SizeDelta = size;
        _timerText.Color = _timerText.Color.WithAlpha(1);
        _infoText?.Color = _infoText.Color.WithAlpha(1);
    }
}
