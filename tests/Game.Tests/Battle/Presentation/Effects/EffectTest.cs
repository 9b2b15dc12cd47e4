/*
 * Gives effect tests a real pool manager filled with templates made in code. A test calls Add for
 * each effect, then Preload once, and after that uses Pool and InUse; before Preload, Pool is null
 * and there is no manager to ask.
 */
using Brightoak.ZelPooling;
using Effects;

/// <summary>Makes pools for effects that are built for one test.</summary>
public abstract class EffectTest : GameTest
{
    private readonly List<ZQPoolEntry> _entries = [];

    protected EffectPool Pool { get; private set; } = null!;

    /// <summary>
    /// The template is registered under the id plus ".template", and the pool entry refers to it by
    /// that same name, so both must change together.
    /// </summary>
    protected void Add(string id, Action<SceneObject> build)
    {
        Templates.Add(id + ".template", build);
        _entries.Add(
            new ZQPoolEntry
            {
                Id = id,
                AssetReference = id + ".template",
                PreloadedPoolSize = 1,
            }
        );
    }

    /// <summary>Creates one instance of everything that was added.</summary>
    protected void Preload()
    {
        Build("Pools", null, o => o.Add<ZQPoolManager>().PoolEntryCollection = new ZQPoolEntryCollection { Entries = _entries });
        Pool = new EffectPool(New("Effects").Transform);
        foreach (var entry in _entries)
            Pool.AddPredictedUsage(entry.Id, 1);
        // Preloading goes on over several frames, so the frames have to run until the manager
        // reports that it is done.
        while (!ZQPoolManager.Instance!.IsPreloadingDone)
            Frames();
    }

    /// <summary>
    /// Sums the active instances over the pools, so 0 means that every effect is back.
    /// </summary>
    protected static int InUse => ZQPoolManager.Instance!.DevGetPoolEntryCollection().Sum(entry => entry.CountActive);

    /// <summary>Frames of 1/35 s.</summary>
    protected static void Seconds(float seconds) => Frames((int)MathF.Round(seconds * 35));

    /// <summary>
    /// Without looping the rate is 0 and the burst is the one source of particles. The emitter does
    /// not start by itself; the effect's own parts have to play it.
    /// </summary>
    protected static ParticleEmitter Burst(SceneObject on, float life, bool looping = false)
    {
        var emitter = on.Add<ParticleEmitter>();
        (emitter.PlaysWhenActive, emitter.Looping, emitter.Duration, emitter.Lifetime, emitter.RateOverTime) = (
            false,
            looping,
            0.1f,
            life,
            looping ? 100 : 0
        );
        emitter.Bursts.Add(new Burst(0, 5));
        on.Add<ParticleDrawer>();
        return emitter;
    }
}
