/*
 * Takes each banner from a pool to the screen and back. Names are first tied to pools, by code or
 * by the map, and a name without a pool cannot be shown. Showing a banner borrows a skeleton, fits
 * it, sets its slots, queues its animations, hangs its attachments on it and files its state under
 * an id. UpdateSkeletonAnims then moves the attachments each frame and picks out the banners that
 * have played out and passed their PersistUntil. Banners leave through RemoveSkeletonAnimation,
 * which detaches, returns the skeleton and calls the end callback.
 */
using Brightoak.UI;
using Brightoak.ZelPooling;
using Effects;
using LevelData;

/// <summary>
/// Plays the banners over a battle. Each is a pooled skeleton, fitted into the container by its "bounds" slot and played as the enter, loop
/// and exit animations of a prefix. The i-th text of every banner borrows the i-th label.
/// </summary>
public sealed partial class LevelSkeletonAnimations(UiRect container, EffectPool effectPool, IReadOnlyList<LocalizedRichText> labels)
{
    /// <summary>The confetti of a won match.</summary>
    public const string VictoryEffect = "UI_EFFECTS/Victory_UI_FX";
    private const string BoundsSlot = "bounds";

    private readonly Dictionary<string, SkeletonState> _skeletonAnims = [];
    /// <summary>
    /// Gathers ids during the frame's walk over the banners. Removing at once could run an end
    /// callback that shows a new banner, and adding to the dictionary during the walk would throw.
    /// </summary>
    private readonly List<string> _skeletonAnimRemovals = [];
    private readonly Dictionary<string, Map.SkeletonAndMaterial> _skeletonsToLoad = [];
    private int _uniqueIdIdx = 1;

    /// <summary>How many banners are on screen.</summary>
    public int Count => _skeletonAnims.Count;

    public void PrepareSkeletonAnim(string skeletonName, string poolId) =>
        _skeletonsToLoad.TryAdd(skeletonName, new Map.SkeletonAndMaterial { PoolId = poolId });

    public void MergeMapReferencedSkeletons(Dictionary<string, Map.SkeletonAndMaterial> skeletons)
    {
        foreach (var (name, skeleton) in skeletons)
        {
            if (!_skeletonsToLoad.TryAdd(name, skeleton))
                Warn($"Attempting to load map referenced skeleton {name} that is also loaded by code");
        }
    }

    public void Preload()
    {
        foreach (
            var poolId in _skeletonsToLoad.Values.Select(static skeleton => skeleton.PoolId).Where(static id => !string.IsNullOrEmpty(id))
        )
        {
            if (ZQPoolManager.Instance?.HasPooling(poolId) == true)
                ZQPoolManager.Preload(poolId);
            else
                Log.Level.Error($"Trying to preload skeleton animation {poolId} which does not exist");
        }
    }

    /// <summary>Shows a banner. Without an id it ends by itself; with one it replaces an earlier banner of that id.</summary>
    public void DisplayLevelTriggerSkeletonAnim(string skeletonName, string? id, string animPrefix, AnimationParams parameters)
    {
        // Removing first gives back the old banner's labels and skeleton, and runs its end
        // callback, before the new one borrows any.
        if (!string.IsNullOrEmpty(id) && _skeletonAnims.ContainsKey(id))
            RemoveSkeletonAnimation(id);
        if (Borrow(skeletonName) is not { } view)
            return;
        if (FindBounds(view.Skeleton!, skeletonName) is not { } bounds)
        {
            ZQPoolManager.Release(view.Object);
            return;
        }
        Place(view, bounds);
        view.Object.Name = skeletonName;
        view.Object.SetActive(true);
        // Has to be set before the state is used, as the state's clock reads it: the queue and the
        // move to the top both store times from that clock.
        view.Unscaled = parameters.InRealTime;

        // The ?? binds tighter than the ?:, so PersistAfterPlaying decides if it is set, and
        // otherwise the presence of an id. A PersistUntil of 0 is already past, so such a banner
        // ends with its animations.
        var state = new SkeletonState(view, animPrefix)
        {
            PersistUntil = parameters.PersistAfterPlaying ?? !string.IsNullOrEmpty(id) ? float.MaxValue : 0,
            OnAnimationEndFn = parameters.OnAnimationEndFn,
        };
        // Comes before Attach, which empties the slots that texts replace; afterwards it could
        // bring an image back behind its label.
        SetSlots(view, parameters.Slots, skeletonName, id);
        // An empty id queues the exit right away. A null id also ends by itself but without an
        // exit, and a named banner gets its exit when it is stopped.
        QueueAnimations(state, playsExit: id == "", parameters);
        InstallMoveToTop(state);
        Attach(state, parameters);
        _skeletonAnims[string.IsNullOrEmpty(id) ? GenerateUniqueId() : id] = state;
    }

    /// <summary>Replaces a banner's attachments and plays one of its update animations. The slots change at that animation's "update" event.</summary>
    public void UpdateLevelTriggerSkeletonAnim(string id, string? animationName, AnimationParams parameters)
    {
        if (Find(id) is not { } state)
            return;
        var view = state.SkeletonView;
        Detach(state);
        Attach(state, parameters);
        var name = $"{state.AnimPrefix}_{(string.IsNullOrEmpty(animationName) ? "update" : animationName)}";
        var animation = view.Skeleton!.FindAnimation(name);
        // An unknown name leaves the present animation running; the attachments and slots still
        // change.
        var entry = animation is null ? null : view.Play(animation);
        if (animation?.FindEvent("update") is not { } moment)
        {
            SetSlots(view, parameters.Slots, name, id);
            return;
        }
        entry!.EventReached += reached =>
        {
            if (reached == moment)
                SetSlots(view, parameters.Slots, name, id);
        };
    }

    /// <summary>Plays the banner's exit and lets it end; one without an exit goes at once.</summary>
    public void StopLevelTriggerSkeletonAnim(string id)
    {
        if (Find(id) is not { } state)
            return;
        if (state.SkeletonView.Skeleton!.FindAnimation(state.AnimPrefix + "_exit") is not { } exit)
        {
            RemoveSkeletonAnimation(id);
            return;
        }
        // Attachments go before the exit plays, so the labels are gone during it. The state stays
        // filed under its id until UpdateSkeletonAnims finds the exit complete, and the end
        // callback waits until then.
        Detach(state);
        state.SkeletonView.Play(exit);
        state.PersistUntil = 0;
    }

    public void RemoveSkeletonAnimation(string id)
    {
        if (Find(id) is not { } state)
            return;
        // Leaves the dictionary before the callback below runs, so that the callback can show a
        // new banner under the same id.
        _skeletonAnims.Remove(id);
        Detach(state);
        // The view returns to a pool, and a handler left on it would go on moving a bone under the
        // next banner.
        state.SkeletonView.BonesPlaced -= state.UpdateWorldFn;
        ZQPoolManager.Release(state.SkeletonView.Object);
        state.OnAnimationEndFn?.Invoke();
    }

    public void StopAll() => Array.ForEach([.. _skeletonAnims.Keys], StopLevelTriggerSkeletonAnim);

    /// <summary>Gives everything back to its pool, for a scene that is going away.</summary>
    public void RemoveAll() => Array.ForEach([.. _skeletonAnims.Keys], RemoveSkeletonAnimation);

    /// <summary>Once a frame, after the skeletons have moved.</summary>
    public void UpdateSkeletonAnims()
    {
        foreach (var (id, state) in _skeletonAnims)
        {
            FollowBones(state);
            // Settled means that nothing is playing, or that the last queued entry is looping or
            // complete. A loop with an exit behind it has a Next and so is not settled yet.
            var isSettled = state.SkeletonView.Current is null or { Next: null } and ({ Looping: true } or { IsComplete: true });
            if (isSettled && state.PersistUntil <= state.Now)
                _skeletonAnimRemovals.Add(id);
        }
        foreach (var id in _skeletonAnimRemovals)
            RemoveSkeletonAnimation(id);
        _skeletonAnimRemovals.Clear();
    }

    private static void Warn(string text) => EngineLog.Write(LogLevel.Warning, text);

    private SkeletonState? Find(string id, [System.Runtime.CompilerServices.CallerMemberName] string operation = "")
    {
        if (!_skeletonAnims.TryGetValue(id, out var state))
            Warn($"{operation}: can't find anim with id \"{id}\"");
        return state;
    }

    private string GenerateUniqueId()
    {
        string id;
        do id = $"skeleton_animation_{_uniqueIdIdx++}";
        while (_skeletonAnims.ContainsKey(id));
        return id;
    }

    private SkeletonView? Borrow(string skeletonName)
    {
        if (_skeletonsToLoad.GetValueOrDefault(skeletonName)?.PoolId is not { Length: > 0 } poolId)
        {
            Warn($"Failed to find skeleton anim {skeletonName}");
            return null;
        }
        if (ZQPoolManager.Get<SkeletonView>(poolId) is not { Skeleton: { } skeleton } view)
        {
            Warn($"Failed to get skeleton anim {skeletonName} from pool");
            return null;
        }
        // Forgets the attachments that the previous banner has set.
        view.Skeleton = null;
        view.Skeleton = skeleton;
        return view;
    }

    private static Rect? FindBounds(Skeleton skeleton, string skeletonName)
    {
        if (skeleton.FindSlot(BoundsSlot) is not { } slot)
        {
            Warn($"skeleton anim {skeletonName} has no \"{BoundsSlot}\" bounding box");
            return null;
        }
        if (skeleton.FindAttachment(0, slot.Attachment ?? "") is not BoxAttachment { Points: { Count: >= 3 } points })
        {
            Warn($"failed to find \"{BoundsSlot}\" attachment in skeleton anim {skeletonName}");
            return null;
        }
        // The points (-100, -50), (100, -50) and (100, 50) give a rectangle 200 wide and 100 high
        // that starts at (-100, -50).
        var min = new Vec2(points.Min(static p => p.x), points.Min(static p => p.y));
        return new Rect(min, new Vec2(points.Max(static p => p.x), points.Max(static p => p.y)) - min);
    }

    /// <summary>Centres the bounds in the container, as wide as the screen.</summary>
    private void Place(SkeletonView view, Rect bounds)
    {
        var rect = view.Object.Rect;
        var scale = Theme.ScreenWidth / bounds.width;
        rect.SetParent(container, false);
        rect.Fill();
        rect.LocalScale = new Vec3(scale, scale, 1);
        // The shift grows with the scale: at scale 2, bounds centred on (10, 20) move the skeleton
        // by (-20, -40).
        rect.AnchoredPosition = -bounds.Center * scale;
        rect.LocalPosition = rect.LocalPosition with { z = 0 };
        view.CatchesPointer = false;
    }

    private static void SetSlots(SkeletonView view, Dictionary<string, string>? slots, string name, string? id)
    {
        foreach (var (slot, attachment) in slots ?? [])
        {
            // A wrong name costs only its own slot; the others are still set.
            try
            {
                view.SetAttachment(slot, attachment);
            }
            catch (ArgumentException error)
            {
                Warn(
                    $"skeleton anim {name} / {(string.IsNullOrEmpty(id) ? "[no id]" : id)} : failed to set attachment {attachment} on slot {slot}: {error.Message}"
                );
            }
        }
    }
}
