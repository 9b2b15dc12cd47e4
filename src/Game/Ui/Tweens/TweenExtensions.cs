/// <summary>The animations with which cards and badges pop up and go away.</summary>
public static class TweenExtensions
{
    public const float SHOW_OUT_BACK_OVERSHOOT = 3.5f;

    public static void ZQTweenShowOutBack(this Transform target, float duration)
    {
        target.LocalScale = Vec3.Zero;
        Tween.LocalScale(target, 1, duration).Eased(Ease.OutBack, SHOW_OUT_BACK_OVERSHOOT);
    }

    public static void ZQTweenShowOutBack(this UiGroup target, float duration)
    {
        target.Alpha = 0;
        Tween.Alpha(target, 1, duration * 1.2f);
        target.Transform.ZQTweenShowOutBack(duration);
    }

    public static void ZQTweenShowOutBack(this UiGraphic target, float duration)
    {
        target.Color = target.Color.WithAlpha(0);
        Tween.Alpha(target, 1, duration * 1.2f);
        target.Transform.ZQTweenShowOutBack(duration);
    }

    public static void ZQTweenHideInBack(this UiGroup target, float duration)
    {
        Tween.Alpha(target, 0, duration * 0.9f);
        Tween.LocalScale(target.Transform, 0, duration).Eased(Ease.InBack, 1);
    }

    public static void ZQTweenHideInBack(this UiGraphic target, float duration, float overshoot)
    {
        Tween.Alpha(target, 0, duration * 1.2f);
        Tween.LocalScale(target.Transform, 0, duration).Eased(Ease.InBack, overshoot);
    }
}
