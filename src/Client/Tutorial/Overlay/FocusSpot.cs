/*
 * Blends a darkened screen with a hole from one State to another over half a second. MoveTo and
 * FadeOut just choose the two ends, _from and _to, and restart _blendTime. OnLateUpdate then
 * advances the blend, stores the result in Current and lays out the five images from it, or
 * switches the object off once a fade has ended. Build has to run first, because it makes the
 * images and puts the origin in the lower left corner, which LayOut relies on.
 */
using Brightoak.UI;

namespace TutorialUI;

/// <summary>Darkens the screen except for a soft-edged hole: four plain bands around a sliced centre. It never catches the pointer.</summary>
public sealed class FocusSpot : Component, ITemplate
{
    /// <param name="Squircleness">0 is an ellipse; larger values give smaller corners.</param>
    /// <param name="Penumbra">The softness of the hole's edge.</param>
    public readonly record struct State(Vec2 Pos, Vec2 Size, float Squircleness, float Penumbra, float Alpha)
    {
        public static State Blend(State from, State to, float time)
        {
            // Smoothstep: the blend starts and ends at zero speed. A time of 0.25 gives 0.0625 *
            // 2.5 = 0.156, and 0.5 stays 0.5. The time has to lie between 0 and 1.
            var t = time * time * (3 - 2 * time);
            return new State(
                Vec2.Lerp(from.Pos, to.Pos, t),
                Vec2.Lerp(from.Size, to.Size, t),
                float.Lerp(from.Squircleness, to.Squircleness, t),
                float.Lerp(from.Penumbra, to.Penumbra, t),
                float.Lerp(from.Alpha, to.Alpha, t)
            );
        }
    }

    public const float DefaultAlpha = 0.5f;
    public const float DefaultSquircleness = 1;
    public const float DefaultPenumbra = 0.75f;
    public const float FadeDuration = 0.5f;
    private const float Invisible = 0.01f;
    private const float FadedSizeFactor = 4;

    /// <summary>The alpha of the centre sprite at which the darkness is complete.</summary>
    private const float FullDarkness = 174f / 255;

    /// <summary>
    /// Each spot has its own material, since LayOut writes this spot's colour and edge into it;
    /// OnDestroyed destroys it.
    /// </summary>
    private readonly Material _centerMaterial = new("Spot");
    private UiImage _top = null!;
    private UiImage _left = null!;
    private UiImage _right = null!;
    private UiImage _bottom = null!;
    private UiImage _center = null!;
    private State _from;
    /// <summary>
    /// Also the last requested target, against which MoveTo and FadeOut compare a new request.
    /// </summary>
    private State _to;
    /// <summary>
    /// Runs from 0 to 1 during a blend; -1 means idle.
    /// </summary>
    private float _blendTime = -1;

    /// <summary>What is shown, in canvas units from the lower left corner.</summary>
    public State Current { get; private set; } = new(default, default, DefaultSquircleness, DefaultPenumbra, 0);

    public void Build(UiRect root)
    {
        root.Pivot = Vec2.Zero;
        root.Stretch();
        _top = MakeImage(root, null);
        _left = MakeImage(root, null);
        _right = MakeImage(root, null);
        _bottom = MakeImage(root, null);
        _center = MakeImage(root, "tutorial_spot");
        _center.Material = _centerMaterial;
    }

    /// <summary>Centre and size are in screen pixels. An idle spot ignores moves of less than 5 % of the screen.</summary>
    public void MoveTo(Vec2 center, Vec2 size, float alpha, float squircleness, float penumbra)
    {
        var target = new State(Transform.PointFromScreen(center), Transform.SizeFromScreen(size), squircleness, penumbra, alpha);
        // Measured from the last target and not from Current, so repeating a request while the
        // blend runs does not restart it.
        var distance = MathF.Max((target.Pos - _to.Pos).Length, (target.Size - _to.Size).Length);
        if (distance < 1 && IsClose(alpha, _to.Alpha) && IsClose(squircleness, _to.Squircleness) && IsClose(penumbra, _to.Penumbra))
            return;

        var canvas = Object.Rect.Size;
        // From nothing, the hole closes in on its target: a 100 x 60 target starts as a
        // transparent 400 x 240 hole. A hole of zero size starts over in the same way.
        if (Current.Alpha < Invisible || Current.Size.Length <= Invisible)
            StartBlend(target with { Size = target.Size * FadedSizeFactor, Alpha = 0 });
        else if (distance > 0.05f * MathF.Min(canvas.x, canvas.y))
            StartBlend(Current);
        // A small move during a blend changes just the end, so the blend goes on from its present
        // time towards the new target.
        _to = target;
        Object.SetActive(MathF.Max(_from.Alpha, _to.Alpha) > Invisible);
    }

    public void FadeOut()
    {
        // Repeated calls end here, so the fade is not restarted; so does a call before the first
        // MoveTo, as the default alpha is 0.
        if (_to.Alpha == 0)
            return;

        StartBlend(Current);
        _to = _to with { Alpha = 0, Size = Current.Size * FadedSizeFactor };
    }

    protected override void OnLateUpdate()
    {
        if (_blendTime >= 0)
        {
            // Unscaled time keeps the blend going while the game is paused. The cap makes the last
            // step exactly 1, which the test below needs.
            _blendTime = MathF.Min(_blendTime + Clock.UnscaledDelta / FadeDuration, 1);
            Current = State.Blend(_from, _to, _blendTime);
            if (_blendTime == 1)
                _blendTime = -1;
        }

        // A fade-in also begins below the visible alpha, so the object may be switched off only
        // when no blend is running.
        if (_blendTime < 0 && Current.Alpha < Invisible)
            Object.SetActive(false);
        else
            LayOut();
    }

    protected override void OnDestroyed() => Destroy(_centerMaterial);

    private static bool IsClose(float a, float b) => MathF.Abs(a - b) < 0.01f;

    private static UiImage MakeImage(UiRect root, string? art)
    {
        var image = root.Image(art);
        image.Object.Rect.Pivot = Vec2.Zero;
        return image;
    }

    private void StartBlend(State from)
    {
        _from = from;
        _blendTime = 0;
    }

    private void LayOut()
    {
        var canvas = Object.Rect.Size;
        var min = Current.Pos - Current.Size / 2;
        var max = Current.Pos + Current.Size / 2;
        // The top and bottom bands span the full width, and the side bands fill just the height
        // between them, so no strip is darkened twice. With a hole from (400, 250) to (600, 350),
        // the left band runs from (-1, 250) to (400, 350). The extra unit reaches past the canvas
        // edge.
        PlaceBand(_top, new Vec2(-1, max.y), canvas + Vec2.One);
        PlaceBand(_bottom, -Vec2.One, new Vec2(canvas.x + 1, min.y));
        PlaceBand(_left, new Vec2(-1, min.y), new Vec2(min.x, max.y));
        PlaceBand(_right, new Vec2(max.x, min.y), new Vec2(canvas.x + 1, max.y));

        // Scaling the sliced centre down while enlarging its rectangle shrinks only its corners.
        var fit = MathF.Min(Current.Size.x, Current.Size.y) / MathF.Max(_center.NativeSize.x, 1);
        // Squircleness 1 halves the scale and 2 divides it by five. For a sprite 100 wide and a
        // 200 x 100 hole, fit is 1; at squircleness 2 the scale is 0.2, and a 1000 x 500 rectangle
        // is drawn as 200 x 100.
        var scale = fit / (Current.Squircleness * Current.Squircleness + 1);
        // A hole without area gives scale 0, by which the size below would be divided. The bands
        // then meet and cover the screen by themselves.
        _center.Enabled = scale > 0;
        if (!_center.Enabled)
            return;

        _center.Object.Rect.Place(Vec2.Zero, min, Current.Size / scale).LocalScale = new Vec3(scale, scale, 1);
        // Dividing by the scale makes up for the shrunken sprite: penumbra 0.75 gives 0.5 at scale
        // 0.5 and is clamped to 0 at scale 0.2. The upper limit of 0.99 keeps the divisor in the
        // last line above zero.
        var clearUpTo = Math.Clamp(1 - (1 - Current.Penumbra) / scale, 0, 0.99f) * FullDarkness;
        _centerMaterial.Color = Color.Black.WithAlpha(Current.Alpha);
        _centerMaterial.Set("_MinMaxDist", new Color(clearUpTo, 1 / (FullDarkness - clearUpTo), 0, 0));
    }

    private void PlaceBand(UiImage band, Vec2 min, Vec2 max)
    {
        band.Color = Color.Black.WithAlpha(Current.Alpha);
        band.Object.Rect.Place(Vec2.Zero, min, max - min);
    }
}
