/*
 * Builds tweens from a getter, a setter, an end value and a function that mixes start and end by a
 * share t. Plain changes of a value go through To, which interpolates without clamping, because
 * eases such as the back ones leave the range from 0 to 1. Turn, Path and ShakeRotation ignore the
 * end value and work from the start and captured arguments, while Punch and Shake pass their
 * strength in its place and let a Swing scale it.
 */
namespace Brightoak.Engine;

/// <summary>The kinds of tween. Each starts from the value that it finds when its delay is over.</summary>
public abstract partial class Tween
{
    /// <summary>
    /// Not clamped: from 0 to 10, a share of 1.1 gives 11.
    /// </summary>
    public static Tween To(Func<float> get, Action<float> set, float end, float seconds) =>
        new ValueTween<float>(get, set, end, seconds, static (a, b, t) => a + (b - a) * t);

    public static Tween To(Func<Vec2> get, Action<Vec2> set, Vec2 end, float seconds) =>
        new ValueTween<Vec2>(get, set, end, seconds, Vec2.LerpUnclamped);

    public static Tween To(Func<Vec3> get, Action<Vec3> set, Vec3 end, float seconds) =>
        new ValueTween<Vec3>(get, set, end, seconds, Vec3.LerpUnclamped);

    /// <summary>
    /// The type's full name is needed, because the method Color of this class hides the short one.
    /// </summary>
    public static Tween To(Func<Color> get, Action<Color> set, Color end, float seconds) =>
        new ValueTween<Color>(get, set, end, seconds, Brightoak.Engine.Color.LerpUnclamped);

    public static Tween Position(Transform target, Vec3 end, float seconds) =>
        To(() => target.Position, v => target.Position = v, end, seconds).On(target);

    public static Tween LocalPosition(Transform target, Vec3 end, float seconds) =>
        To(() => target.LocalPosition, v => target.LocalPosition = v, end, seconds).On(target);

    public static Tween AnchoredPosition(UiRect target, Vec2 end, float seconds) =>
        To(() => target.AnchoredPosition, v => target.AnchoredPosition = v, end, seconds).On(target);

    public static Tween Size(UiRect target, Vec2 end, float seconds) =>
        To(() => target.SizeDelta, v => target.SizeDelta = v, end, seconds).On(target);

    public static Tween LocalScale(Transform target, Vec3 end, float seconds) =>
        To(() => target.LocalScale, v => target.LocalScale = v, end, seconds).On(target);

    public static Tween LocalScale(Transform target, float end, float seconds) => LocalScale(target, Vec3.One * end, seconds);

    /// <summary>Rotates an object along the shorter arc.</summary>
    public static Tween LocalRotation(Transform target, Rotation end, float seconds) =>
        new ValueTween<Rotation>(() => target.LocalRotation, v => target.LocalRotation = v, end, seconds, Turned).On(target);

    /// <summary>Rotates an object by angles about its own axes, which may exceed a full turn.</summary>
    public static Tween Turn(Transform target, Vec3 degrees, float seconds) =>
        new ValueTween<Rotation>(
            () => target.LocalRotation,
            v => target.LocalRotation = v,
            Rotation.None,
            seconds,
            (start, _, t) => start * Rotation.FromEuler(degrees.x * t, degrees.y * t, degrees.z * t)
        ).On(target);

    public static Tween Color(UiGraphic target, Color end, float seconds) =>
        To(() => target.Color, v => target.Color = v, end, seconds).On(target);

    /// <summary>Fades the colour of a graphic.</summary>
    public static Tween Alpha(UiGraphic target, float end, float seconds) =>
        To(() => target.Color.a, v => target.Color = target.Color.WithAlpha(v), end, seconds).On(target);

    public static Tween Alpha(UiGroup target, float end, float seconds) =>
        To(() => target.Alpha, v => target.Alpha = v, end, seconds).On(target);

    public static Tween MaterialFloat(Material target, string name, float end, float seconds) =>
        To(() => target.GetFloat(name), v => target.Set(name, v), end, seconds).On(target);

    /// <summary>Moves an object through world positions, on a spline and at constant speed.</summary>
    public static Tween Path(Transform target, IEnumerable<Vec3> places, float seconds)
    {
        // Made on the first call of the function below, since the start is known only when the
        // delay is over; later calls use the same path.
        SmoothPath? path = null;
        // Copied at once, so later changes to the caller's collection don't bend the path.
        Vec3[] stops = [.. places];
        return new ValueTween<Vec3>(
            () => target.Position,
            v => target.Position = v,
            Vec3.Zero,
            seconds,
            (start, _, t) => (path ??= new SmoothPath([start, .. stops])).At(t)
        ).On(target);
    }

    /// <summary>Pushes a value by a strength and lets it swing back: <paramref name="vibrato"/> swings a second, which reach beyond the start by the share <paramref name="elasticity"/>.</summary>
    public static Tween Punch(Func<Vec3> get, Action<Vec3> set, Vec3 strength, float seconds, int vibrato = 10, float elasticity = 1)
    {
        // The duration sets the number of peaks: 10 swings a second for 0.5 seconds give 5, and
        // there are at least 2.
        var swing = new Swing(seconds, vibrato);
        // Linear, because the swing eases each leg itself and another ease would distort their
        // lengths. With 5 peaks and an elasticity of 1, the value goes to 1, -0.8, 0.6 and -0.4 of
        // the strength and ends at its start.
        return new ValueTween<Vec3>(get, set, strength, seconds, (start, push, t) => start + push * swing.PunchAt(t, elasticity)).Eased(
            Ease.Linear
        );
    }

    /// <summary>
    /// With a scale of 1, a strength of 0.2 and 0.5 seconds, the scale first goes to 1.2, then to
    /// 0.84, and is back at 1 in the end.
    /// </summary>
    public static Tween PunchScale(Transform target, Vec3 strength, float seconds, int vibrato = 10, float elasticity = 1) =>
        Punch(() => target.LocalScale, v => target.LocalScale = v, strength, seconds, vibrato, elasticity).On(target);

    /// <summary>Shakes a value about its start: <paramref name="vibrato"/> times a second, turned at random by up to <paramref name="randomness"/> degrees, on request in whole numbers and without dying away.</summary>
    public static Tween Shake(
        Func<Vec3> get,
        Action<Vec3> set,
        Vec3 strength,
        float seconds,
        int vibrato = 10,
        float randomness = 90,
        bool snapping = false,
        bool fadeOut = true
    )
    {
        // Each tween needs a swing of its own, because it remembers the random peaks of its
        // current leg; two tweens sharing one would disturb each other.
        var swing = new Swing(seconds, vibrato);
        return new ValueTween<Vec3>(
            get,
            set,
            strength,
            seconds,
            (start, push, t) =>
            {
                // The strength is applied to each axis by itself, so an axis with strength 0 keeps
                // its value.
                var v = start + Vec3.Scale(push, swing.ShakeAt(t, randomness, fadeOut));
                // Rounds the sum and not the offset, so the result is whole even if the start
                // isn't: 0.4 plus an offset of 1.3 gives 2.
                return snapping ? new Vec3(MathF.Round(v.x), MathF.Round(v.y), MathF.Round(v.z)) : v;
            }
        ).Eased(Ease.Linear);
    }

    /// <summary>
    /// Works on the local position, so the start and the strength are in the parent's space and the
    /// object still follows a moving parent.
    /// </summary>
    public static Tween ShakePosition(
        Transform target,
        Vec3 strength,
        float seconds,
        int vibrato = 10,
        float randomness = 90,
        bool snapping = false,
        bool fadeOut = true
    ) =>
        Shake(() => target.LocalPosition, v => target.LocalPosition = v, strength, seconds, vibrato, randomness, snapping, fadeOut)
            .On(target);

    /// <summary>Shakes the rotation; the strength is in degrees about each axis.</summary>
    public static Tween ShakeRotation(
        Transform target,
        Vec3 degrees,
        float seconds,
        int vibrato = 10,
        float randomness = 90,
        bool fadeOut = true
    )
    {
        var swing = new Swing(seconds, vibrato);
        // The strength is captured instead of passed as the end value, since it is three angles
        // and not a rotation; Rotation.None only fills the place.
        return new ValueTween<Rotation>(
            () => target.LocalRotation,
            v => target.LocalRotation = v,
            Rotation.None,
            seconds,
            (start, _, t) =>
            {
                var turn = Vec3.Scale(degrees, swing.ShakeAt(t, randomness, fadeOut));
                // The shake is multiplied onto the start each time and not onto the last frame's
                // rotation, so nothing adds up, and at the end, with angles of 0, the start is
                // left.
                return start * Rotation.FromEuler(turn.x, turn.y, turn.z);
            }
        ).Eased(Ease.Linear).On(target);
    }

    /// <summary>Interpolates from rotation a to b, unclamped.</summary>
    private static Rotation Turned(Rotation a, Rotation b, float t)
    {
        // Only shares outside this range, as the back eases give, need the way by axis and angle
        // below.
        if (t is >= 0 and <= 1)
            return Rotation.Lerp(a, b, t);
        // The turn that leads from a to b: applied to a in full it gives b, and a part or multiple
        // of its angle gives the rotations before, between and beyond.
        var relative = b * a.Inverse;
        // A quaternion and its negative are the same rotation; the one with w of 0 or more turns
        // by at most 180 degrees, which is the shorter arc.
        if (relative.w < 0)
            relative = new Rotation(-relative.x, -relative.y, -relative.z, -relative.w);
        var axis = new Vec3(relative.x, relative.y, relative.z);
        // The axis has the sine of half the angle as its length and w is the cosine, hence the
        // doubled arc tangent, turned into degrees. For a quarter turn both are about 0.707, which
        // gives 90 degrees, and a share of 1.1 makes it 99.
        return Rotation.About(axis, 2 * MathF.Atan2(axis.Length, relative.w) * 57.29578f * t) * a;
    }
}
