/*
 * Moves the content of a scroll view over time and converts between its place and a normalized
 * position. Once a frame OnLateUpdate either measures the speed of a drag or lets the content
 * coast and spring back, then raises ValueChanged if something differs from the last frame. Beyond
 * is the shared rule for the ends: dragging, the wheel and coasting ask it how far a planned move
 * overshoots. It and the normalized position rest on ContentBounds, which is computed anew at each
 * call, so a resized content counts at once.
 */
namespace Brightoak.Engine;

public partial class ScrollView
{
    /// <summary>Content that is slower than this, in units a second, stops.</summary>
    private const float StandstillSpeed = 1;

    /// <summary>Overrides must call the base.</summary>
    protected internal override void OnLateUpdate()
    {
        if (!Exists(Content))
            return;
        var delta = Clock.UnscaledDelta;
        // TrackSpeed divides by the delta, so a frame without elapsed time must not get there.
        if (delta > 0)
        {
            if (_isDragged)
                TrackSpeed(delta);
            else
                Coast(delta);
        }
        // Stored after this frame's motion, so that the next TrackSpeed sees just what drag events
        // have moved since.
        _placeBefore = Content.AnchoredPosition;

        var bounds = ContentBounds();
        var position = NormalizedPosition;
        // The bounds are compared too, because content can change its size while its normalized
        // position stays the same.
        if (position.Equals(_shownPosition) && bounds == _boundsBefore)
            return;
        _boundsBefore = bounds;
        _shownPosition = position;
        ValueChanged.Raise(position);
    }

    /// <summary>How far the content, moved by <paramref name="moved"/>, would have to go back to fill the viewport again.</summary>
    internal Vec2 Beyond(Vec2 moved)
    {
        if (Movement == ScrollMovement.Free)
            return Vec2.Zero;
        Rect content = ContentBounds(),
            view = Viewport.Rect;
        var result = Vec2.Zero;
        for (var axis = 0; axis < 2; axis++)
        {
            if (!(axis == 0 ? Horizontal : Vertical))
                continue;
            var (low, high) = Ends(content, view, axis);
            // With a view from 0 to 100 and content from -150 to 50, a move of 20 leaves highGap =
            // 100 - 50 - 20 = 30: the content must go up by 30. A negative lowGap means that the
            // low end has come inside the view.
            var (lowGap, highGap) = (view.Min[axis] - low - moved[axis], view.Max[axis] - high - moved[axis]);
            if (lowGap < -0.001f)
                result[axis] = lowGap;
            else if (highGap > 0.001f)
                result[axis] = highGap;
        }
        return result;
    }

    /// <summary>The content's rectangle in the viewport's units.</summary>
    private Rect ContentBounds()
    {
        if (!Exists(Content))
            return default;
        Span<Vec3> corners = stackalloc Vec3[4];
        Content.LocalCorners(corners);
        // Content may lie deeper than directly under the viewport; then its parent's units are
        // converted by way of the world.
        var toView = Content.Parent == Viewport ? Matrix4.Identity : Viewport.ToLocal * Content.Parent!.ToWorld;
        var toParent = Matrix4.Trs(Content.LocalPosition, Content.LocalRotation, Content.LocalScale);
        Vec3 min = new(float.MaxValue, float.MaxValue),
            max = new(float.MinValue, float.MinValue);
        // All four corners are needed, since rotated content is measured by the upright box around
        // it.
        foreach (var corner in corners)
        {
            var at = toView.MultiplyPoint(toParent.MultiplyPoint(corner));
            min = Vec3.Min(min, at);
            max = Vec3.Max(max, at);
        }
        return Rect.FromCorners(min, max);
    }

    /// <summary>Content smaller than the viewport counts as one that just fills it, so that it rests at its pivot's side.</summary>
    private (float Low, float High) Ends(Rect content, Rect view, int axis)
    {
        // A view of 100 and content of 60 leave 40 missing. With a pivot of 1 all of it is added
        // below the low end, so the content comes to rest with its high end at the view's high
        // end.
        var missing = view.Size[axis] - content.Size[axis];
        if (missing <= 0)
            return (content.Min[axis], content.Max[axis]);
        var pivot = Content!.Pivot[axis];
        return (content.Min[axis] - missing * pivot, content.Max[axis] + missing * (1 - pivot));
    }

    private float NormalizedAlong(int axis)
    {
        if (!Exists(Content))
            return 0;
        Rect content = ContentBounds(),
            view = Viewport.Rect;
        var room = content.Size[axis] - view.Size[axis];
        // A view from 0 to 100 over content from -50 to 150 has a room of 100 and gives 0.5.
        // Without room to scroll there is nothing to divide by, so the result is just 1 or 0, by
        // whether the content starts below the view.
        return room > 0.001f ? (view.Min[axis] - content.Min[axis]) / room
            : view.Min[axis] > content.Min[axis] ? 1
            : 0;
    }

    private void SetNormalized(int axis, float value)
    {
        if (!Exists(Content))
            return;
        // Rows that were added a moment ago count.
        UiSystem.LayOutPending();
        Rect content = ContentBounds(),
            view = Viewport.Rect;
        var room = content.Size[axis] - view.Size[axis];
        if (room <= 0)
            return;
        var place = Content.AnchoredPosition;
        // With a room of 100, a view that starts at 0 and content at -50, the value 0.25 gives 0 -
        // 25 + 50 = 25, which brings the content's start to -25.
        var moved = view.Min[axis] - value * room - content.Min[axis];
        if (MathF.Abs(moved) < 0.001f)
            return;
        place[axis] += moved;
        Content.AnchoredPosition = place;
        // Only this axis loses its speed, so that coasting doesn't carry the content away from the
        // place just set.
        var velocity = Velocity;
        velocity[axis] = 0;
        Velocity = velocity;
    }

    /// <summary>
    /// Callers compute both axes; one that may not scroll keeps its present place here.
    /// </summary>
    private void MoveContent(Vec2 place)
    {
        if (!Horizontal)
            place.x = Content!.AnchoredPosition.x;
        if (!Vertical)
            place.y = Content!.AnchoredPosition.y;
        Content!.AnchoredPosition = place;
    }

    /// <summary>Rubber-banding: a pull beyond the end grows ever more slowly and never reaches the viewport's length.</summary>
    private static float Stretch(float beyond, float length) =>
        length <= 0 ? 0 : (1 - 1 / (MathF.Abs(beyond) * 0.55f / length + 1)) * length * MathF.Sign(beyond);

    private void TrackSpeed(float delta)
    {
        if (!Inertia)
            return;
        var speed = (Content!.AnchoredPosition - _placeBefore) / delta;
        // Blends the new speed in, a fifth of it for a frame of 0.02 seconds, so that one uneven
        // frame doesn't decide the speed at release.
        Velocity = Vec2.Lerp(Velocity, speed, delta * 10);
    }

    private void Coast(float delta)
    {
        var beyond = Beyond(Vec2.Zero);
        if (Velocity.Equals(Vec2.Zero) && beyond.Equals(Vec2.Zero))
            return;

        Vec2 place = Content!.AnchoredPosition,
            velocity = Velocity;
        for (var axis = 0; axis < 2; axis++)
        {
            if (Movement == ScrollMovement.Elastic && beyond[axis] != 0)
            {
                (place[axis], velocity[axis]) = Spring(place[axis], place[axis] + beyond[axis], velocity[axis], delta);
            }
            else if (Inertia)
            {
                // The power makes the loss independent of the frame rate: at 0.135, a speed of
                // 1000 is 135 after one second, however many frames that took.
                velocity[axis] *= MathF.Pow(SpeedKept, delta);
                if (MathF.Abs(velocity[axis]) < StandstillSpeed)
                    velocity[axis] = 0;
                place[axis] += velocity[axis] * delta;
            }
            else
                velocity[axis] = 0;
        }
        if (Movement == ScrollMovement.Clamped)
        {
            // The content itself hasn't moved yet, so the difference is this frame's whole step.
            var back = Beyond(place - Content.AnchoredPosition);
            place += back;
            // Whatever moves the content off its end later doesn't find the old speed there.
            velocity = new Vec2(back.x == 0 ? velocity.x : 0, back.y == 0 ? velocity.y : 0);
        }
        Velocity = velocity;
        MoveContent(place);
    }

    /// <summary>A critically damped spring, independent of the frame rate.</summary>
    private (float Place, float Speed) Spring(float from, float to, float speed, float delta)
    {
        // The lower limit keeps an elasticity of zero from dividing by zero; the spring is then
        // just very stiff.
        var stiffness = 2 / MathF.Max(Elasticity, 0.0001f);
        var decay = MathF.Exp(-stiffness * delta);
        var away = from - to;
        var push = (speed + stiffness * away) * delta;
        // With an elasticity of 0.1, 10 units away, at rest and a delta of 0.02, stiffness is 20,
        // push 4 and decay about 0.67, so about 9.4 units remain.
        var place = to + (away + push) * decay;
        speed = (speed - stiffness * push) * decay;
        // Snaps to the exact end once slow and near, as decay alone would only approach it and
        // Coast would go on working.
        return MathF.Abs(speed) < StandstillSpeed && MathF.Abs(place - to) < 0.5f ? (to, 0) : (place, speed);
    }
}
