/*
 * Keeps lists of what is in motion and advances them when Step is called. Tweens run in the phase
 * they ask for, while clips, skeletons and emitters run only in the Update phase, in that order.
 * Callbacks may add entries or kill tweens during a pass, so the loops go by index, and finished
 * entries are removed only after stepping.
 */
namespace Brightoak.Engine;

/// <summary>Updates tweens, clips, skeletons and particles.</summary>
internal static class MotionSystem
{
    private static readonly List<Tween> s_tweens = [];
    private static readonly List<Clip> s_clips = [];
    private static readonly List<SkeletonView> s_skeletons = [];
    private static readonly List<ParticleEmitter> s_emitters = [];

    public static void Step(StepPhase phase)
    {
        StepTweens(phase);
        if (phase != StepPhase.Update)
            return;

        StepAll(s_clips, static clip => clip.Step(Clock.Delta));
        StepAll(s_skeletons, static skeleton => skeleton.Step());
        StepAll(s_emitters, static emitter => emitter.Step(Clock.Delta));

        // A clip stopped and played again before this removal is still listed, so AddOnce has to
        // check for duplicates.
        s_clips.RemoveAll(static c => !c.IsPlaying);
        s_skeletons.RemoveAll(static s => !s.IsRunning);
        s_emitters.RemoveAll(static e => !e.IsRunning);
    }

    public static void Add(Tween tween)
    {
        // The flag spares a search of the list; StepTweens clears it when it drops the tween.
        if (tween.IsListed)
            return;
        tween.IsListed = true;
        s_tweens.Add(tween);
    }

    public static void Add(Clip clip) => AddOnce(s_clips, clip);

    public static void Add(SkeletonView skeleton) => AddOnce(s_skeletons, skeleton);

    public static void Add(ParticleEmitter emitter) => AddOnce(s_emitters, emitter);

    public static void Reserve(int tweens) => s_tweens.EnsureCapacity(tweens);

    /// <summary>
    /// Killed tweens stay listed until the next StepTweens removes them, so indices hold during the
    /// loop. Owned tweens are passed over.
    /// </summary>
    public static void KillOf(object target, bool complete)
    {
        // Keep the entries that callbacks add meanwhile.
        var count = s_tweens.Count;
        for (var i = 0; i < count; i++)
        {
            var tween = s_tweens[i];
            if (tween.IsOwned || !tween.IsFor(target))
                continue;
            if (complete)
                tween.Complete();
            tween.Kill();
        }
    }

    public static void KillAll()
    {
        foreach (var tween in s_tweens)
            tween.Kill();
    }

    public static void Reset()
    {
        KillAll();
        s_tweens.Clear();
        s_clips.Clear();
        s_skeletons.Clear();
        s_emitters.Clear();
    }

    private static void StepTweens(StepPhase phase)
    {
        // Tweens added by callbacks wait for the next pass. The second bound matters when a
        // callback empties the list through Reset.
        var count = s_tweens.Count;
        for (var i = 0; i < count && i < s_tweens.Count; i++)
        {
            var tween = s_tweens[i];
            if (tween.IsOwned || tween.Phase != phase || !tween.IsAlive)
                continue;
            // Checked before IsPlaying, so that a paused tween whose target is gone is dropped as
            // well.
            if (tween.HasLostTarget())
            {
                tween.Kill();
                continue;
            }
            if (!tween.IsPlaying)
                continue;
            try
            {
                tween.Step();
            }
            catch (Exception exception)
            {
                // A tween that throws is killed, so it cannot throw again in each frame, and the
                // others still run.
                EngineLog.Write(exception);
                tween.Kill();
            }
        }

        // Covers tweens of all phases. A tween that has become owned leaves the list too, and with
        // the flag cleared it can be added again later.
        s_tweens.RemoveAll(static tween =>
        {
            if (tween.IsAlive && !tween.IsOwned)
                return false;
            tween.IsListed = false;
            return true;
        });
    }

    private static void StepAll<T>(List<T> list, Action<T> step)
        where T : Component
    {
        // Count is read anew each round, so a component added by a callback is reached in the same
        // pass.
        for (var i = 0; i < list.Count; i++)
        {
            if (list[i].IsRunning)
                Safe.Run(step, list[i]);
        }
    }

    private static void AddOnce<T>(List<T> list, T item)
    {
        if (!list.Contains(item))
            list.Add(item);
    }
}
