public sealed partial class LevelSkeletonAnimations
{
    private const float MinDuration = 0.001f;

    private static SkeletonAnimation? FindAnimation(SkeletonState state, string phase) =>
        state.SkeletonView.Skeleton!.FindAnimation(string.IsNullOrEmpty(state.AnimPrefix) ? phase : $"{state.AnimPrefix}_{phase}");

    /// <summary>
    /// Without enter and loop, the skeleton's first animation plays instead, at a speed that fits
    /// the duration: 2 seconds shown for 0.5 run at speed 4. A loop repeats only if an exit or a
    /// duration will end it; otherwise it plays once.
    /// </summary>
    private static void QueueAnimations(SkeletonState state, bool playsExit, AnimationParams parameters)
    {
        var view = state.SkeletonView;
        var duration = parameters.DisplayDuration < MinDuration ? 0 : parameters.DisplayDuration;
        var enter = FindAnimation(state, "enter");
        var loop = FindAnimation(state, "loop");
        var exit = playsExit && enter is not null ? FindAnimation(state, "exit") : null;
        var resetDelay = 0f;

        if (enter is not null)
            view.Add(enter);
        if (loop is not null)
            view.Add(loop, looping: exit is not null || duration > 0);
        if (exit is not null)
            view.Add(exit, delay: loop is null ? 0 : duration);
        else if (loop is not null && duration > 0)
        {
            // Replaces the value set when the state was made, so a banner with an id also ends
            // once the duration is over.
            state.PersistUntil = state.Now + duration;
            // The enter animation uses up part of the duration: of 0.6 seconds, an enter of 0.2
            // leaves 0.4.
            resetDelay = duration - (enter?.Duration ?? 0);
        }
        else if (enter is null && loop is null && view.Skeleton!.Animations is [var first, ..])
            view.Play(first).Speed = duration > 0 ? first.Duration / duration : 1;

        if (parameters.ResetAnimationStateAfterPlaying)
            view.Add(null, delay: resetDelay);
    }

    /// <summary>Two events of the enter animation can carry a bone to the container's top edge, whose height the skeleton cannot know.</summary>
    private void InstallMoveToTop(SkeletonState state)
    {
        var view = state.SkeletonView;
        var enter = FindAnimation(state, "enter");
        var central = view.FindBone("move_to_top");
        if (
            enter?.FindEvent("move_to_top_start") is not { } start
            || enter.FindEvent("move_to_top_end") is not { } end
            || (central ?? view.FindBone("move_to_top_left")) is not { } bone
        )
            return;

        var shownAt = state.Now;
        Vec2? from = null;
        view.BonesPlaced += state.UpdateWorldFn = _ =>
        {
            // With events at 0.5 and 1 second, t is 0.5 at 0.75 seconds. Past the end it is capped
            // at 1 below, which holds the bone at the edge.
            var t = (state.Now - shownAt - start.Time) / MathF.Max(end.Time - start.Time, MinDuration);
            if (t < 0)
                return;
            // Taken once, at the first frame that reaches the start event, because the bone is
            // moved from then on.
            from ??= bone.WorldPosition;
            var area = container.WorldBounds;
            var x = MathTools.Remap(central is null ? 1 : 0.5f, -1, 1, area.xMin, area.xMax);
            var to = (Vec2)view.Transform.ToLocal.MultiplyPoint(new Vec3(x, area.yMax, view.Transform.Position.z));
            bone.MoveTo(from.Value + (to - from.Value) * Easing.CubicEaseInOut(MathF.Min(t, 1)));
        };
    }
}
